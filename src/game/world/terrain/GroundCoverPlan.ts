import { DEFAULT_WORLD_HEIGHT, DEFAULT_WORLD_WIDTH } from '../../core/GameConstants.ts';
import type { Point, Rect } from '../../core/Geometry.ts';
import { circleIntersectsRect } from '../../core/Geometry.ts';
import { hashString32, hashToUnit } from '../../core/Hashing.ts';
import { lerp } from '../../core/Numbers.ts';
import type { PictureName } from '../../engine/pictures/PictureNames.ts';
import type { GridCell, LevelDefinition } from '../../levels/LevelDefinition.ts';
import type { RoadGrid } from '../../levels/LevelGrid.ts';
import {
  createRoadGrid,
  isOnGridCell,
  roadCellNeighbours,
  roadCellRect,
  sortRoadCells,
} from '../../levels/LevelGrid.ts';
import { boundaryTreesClearOfGate } from '../../levels/Strokes.ts';
import { waterCellRects } from '../../levels/WaterCells.ts';

type KindOf<Name> = Name extends `ground/cover/${infer Kind}` ? Kind : never;
export type GroundCoverKind = KindOf<PictureName>;

/** A small thing on the ground, positioned by the centre of its picture. */
export interface GroundCoverPiece extends Point {
  kind: GroundCoverKind;
  size: number;
  isMirrored: boolean;
}

export interface GroundCoverPlan {
  meadow: GroundCoverPiece[];
  roads: GroundCoverPiece[];
  puddles: GroundCoverPiece[];
}

/** A grid over the field with at most one piece per square. */
interface Net {
  seed: string;
  width: number;
  height: number;
  spacing: number;
  smallest: number;
  largest: number;
}
const MEADOW_NET = { spacing: 58, smallest: 0.85, largest: 1.15 };
const PUDDLE_NET = { spacing: 128, smallest: 0.8, largest: 1.3 };

/**
 * Thresholds for a square's first random number: bare ground, then a sprig, then a plant of its patch, then a molehill.
 */
const BARE_UP_TO = 0.24;
const SPRIGS_UP_TO = 0.62;
const MOLES_FROM = 0.982;
const PUDDLES_UP_TO = 0.62;

const SPRIGS: readonly GroundCoverKind[] = ['sprig-1', 'sprig-2', 'sprig-3', 'sprig-4'];
const LEAVES: readonly GroundCoverKind[] = ['leaves-1', 'leaves-2'];
const PUDDLES: readonly GroundCoverKind[] = ['puddle-1', 'puddle-2'];
/** Width of a patch. All flowers of a patch belong to one row of `PATCHES`. */
const PATCH_WIDTH = 232;
const PATCHES: readonly (readonly GroundCoverKind[])[] = [
  ['white-daisies', 'white-daisies', 'clover'],
  ['clover', 'clover', 'yellow-flowers'],
  ['yellow-flowers', 'white-daisies', 'pebbles'],
  ['pebbles', 'clover', 'leaves-2'],
];

const LEAF_FALL = 118;
/** Distance from roads, beds, water and the gate within which nothing grows. */
const CLEARANCE = { road: 14, bed: 22, water: 46, gate: 40 };
/** How far the camera sees below the field's lower edge, under the buttons. */
const BELOW_WORLD = 180;

type Chances = readonly (readonly [upTo: number, kind: GroundCoverKind])[];

/** Things strewn on a road, drawn at random for each quarter of a cell. */
const EARTH_CHANCES: Chances = [
  [0.13, 'sand-pebbles'],
  [0.24, 'sprig-3'],
  [0.3, 'rim-tuft-1'],
  [0.34, 'leaves-1'],
  [0.37, 'pebbles'],
];

