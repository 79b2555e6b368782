import type { Texture } from 'pixi.js';
import { Container, Sprite } from 'pixi.js';
import { easeOutCubic } from '../../core/Easing.ts';
import type { Point, Size } from '../../core/Geometry.ts';
import { lerp, randomBetween } from '../../core/Numbers.ts';
import { fitSpriteScale } from '../../ui/layout/SpriteFit.ts';

/** Gets the part of the time that is over, plainly and with an ease-out. */
type TweenStep = (t: number, eased: number) => void;

interface Tween {
  elapsedSeconds: number;
  readonly durationSeconds: number;
  readonly onStep: TweenStep;
  readonly onEnd: (() => void) | undefined;
}

export interface ArcFlight {
  /** May move during the flight. */
  target: Readonly<Point>;
  /** Where to land beside the target. */
  offset?: Readonly<Point>;
  seconds: number;
  height: number;
  /** Radians over the whole flight. */
  spin: number;
  startScale: number;
  /** On top of the others, in the middle of the flight. */
  peakScale: number;
  endScale: number;
  fadesIn?: boolean;
  onLand: () => void;
}

const NO_OFFSET: Readonly<Point> = { x: 0, y: 0 };
/** Towards the end a flight is drawn to its target, wherever that has gone meanwhile. */
const PULL = 0.16;
const SQUASH_FROM = 0.82;

/** What flies and bounces about a mechanic. It moves only while the mechanic does. */
export class MechanicTweens {
  private readonly tweens: Tween[] = [];

  add(durationSeconds: number, onStep: TweenStep, onEnd?: () => void): void {
    this.tweens.push({ elapsedSeconds: 0, durationSeconds, onStep, onEnd });
  }

  /** What a tween adds when it ends starts with the next frame. */
  update(dt: number): void {
    for (let i = this.tweens.length - 1; i >= 0; i--) {
      const tween = this.tweens[i];
      if (!tween) continue;
      tween.elapsedSeconds += dt;
      const t = Math.min(1, tween.elapsedSeconds / tween.durationSeconds);
      tween.onStep(t, easeOutCubic(t));
      if (t < 1) continue;
      this.tweens.splice(i, 1);
      tween.onEnd?.();
    }
  }

  clear(): void {
    this.tweens.length = 0;
  }

  /** Throws the view from where it is. */
  fly(view: Container, flight: Readonly<ArcFlight>): void {
    const { target, offset = NO_OFFSET, height, spin, startScale, peakScale, endScale, fadesIn = false } = flight;
    const startX = view.x;
    const startY = view.y;
    const step: TweenStep = (t, eased) => {
      const arch = Math.sin(Math.PI * t);
      const pull = PULL * t ** 4;
      const targetX = target.x + offset.x;
      const targetY = target.y + offset.y;
      view.x = lerp(lerp(startX, targetX, eased), targetX, pull);
      view.y = lerp(lerp(startY, targetY, eased) - height * arch, targetY, pull);
      view.rotation = spin * (t - 0.5);
      const scale = lerp(startScale, endScale, eased) + peakScale * arch;
      const squash = t > SQUASH_FROM ? Math.sin(((t - SQUASH_FROM) / (1 - SQUASH_FROM)) * Math.PI) : 0;
      view.scale.set(scale * (1 + 0.08 * squash), scale * (1 - 0.12 * squash));
      if (fadesIn) view.alpha = 0.7 + 0.3 * t;
    };
    step(0, 0);
    this.add(flight.seconds, step, flight.onLand);
  }

  /** A small bounce where something came down. */
  land(view: Container, target: Readonly<Point>, seconds: number, onEnd: () => void): void {
    this.add(
      seconds,
      (t) => {
        const bounce = Math.sin(Math.PI * t);
        view.position.set(target.x, target.y - 7 * bounce);
        view.scale.set(1 + 0.2 * bounce, 1 - 0.16 * bounce);
      },
      onEnd,
    );
  }
}

/** A thing to throw about: its picture, fitted into a box around the middle. */
export function createThrownView(texture: Texture, { width, height }: Readonly<Size>): Container {
  const picture = new Sprite({ texture, anchor: 0.5 });
  fitSpriteScale(picture, width, height);
  const view = new Container();
  view.addChild(picture);
  return view;
}

/** Between the two amounts, either way round. */
export function randomSpin(least: number, most: number): number {
  return randomBetween(least, most) * (Math.random() < 0.5 ? -1 : 1);
}

/** Somewhere on the load of the worker, from the point where it hangs on his back. */
export function randomStackOffset(): Point {
  return { x: randomBetween(-4, 4), y: randomBetween(-21, -15) };
}
