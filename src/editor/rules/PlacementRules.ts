import type { Point, Rect } from '../../game/core/Geometry.ts';
import { keysOf } from '../../game/core/Tables.ts';
import type { CatalogLevel, ObstaclePlacement, WindmillPlacement } from '../../game/levels/LevelDefinition.ts';
import { boundaryTreesClearOfGate } from '../../game/levels/Strokes.ts';
import { waterCellRects } from '../../game/levels/WaterCells.ts';
import type { EditorContext } from '../EditorContext.ts';
import type { ItemKind, ItemOf, StrokeKind } from '../LevelItems.ts';
import { KIND_NAMES } from '../LevelItems.ts';
import type { Footprint } from './Footprints.ts';
import { footprintOf, footprintsOf, isAnythingCovered, isWarnedUnderTrees } from './Footprints.ts';
import {
  clampFarmingWindmillToWorld,
  findFarmingWindmillPlacementBlocker,
  findTouchedZone,
  getFarmingWindmillZones,
} from './WindmillZones.ts';

// Two things are refused: whatever stands on the windmill's zones, and water under what must stay dry. Trees may cover
// anything, but the designer is told. Every rule says in a toast what it found.

/** All that stands in one place and can be put into another. The windmill has rules of its own. */
export type PlaceableKind = Exclude<ItemKind, 'windmill' | StrokeKind>;

/** What must stay dry, and what the designer is told when he puts it on water or water under it. */
const DRY_THINGS = {
  crop: { onWater: 'Crops cannot be placed on water.', underIt: 'Water cannot be placed under crops.' },
  gate: { onWater: 'The gate cannot be placed on water.', underIt: 'Water cannot be placed under the gate.' },
};
type DryKind = keyof typeof DRY_THINGS;

/** Whether the thing may be in the level as it is given: new, moved or of another size. */
export function canPlaceItem<Kind extends PlaceableKind>(
  editor: EditorContext,
  level: CatalogLevel,
  kind: Kind,
  item: ItemOf[Kind],
): boolean {
  if (isDryKind(kind) && !canPlaceOnWater(editor, level, kind, footprintOf(kind, item))) return false;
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
  const touched = findTouchedZone(getFarmingWindmillZones(level.windmill), footprint);
  if (touched) editor.refuse(`${touched.label} must stay clear.`);
  return !touched;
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
  const blocker = findFarmingWindmillPlacementBlocker(level, getFarmingWindmillZones(windmill));
  if (blocker) {
    const { zone, kind } = blocker;
    editor.refuse(`${zone.label} must stay clear. In the way: ${KIND_NAMES[kind].toLowerCase()}.`);
  }
  return !blocker;
}

function isDryKind(kind: PlaceableKind): kind is DryKind {
  return Object.hasOwn(DRY_THINGS, kind);
}

function canPlaceOnWater(editor: EditorContext, level: CatalogLevel, kind: DryKind, footprint: Footprint): boolean {
  const water = waterCellRects(level.worldWidth, level.worldHeight, level.waterCells);
  const isWet = water.some((cell) => footprint.overlaps(cell));
  if (isWet) editor.refuse(DRY_THINGS[kind].onWater);
  return !isWet;
}

/** Why there can be no water in that place; null if there can. */
export function findWaterRefusal(level: CatalogLevel, cell: Readonly<Rect>): string | null {
  const flooded = keysOf(DRY_THINGS).find((kind) => footprintsOf(level, kind).some((thing) => thing.overlaps(cell)));
  return flooded ? DRY_THINGS[flooded].underIt : null;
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
  const trees = [...obstacles.filter(isTree), ...boundaryTreesClearOfGate(level)];
  const footprint = footprintOf(kind, item);
  const isCovered = isWarnedUnderTrees(kind) && trees.some((tree) => footprint.overlaps(tree));
  const isCovering = isTree(item) && isAnythingCovered({ ...level, obstacles }, [item]);
  if (isCovered || isCovering) editor.toastOverlapAllowed();
}

/** Only obstacles can be of this kind. */
function isTree(item: object): item is ObstaclePlacement {
  return 'kind' in item && item.kind === 'tree';
}
