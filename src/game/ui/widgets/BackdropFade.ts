import type { Container } from 'pixi.js';
import { Graphics } from 'pixi.js';
import { easeOutCubic } from '../../core/Easing.ts';
import { DESIGN_HEIGHT, DESIGN_WIDTH } from '../../core/GameConstants.ts';
import { TimedMotion } from '../motion/TimedMotion.ts';

export const BACKDROP_FADE_MS = 120;
export const BACKDROP_ALPHA = 0.8;

/** Creates a backdrop that dims everything behind a dialog and blocks taps on it. */
export function createBackdrop(options: { label?: string; alpha?: number } = {}): Graphics {
  const backdrop = new Graphics({ eventMode: 'static', alpha: BACKDROP_ALPHA, ...options });
  return backdrop.rect(0, 0, DESIGN_WIDTH, DESIGN_HEIGHT).fill(0x1b1238);
}

/** Fades in a dialog's backdrop, up to the alpha that it had when this object was created. */
export class BackdropFade {
  private readonly targetAlpha: number;
  private readonly motion: TimedMotion;

  constructor(
    private readonly backdrop: Container,
    private readonly durationMs = BACKDROP_FADE_MS,
  ) {
    this.targetAlpha = backdrop.alpha;
    this.motion = new TimedMotion(backdrop);
  }

  play(): void {
    this.backdrop.alpha = 0;
    this.motion.play({
      seconds: this.durationMs / 1000,
      onStep: (t) => {
        this.backdrop.alpha = this.targetAlpha * easeOutCubic(t);
      },
    });
  }

  /** Jumps to the end of the fade, or leaves the backdrop as it is. */
  stop(snapToTarget = true): void {
    this.motion.stop();
    if (snapToTarget) this.backdrop.alpha = this.targetAlpha;
  }

  dispose(): void {
    this.stop();
  }
}
