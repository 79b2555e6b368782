import type { Container } from 'pixi.js';
import { easeOutCubic } from '../../core/Easing.ts';
import { Tween } from './Tween.ts';

export const BACKDROP_FADE_MS = 120;

/** Fades a dialog's dim backdrop in to the alpha it had when the fade was made. */
export class BackdropFade {
  private readonly targetAlpha: number;
  private readonly tween = new Tween();

  constructor(
    private readonly backdrop: Container,
    private readonly durationMs = BACKDROP_FADE_MS,
  ) {
    this.targetAlpha = backdrop.alpha;
  }

  play(): void {
    this.backdrop.alpha = 0;
    this.tween.start(this.durationMs, (t) => {
      this.backdrop.alpha = this.targetAlpha * easeOutCubic(t);
    });
  }

  stop(snapToTarget = true): void {
    this.tween.stop();
    if (snapToTarget && !this.backdrop.destroyed) this.backdrop.alpha = this.targetAlpha;
  }

  dispose(): void {
    this.stop();
  }
}
