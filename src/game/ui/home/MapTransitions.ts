import type { Container } from 'pixi.js';
import { easeInOutCubic, easeOutBack } from '../../core/Easing.ts';
import { clamp01, lerp } from '../../core/Numbers.ts';
import { MotionList } from '../motion/MotionList.ts';

/** A moved thing slides and changes its size a little; a popped one swells up and shrinks to nothing. */
type MapTransitionStyle = 'move' | 'popOut' | 'fade';

interface MapTransition {
  readonly view: Container;
  readonly style: MapTransitionStyle;
  readonly delaySeconds: number;
  readonly durationSeconds: number;
  readonly fromAlpha: number;
  readonly toAlpha: number;
  readonly startY: number;
  readonly endY: number;
  readonly startScaleX: number;
  readonly startScaleY: number;
  /** Factor by which the scale has changed at the end. */
  readonly growth: number;
  readonly removeOnComplete: boolean;
  elapsedSeconds: number;
}

/** Position and size of an arriving thing before its transition, and of a leaving one after it. */
const ARRIVING = { drop: 18, size: 0.86 } as const;
const LEAVING = { rise: 16, size: 0.9 } as const;
const MOVE = { delayShare: 0.55, durationShare: 0.45, leastSeconds: 0.22 } as const;

const EXITS = {
  popOut: { delayShare: 0.18, durationShare: 1 },
  fade: { delayShare: 0.1, durationShare: 0.9 },
} as const;
const LEAST_EXIT_SECONDS = 0.18;
/** Size to which a popped thing swells, and the share of the time that this takes. */
const SWELLING = { size: 1.1, share: 0.26 } as const;

const OVERSHOOT = 1.2;

/** Moves the things of the level map in and out. `distance` is 0 at the gate and 1 for whatever moves last. */
export class MapTransitions {
  private readonly running: MotionList<MapTransition>;

  /** `onRemoved` is called for each view that has left, right before it is destroyed. */
  constructor(onRemoved: (view: Container) => void) {
    this.running = new MotionList<MapTransition>((transition, dt) => {
      transition.elapsedSeconds += dt;
      const seconds = transition.elapsedSeconds - transition.delaySeconds;
      if (seconds < 0) return false;
      const progress = clamp01(seconds / transition.durationSeconds);
      pose(transition, progress);
      if (progress === 1 && transition.removeOnComplete) {
        onRemoved(transition.view);
        transition.view.destroy({ children: true });
      }
      return progress === 1;
    });
  }

  get isActive(): boolean {
    return this.running.members.length > 0;
  }

  update(dt: number): void {
    this.running.update(dt);
  }

  /** An arriving view must have its final look. */
  queueTransition(view: Container, distance: number, seconds: number, isLeaving: boolean): void {
    const timing = {
      delaySeconds: distance * seconds * MOVE.delayShare,
      durationSeconds: Math.max(MOVE.leastSeconds, seconds * MOVE.durationShare),
    };
    if (isLeaving) {
      this.queue(view, { style: 'move', ...timing, endY: view.y - LEAVING.rise, growth: LEAVING.size });
      return;
    }
    const endY = view.y;
    view.alpha = 0;
    view.y += ARRIVING.drop;
    view.scale.set(view.scale.x * ARRIVING.size, view.scale.y * ARRIVING.size);
    const goal = { toAlpha: 1, endY, growth: 1 / ARRIVING.size, removeOnComplete: false };
    this.queue(view, { style: 'move', ...timing, ...goal });
  }

  queuePopOutTransition(view: Container, distance: number, seconds: number): void {
    this.queueExit(view, 'popOut', distance, seconds);
  }

  queueFadeOutTransition(view: Container, distance: number, seconds: number): void {
    this.queueExit(view, 'fade', distance, seconds);
  }

  /** Ends the transition of a view that stays, with its final look. */
  finish(view: Container): void {
    const transition = this.running.members.find((candidate) => candidate.view === view);
    if (!transition) return;
    pose(transition, 1);
    this.running.remove(transition);
  }

  clear(): void {
    this.running.clear();
  }

  private queueExit(view: Container, style: keyof typeof EXITS, distance: number, seconds: number): void {
    const { delayShare, durationShare } = EXITS[style];
    const delaySeconds = Math.min(1, distance) * seconds * delayShare;
    this.queue(view, { style, delaySeconds, durationSeconds: Math.max(LEAST_EXIT_SECONDS, seconds * durationShare) });
  }

  /** A view has one transition at a time, so that none can move a view that another one has destroyed. */
  private queue(
    view: Container,
    change: Pick<MapTransition, 'style' | 'delaySeconds' | 'durationSeconds'> & Partial<MapTransition>,
  ): void {
    const replaced = this.running.members.find((candidate) => candidate.view === view);
    if (replaced) this.running.remove(replaced);
    this.running.add({
      view,
      fromAlpha: view.alpha,
      toAlpha: 0,
      startY: view.y,
      endY: view.y,
      startScaleX: view.scale.x,
      startScaleY: view.scale.y,
      growth: 1,
      removeOnComplete: true,
      elapsedSeconds: 0,
      ...change,
    });
  }
}

function pose(transition: Readonly<MapTransition>, progress: number): void {
  const { view, style, fromAlpha, toAlpha, startY, endY, startScaleX, startScaleY, growth } = transition;
  if (style === 'fade') {
    view.alpha = lerp(fromAlpha, toAlpha, easeInOutCubic(progress));
    return;
  }
  let size = 1;
  if (style === 'move') {
    const way = easeOutBack(progress, OVERSHOOT);
    view.alpha = lerp(fromAlpha, toAlpha, Math.min(1, way));
    view.y = lerp(startY, endY, way);
    size = lerp(1, growth, way);
  } else if (progress < SWELLING.share) {
    size = lerp(1, SWELLING.size, progress / SWELLING.share);
  } else {
    const way = easeInOutCubic((progress - SWELLING.share) / (1 - SWELLING.share));
    view.alpha = lerp(fromAlpha, toAlpha, way);
    size = SWELLING.size * (1 - way);
  }
  view.scale.set(startScaleX * size, startScaleY * size);
}
