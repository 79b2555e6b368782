import type { Container } from 'pixi.js';
import { DESIGN_WIDTH } from '../../core/GameConstants.ts';
import type { Rect, Size } from '../../core/Geometry.ts';

/** A piece of the HUD, and how large it is. */
export type SizedPiece = readonly [view: Container, size: Readonly<Size>];

/** Tells which parts of the field the HUD covers, or a notch, so that marks can keep clear of them. */
export class HudFootprint {
  /** From the top down, as of the last update. Hidden pieces cover nothing. */
  readonly areas: Readonly<Rect>[] = [];
  private readonly pieces: readonly { view: Container; area: Rect }[];
  private readonly notch: Rect = { x: 0, y: 0, width: DESIGN_WIDTH, height: 0 };

  constructor(pieces: readonly SizedPiece[]) {
    this.pieces = pieces.map(([view, { width, height }]) => ({ view, area: { x: 0, y: 0, width, height } }));
  }

  update(notchHeight: number): void {
    this.notch.height = notchHeight;
    this.areas.length = 0;
    if (notchHeight > 0) this.areas.push(this.notch);
    for (const { view, area } of this.pieces) {
      if (!view.visible) continue;
      area.x = view.x - view.pivot.x;
      area.y = view.y - view.pivot.y;
      this.areas.push(area);
    }
  }
}
