import type { Container } from 'pixi.js';
import { DESIGN_WIDTH } from '../../core/GameConstants.ts';
import type { Rect, Size } from '../../core/Geometry.ts';

export type SizedPiece = readonly [view: Container, size: Readonly<Size>];

/** Finds the areas that the HUD or a notch covers, so that marks on the field can avoid them. */
export class HudFootprint {
  /** The covered areas at the last update, ordered from top to bottom. Hidden pieces cover nothing. */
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
