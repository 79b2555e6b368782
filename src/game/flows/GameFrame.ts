import type { Ticker } from 'pixi.js';
import { createLogger } from '../core/Logger.ts';

export interface FramePart {
  update(deltaMs: number, now: number): void;
}

/** Updates the parts of the game in their order. An error in one part stops neither the others nor the ticker. */
export class GameFrame {
  private readonly knownFaults = new Set<string>();

  constructor(private readonly parts: readonly FramePart[]) {}

  readonly update = ({ deltaMS }: Pick<Ticker, 'deltaMS'>): void => {
    const now = Date.now();
    for (const part of this.parts) {
      try {
        part.update(deltaMS, now);
      } catch (error) {
        this.report(error);
      }
    }
  };

  /** Logs each kind of error once. The same error may come back every frame, with other numbers in its message. */
  private report(error: unknown): void {
    const kind = String(error).replaceAll(/\d+/g, '#');
    if (this.knownFaults.has(kind)) return;
    this.knownFaults.add(kind);
    createLogger('Game').error('A part of a frame failed. The game goes on.', error);
  }
}
