import { DESIGN_WIDTH, GAMEPLAY_VIEW_HEIGHT } from '../../../core/GameConstants.ts';
import type { Rect } from '../../../core/Geometry.ts';
import { CULL_PADDINGS } from '../../../world/DepthSorter.ts';
import type { WorldViewport } from '../../../world/WorldViewport.ts';

/** How the camera shows the world: a world point stands on the screen at its own place x zoom + offset. */
export interface CameraPlace {
  readonly x: number;
  readonly y: number;
  readonly zoom: number;
}

/** The world rectangle that the camera shows in a view of that size on the screen. */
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

/** Grass sways wherever it could be seen, with its foot well below the view. */
export function computeReactiveGrassViewport<T extends WorldViewport>(out: T, camera: CameraPlace): T {
  const { paddingLeft, paddingRight, paddingTop, paddingBottom } = CULL_PADDINGS;
  writeCameraWorldViewport(out, camera);
  out.left -= paddingLeft;
  out.right += paddingRight;
  out.top -= paddingTop;
  out.bottom += paddingBottom + (0.2 * GAMEPLAY_VIEW_HEIGHT) / camera.zoom;
  return out;
}

/** The world with so much ground around it that no screen sees its end. */
export function fieldBounds(worldWidth: number, worldHeight: number): Rect {
  const margin = Math.max(DESIGN_WIDTH, GAMEPLAY_VIEW_HEIGHT) * 2;
  return { x: -margin, y: -margin, width: worldWidth + 2 * margin, height: worldHeight + 2 * margin };
}
