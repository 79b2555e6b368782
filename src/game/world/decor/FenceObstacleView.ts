import { Container, Rectangle, Sprite, Texture } from 'pixi.js';
import { pictureTable } from '../../engine/pictures/Pictures.ts';
import type { FencePieceKey } from '../../levels/FencePlan.ts';
import { FENCE_SCALE, planFenceObstacle } from '../../levels/FencePlan.ts';
import type { ObstaclePlacement } from '../../levels/LevelDefinition.ts';
import type { DepthItem } from '../DepthSorter.ts';

export const getFenceTextures = pictureTable<FencePieceKey>({
  horizontalLeft: 'obstacles/fence/fence-horizontal-left',
  horizontalMid: 'obstacles/fence/fence-horizontal-mid',
  horizontalRight: 'obstacles/fence/fence-horizontal-right',
  verticalTop: 'obstacles/fence/fence-vertical-top',
  verticalMid: 'obstacles/fence/fence-vertical-mid',
  verticalBottom: 'obstacles/fence/fence-vertical-bottom',
});

/** Height of the upper part of a middle piece, which shows only its rail. */
const RAIL_HEIGHT = 24;
/** How far each end of the rail reaches behind the posts. */
const RAIL_OVERLAP = 3;

let railTexture: Texture | null = null;

/** The fence joins those of `obstacles` that it touches. */
export function createFenceObstacleView(
  fence: Readonly<ObstaclePlacement>,
  obstacles: readonly ObstaclePlacement[] = [],
): DepthItem {
  const textures = getFenceTextures();
  const { pieces, railTop, localBounds, cullBounds } = planFenceObstacle(fence, textures, obstacles);
  const view = new Container({ label: 'fence-obstacle', eventMode: 'none' });
  view.position.set(fence.x + fence.width / 2, fence.y + fence.height / 2);
  const [first] = pieces;
  if (first && railTop !== null && railTop < first.y) {
    view.addChild(createRail(first.x, railTop, first.y));
  }
  for (const { assetKey, x, y, anchorX, anchorY } of pieces) {
    const anchor = { x: anchorX, y: anchorY };
    view.addChild(new Sprite({ texture: textures[assetKey], x, y, anchor, scale: FENCE_SCALE, roundPixels: true }));
  }
  const depthY = view.y + localBounds.bottom;
  return { view, getDepthY: () => depthY, cullBounds, indexedCull: true };
}

function createRail(x: number, top: number, bottom: number): Sprite {
  const texture = getRailTexture();
  const rail = new Sprite({ texture, x, y: top - RAIL_OVERLAP, anchor: { x: 0.5, y: 0 }, roundPixels: true });
  rail.setSize(texture.width * FENCE_SCALE, bottom - top + 2 * RAIL_OVERLAP);
  return rail;
}

/** Cached, because the texture source keeps a reference to every texture cut from it. */
function getRailTexture(): Texture {
  if (railTexture) return railTexture;
  const { source, frame } = getFenceTextures().verticalMid;
  railTexture = new Texture({ source, frame: new Rectangle(frame.x, frame.y, frame.width, RAIL_HEIGHT) });
  return railTexture;
}
