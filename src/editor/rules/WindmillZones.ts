import type { Point, Rect } from '../../game/core/Geometry.ts';
import { clamp } from '../../game/core/Numbers.ts';
import type { CatalogLevel, WindmillPlacement } from '../../game/levels/LevelDefinition.ts';
import { roadCellRect } from '../../game/levels/LevelGrid.ts';
import {
  WINDMILL_DEFAULT_POSITION,
  WINDMILL_LEVEL_LAYOUT,
  windmillBaseBlocker,
} from '../../game/levels/WindmillLayout.ts';
import type { SelectionRef } from '../LevelItems.ts';
import { gridOf } from '../LevelItems.ts';
import { pointInRect } from './EditorGeometry.ts';
import type { Footprint } from './Footprints.ts';
import { footprintsOf, GROUND_KINDS, rectFootprint } from './Footprints.ts';

/** A part of the ground that only the windmill may use. */
export interface FarmingWindmillZone {
  kind: 'wheatDropZone' | 'windmill' | 'flourZone';
  label: string;
  shortLabel: string;
  color: number;
  rect: Rect;
}

/** The zones of a windmill at its default position. */
const FARMING_WINDMILL_ZONES: readonly Readonly<FarmingWindmillZone>[] = [
  {
    kind: 'wheatDropZone',
    label: 'Wheat drop zone',
    shortLabel: 'W',
    color: 0xe5ad32,
    rect: WINDMILL_LEVEL_LAYOUT.wheatDropZone,
  },
  {
    kind: 'windmill',
    label: 'Windmill',
    shortLabel: 'Mill',
    color: 0xc77b42,
    rect: windmillBaseBlocker(WINDMILL_DEFAULT_POSITION),
  },
  {
    kind: 'flourZone',
    label: 'Flour zone',
    shortLabel: 'F',
    color: 0xffefd3,
    rect: WINDMILL_LEVEL_LAYOUT.flourZone,
  },
];

/** Returns the zones, which move with the windmill. Without a windmill there are none. */
export function getFarmingWindmillZones(windmill: Readonly<Point> | undefined): FarmingWindmillZone[] {
  if (!windmill) return [];
  const shiftX = windmill.x - WINDMILL_DEFAULT_POSITION.x;
  const shiftY = windmill.y - WINDMILL_DEFAULT_POSITION.y;
  return FARMING_WINDMILL_ZONES.map((zone) => ({
    ...zone,
    rect: { ...zone.rect, x: zone.rect.x + shiftX, y: zone.rect.y + shiftY },
  }));
}

/** Moves the windmill as little as possible so that all its zones lie inside the world. Rounds to whole pixels. */
export function clampFarmingWindmillToWorld(
  windmill: Readonly<WindmillPlacement>,
  { worldWidth, worldHeight }: CatalogLevel,
): WindmillPlacement {
  const rects = getFarmingWindmillZones(windmill).map(({ rect }) => rect);
  const shiftX = shiftInto(
    worldWidth,
    rects.map(({ x, width }) => [x, x + width]),
  );
  const shiftY = shiftInto(
    worldHeight,
    rects.map(({ y, height }) => [y, y + height]),
  );
  return { ...windmill, x: Math.round(windmill.x + shiftX), y: Math.round(windmill.y + shiftY) };
}

/** Returns the smallest shift that moves the spans inside the side. If they are longer than the side, they cover it. */
function shiftInto(side: number, spans: readonly (readonly [start: number, end: number])[]): number {
  const toStart = -Math.min(...spans.map(([start]) => start));
  const toEnd = side - Math.max(...spans.map(([, end]) => end));
  return clamp(0, Math.min(toStart, toEnd), Math.max(toStart, toEnd));
}

export interface WindmillBlocker {
  zone: FarmingWindmillZone;
  kind: SelectionRef['kind'];
}

/** Returns the first thing that touches a zone. Pickups and generated boundary trees may stand there. */
export function findFarmingWindmillPlacementBlocker(
  level: CatalogLevel,
  zones: readonly FarmingWindmillZone[],
): WindmillBlocker | null {
  for (const [kind, footprint] of footprintsOnGround(level)) {
    const zone = findTouchedZone(zones, footprint);
    if (zone) return { zone, kind };
  }
  return null;
}

export function findTouchedZone(
  zones: readonly FarmingWindmillZone[],
  footprint: Footprint,
): FarmingWindmillZone | undefined {
  return zones.find(({ rect }) => footprint.touches(rect));
}

export function findFarmingWindmillZoneAtPoint(
  { windmill }: Pick<CatalogLevel, 'windmill'>,
  point: Readonly<Point>,
): FarmingWindmillZone | undefined {
  return getFarmingWindmillZones(windmill).find(({ rect }) => pointInRect(point, rect));
}

/** In the order in which things in the windmill's way are named: a stroke only if there is nothing else. */
function* footprintsOnGround(level: CatalogLevel): Generator<[kind: SelectionRef['kind'], footprint: Footprint]> {
  const { roadCells = [], waterCells = [] } = level;
  const grid = gridOf(level);
  for (const kind of GROUND_KINDS) {
    if (kind === 'grass') {
      for (const { column, row } of roadCells) yield ['road', rectFootprint(roadCellRect(grid, column, row))];
      for (const { column, row } of waterCells) yield ['water', rectFootprint(roadCellRect(grid, column, row))];
    }
    for (const footprint of footprintsOf(level, kind)) yield [kind, footprint];
  }
}
