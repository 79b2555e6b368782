import { distanceBetween } from '../../src/game/core/Geometry.ts';
import { hashString32, hashToUnit } from '../../src/game/core/Hashing.ts';
import { lerp } from '../../src/game/core/Numbers.ts';
import type { StrokePath, StrokePoint } from '../../src/game/levels/LevelDefinition.ts';
import { parsePoints } from './Frames.ts';
import { drawnLine, evenShares, mix, stretchTo, walk } from './FreehandLines.ts';
import { stamp } from './PlacedThings.ts';

/** Pixels between two points. */
const USUAL_STEP = 25;
/** Rows end unevenly, by up to this share of their length at each side, so that no patch has a ruled edge. */
const ROW_SHORTENING = 0.1;

/** One line of grass that goes back and forth until its ground is full. */
export interface GrassPatch {
  /** When it was drawn, and its number: the end of its id. */
  made?: string;
  density?: number;
  /** How many points the line has. */
  count: number;
  /** How long the line is about, when its points do not stand at the usual distance. */
  length?: number;
  ground: Meadow | Ladder | Course;
}

/** A round meadow in a box. */
interface Meadow {
  x: readonly [min: number, max: number];
  y: readonly [min: number, max: number];
}

/** Ground of any shape, by lines across it: "x,y x,y" each, all from the same side to the other. */
type Ladder = readonly string[];

/** No ground but the line itself, from corner to corner: "x,y x,y x,y". */
type Course = string;

/** Thick grass. In levels with enemies the worker can hide in it. */
export function drawGrass(levelId: string, patches: readonly GrassPatch[]): StrokePath[] {
  return patches.map(({ made, density = 5, count, length = USUAL_STEP * (count - 1), ground }, index) => {
    const id = `${levelId}-grass-stroke-${made ?? stamp(index + 1)}`;
    if (typeof ground === 'string') return drawnLine({ id, density, count, course: ground });
    const rungs = 'x' in ground ? meadowRungs(ground) : ground.map(parseRung);
    return { id, points: fillGround({ id, count, length, rungs }), density };
  });
}

/** A line across the ground. */
interface Rung {
  a: StrokePoint;
  b: StrokePoint;
}

function parseRung(text: string): Rung {
  const [a, b] = parsePoints(text);
  if (!a || !b) throw new Error(`"${text}" is no line across a ground.`);
  return { a, b };
}

function meadowRungs({ x: [left, right], y: [top, bottom] }: Meadow): Rung[] {
  const isWide = right - left > bottom - top;
  const place = (along: number, across: number): StrokePoint => {
    const [u, v] = isWide ? [along, across] : [across, along];
    return { x: lerp(left, right, (u + 1) / 2), y: lerp(top, bottom, (v + 1) / 2) };
  };
  return evenShares(17).map((share) => {
    const along = -Math.cos(share * Math.PI);
    const reach = Math.cbrt(1 - Math.abs(along) ** 3);
    return { a: place(along, -reach), b: place(along, reach) };
  });
}

interface Filling {
  id: string;
  count: number;
  length: number;
  rungs: readonly Rung[];
}

function fillGround({ id, count, length, rungs }: Filling): StrokePoint[] {
  const legs = legsOf(rungs);
  const groundLength = legs.reduce((sum, leg) => sum + leg.length, 0);
  const rowsAcross = (rowCount: number): Rung[] =>
    evenShares(rowCount).map((share) => rungAt(legs, groundLength * share));
  const widths = rowsAcross(41).map(({ a, b }) => distanceBetween(a, b));
  const meanWidth = widths.reduce((sum, width) => sum + width, 0) / widths.length;

  const seed = hashString32(`${id}:rows`);
  const outline = rungs.flatMap(({ a, b }) => [a, b]);
  // The usual number of rows may leave the points no room: then a few more do.
  const usualRows = Math.round((length - groundLength) / (meanWidth * (1 - ROW_SHORTENING)));
  for (let rowCount = Math.max(2, usualRows); rowCount < count; rowCount++) {
    const corners = rowsAcross(rowCount).flatMap(({ a, b }, row) => {
      const start = mix(a, b, hashToUnit(seed, 2 * row) * ROW_SHORTENING);
      const end = mix(b, a, hashToUnit(seed, 2 * row + 1) * ROW_SHORTENING);
      return row % 2 === 0 ? [start, end] : [end, start];
    });
    const points = walk(stretchTo(outline, corners), count);
    if (points) return points;
  }
  throw new Error(`${id} has no room for ${count} points.`);
}

/** The ground between two lines across it, measured along its middle. */
interface Leg {
  from: Rung;
  to: Rung;
  start: number;
  length: number;
}

function legsOf(rungs: readonly Rung[]): Leg[] {
  let start = 0;
  return rungs.slice(1).map((to, index) => {
    const from = rungs[index] ?? to;
    const length = distanceBetween(mix(from.a, from.b, 0.5), mix(to.a, to.b, 0.5));
    start += length;
    return { from, to, start: start - length, length };
  });
}

function rungAt(legs: readonly Leg[], distance: number): Rung {
  const leg = legs.findLast(({ start }) => start <= distance);
  if (!leg) throw new Error('A ground needs at least two lines across it.');
  const share = (distance - leg.start) / leg.length;
  return { a: mix(leg.from.a, leg.to.a, share), b: mix(leg.from.b, leg.to.b, share) };
}
