import type {
  AwakeningTier,
  CropPlacement,
  EnemyKind,
  EnemyPlacement,
  GroundDecorItem,
  GroundDecorKind,
  Lantern,
} from '../../src/game/levels/LevelDefinition.ts';
import { parsePoints } from './Frames.ts';

// Things placed one by one have the level editor's ids: level, word, time of making and running number. Tables of them
// give the last two as one text, "made".

const FIRST_TIME = Number.parseInt('mqey5r3o', 36);
const TIME_APART = 1739;

/** When the thing of this number was made, as far as its id tells, and the number. */
export function stamp(number: number): string {
  return `${(FIRST_TIME + number * TIME_APART).toString(36)}-${number}`;
}

/** Puts a stamp before every row of a table. */
export function stamped<Row extends readonly unknown[]>(rows: readonly Row[]): [made: string, ...Row][] {
  return rows.map((row, index) => [stamp(index + 1), ...row]);
}

type CropGroup = Omit<CropPlacement, 'id' | 'x' | 'y'> & { at: string };

/** Crops group by group; `at` holds the points of a group. */
export function plantCrops(levelId: string, groups: readonly CropGroup[]): CropPlacement[] {
  return groups
    .flatMap(({ at, cropType, ...style }) =>
      parsePoints(at).map(({ x, y }) => ({ cropType, x, y, awakeningTier: 0 as const, ...style })),
    )
    .map((crop, index) => ({ id: `${levelId}-crop-${stamp(index + 1)}`, ...crop }));
}

type EnemyRow = readonly [made: string, EnemyKind, AwakeningTier, x: number, y: number];

export function placeEnemies(levelId: string, rows: readonly EnemyRow[]): EnemyPlacement[] {
  return rows.map(([made, kind, awakeningTier, x, y]) => ({
    id: `${levelId}-enemy-${made}`,
    kind,
    x,
    y,
    awakeningTier,
  }));
}

type DecorRow = readonly [made: string, GroundDecorKind, x: number, y: number];

export function placeDecor(levelId: string, rows: readonly DecorRow[]): GroundDecorItem[] {
  return rows.map(([made, kind, x, y]) => ({ id: `${levelId}-decor-${made}`, kind, x, y, scale: 1 }));
}

type LanternRow = readonly [made: string, x: number, y: number, phase: number];

export function placeLanterns(levelId: string, rows: readonly LanternRow[]): Lantern[] {
  return rows.map(([made, x, y, phase]) => ({ id: `${levelId}-lantern-${made}`, x, y, scale: 0.55, phase }));
}
