import type { Point, Rect } from '../../game/core/Geometry.ts';
import { circleIntersectsRect, rectsOverlap } from '../../game/core/Geometry.ts';
import { keysOf } from '../../game/core/Tables.ts';
import type { CatalogLevel } from '../../game/levels/LevelDefinition.ts';
import { clampBoundaryDensity, GRASS_CLUMP_RADIUS, grassSideSpread } from '../../game/levels/Strokes.ts';
import type { ItemKind, ItemOf } from '../LevelItems.ts';
import { itemLists } from '../LevelItems.ts';
import { circleTouchesRect, segmentTouchesInflatedRect } from './EditorGeometry.ts';

/** The ground that a thing covers. */
export interface Footprint {
  /** Whether it reaches a zone of the windmill. For circles and lines, touching the zone's edge is enough. */
  touches(zone: Readonly<Rect>): boolean;
  /** Whether it shares ground with a tree or a cell. Circles may touch the edge. */
  overlaps(rect: Readonly<Rect>): boolean;
}

export const CROP_MARKER_RADIUS = 22;
export const ENEMY_RADIUS = 22;
export const LANTERN_RADIUS = 24;
/** Radius of a decoration with scale 1. */
export const DECOR_RADIUS = 18;

/** Every kind that covers ground, except the windmill, whose zones have their own rules. */
type GroundKind = Exclude<ItemKind, 'windmill'>;

interface GroundUse<Kind extends GroundKind> {
  footprint: (item: ItemOf[Kind]) => Footprint;
  /** When to warn about an overlap with a tree: always, only if the tree is the new thing, or never. */
  treeWarning: 'always' | 'newTree' | 'never';
}

const GROUND_USES: { readonly [Kind in GroundKind]: GroundUse<Kind> } = {
  gate: { footprint: rectFootprint, treeWarning: 'always' },
  obstacle: { footprint: rectFootprint, treeWarning: 'always' },
  crop: { footprint: (crop) => circleFootprint(crop, CROP_MARKER_RADIUS), treeWarning: 'always' },
  enemy: { footprint: (enemy) => circleFootprint(enemy, ENEMY_RADIUS), treeWarning: 'always' },
  region: { footprint: rectFootprint, treeWarning: 'never' },
  decor: { footprint: (decor) => circleFootprint(decor, DECOR_RADIUS * decor.scale), treeWarning: 'always' },
  grassClump: { footprint: (clump) => circleFootprint(clump, GRASS_CLUMP_RADIUS), treeWarning: 'newTree' },
  lantern: { footprint: (lantern) => circleFootprint(lantern, LANTERN_RADIUS), treeWarning: 'always' },
  grass: {
    footprint: (stroke) => strokeFootprint(stroke.points, grassSideSpread(stroke.density)),
    treeWarning: 'never',
  },
  boundary: {
    footprint: (stroke) => strokeFootprint(stroke.points, boundaryStrokeWidth(stroke.density)),
    treeWarning: 'never',
  },
};

export const GROUND_KINDS = keysOf(GROUND_USES);

export function footprintOf<Kind extends GroundKind>(kind: Kind, item: ItemOf[Kind]): Footprint {
  return GROUND_USES[kind].footprint(item);
}

export function footprintsOf<Kind extends GroundKind>(level: CatalogLevel, kind: Kind): Footprint[] {
  return itemLists(level)[kind].map((item) => footprintOf(kind, item));
}

export function isWarnedUnderTrees(kind: GroundKind): boolean {
  return GROUND_USES[kind].treeWarning === 'always';
}

/** Whether to warn when these trees are planted, because they cover something that a player should reach or see. */
export function isAnythingCovered(level: CatalogLevel, trees: readonly Readonly<Rect>[]): boolean {
  return GROUND_KINDS.filter((kind) => GROUND_USES[kind].treeWarning !== 'never').some((kind) =>
    footprintsOf(level, kind).some((thing) => trees.some((tree) => thing.overlaps(tree))),
  );
}

export function rectFootprint(rect: Readonly<Rect>): Footprint {
  const overlaps = (other: Readonly<Rect>): boolean => rectsOverlap(rect, other);
  return { touches: overlaps, overlaps };
}

export function circleFootprint({ x, y }: Readonly<Point>, radius: number): Footprint {
  return {
    touches: (zone) => circleTouchesRect({ x, y, radius }, zone),
    overlaps: (rect) => circleIntersectsRect(x, y, radius, rect),
  };
}

/** Includes the glow. */
export function lanternRadius(scale: number): number {
  return 22 * scale + 12;
}

export function boundaryStrokeWidth(density: number): number {
  return 30 + 6 * clampBoundaryDensity(density);
}

export function strokeFootprint(points: readonly Readonly<Point>[], width: number): Footprint {
  const touches = (rect: Readonly<Rect>): boolean =>
    points.some((end, index) => segmentTouchesInflatedRect(points[index - 1] ?? end, end, width / 2, rect));
  return { touches, overlaps: touches };
}