/** Things strewn along the rim of a road, every `RIM_STEP` pixels. The rim lies `RIM_INSET` pixels inside the cell. */
const RIM_CHANCES: Chances = [
  [0.2, 'rim-tuft-1'],
  [0.4, 'rim-tuft-2'],
  [0.53, 'sand-pebbles'],
  [0.6, 'pebbles'],
];
const RIM_STEP = 25;
const RIM_INSET = 11;
/** Sides of the rim from corner to corner, in shares of the cell. `bare` is the share of pieces left out. */
const RIM_SIDES = [
  { side: 'north', from: [0, 0], to: [1, 0], shiftY: -4, bare: 0 },
  { side: 'south', from: [0, 1], to: [1, 1], shiftY: 0, bare: 0 },
  { side: 'west', from: [0, 0], to: [0, 1], shiftY: 0, bare: 0.45 },
  { side: 'east', from: [1, 0], to: [1, 1], shiftY: 0, bare: 0.45 },
] as const;

/** Returns the random number with this index; one seed always gives the same numbers. */
type Draws = (index: number) => number;
type PlaceTest = (place: Readonly<Point>) => boolean;

export function planGroundCover(level: Readonly<LevelDefinition>): GroundCoverPlan {
  const { id, worldWidth = DEFAULT_WORLD_WIDTH, worldHeight = DEFAULT_WORLD_HEIGHT, roadCells } = level;
  const seed = hashString32(`${id}:ground-cover`);
  const grid = createRoadGrid(worldWidth, worldHeight, roadCells);
  const isFree = createFreePlaceTest(level);
  const isUnderTrees = createLeafFallTest(level);
  const meadowNet = { ...MEADOW_NET, seed: `${seed}`, width: worldWidth, height: worldHeight + BELOW_WORLD };
  const puddleNet = { ...PUDDLE_NET, seed: `${seed}:puddle`, width: worldWidth, height: worldHeight };
  return {
    meadow: scatter(meadowNet, (draws, place) => {
      if (draws(0) < BARE_UP_TO || isNearRoad(grid, place) || !isFree(place)) return null;
      return chooseMeadowKind(draws, isUnderTrees(place) ? LEAVES : patchAt(place, seed));
    }),
    roads: sortRoadCells(grid.cells).flatMap((cell) => [
      ...strewEarth(grid, cell, seed),
      ...strewRims(grid, cell, seed),
    ]),
    puddles: scatter(puddleNet, (draws, place) =>
      draws(0) > PUDDLES_UP_TO || !isFree(place) ? null : pick(PUDDLES, draws(3)),
    ),
  };
}

function scatter(
  { seed, width, height, spacing, smallest, largest }: Readonly<Net>,
  choose: (draws: Draws, place: Readonly<Point>) => GroundCoverKind | null,
): GroundCoverPiece[] {
  const pieces: GroundCoverPiece[] = [];
  for (let row = 0; row * spacing < height; row++) {
    for (let column = 0; column * spacing < width; column++) {
      const draws = createDraws(`${seed}:${column}:${row}`);
      const place = { x: (column + draws(1)) * spacing, y: (row + draws(2)) * spacing };
      const kind = choose(draws, place);
      if (kind) pieces.push({ ...place, kind, size: lerp(smallest, largest, draws(4)), isMirrored: draws(5) < 0.5 });
    }
  }
  return pieces;
}

function chooseMeadowKind(draws: Draws, patch: readonly GroundCoverKind[]): GroundCoverKind {
  if (draws(0) < SPRIGS_UP_TO) return pick(SPRIGS, draws(3));
  return draws(0) > MOLES_FROM ? 'mole-hill' : pick(patch, draws(3));
}

function patchAt({ x, y }: Readonly<Point>, seed: number): readonly GroundCoverKind[] {
  const draws = createDraws(`${seed}:patch:${Math.floor(x / PATCH_WIDTH)}:${Math.floor(y / PATCH_WIDTH)}`);
  return PATCHES[Math.floor(draws(0) * PATCHES.length)] ?? SPRIGS;
}

