import { Graphics } from 'pixi.js';
import { GAME_COLORS } from '../../../core/GameConstants.ts';
import type { Point } from '../../../core/Geometry.ts';

/** An arrow over the worker's head that points to a rare crop. */
export class ScannerArrow extends Graphics {
  constructor() {
    super({ label: 'scanner-arrow', visible: false });
    this.poly([0, -18, 12, 10, 3, 7, 0, 20, -3, 7, -12, 10])
      .fill(GAME_COLORS.rare)
      .stroke({ color: 0x3d1748, width: 2 });
  }

  point(from: Readonly<Point>, to: Readonly<Point> | null): void {
    this.visible = to !== null;
    if (!to) return;
    this.position.set(from.x, from.y - 34);
    // The arrow is drawn pointing up.
    this.rotation = Math.atan2(to.y - from.y, to.x - from.x) + Math.PI / 2;
  }
}
