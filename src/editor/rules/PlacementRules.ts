import type { Point, Rect } from '../../game/core/Geometry.ts';
import { keysOf } from '../../game/core/Tables.ts';
import type { CatalogLevel, ObstaclePlacement, WindmillPlacement } from '../../game/levels/LevelDefinition.ts';
import { waterCellRects } from '../../game/levels/WaterCells.ts';
import type { EditorContext } from '../EditorContext.ts';
import type { ItemKind, ItemOf, StrokeKind } from '../LevelItems.ts';
import { KIND_NAMES } from '../LevelItems.ts';
import { getBoundaryTreeObstacles } from '../terrain/BoundaryTrees.ts';
import type { Footprint } from './Footprints.ts';
import { footprintOf, footprintsOf, isAnythingCovered, isWarnedUnderTrees } from './Footprints.ts';
import {
  clampFarmingWindmillToWorld,
  findFarmingWindmillPlacementBlocker,
  findTouchedZone,
  getFarmingWindmillZones,
} from './WindmillZones.ts';

// The rules refuse two things: anything on the windmill's zones, and water under crops or the gate. Trees may cover
// everything else, but the designer is warned. Every rule shows a message about what it found.

/** Every kind that has one position and can be moved. The windmill has its own rules. */
export type PlaceableKind = Exclude<ItemKind, 'windmill' | StrokeKind>;

/** Things that must stay dry, with the messages for placing them on water and for placing water under them. */
const DRY_THINGS = {
  crop: { onWater: 'Crops cannot be placed on water.', underIt: 'Water cannot be placed under crops.' },
  gate: { onWater: 'The gate cannot be placed on water.', underIt: 'Water cannot be placed under the gate.' },
};
type DryKind = keyof typeof DRY_THINGS;

/** Whether a new, moved or resized thing may be in the level as given. */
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

/** Applies the change if the rules allow the result. Returns whether they do. */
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

/** Places the windmill, moved into the world if necessary, unless something stands on its zones. */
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

/** Whether the cell may become water. The whole grid is filled around the gate, so only crops can block that. */
export function canPlaceWater(
  editor: EditorContext,
  level: CatalogLevel,
  cell: Readonly<Rect>,
  isFilling: boolean,
): boolean {
  const flooded = keysOf(DRY_THINGS).find((kind) => footprintsOf(level, kind).some((thing) => thing.overlaps(cell)));
  if (!flooded) return true;
  editor.refuse(isFilling ? 'Water fill blocked by crop placements.' : DRY_THINGS[flooded].underIt);
  return false;
}

/** Warns if the thing and a tree overlap, whichever of them is new. */
export function noteTreeOverlaps<Kind extends PlaceableKind>(
  editor: EditorContext,
  level: CatalogLevel,
  kind: Kind,
  item: ItemOf[Kind],
): void {
  const footprint = footprintOf(kind, item);
  const isCovered =
    isWarnedUnderTrees(kind) && getTreeBlockers(level, item.id).some((tree) => footprint.overlaps(tree));
  // The thing must not be compared with itself.
  const others = { ...level, obstacles: level.obstacles.filter(({ id }) => id !== item.id) };
  const isCovering = isTree(item) && isAnythingCovered(others, [item]);
  if (isCovered || isCovering) editor.toastOverlapAllowed();
}

/** Returns the placed and the generated trees, without the one that has this id. */
export function getTreeBlockers(level: CatalogLevel, exceptId?: string): ObstaclePlacement[] {
  return [
    ...level.obstacles.filter((other) => isTree(other) && other.id !== exceptId),
    ...getBoundaryTreeObstacles(level),
  ];
}

/** Only obstacles have this kind. */
function isTree(item: object): item is ObstaclePlacement {
  return 'kind' in item && item.kind === 'tree';
}
