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

// Three things are refused: whatever stands on the windmill's zones, water under what must stay dry, and what would block
// the burrow. Trees may cover anything else, but the designer is told. Every rule says in a toast what it found.

/** All that stands in one place and can be put into another. The windmill has rules of its own. */
export type PlaceableKind = Exclude<ItemKind, 'windmill' | StrokeKind>;

/** What must stay dry, and what the designer is told when he puts it on water or water under it. */
const DRY_THINGS = {
  crop: { onWater: 'Crops cannot be placed on water.', underIt: 'Water cannot be placed under crops.' },
  gate: { onWater: 'The gate cannot be placed on water.', underIt: 'Water cannot be placed under the gate.' },
  obstacle: { onWater: 'Obstacles cannot be placed on water.', underIt: 'Water cannot be placed under obstacles.' },
  enemy: { onWater: 'Enemies cannot be placed on water.', underIt: 'Water cannot be placed under enemies.' },
  lantern: { onWater: 'Lanterns cannot be placed on water.', underIt: 'Water cannot be placed under lanterns.' },
};
type DryKind = keyof typeof DRY_THINGS;

/** What nobody should find in the burrow's door. */
const GATE_BLOCKERS = ['obstacle', 'crop', 'enemy'] as const;

/** Whether the thing may be in the level as it is given: new, moved or of another size. */
export function canPlaceItem<Kind extends PlaceableKind>(
  editor: EditorContext,
  level: CatalogLevel,
  kind: Kind,
  item: ItemOf[Kind],
): boolean {
  if (isDryKind(kind) && !canPlaceOnWater(editor, level, kind, footprintOf(kind, item))) return false;
  if (!canPlaceAwayFromFarmingWindmill(editor, level, footprintOf(kind, item))) return false;
  if (!isGateClear(editor, level, kind, item)) return false;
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

/** Whether the cell may become water, or all of the grid with it. */
export function canPlaceWater(
  editor: EditorContext,
  level: CatalogLevel,
  cell: Readonly<Rect>,
  isFilling: boolean,
): boolean {
  const flooded = keysOf(DRY_THINGS).find((kind) => footprintsOf(level, kind).some((thing) => thing.overlaps(cell)));
  if (!flooded) return true;
  const filling = `Water fill blocked by ${KIND_NAMES[flooded].toLowerCase()} placements.`;
  editor.refuse(isFilling ? filling : DRY_THINGS[flooded].underIt);
  return false;
}

/** The thing may be the gate itself. */
function isGateClear<Kind extends PlaceableKind>(
  editor: EditorContext,
  level: CatalogLevel,
  kind: Kind,
  item: ItemOf[Kind],
): boolean {
  const gate = kind === 'gate' ? { ...level.gate, ...item } : level.gate;
  const blocker = GATE_BLOCKERS.find((other) => {
    const moved = other === kind ? [footprintOf(kind, item)] : [];
    const footprints = kind === 'gate' ? footprintsOf(level, other) : moved;
    return footprints.some((thing) => thing.overlaps(gate));
  });
  if (blocker) editor.refuse(`The gate must stay clear. In the way: ${KIND_NAMES[blocker].toLowerCase()}.`);
  return !blocker;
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
