import { Sprite } from 'pixi.js';
import { lerpColor } from '../../core/Colors.ts';
import { DEFAULT_WORLD_HEIGHT, DEFAULT_WORLD_WIDTH } from '../../core/GameConstants.ts';
import type { Rect } from '../../core/Geometry.ts';
import { hashString32, hashToUnit } from '../../core/Hashing.ts';
import type { LevelDefinition } from '../../levels/LevelDefinition.ts';
import { createRoadGrid, hasGridCell, roadCellAtPoint } from '../../levels/LevelGrid.ts';
import { boundaryTreesClearOfGate } from '../../levels/Strokes.ts';
import type { DepthItem } from '../DepthSorter.ts';
import type { BiomeDecorTextures } from './BiomeDecorTextures.ts';
import { createTreetop, standingItem } from './DecorSprites.ts';

/** One picture shows so much forest that two or three fill the screen. */
const CANOPY = { scale: 0.5, step: 204, above: 30 };
const TREE_STEP = 60;
/** A forest goes on below the field where its trees come this near to the edge. */
const EDGE_REACH = 120;
const DEPTH_TINT = 0x2f6a5e;

/** The crowns that close the view above the first trees. */
const BACKDROP = { y: 30, step: 46, size: 1.12, share: 0.5 };

/**
 * The forest beyond a field. Below its lower edge it goes on under the buttons, the farther the darker; at its upper edge
 * dark crowns stand behind the first trees. Nobody gets there, but the camera sees it.
 */
export function createForestBeyond(level: Readonly<LevelDefinition>, textures: BiomeDecorTextures): DepthItem[] {
  const { id, worldWidth = DEFAULT_WORLD_WIDTH, worldHeight = DEFAULT_WORLD_HEIGHT } = level;
  const trees = boundaryTreesClearOfGate(level);
  const isForest = createForestFinder(level, trees);
  const items: DepthItem[] = [];

  for (let x = 0; x < worldWidth + BACKDROP.step; x += BACKDROP.step) {
    if (!isForest(x, 0)) continue;
    const seed = hashString32(`${id}-behind-${x}`);
    const size = BACKDROP.size * (0.9 + 0.2 * hashToUnit(seed, 0));
    const sprite = createTreetop({ x, y: BACKDROP.y + 8 * hashToUnit(seed, 1), size }, textures);
    sprite.scale.set(sprite.scale.x * size);
    sprite.tint = lerpColor(0xa4d4b4, DEPTH_TINT, BACKDROP.share);
    items.push(standingItem(sprite));
  }

  for (let x = 0; x < worldWidth + CANOPY.step / 2; x += CANOPY.step) {
    if (!isForest(x, worldHeight)) continue;
    const sprite = new Sprite({ texture: textures.canopy, label: 'forest-canopy', anchor: { x: 0.5, y: 0 } });
    const isMirrored = hashToUnit(hashString32(`${id}-canopy-${x}`), 0) < 0.5;
    sprite.position.set(x, worldHeight - CANOPY.above);
    sprite.scale.set(isMirrored ? -CANOPY.scale : CANOPY.scale, CANOPY.scale);
    // Before all trees of the field.
    items.push({ ...standingItem(sprite), getDepthY: () => worldHeight + CANOPY.step });
  }
  return items;
}

/** Tells whether a forest stands at a place on the field's upper or lower edge. Roads lead out of it. */
function createForestFinder(
  { worldWidth = DEFAULT_WORLD_WIDTH, worldHeight = DEFAULT_WORLD_HEIGHT, roadCells }: Readonly<LevelDefinition>,
  trees: readonly Readonly<Rect>[],
): (x: number, edgeY: number) => boolean {
  const roads = createRoadGrid(worldWidth, worldHeight, roadCells);
  return (x, edgeY) => {
    const cell = roadCellAtPoint(roads, x, edgeY === 0 ? 1 : edgeY - 1);
    if (cell && hasGridCell(roads, cell.column, cell.row)) return false;
    return trees.some((tree) => {
      const aside = Math.abs(tree.x + tree.width / 2 - x);
      return aside < 1.2 * TREE_STEP && Math.abs(tree.y + tree.height / 2 - edgeY) < EDGE_REACH;
    });
  };
}
