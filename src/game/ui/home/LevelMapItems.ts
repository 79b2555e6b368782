import type { Container } from 'pixi.js';
import { DEFAULT_WORLD_HEIGHT, DEFAULT_WORLD_WIDTH } from '../../core/GameConstants.ts';
import type { Point } from '../../core/Geometry.ts';
import { rectCenter } from '../../core/Geometry.ts';
import type { LevelDefinition, ObstaclePlacement } from '../../levels/LevelDefinition.ts';
import { createRoadGrid, roadCellCenter, roadCellNeighbours, sortRoadCells } from '../../levels/LevelGrid.ts';
import type { BoundaryTree } from '../../levels/Strokes.ts';
import { boundaryTreesClearOfGate } from '../../levels/Strokes.ts';
import { planTree } from '../../levels/TreePlan.ts';
import { getBiomeDecorTextures } from '../../world/decor/BiomeDecorTextures.ts';
import { createDecorSprite, createLanternPost, createTree } from '../../world/decor/DecorSprites.ts';
import { createEntranceVisual } from '../../world/decor/EntranceView.ts';
import { createLevelGrassClump, listLevelGrass } from '../../world/decor/GrassClumpLook.ts';
import { createLanternLight } from '../../world/decor/LanternLight.ts';
import { getRoadTiles } from '../../world/TileSheets.ts';
import { createGroundRegionsVisual } from '../../world/terrain/GroundRegions.ts';
import { createGroundTileFill } from '../../world/terrain/GroundTileFill.ts';
import { createWaterLayer } from '../../world/terrain/GroundWaterHoles.ts';

const GROUND_Z = 0;
const WATER_Z = 8;
const ROAD_Z = 12;
const REGION_Z = 18;

/** Beginnings of the keys by which the map tells its items apart. */
export const MAP_ITEM_KEYS = {
  ground: 'ground:',
  road: 'road:',
  decor: 'decor:',
  grass: 'grass:',
  entrance: 'entrance:',
} as const;

/** One thing on the level map. */
export interface MapItemDescriptor {
  /** Unique within a level. When the map moves to another level, things with the same key stay as they are. */
  readonly key: string;
  /** The closer this point is to the gate, the sooner the thing comes or leaves. */
  readonly center: Readonly<Point>;
  create(): Container;
}

/** Returns everything that the map shows of a level, as the field of a run draws it. */
export function createDescriptors(level: Readonly<LevelDefinition>): MapItemDescriptor[] {
  return [...describeGround(level), ...describeTrees(level), ...describeDecor(level), describeEntrance(level)];
}

function describeGround(level: Readonly<LevelDefinition>): MapItemDescriptor[] {
  const { worldWidth = DEFAULT_WORLD_WIDTH, worldHeight = DEFAULT_WORLD_HEIGHT } = level;
  const { id, groundColor, waterCells, roadCells, groundRegions = [] } = level;
  const size = { worldWidth, worldHeight };
  const center = { x: worldWidth / 2, y: worldHeight / 2 };
  const roads = createRoadGrid(worldWidth, worldHeight, roadCells);
  return [
    {
      key: `${MAP_ITEM_KEYS.ground}${id}`,
      center,
      create: () => placeAround(center, createGroundTileFill({ ...size, groundColor }), GROUND_Z),
    },
    {
      key: `water:${id}`,
      center,
      create: () => placeAround(center, createWaterLayer({ ...size, waterCells }), WATER_Z),
    },
    ...sortRoadCells(roads.cells).map((cell) => {
      const center = roadCellCenter(roads, cell.column, cell.row);
      const neighbours = roadCellNeighbours(roads, cell.column, cell.row);
      return {
        // In a world of another size, the same cell lies elsewhere. Its neighbours decide which tile it shows.
        key: `${MAP_ITEM_KEYS.road}${center.x}:${center.y}:${Object.values(neighbours)}`,
        center,
        create: () => layer(getRoadTiles().createTile(roads, cell, neighbours), ROAD_Z),
      };
    }),
    ...groundRegions.map((region) => ({
      key: `region:${region.id}`,
      center: rectCenter(region),
      create: () => placeAround(rectCenter(region), createGroundRegionsVisual([region]), REGION_Z),
    })),
  ];
}

function describeTrees(level: Readonly<LevelDefinition>): MapItemDescriptor[] {
  const describe = (kind: string, tree: Readonly<ObstaclePlacement & Pick<BoundaryTree, 'gate'>>) => ({
    key: `${MAP_ITEM_KEYS.decor}${kind}:${tree.id}`,
    center: planTree(tree, tree.gate),
    create: () => stand(createTree(tree, getBiomeDecorTextures()).view),
  });
  const trees = level.obstacles.filter(({ kind }) => kind === 'tree');
  return [
    ...boundaryTreesClearOfGate(level).map((tree) => describe('boundary-tree', tree)),
    ...trees.map((tree) => describe('tree', tree)),
  ];
}

function describeDecor(level: Readonly<LevelDefinition>): MapItemDescriptor[] {
  const { id, groundDecor = [], lanterns = [] } = level;
  const textures = getBiomeDecorTextures();
  return [
    ...groundDecor.map((item) => ({
      key: `${MAP_ITEM_KEYS.decor}ground:${item.id}`,
      center: item,
      create: () => stand(createDecorSprite(item, textures)),
    })),
    // Each glow lies right behind its post.
    ...lanterns.map((lantern) => ({
      key: `${MAP_ITEM_KEYS.decor}lantern-light:${lantern.id}`,
      center: lantern,
      create: () => layer(createLanternLight(lantern), lantern.y - 1),
    })),
    ...lanterns.map((lantern) => ({
      key: `${MAP_ITEM_KEYS.decor}lantern:${lantern.id}`,
      center: lantern,
      create: () => stand(createLanternPost(lantern, textures).view),
    })),
    ...listLevelGrass(level).map((clump) => ({
      key: `${MAP_ITEM_KEYS.grass}${clump.id}`,
      center: clump,
      create: () => stand(createLevelGrassClump(id, clump, textures)),
    })),
  ];
}

function describeEntrance({ id, gate }: Readonly<LevelDefinition>): MapItemDescriptor {
  const key = `${MAP_ITEM_KEYS.entrance}${id}:main`;
  return { key, center: rectCenter(gate), create: () => stand(createEntranceVisual(gate)) };
}

function layer<View extends Container>(view: View, zIndex: number): View {
  view.zIndex = zIndex;
  return view;
}

/** Draws whatever stands further down in front. */
function stand<View extends Container>(view: View): View {
  return layer(view, view.y);
}

/** Lets a view that is drawn in world coordinates grow and shrink around its own centre. */
function placeAround<View extends Container>(center: Readonly<Point>, view: View, zIndex: number): View {
  view.pivot.copyFrom(center);
  view.position.copyFrom(center);
  return layer(view, zIndex);
}
