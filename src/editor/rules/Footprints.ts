import type { Point, Rect } from '../../game/core/Geometry.ts';
import { circleOverlapsRect, rectsOverlap } from '../../game/core/Geometry.ts';
import type { CatalogLevel } from '../../game/levels/LevelDefinition.ts';
import { clampBoundaryDensity, GRASS_CLUMP_RADIUS, grassSideSpread } from '../../game/levels/Strokes.ts';
import type { ItemKind, ItemOf } from '../LevelItems.ts';
import { itemLists } from '../LevelItems.ts';
import { circleTouchesRect, segmentTouchesInflatedRect } from './EditorGeometry.ts';

/** The ground that a thing takes. */
export interface Footprint {
  /** Whether it reaches a zone of the windmill, if only its edge. */
  touches(zone: Readonly<Rect>): boolean;
  /** Whether it shares ground with a tree or a cell; round things may touch it. */
  overlaps(rect: Readonly<Rect>): boolean;
}

export const CROP_MARKER_RADIUS = 22;
export const ENEMY_RADIUS = 22;
export const LANTERN_RADIUS = 24;
/** Of a decoration of scale 1. */
export const DECOR_RADIUS = 18;

type StandingKind = Exclude<ItemKind, 'windmill'>;

const FOOTPRINTS: { readonly [Kind in StandingKind]: (item: ItemOf[Kind]) => Footprint } = {
  gate: rectFootprint,
  obstacle: rectFootprint,
  region: rectFootprint,
  crop: (crop) => circleFootprint(crop, CROP_MARKER_RADIUS),
  enemy: (enemy) => circleFootprint(enemy, ENEMY_RADIUS),
  decor: (decor) => circleFootprint(decor, DECOR_RADIUS * decor.scale),
  grassClump: (clump) => circleFootprint(clump, GRASS_CLUMP_RADIUS),
  lantern: (lantern) => circleFootprint(lantern, LANTERN_RADIUS),
  grass: (stroke) => strokeFootprint(stroke.points, grassSideSpread(stroke.density)),
  boundary: (stroke) => strokeFootprint(stroke.points, boundaryStrokeWidth(stroke.density)),
};

export function footprintOf<Kind extends StandingKind>(kind: Kind, item: ItemOf[Kind]): Footprint {
  return FOOTPRINTS[kind](item);
}

export function footprintsOf<Kind extends StandingKind>(level: CatalogLevel, kind: Kind): Footprint[] {
  return itemLists(level)[kind].map((item) => footprintOf(kind, item));
}

export function rectFootprint(rect: Readonly<Rect>): Footprint {
  const overlaps = (other: Readonly<Rect>): boolean => rectsOverlap(rect, other);
  return { touches: overlaps, overlaps };
}

export function circleFootprint({ x, y }: Readonly<Point>, radius: number): Footprint {
  return {
    touches: (zone) => circleTouchesRect({ x, y, radius }, zone),
    overlaps: (rect) => circleOverlapsRect(x, y, radius, rect),
  };
}

/** With the glow of a lantern of that size. */
export function lanternRadius(scale: number): number {
  return 22 * scale + 12;
}

export function boundaryStrokeWidth(density: number): number {
  return 30 + 6 * clampBoundaryDensity(density);
}

/** The band along the whole line. */
export function strokeFootprint(points: readonly Readonly<Point>[], width: number): Footprint {
  const touches = (rect: Readonly<Rect>): boolean =>
    points.some((end, index) => segmentTouchesInflatedRect(points[index - 1] ?? end, end, width / 2, rect));
  return { touches, overlaps: touches };
}
