import { Ticker } from 'pixi.js';

/**
 * One animation at a time on the renderer's shared ticker, which runs whatever screen is up.
 * At rest it holds no callback and costs nothing.
 */
export class Tween {
  private elapsedMs = 0;
  private durationMs = 0;
  private onFrame: ((t: number) => void) | null = null;

  /** Replaces a running animation. `onFrame` gets 0..1 on every frame from the next one on, and 1 as the last. */
  start(durationMs: number, onFrame: (t: number) => void): void {
    this.stop();
    this.elapsedMs = 0;
    this.durationMs = durationMs;
    this.onFrame = onFrame;
    Ticker.shared.add(this.advance, this);
  }

  stop(): void {
    if (!this.onFrame) return;
    this.onFrame = null;
    Ticker.shared.remove(this.advance, this);
  }

  private advance(ticker: Ticker): void {
    const { onFrame } = this;
    if (!onFrame) return;
    this.elapsedMs += ticker.deltaMS;
    const t = this.durationMs > 0 ? Math.min(1, this.elapsedMs / this.durationMs) : 1;
    if (t >= 1) this.stop();
    onFrame(t);
  }
}
