import type { Container } from 'pixi.js';
import { easeOutBack, easeOutCubic } from '../../core/Easing.ts';
import type { Rect } from '../../core/Geometry.ts';
import { lerp } from '../../core/Numbers.ts';
import { BACKDROP_FADE_MS } from './BackdropFade.ts';
import { CenteredScale } from './CenteredScale.ts';
import { Tween } from './Tween.ts';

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
  backdropFadeMs?: number;
}

/** Pops a dialog's panel in and fades its backdrop. */
export class DialogOpenAnimation {
  private readonly panel: Container;
  private readonly backdrop: Container | null;
  private readonly backdropAlpha: number;
  private readonly scale: CenteredScale;
  private readonly startScale: number;
  private readonly peakScale: number;
  private readonly durationMs: number;
  private readonly backdropFadeMs: number;
  private readonly tween = new Tween();
  private hasPlayed = false;

  constructor(options: DialogOpenAnimationOptions) {
    const { panel, backdrop, panelBounds } = options;
    this.panel = panel;
    this.backdrop = backdrop ?? null;
    this.backdropAlpha = backdrop?.alpha ?? 1;
    this.startScale = options.startScale ?? DIALOG_OPEN_START_SCALE;
    this.peakScale = options.peakScale ?? DIALOG_OPEN_PEAK_SCALE;
    this.durationMs = options.durationMs ?? DIALOG_OPEN_DURATION_MS;
    this.backdropFadeMs = options.backdropFadeMs ?? BACKDROP_FADE_MS;
    this.scale = new CenteredScale(panel, () => {
      const { x, y, width, height } = panelBounds ?? panel.getLocalBounds();
      return { x: x + width / 2, y: y + height / 2 };
    });
  }

  play(): void {
    this.scale.captureBase();
    this.hasPlayed = true;
    this.showFrame(0);
    this.tween.start(this.durationMs, (t) => (t < 1 ? this.showFrame(t) : this.stop()));
  }

  /** Snaps to the end. */
  stop(): void {
    this.tween.stop();
    if (this.hasPlayed && !this.panel.destroyed) this.scale.apply(1);
    if (this.backdrop && !this.backdrop.destroyed) this.backdrop.alpha = this.backdropAlpha;
  }

  dispose(): void {
    this.stop();
  }

  private showFrame(t: number): void {
    this.scale.apply(
      t < GROWTH
        ? lerp(this.startScale, this.peakScale, easeOutCubic(t / GROWTH))
        : lerp(this.peakScale, 1, easeOutBack((t - GROWTH) / (1 - GROWTH), SETTLE_OVERSHOOT)),
    );
    if (!this.backdrop) return;
    const faded = this.backdropFadeMs > 0 ? (t * this.durationMs) / this.backdropFadeMs : 1;
    this.backdrop.alpha = this.backdropAlpha * easeOutCubic(faded);
  }
}

/** Plays whenever the node appears, stops when it hides, and goes with it. */
export function attachDialogOpenAnimation(node: Container, options: DialogOpenAnimationOptions): DialogOpenAnimation {
  const animation = new DialogOpenAnimation(options);
  node.on('visibleChanged', (visible) => (visible ? animation.play() : animation.stop()));
  node.once('destroyed', () => animation.dispose());
  return animation;
}
