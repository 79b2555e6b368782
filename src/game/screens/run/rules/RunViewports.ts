import { DESIGN_WIDTH, GAMEPLAY_VIEW_HEIGHT } from '../../../core/GameConstants.ts';
import type { Rect } from '../../../core/Geometry.ts';
import { CULL_PADDINGS } from '../../../world/DepthSorter.ts';
import type { CameraPlace, WorldViewport } from '../../../world/WorldViewport.ts';
import { writeCameraWorldViewport } from '../../../world/WorldViewport.ts';

/** Writes the area in which grass is updated. It extends far below the view, because grass there can reach into it. */
export function computeReactiveGrassViewport<T extends WorldViewport>(out: T, camera: CameraPlace): T {
  const { paddingLeft, paddingRight, paddingTop } = CULL_PADDINGS;
  writeCameraWorldViewport(out, camera);
  out.left -= paddingLeft;
  out.right += paddingRight;
  out.top -= paddingTop;
  out.bottom += cullBottomPadding(1 / camera.zoom);
  return out;
}

export function cullBottomPadding(inverseZoom: number): number {
  return CULL_PADDINGS.paddingBottom + 0.2 * GAMEPLAY_VIEW_HEIGHT * inverseZoom;
}

/** Returns the area of the ground, which extends so far beyond the world that its edge is never visible. */
export function fieldBounds(worldWidth: number, worldHeight: number): Rect {
  const margin = Math.max(DESIGN_WIDTH, GAMEPLAY_VIEW_HEIGHT) * 2;
  return { x: -margin, y: -margin, width: worldWidth + 2 * margin, height: worldHeight + 2 * margin };
}
