import { DESIGN_WIDTH, GAMEPLAY_VIEW_HEIGHT } from '../core/GameConstants.ts';
import type { Point } from '../core/Geometry.ts';
import type { GridArea } from '../core/PointGrid.ts';

export type WorldViewport = GridArea;

export function isPointNearViewport({ x, y }: Readonly<Point>, view: Readonly<WorldViewport>, margin: number): boolean {
  return x >= view.left - margin && x <= view.right + margin && y >= view.top - margin && y <= view.bottom + margin;
}

/** Transform from the world to the screen: screen position = world position × zoom + (x, y). */
export interface CameraPlace {
  readonly x: number;
  readonly y: number;
  readonly zoom: number;
}

/** Writes the part of the world that the camera shows in a view of this size into `out` and returns it. */
export function writeCameraWorldViewport<T extends WorldViewport>(
  out: T,
  { x, y, zoom }: CameraPlace,
  viewWidth = DESIGN_WIDTH,
  viewHeight = GAMEPLAY_VIEW_HEIGHT,
): T {
  if (!(Number.isFinite(zoom) && zoom > 0)) throw new Error('Camera zoom must be a finite positive number.');
  out.left = -x / zoom;
  out.right = (viewWidth - x) / zoom;
  out.top = -y / zoom;
  out.bottom = (viewHeight - y) / zoom;
  return out;
}

/**
 * Corrects one coordinate of the camera so that the view stays inside the world, unless the world is smaller than the
 * view. `worldSize` is the size on the screen.
 */
export function keepCameraInWorld(origin: number, worldSize: number, viewSize: number): number {
  return Math.max(viewSize - worldSize, Math.min(0, origin));
}
