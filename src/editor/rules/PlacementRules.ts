import type { Point, Rect } from '../../game/core/Geometry.ts';
import type { CatalogLevel, ObstaclePlacement, WindmillPlacement } from '../../game/levels/LevelDefinition.ts';
import { boundaryTreesClearOfGate } from '../../game/levels/Strokes.ts';
import { circleOverlapsWater } from '../../game/levels/WaterCells.ts';
import type { EditorContext } from '../EditorContext.ts';
import type { ItemOf } from '../LevelItems.ts';
import type { Footprint } from './Footprints.ts';
import { CROP_MARKER_RADIUS, footprintOf, footprintsOf } from './Footprints.ts';
import type { FarmingWindmillZone } from './WindmillZones.ts';
import {
  clampFarmingWindmillToWorld,
  findFarmingWindmillPlacementBlocker,
  findTouchedZone,
  getFarmingWindmillZones,
} from './WindmillZones.ts';

// Two things are refused: whatever stands on the windmill's zones, and crops on water. Trees may cover anything, but the
// designer is told. Every rule says in a toast what it found.

/** All that stands in one place and can be put into another. The windmill has rules of its own. */
export type PlaceableKind = 'gate' | 'obstacle' | 'region' | 'crop' | 'enemy' | 'decor' | 'grassClump' | 'lantern';

/** Beds and grass may lie under trees. */
const NOTED_UNDER_TREES: readonly PlaceableKind[] = ['gate', 'obstacle', 'crop', 'enemy', 'decor', 'lantern'];
/** What a new tree may cover. */
const COVERED_BY_TREES = ['gate', 'crop', 'enemy', 'grassClump', 'decor', 'lantern', 'obstacle'] as const;

/** Whether the thing may be in the level as it is given: new, moved or of another size. */
export function canPlaceItem<Kind extends PlaceableKind>(
  editor: EditorContext,
  level: CatalogLevel,
  kind: Kind,
  item: ItemOf[Kind],
): boolean {
  if (kind === 'crop' && !canPlaceCropOnWater(editor, level, item)) return false;
  if (!canPlaceAwayFromFarmingWindmill(editor, level, footprintOf(kind, item))) return false;
  noteTreeOverlaps(editor, level, kind, item);
  return true;
}

/** Changes the thing as told, if it may be like that. */
export function changeItem<Kind extends PlaceableKind>(
  editor: EditorContext,
  level: CatalogLevel,
  kind: Kind,
  item: ItemOf[Kind],
  change: Partial<ItemOf[Kind]> | Partial<Rect>,
): boolean {
  if (!canPlaceItem(editor, level, kind, { ...item, ...change })) return false;
  Object.assign(item, change);
  return true;
}

export function canPlaceAwayFromFarmingWindmill(
  editor: EditorContext,
  level: CatalogLevel,
  footprint: Footprint,
): boolean {
  return isClear(editor, findTouchedZone(getFarmingWindmillZones(level.windmill), footprint));
}

/** Puts the windmill there, moved into the world, if nothing stands on its zones. */
export function trySetFarmingWindmillPlacement(
  editor: EditorContext,
  level: CatalogLevel,
  windmill: Readonly<WindmillPlacement>,
): boolean {
  const placed = clampFarmingWindmillToWorld(windmill, level);
  if (!canPlaceFarmingWindmill(editor, level, placed)) return false;
  level.windmill = placed;
  return true;
}

export function canPlaceFarmingWindmill(
  editor: EditorContext,
  level: CatalogLevel,
  windmill: Readonly<Point>,
): boolean {
  return isClear(editor, findFarmingWindmillPlacementBlocker(level, getFarmingWindmillZones(windmill)));
}

function isClear(editor: EditorContext, touched: FarmingWindmillZone | undefined): boolean {
  if (touched) editor.toastPlacementBlocked(`${touched.label} must stay clear.`);
  return !touched;
}

function canPlaceCropOnWater(editor: EditorContext, level: CatalogLevel, { x, y }: Readonly<Point>): boolean {
  const { worldWidth, worldHeight, waterCells } = level;
  const isWet = circleOverlapsWater(worldWidth, worldHeight, waterCells, { x, y, radius: CROP_MARKER_RADIUS });
  if (isWet) editor.toastPlacementBlocked('Crops cannot be placed on water.');
  return !isWet;
}

export function doesWaterCellOverlapCrop(level: CatalogLevel, cell: Readonly<Rect>): boolean {
  return footprintsOf(level, 'crop').some((crop) => crop.overlaps(cell));
}

/** Warns when the thing and a tree cover each other, whichever of them is new. */
export function noteTreeOverlaps<Kind extends PlaceableKind>(
  editor: EditorContext,
  level: CatalogLevel,
  kind: Kind,
  item: ItemOf[Kind],
): void {
  // Nothing covers itself.
  const obstacles = level.obstacles.filter(({ id }) => id !== item.id);
  const footprint = footprintOf(kind, item);
  const isCovered =
    NOTED_UNDER_TREES.includes(kind) &&
    [...obstacles.filter(isTree), ...boundaryTreesClearOfGate(level)].some((tree) => footprint.overlaps(tree));
  const isCovering =
    isTree(item) &&
    COVERED_BY_TREES.some((other) =>
      footprintsOf({ ...level, obstacles }, other).some((thing) => thing.overlaps(item)),
    );
  if (isCovered || isCovering) editor.toastOverlapAllowed();
}

/** Only obstacles can be of this kind. */
function isTree(item: object): item is ObstaclePlacement {
  return 'kind' in item && item.kind === 'tree';
}
