import type { Ticker } from 'pixi.js';
import { createLogger } from '../core/Logger.ts';

/** Something that changes with time. */
export interface FramePart {
  update(deltaMs: number, now: number): void;
}

/** Steps the parts of the game in their order. One that fails must not stop the others, nor the ticker for good. */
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

  /** Once a kind: the same fault may come back in every frame, if only with other numbers. */
  private report(error: unknown): void {
    const kind = String(error).replaceAll(/\d+/g, '#');
    if (this.knownFaults.has(kind)) return;
    this.knownFaults.add(kind);
    createLogger('Game').error('A part of a frame failed. The game goes on.', error);
  }
}
