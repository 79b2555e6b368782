import { Container, Rectangle, Sprite, Texture } from 'pixi.js';
import type { FencePieceKey } from '../../levels/FencePlan.ts';
import { FENCE_SCALE, planFenceObstacle } from '../../levels/FencePlan.ts';
import type { ObstaclePlacement } from '../../levels/LevelDefinition.ts';
import type { DepthItem } from '../DepthSorter.ts';
import { Preloaded } from '../Preloaded.ts';
import { loadTextureFile, loadTextures } from '../textures/TextureTables.ts';

const FENCE_ASSET_PATHS: Readonly<Record<FencePieceKey, string>> = {
  horizontalLeft: '/assets/obstacles/fence/fence-horizontal-left.png',
  horizontalMid: '/assets/obstacles/fence/fence-horizontal-mid.png',
  horizontalRight: '/assets/obstacles/fence/fence-horizontal-right.png',
  verticalTop: '/assets/obstacles/fence/fence-vertical-top.png',
  verticalMid: '/assets/obstacles/fence/fence-vertical-mid.png',
  verticalBottom: '/assets/obstacles/fence/fence-vertical-bottom.png',
};

/** The upper part of a middle piece shows nothing but its rail. */
const RAIL_HEIGHT = 24;
/** The rail's ends are hidden behind the posts. */
const RAIL_OVERLAP = 3;

const fenceTextures = new Preloaded(() => loadTextures(FENCE_ASSET_PATHS, (path) => loadTextureFile(path)));

export const loadFenceAssets = fenceTextures.load;

/** Given the level's obstacles, the fence joins the others that it touches. */
export function createFenceObstacleView(
  fence: Readonly<ObstaclePlacement>,
  obstacles: readonly ObstaclePlacement[] = [],
): DepthItem {
  const textures = fenceTextures.require('Fence obstacle assets must be loaded before drawing fence obstacles.');
  const { pieces, railTop, localBounds, cullBounds } = planFenceObstacle(fence, textures, obstacles);
  const view = new Container({ label: 'fence-obstacle', eventMode: 'none' });
  view.position.set(fence.x + fence.width / 2, fence.y + fence.height / 2);
  const [first] = pieces;
  if (first && railTop !== null && railTop < first.y) {
    view.addChild(createRail(textures.verticalMid, first.x, railTop, first.y));
  }
  for (const { assetKey, x, y, anchorX, anchorY } of pieces) {
    const anchor = { x: anchorX, y: anchorY };
    view.addChild(new Sprite({ texture: textures[assetKey], x, y, anchor, scale: FENCE_SCALE, roundPixels: true }));
  }
  const depthY = view.y + localBounds.bottom;
  return { view, getDepthY: () => depthY, cullBounds, indexedCull: true };
}

/** Joins a fence to the one that it hangs from. */
function createRail({ source }: Texture, x: number, top: number, bottom: number): Sprite {
  const texture = new Texture({ source, frame: new Rectangle(0, 0, source.width, RAIL_HEIGHT) });
  const rail = new Sprite({ texture, x, y: top - RAIL_OVERLAP, anchor: { x: 0.5, y: 0 } });
  rail.setSize(source.width * FENCE_SCALE, bottom - top + 2 * RAIL_OVERLAP);
  return rail;
}
