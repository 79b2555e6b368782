import type { Point, Rect } from '../../../core/Geometry.ts';

/** Positions above the gate where tutorial levels used to have crops. Grass and decor still leave them free. */
const OFFSETS: readonly (readonly [x: number, y: number])[] = [
  [0, -160],
  [-112, -250],
  [112, -276],
  [0, -382],
  [132, -468],
  [190, -210],
];

export function computeFtueCropPositions(gate: Readonly<Rect>): Point[] {
  return OFFSETS.map(([x, y]) => ({ x: gate.x + gate.width / 2 + x, y: gate.y + y }));
}