function createFreePlaceTest(level: Readonly<LevelDefinition>): PlaceTest {
  const { worldWidth = DEFAULT_WORLD_WIDTH, worldHeight = DEFAULT_WORLD_HEIGHT, gate } = level;
  const taken: readonly (readonly [Readonly<Rect>, number])[] = [
    ...(level.groundRegions ?? []).map((bed) => [bed, CLEARANCE.bed] as const),
    ...waterCellRects(worldWidth, worldHeight, level.waterCells).map((water) => [water, CLEARANCE.water] as const),
    [gate, CLEARANCE.gate],
  ];
  return ({ x, y }) => !taken.some(([rect, distance]) => circleIntersectsRect(x, y, distance, rect));
}

function createLeafFallTest(level: Readonly<LevelDefinition>): PlaceTest {
  const feet = boundaryTreesClearOfGate(level).map(({ x, y, width, height }) => ({ x: x + width / 2, y: y + height }));
  return ({ x, y }) => feet.some((foot) => Math.hypot(foot.x - x, foot.y - y) < LEAF_FALL);
}

function isNearRoad(grid: Readonly<RoadGrid>, { x, y }: Readonly<Point>): boolean {
  const reach = [-CLEARANCE.road, CLEARANCE.road];
  return reach.some((dx) => reach.some((dy) => isOnGridCell(grid, x + dx, y + dy)));
}

function strewEarth(grid: Readonly<RoadGrid>, { column, row }: GridCell, seed: number): GroundCoverPiece[] {
  const { x, y, width, height } = roadCellRect(grid, column, row);
  return [0, 1, 2, 3].flatMap((quarter) => {
    const draws = createDraws(`${seed}:road:${column}:${row}:${quarter}`);
    const kind = drawKind(EARTH_CHANCES, draws(0));
    if (!kind) return [];
    const left = 0.14 + 0.5 * (quarter % 2);
    const top = 0.14 + 0.5 * Math.floor(quarter / 2);
    const place = { x: x + (left + 0.24 * draws(1)) * width, y: y + (top + 0.24 * draws(2)) * height };
    return [{ ...place, kind, size: 0.6 + 0.35 * draws(3), isMirrored: draws(4) < 0.5 }];
  });
}

function strewRims(grid: Readonly<RoadGrid>, { column, row }: GridCell, seed: number): GroundCoverPiece[] {
  const neighbours = roadCellNeighbours(grid, column, row);
  const cell = roadCellRect(grid, column, row);
  const [left, top] = [cell.x + RIM_INSET, cell.y + RIM_INSET];
  const [width, height] = [cell.width - 2 * RIM_INSET, cell.height - 2 * RIM_INSET];
  const count = Math.floor(cell.width / RIM_STEP);
  return RIM_SIDES.flatMap(({ side, from, to, shiftY, bare }, sideIndex) => {
    if (neighbours[side]) return [];
    const sideDraws = createDraws(`${seed}:rim:${column}:${row}:${sideIndex}`);
    return Array.from({ length: count }, (_, step): GroundCoverPiece | null => {
      const draws: Draws = (index) => sideDraws(step * 7 + index);
      const kind = drawKind(RIM_CHANCES, draws(0));
      if (!kind || draws(5) < bare) return null;
      const along = (step + draws(1)) / count;
      return {
        kind,
        x: left + lerp(from[0], to[0], along) * width + (draws(2) - 0.5) * 7,
        y: top + lerp(from[1], to[1], along) * height + (draws(3) - 0.5) * 5 + shiftY,
        size: 0.72 + draws(4) * 0.4,
        isMirrored: draws(6) < 0.5,
      };
    }).filter((piece) => piece !== null);
  });
}

function createDraws(seedText: string): Draws {
  const seed = hashString32(seedText);
  return (index) => hashToUnit(seed, index);
}

function drawKind(chances: Chances, draw: number): GroundCoverKind | null {
  return chances.find(([upTo]) => draw < upTo)?.[1] ?? null;
}

function pick(kinds: readonly GroundCoverKind[], draw: number): GroundCoverKind {
  return kinds[Math.floor(draw * kinds.length)] ?? 'sprig-1';
}
