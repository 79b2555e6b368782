import type {
  GroundDecorItem,
  GroundDecorKind,
  Lantern,
  ObstaclePlacement,
} from '../../src/game/levels/LevelDefinition.ts';

type DecorLook = readonly [GroundDecorKind, x: number, y: number, scale: number, rotation?: number];
type DecorRow = readonly [number: number, ...DecorLook];

export function decorItem(id: string, [kind, x, y, scale, rotation]: DecorLook): GroundDecorItem {
  return { id, kind, x, y, scale, rotation };
}

export function twoDigits(number: number): string {
  return String(number).padStart(2, '0');
}

const GRID_DECOR: readonly DecorRow[] = [
  [1, 'grass4', 170, 210, 0.72, -0.2],
  [2, 'grass2', 930, 220, 0.7, 0.22],
  [3, 'flower1', 142, 470, 0.68, 0.12],
  [4, 'grass3', 952, 494, 0.7, -0.16],
  [6, 'grass1', 920, 770, 0.76, 0.18],
  [7, 'flower2', 346, 932, 0.62, 0.08],
  [8, 'grass4', 764, 928, 0.7, -0.1],
  [9, 'grass2', 246, 92, 0.66, -0.16],
  [10, 'flower1', 842, 102, 0.62, 0.18],
  [11, 'grass3', 92, 606, 0.7, 0.14],
  [13, 'grass1', 450, 1038, 0.72, 0.1],
  [14, 'flower2', 650, 1040, 0.62, -0.12],
];

/** What grows between the crops of a garden picture; a level may keep only some of it. */
export function gridDecor(prefix: string, kept?: readonly number[]): GroundDecorItem[] {
  return GRID_DECOR.filter(([number]) => !kept || kept.includes(number)).map(([number, ...look]) =>
    decorItem(`${prefix}-decor-${number}`, look),
  );
}

const FIELD_DECOR: readonly DecorRow[] = [
  [1, 'grass4', 210, 168, 1.2, -0.08],
  [2, 'grass2', 336, 246, 1.05],
  [3, 'flower1', 468, 182, 1],
  [4, 'grass3', 760, 204, 1.1, 0.08],
  [6, 'grass1', 914, 520, 1.25],
  [7, 'flower2', 642, 572, 0.95],
  [8, 'grass4', 292, 646, 1.1, 0.12],
  [9, 'grass2', 1056, 784, 1.15],
  [11, 'grass3', 468, 970, 1.15, -0.12],
  [12, 'flower1', 754, 1034, 0.9],
  [13, 'grass4', 1024, 1168, 1.15],
  [14, 'grass1', 276, 1268, 1.25],
  [15, 'flower2', 560, 1348, 0.92],
  [16, 'grass3', 864, 1418, 1.1, 0.14],
  [18, 'grass2', 706, 1568, 1.05],
  [19, 'grass4', 178, 1638, 1.18],
  [20, 'flower1', 972, 1662, 0.86],
  [21, 'grass3', 1086, 176, 0.95],
  [22, 'grass2', 92, 454, 1.05],
  [23, 'flower2', 1112, 978, 0.9],
  [24, 'grass1', 86, 1372, 1.15],
];

/** The tufts and flowers of an open field, made for 1200 by 1800; what lies beyond a smaller world stays unseen. */
export function fieldDecor(prefix: string): GroundDecorItem[] {
  return FIELD_DECOR.map(([number, ...look]) => decorItem(`${prefix}-ground-decor-${twoDigits(number)}`, look));
}

const FIELD_LANTERNS: readonly (readonly [x: number, y: number, scale: number, phase: number])[] = [
  [178, 1038, 0.58, 0.4],
  [958, 862, 0.55, 2.1],
  [782, 1482, 0.52, 4.3],
  [278, 394, 0.5, 5.2],
];

export function fieldLanterns(prefix: string): Lantern[] {
  return FIELD_LANTERNS.map(([x, y, scale, phase], index) => ({
    id: `${prefix}-lantern-default-${twoDigits(index + 1)}`,
    x,
    y,
    scale,
    phase,
  }));
}

type Corner = readonly [x: number, y: number];

/** Thorny walls that grow across the way back once the field is half awake: two lying, one standing. */
export function vineBlockers(
  prefix: string,
  left: Corner = [300, 1010],
  right: Corner = [672, 1182],
): ObstaclePlacement[] {
  const walls = [
    { corner: left, width: 238, height: 28 },
    { corner: right, width: 244, height: 28 },
    { corner: [558, 1336], width: 28, height: 172 },
  ];
  return walls.map(({ corner: [x = 0, y = 0], width, height }, index) => ({
    id: `${prefix}-vine-blocker-${twoDigits(index + 1)}`,
    kind: 'bush',
    x,
    y,
    width,
    height,
    awakeningTier: 50,
  }));
}
