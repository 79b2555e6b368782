import type {
  AwakeningTier,
  CatalogLevel,
  CropPlacement,
  EnemyPlacement,
  GateRect,
  GrassClump,
  GroundDecorItem,
  GroundRegion,
  Lantern,
  ObstaclePlacement,
  StrokePath,
  WindmillPlacement,
} from '../game/levels/LevelDefinition.ts';
import type { RoadGrid } from '../game/levels/LevelGrid.ts';
import { createRoadGrid } from '../game/levels/LevelGrid.ts';

/** The record type of each kind of thing. The gate needs no id, because a level has only one. */
export interface ItemOf {
  decor: GroundDecorItem;
  grassClump: GrassClump;
  enemy: EnemyPlacement;
  grass: StrokePath;
  lantern: Lantern;
  crop: CropPlacement;
  boundary: StrokePath;
  obstacle: ObstaclePlacement;
  region: GroundRegion;
  gate: GateRect & { id?: undefined };
  windmill: WindmillPlacement;
}
export type ItemKind = keyof ItemOf;
export type StrokeKind = 'grass' | 'boundary';
export type CellKind = 'road' | 'water';

/** Refers to one thing of a level. The id of a cell is its key. Never changed in place. */
export type SelectionRef =
  | { readonly kind: 'gate'; readonly id?: undefined }
  | { readonly kind: Exclude<ItemKind, 'gate'> | CellKind; readonly id: string };

export const KIND_NAMES: Readonly<Record<SelectionRef['kind'], string>> = {
  gate: 'Gate',
  windmill: 'Windmill',
  obstacle: 'Obstacle',
  crop: 'Crop',
  enemy: 'Enemy',
  region: 'Region',
  road: 'Road Cell',
  water: 'Water Cell',
  grass: 'Grass',
  grassClump: 'Grass Clump',
  decor: 'Decor',
  lantern: 'Lantern',
  boundary: 'Boundary',
};

export function isCellKind(kind: SelectionRef['kind']): kind is CellKind {
  return kind === 'road' || kind === 'water';
}

/** Whether a thing is on the field at this awakening tier. Things without a tier are always there. */
export function isOnField(item: object, tier: AwakeningTier): boolean {
  return !('awakeningTier' in item && Number(item.awakeningTier) > tier);
}

/** Fences are not rounded to whole pixels, because their pieces determine their length. */
export function isFence(item: object): boolean {
  return 'kind' in item && item.kind === 'fence';
}

/** Returns the level's lists by kind. Those for gate and windmill are created here: changing them has no effect. */
export function itemLists(level: CatalogLevel): { [Kind in ItemKind]: ItemOf[Kind][] } {
  return {
    decor: level.groundDecor,
    grassClump: level.grassClumps,
    enemy: level.enemies,
    grass: level.grassStrokes,
    lantern: level.lanterns,
    crop: level.cropPlacements,
    boundary: level.boundaryStrokes,
    obstacle: level.obstacles,
    region: level.groundRegions,
    gate: [level.gate],
    windmill: level.windmill ? [level.windmill] : [],
  };
}

/** The level's lists for each kind of cell. A cell is never both road and water, so painting one removes the other. */
export const CELL_FIELDS = {
  road: { own: 'roadCells', other: 'waterCells' },
  water: { own: 'waterCells', other: 'roadCells' },
} as const;

/** Returns the grid of the level's roads and water, with the cells of this kind, or with none. */
export function gridOf(level: CatalogLevel, kind?: CellKind): RoadGrid {
  return createRoadGrid(level.worldWidth, level.worldHeight, kind && level[CELL_FIELDS[kind].own]);
}

export function findItem<Kind extends ItemKind>(
  level: CatalogLevel,
  kind: Kind,
  id: string | undefined,
): ItemOf[Kind] | undefined {
  return itemLists(level)[kind].find((item) => item.id === id);
}
