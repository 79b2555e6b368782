import { distanceToSegment, rectsOverlap } from '../core/Geometry.ts';
import { hashString32, hashToUnit } from '../core/Hashing.ts';
import { clamp } from '../core/Numbers.ts';
import type {
  GateRect,
  GrassClump,
  LevelDefinition,
  ObstaclePlacement,
  StrokePath,
  StrokePoint,
} from './LevelDefinition.ts';
import { pointAlongPolyline, polylineLength, segmentsOf } from './Polyline.ts';

// A level stores drawn lines, from which the run and the level editor generate the same trees and grass. The scatter is
// seeded by the level's id, the stroke's id and the index along the stroke, so a new id moves every tree.

export const BOUNDARY_DENSITY_MIN = 1;
export const BOUNDARY_DENSITY_MAX = 5;
export const BOUNDARY_DENSITY_DEFAULT = 3;
/** The level editor skips drawn points that are closer than this to the previous one. */
export const BOUNDARY_POINT_MIN_SPACING = 18;

export const GRASS_DENSITY_MIN = 1;
export const GRASS_DENSITY_MAX = 5;
export const GRASS_DENSITY_DEFAULT = 3;
export const GRASS_POINT_MIN_SPACING = 18;
export const GRASS_CLUMP_RADIUS = 14;

/** Longest distance at which a point counts as on a stroke. */
export const STROKE_HIT_RADIUS = 34;

const BOUNDARY_TREE_SIZE = { width: 106, height: 62 };
const BOUNDARY_STEP_HEIGHT = 18;

/** A tree of the level's border. The worker can slide around the end of a row by up to its step height. */
export interface BoundaryTree extends ObstaclePlacement {
  boundaryStepHeight: number;
  /** The gate that the tree must not hide. */
  gate?: GateRect;
}

export function boundaryStrokeTrees(levelId: string, strokes: readonly StrokePath[] = []): BoundaryTree[] {
  return strokes.flatMap((stroke) => {
    const points = stroke.points.filter(isFinitePoint);
    const spacing = boundaryTreeSpacing(stroke.density);
    const scatter = { spacing, alongJitter: Math.min(12, 0.2 * spacing), sideSpread: Math.min(18, 0.32 * spacing) };
    return scatterAlong(`${levelId}:${stroke.id}`, points, scatter).map(({ seed, index, x, y }) => {
      const size = 0.92 + hashToUnit(seed, 2) * 0.22;
      const width = Math.round(BOUNDARY_TREE_SIZE.width * size);
      const height = Math.round(BOUNDARY_TREE_SIZE.height * size);
      return {
        id: `${stroke.id}-tree-${index}`,
        kind: 'tree',
        x: Math.round(x - width / 2),
        y: Math.round(y - height / 2),
        width,
        height,
        awakeningTier: 0,
        boundaryStepHeight: BOUNDARY_STEP_HEIGHT,
      };
    });
  });
}

/** Returns the boundary trees without those that would overlap the gate. */
export function boundaryTreesClearOfGate(
  level: Readonly<Pick<LevelDefinition, 'id' | 'boundaryStrokes' | 'gate'>>,
): BoundaryTree[] {
  const { id, boundaryStrokes, gate } = level;
  return boundaryStrokeTrees(id, boundaryStrokes)
    .filter((tree) => !rectsOverlap(tree, gate))
    .map((tree) => ({ ...tree, gate }));
}

export function grassStrokeClumps(levelId: string, strokes: readonly StrokePath[] = []): GrassClump[] {
  return strokes.flatMap((stroke) => {
    const badPoint = stroke.points.findIndex((point) => !isFinitePoint(point));
    if (badPoint >= 0) throw new Error(`Grass stroke ${stroke.id} has invalid point at index ${badPoint}.`);
    const spacing = grassClumpSpacing(stroke.density);
    const scatter = { spacing, alongJitter: Math.min(10, 0.25 * spacing), sideSpread: grassSideSpread(stroke.density) };
    return scatterAlong(`${levelId}:${stroke.id}`, stroke.points, scatter).map(({ index, x, y }) => ({
      id: `${stroke.id}-grass-${index}`,
      x: Math.round(x),
      y: Math.round(y),
    }));
  });
}

export function clampBoundaryDensity(density: number): number {
  if (!Number.isFinite(density)) return BOUNDARY_DENSITY_DEFAULT;
  return clamp(Math.round(density), BOUNDARY_DENSITY_MIN, BOUNDARY_DENSITY_MAX);
}

export function clampGrassDensity(density: number): number {
  if (!Number.isFinite(density)) throw new Error('Grass density must be a finite number.');
  return clamp(Math.round(density), GRASS_DENSITY_MIN, GRASS_DENSITY_MAX);
}

export function boundaryTreeSpacing(density: number): number {
  return 72 - (clampBoundaryDensity(density) - 1) * 10;
}

export function grassClumpSpacing(density: number): number {
  return 42 - (clampGrassDensity(density) - 1) * 7;
}

/** Returns the width of the band over which clumps are scattered, in pixels. */
export function grassSideSpread(density: number): number {
  return 22 + clampGrassDensity(density) * 7;
}

export function isPointNearStroke(
  point: Readonly<StrokePoint>,
  stroke: Readonly<StrokePath>,
  radius = STROKE_HIT_RADIUS,
): boolean {
  return stroke.points.some((end, index) => distanceToSegment(point, stroke.points[index - 1] ?? end, end) <= radius);
}

interface Scatter {
  spacing: number;
  /** Widths of the random shifts: `alongJitter` along the line, `sideSpread` across it. */
  alongJitter: number;
  sideSpread: number;
}

interface ScatterPoint {
  /** The point's own seed; its random numbers 0 and 1 have been used for the position. */
  seed: number;
  index: number;
  x: number;
  y: number;
}

function scatterAlong(seedText: string, points: readonly StrokePoint[], scatter: Readonly<Scatter>): ScatterPoint[] {
  const segments = segmentsOf(points);
  const length = polylineLength(segments);
  if (length < 1) return [];
  const scattered: ScatterPoint[] = [];
  strokeSampleDistances(length, scatter.spacing).forEach((distance, index) => {
    const seed = hashString32(`${seedText}:${index}`);
    const along = (hashToUnit(seed, 0) - 0.5) * scatter.alongJitter;
    const side = (hashToUnit(seed, 1) - 0.5) * scatter.sideSpread;
    const line = pointAlongPolyline(segments, clamp(distance + along, 0, length));
    if (line) scattered.push({ seed, index, x: line.x + line.normalX * side, y: line.y + line.normalY * side });
  });
  return scattered;
}

/** Returns a distance for every `spacing` pixels, and one for the end unless the last is close to it. */
export function strokeSampleDistances(length: number, spacing: number): number[] {
  const steps = Math.floor(length / spacing);
  const distances = Array.from({ length: steps + 1 }, (_, index) => index * spacing);
  if (length - steps * spacing > 0.35 * spacing) distances.push(length);
  return distances;
}

function isFinitePoint(point: Readonly<StrokePoint>): boolean {
  return Number.isFinite(point.x) && Number.isFinite(point.y);
}
