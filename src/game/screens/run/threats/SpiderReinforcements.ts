import { PLAYER_RADIUS } from '../../../core/GameConstants.ts';
import type { Point, Size } from '../../../core/Geometry.ts';
import type { GardenBedMode } from '../../../levels/GardenBeds.ts';
import type { CropPlacement } from '../../../levels/LevelDefinition.ts';
import type { WorldViewport } from '../../../world/WorldViewport.ts';

export type ViewSide = 'top' | 'bottom' | 'left' | 'right';

/** Axis of each side of the view, and the direction that leads out of the view. */
const SIDES = {
  top: { isVertical: true, outward: -1, opposite: 'bottom' },
  bottom: { isVertical: true, outward: 1, opposite: 'top' },
  left: { isVertical: false, outward: -1, opposite: 'right' },
  right: { isVertical: false, outward: 1, opposite: 'left' },
} as const;
const ALL_SIDES: readonly ViewSide[] = ['top', 'bottom', 'left', 'right'];
const DEPTH_STEP = 20;

/** Situation in which reinforcements are placed, after a bed row has been cleared. */
export interface ReinforcementPlace {
  row: number;
  view: Readonly<WorldViewport>;
  world: Readonly<Size>;
  player: Readonly<Point>;
  /** Position of the nearest spider; null if none is chasing. */
  crowd: Readonly<Point> | null;
}

/** Returns the bed row of every crop. Crops with about the same x form a row; rows are numbered from the left. */
export function rebuildGardenBedCropRowIndex(crops: readonly CropPlacement[], tolerance: number): Map<string, number> {
  const rows: { meanX: number; count: number }[] = [];
  const rowByCrop = new Map<string, number>();
  for (const { id, x } of [...crops].sort((a, b) => a.x - b.x || a.y - b.y)) {
    const known = rows.findIndex(({ meanX }) => Math.abs(meanX - x) <= tolerance);
    const index = known < 0 ? rows.push({ meanX: x, count: 0 }) - 1 : known;
    const row = rows[index];
    if (row) {
      row.count++;
      row.meanX += (x - row.meanX) / row.count;
    }
    rowByCrop.set(id, index);
  }
  return rowByCrop;
}

/** Returns one point per spider, in a loose line outside the view. Some may lie outside the world. */
export function getOffscreenSpiderReinforcementPoints(
  place: Readonly<ReinforcementPlace>,
  beds: Readonly<GardenBedMode>,
): Point[] {
  const { row, view, player, crowd } = place;
  const side = resolveSpiderReinforcementSpawnSide(place, beds);
  const { isVertical, outward } = SIDES[side];
  const anchor = crowd ?? player;
  const count = beds.reinforcementSpidersPerRow;
  return Array.from({ length: count }, (_, index) => {
    const along = (index - (count - 1) / 2) * (34 + 2 * row);
    const out = view[side] + outward * (beds.reinforcementSpawnPadding + index * DEPTH_STEP);
    return isVertical ? { x: anchor.x + along, y: out } : { x: out, y: anchor.y + along };
  });
}

/** Returns the side where the spiders already are, or if the field ends there, another one with enough room. */
function resolveSpiderReinforcementSpawnSide(
  { row, view, world, player, crowd }: Readonly<ReinforcementPlace>,
  beds: Readonly<GardenBedMode>,
): ViewSide {
  const wanted = beds.dynamicSpawnSideEnabled ? getSpiderReinforcementPreferredSide(row, player, crowd) : 'bottom';
  const hasRoom = (side: ViewSide): boolean => {
    const { isVertical, outward } = SIDES[side];
    const line = view[side] + outward * beds.reinforcementSpawnPadding;
    return line >= PLAYER_RADIUS && line <= (isVertical ? world.height : world.width) - PLAYER_RADIUS;
  };
  return [wanted, SIDES[wanted].opposite, ...ALL_SIDES].find(hasRoom) ?? wanted;
}

function getSpiderReinforcementPreferredSide(
  row: number,
  player: Readonly<Point>,
  crowd: Readonly<Point> | null,
): ViewSide {
  if (!crowd) return row % 2 === 0 ? 'bottom' : 'top';
  const dx = crowd.x - player.x;
  const dy = crowd.y - player.y;
  // Slightly favours the top and bottom, because the view is taller than it is wide.
  if (Math.abs(dy) * 1.18 >= Math.abs(dx)) return dy >= 0 ? 'bottom' : 'top';
  return dx >= 0 ? 'right' : 'left';
}
