import type { Container } from 'pixi.js';
import { easeOutBack, easeOutCubic } from '../../core/Easing.ts';
import type { Rect } from '../../core/Geometry.ts';
import { lerp } from '../../core/Numbers.ts';
import { CenteredScale } from '../motion/CenteredScale.ts';
import { TimedMotion } from '../motion/TimedMotion.ts';
import { BackdropFade } from './BackdropFade.ts';

const DIALOG_OPEN_START_SCALE = 0.94;
const DIALOG_OPEN_PEAK_SCALE = 1.045;
const DIALOG_OPEN_DURATION_MS = 190;

/** Share of the duration in which the panel grows to its peak scale. */
const GROWTH = 0.42;
/** Overshoot of the easing from the peak back to full size. */
const SETTLE_OVERSHOOT = 1.36;

export interface DialogOpenAnimationOptions {
  panel: Container;
  backdrop?: Container;
  /** The panel scales about the middle of these bounds, in its own units. By default, they are its local bounds. */
  panelBounds?: Readonly<Rect>;
  startScale?: number;
  peakScale?: number;
  durationMs?: number;
  backdropFadeMs?: number;
}

/** Pops in a dialog's panel and fades in its backdrop. */
export class DialogOpenAnimation {
  private readonly scale: CenteredScale;
  private readonly backdropFade: BackdropFade | null;
  private readonly motion: TimedMotion;

  constructor(private readonly options: DialogOpenAnimationOptions) {
    const { panel, backdrop, panelBounds, backdropFadeMs } = options;
    this.motion = new TimedMotion(panel);
    this.backdropFade = backdrop ? new BackdropFade(backdrop, backdropFadeMs) : null;
    this.scale = new CenteredScale(panel, () => {
      const { x, y, width, height } = panelBounds ?? panel.getLocalBounds();
      return { x: x + width / 2, y: y + height / 2 };
    });
  }

  play(): void {
    const { durationMs = DIALOG_OPEN_DURATION_MS } = this.options;
    this.scale.captureBase();
    this.showFrame(0);
    this.motion.play({ seconds: durationMs / 1000, onStep: (t) => this.showFrame(t) });
    this.backdropFade?.play();
  }

  /** Jumps to the end of the animation. */
  stop(): void {
    if (this.motion.isPlaying) this.scale.apply(1);
    this.motion.stop();
    this.backdropFade?.stop();
  }

  dispose(): void {
    this.stop();
  }

  private showFrame(t: number): void {
    const { startScale = DIALOG_OPEN_START_SCALE, peakScale = DIALOG_OPEN_PEAK_SCALE } = this.options;
    this.scale.apply(
      t < GROWTH
        ? lerp(startScale, peakScale, easeOutCubic(t / GROWTH))
        : lerp(peakScale, 1, easeOutBack((t - GROWTH) / (1 - GROWTH), SETTLE_OVERSHOOT)),
    );
  }
}

/** Plays the animation whenever the node becomes visible, and stops it when the node is hidden. */
export function attachDialogOpenAnimation(node: Container, options: DialogOpenAnimationOptions): DialogOpenAnimation {
  const animation = new DialogOpenAnimation(options);
  node.on('visibleChanged', (visible) => (visible ? animation.play() : animation.stop()));
  return animation;
}
