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

/** The part of the time that grows to the peak. */
const GROWTH = 0.42;
/** How far the settling runs past full size. */
const SETTLE_OVERSHOOT = 1.36;

export interface DialogOpenAnimationOptions {
  panel: Container;
  backdrop?: Container;
  /** In the panel's own units: its middle is where the panel grows from. What the panel draws, by default. */
  panelBounds?: Readonly<Rect>;
  startScale?: number;
  peakScale?: number;
  durationMs?: number;
}

/** Pops a dialog's panel in and fades its backdrop. */
export class DialogOpenAnimation {
  private readonly scale: CenteredScale;
  private readonly backdropFade: BackdropFade | null;
  private readonly motion: TimedMotion;

  constructor(private readonly options: DialogOpenAnimationOptions) {
    const { panel, backdrop, panelBounds } = options;
    this.motion = new TimedMotion(panel);
    this.backdropFade = backdrop ? new BackdropFade(backdrop) : null;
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

  /** Snaps to the end. */
  stop(): void {
    if (this.motion.isPlaying) this.scale.apply(1);
    this.motion.stop();
    this.backdropFade?.stop();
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

/** Plays whenever the node appears, and stops when it hides. */
export function attachDialogOpenAnimation(node: Container, options: DialogOpenAnimationOptions): DialogOpenAnimation {
  const animation = new DialogOpenAnimation(options);
  node.on('visibleChanged', (visible) => (visible ? animation.play() : animation.stop()));
  return animation;
}
