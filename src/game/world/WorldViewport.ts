import type { Point } from '../core/Geometry.ts';

export interface WorldViewport {
  left: number;
  right: number;
  top: number;
  bottom: number;
}

export function isPointNearViewport({ x, y }: Readonly<Point>, view: Readonly<WorldViewport>, margin: number): boolean {
  return x >= view.left - margin && x <= view.right + margin && y >= view.top - margin && y <= view.bottom + margin;
}
