import type { Texture } from 'pixi.js';
import { Container, Mesh, MeshGeometry, Texture as PixiTexture } from 'pixi.js';
import { DEFAULT_WORLD_HEIGHT, DEFAULT_WORLD_WIDTH } from '../../core/GameConstants.ts';
import type { Point, Rect } from '../../core/Geometry.ts';
import { circleOverlapsRect } from '../../core/Geometry.ts';
import { hashString32, hashToUnit } from '../../core/Hashing.ts';
import { pictureTable } from '../../engine/Pictures.ts';
import type { LevelDefinition } from '../../levels/LevelDefinition.ts';
import type { RoadGrid } from '../../levels/LevelGrid.ts';
import {
  createRoadGrid,
  hasGridCell,
  roadCellAtPoint,
  roadCellNeighbours,
  roadCellRect,
  sortRoadCells,
} from '../../levels/LevelGrid.ts';
import { boundaryTreesClearOfGate } from '../../levels/Strokes.ts';
import { waterCellRects } from '../../levels/WaterCells.ts';

const getCoverTextures = pictureTable({
  sprig1: 'ground/cover/sprig-1',
  sprig2: 'ground/cover/sprig-2',
  sprig3: 'ground/cover/sprig-3',
  sprig4: 'ground/cover/sprig-4',
  whiteDaisies: 'ground/cover/white-daisies',
  yellowFlowers: 'ground/cover/yellow-flowers',
  clover: 'ground/cover/clover',
  pebbles: 'ground/cover/pebbles',
  sandPebbles: 'ground/cover/sand-pebbles',
  leaves1: 'ground/cover/leaves-1',
  leaves2: 'ground/cover/leaves-2',
  moleHill: 'ground/cover/mole-hill',
  puddle1: 'ground/cover/puddle-1',
  puddle2: 'ground/cover/puddle-2',
  rimTuft1: 'ground/cover/rim-tuft-1',
  rimTuft2: 'ground/cover/rim-tuft-2',
});
type Cover = keyof ReturnType<typeof getCoverTextures>;

/** Pictures are drawn twice as large as they lie on the field. */
const PICTURE_SCALE = 0.5;

/** The meadow holds one thing in so wide a square, at most. */
const SPACING = 58;
/** Flowers of one kind keep together: each square this wide has its own. */
const PATCH = 232;
const PATCH_COVERS: readonly (readonly Cover[])[] = [
  ['whiteDaisies', 'whiteDaisies', 'clover'],
  ['clover', 'clover', 'yellowFlowers'],
  ['yellowFlowers', 'whiteDaisies', 'pebbles'],
  ['pebbles', 'clover', 'leaves2'],
];
const SPRIGS: readonly Cover[] = ['sprig1', 'sprig2', 'sprig3', 'sprig4'];
const LEAVES: readonly Cover[] = ['leaves1', 'leaves2'];
const SHARE = { bare: 0.24, sprig: 0.62, moleHill: 0.982 };
/** Leaves fall this far from a tree. */
const LEAF_FALL = 118;
/** How near to roads, beds, water and the gate nothing grows. */
const CLEARANCE = { road: 14, bed: 22, water: 46, gate: 40 };
/** The field is seen so far below its lower edge, under the buttons. */
const BELOW_WORLD = 180;

/** Along a road's rim: pixels between two places, and what may stand there. */
const RIM_SPACING = 25;
const RIM_COVERS: readonly (readonly [upTo: number, cover: Cover])[] = [
  [0.2, 'rimTuft1'],
  [0.4, 'rimTuft2'],
  [0.53, 'sandPebbles'],
  [0.6, 'pebbles'],
];
/** On the earth itself, in each of a cell's quarters. */
const ROAD_COVERS: readonly (readonly [upTo: number, cover: Cover])[] = [
  [0.13, 'sandPebbles'],
  [0.24, 'sprig3'],
  [0.3, 'rimTuft1'],
  [0.34, 'leaves1'],
  [0.37, 'pebbles'],
];
/** Where the road's earth begins, from the edge of its cell. */
const RIM_INSET = 11;

interface Piece extends Point {
  cover: Cover;
  size: number;
  isMirrored: boolean;
}

/** One puddle at most in so wide a square, and the share of squares that have one. */
const PUDDLE_SPACING = 128;
const PUDDLE_SHARE = 0.62;
const PUDDLES: readonly Cover[] = ['puddle1', 'puddle2'];

/**
 * Small things all over the meadow, others on the rims of its roads, and the puddles of a rainy night. Each layer is one
 * mesh that never changes.
 */
export interface GroundCover {
  meadow: Container;
  rims: Container;
  puddles: Container;
}

/** The same for a level in every run. */
export function createGroundCover(level: Readonly<LevelDefinition>): GroundCover {
  const textures = getCoverTextures();
  const { id, worldWidth = DEFAULT_WORLD_WIDTH, worldHeight = DEFAULT_WORLD_HEIGHT, roadCells } = level;
  const roads = createRoadGrid(worldWidth, worldHeight, roadCells);
  const seed = hashString32(`${id}:ground-cover`);
  const isDry = createDryFinder(level);
  return {
    puddles: createLayer(scatterPuddles(worldWidth, worldHeight, seed, isDry), textures, 'puddles'),
    meadow: createLayer(scatterOverMeadow(level, roads, seed, isDry), textures, 'ground-cover'),
    rims: createLayer(scatterAlongRoads(roads, seed), textures, 'road-rims'),
  };
}

type PlaceTest = (place: Readonly<Point>) => boolean;

/** Tells where neither a bed, nor a pond, nor the gate is. */
function createDryFinder(level: Readonly<LevelDefinition>): PlaceTest {
  const { worldWidth = DEFAULT_WORLD_WIDTH, worldHeight = DEFAULT_WORLD_HEIGHT, gate } = level;
  const taken: readonly (readonly [Readonly<Rect>, number])[] = [
    ...(level.groundRegions ?? []).map((bed) => [bed, CLEARANCE.bed] as const),
    ...waterCellRects(worldWidth, worldHeight, level.waterCells).map((water) => [water, CLEARANCE.water] as const),
    [gate, CLEARANCE.gate],
  ];
  return ({ x, y }) => !taken.some(([rect, distance]) => circleOverlapsRect(x, y, distance, rect));
}

function scatterPuddles(worldWidth: number, worldHeight: number, seed: number, isDry: PlaceTest): Piece[] {
  const pieces: Piece[] = [];
  for (let row = 0; row * PUDDLE_SPACING < worldHeight; row++) {
    for (let column = 0; column * PUDDLE_SPACING < worldWidth; column++) {
      const cellSeed = hashString32(`${seed}:puddle:${column}:${row}`);
      const draw = (index: number): number => hashToUnit(cellSeed, index);
      const place = { x: (column + draw(1)) * PUDDLE_SPACING, y: (row + draw(2)) * PUDDLE_SPACING };
      if (draw(0) > PUDDLE_SHARE || !isDry(place)) continue;
      pieces.push({ ...place, cover: pick(PUDDLES, draw(3)), size: 0.8 + draw(4) * 0.5, isMirrored: draw(5) < 0.5 });
    }
  }
  return pieces;
}

function scatterOverMeadow(
  level: Readonly<LevelDefinition>,
  roads: Readonly<RoadGrid>,
  seed: number,
  isDry: PlaceTest,
): Piece[] {
  const { worldWidth = DEFAULT_WORLD_WIDTH, worldHeight = DEFAULT_WORLD_HEIGHT } = level;
  const trees = boundaryTreesClearOfGate(level).map(({ x, y, width, height }) => ({ x: x + width / 2, y: y + height }));
  const pieces: Piece[] = [];
  const columns = Math.ceil(worldWidth / SPACING);
  const rows = Math.ceil((worldHeight + BELOW_WORLD) / SPACING);
  for (let row = 0; row < rows; row++) {
    for (let column = 0; column < columns; column++) {
      const cellSeed = hashString32(`${seed}:${column}:${row}`);
      const draw = (index: number): number => hashToUnit(cellSeed, index);
      const kind = draw(0);
      if (kind < SHARE.bare) continue;
      const place = { x: (column + draw(1)) * SPACING, y: (row + draw(2)) * SPACING };
      if (isOnRoad(roads, place.x, place.y) || !isDry(place)) continue;
      const isUnderTrees = trees.some(({ x, y }) => Math.hypot(x - place.x, y - place.y) < LEAF_FALL);
      const cover = pickCover(kind, draw(3), isUnderTrees, patchOf(seed, place));
      pieces.push({ ...place, cover, size: 0.85 + draw(4) * 0.3, isMirrored: draw(5) < 0.5 });
    }
  }
  return pieces;
}

function pickCover(kind: number, choice: number, isUnderTrees: boolean, patch: readonly Cover[]): Cover {
  if (kind < SHARE.sprig) return pick(SPRIGS, choice);
  if (kind > SHARE.moleHill) return 'moleHill';
  return pick(isUnderTrees ? LEAVES : patch, choice);
}

function patchOf(seed: number, { x, y }: Readonly<Point>): readonly Cover[] {
  const patchSeed = hashString32(`${seed}:patch:${Math.floor(x / PATCH)}:${Math.floor(y / PATCH)}`);
  return PATCH_COVERS[Math.floor(hashToUnit(patchSeed, 0) * PATCH_COVERS.length)] ?? SPRIGS;
}

function isOnRoad(roads: Readonly<RoadGrid>, x: number, y: number): boolean {
  const reach = CLEARANCE.road;
  return [-reach, reach].some((dx) =>
    [-reach, reach].some((dy) => {
      const cell = roadCellAtPoint(roads, x + dx, y + dy);
      return cell !== null && hasGridCell(roads, cell.column, cell.row);
    }),
  );
}

/** Grass and stones on every side on which a road ends. */
function scatterAlongRoads(roads: Readonly<RoadGrid>, seed: number): Piece[] {
  const pieces: Piece[] = [];
  for (const { column, row } of sortRoadCells(roads.cells)) {
    const { north, east, south, west } = roadCellNeighbours(roads, column, row);
    const { x, y, width, height } = roadCellRect(roads, column, row);
    for (let quarter = 0; quarter < 4; quarter++) {
      const quarterSeed = hashString32(`${seed}:road:${column}:${row}:${quarter}`);
      const draw = (number: number): number => hashToUnit(quarterSeed, number);
      const cover = ROAD_COVERS.find(([upTo]) => draw(0) < upTo)?.[1];
      if (!cover) continue;
      pieces.push({
        cover,
        x: x + (0.14 + 0.5 * (quarter % 2) + 0.24 * draw(1)) * width,
        y: y + (0.14 + 0.5 * Math.floor(quarter / 2) + 0.24 * draw(2)) * height,
        size: 0.6 + 0.35 * draw(3),
        isMirrored: draw(4) < 0.5,
      });
    }
    const [left, right, top, bottom] = [x + RIM_INSET, x + width - RIM_INSET, y + RIM_INSET, y + height - RIM_INSET];
    const sides = [
      { isOpen: !north, bare: 0, from: { x: left, y: top - 4 }, to: { x: right, y: top - 4 } },
      { isOpen: !south, bare: 0, from: { x: left, y: bottom }, to: { x: right, y: bottom } },
      { isOpen: !west, bare: 0.45, from: { x: left, y: top }, to: { x: left, y: bottom } },
      { isOpen: !east, bare: 0.45, from: { x: right, y: top }, to: { x: right, y: bottom } },
    ];
    sides.forEach(({ isOpen, bare, from, to }, side) => {
      if (!isOpen) return;
      const sideSeed = hashString32(`${seed}:rim:${column}:${row}:${side}`);
      const count = Math.floor(width / RIM_SPACING);
      for (let index = 0; index < count; index++) {
        const draw = (number: number): number => hashToUnit(sideSeed, index * 7 + number);
        const kind = draw(0);
        const cover = RIM_COVERS.find(([upTo]) => kind < upTo)?.[1];
        if (!cover || draw(5) < bare) continue;
        const t = (index + draw(1)) / count;
        pieces.push({
          cover,
          x: from.x + (to.x - from.x) * t + (draw(2) - 0.5) * 7,
          y: from.y + (to.y - from.y) * t + (draw(3) - 0.5) * 5,
          size: 0.72 + draw(4) * 0.4,
          isMirrored: draw(6) < 0.5,
        });
      }
    });
  }
  return pieces;
}

function pick(covers: readonly Cover[], choice: number): Cover {
  return covers[Math.floor(choice * covers.length)] ?? 'sprig1';
}

/** All pictures lie on one page, so thousands of pieces are one call. */
function createLayer(pieces: Piece[], textures: Readonly<Record<Cover, Texture>>, label: string): Container {
  if (pieces.length === 0) return new Container({ label });
  pieces.sort((a, b) => a.y - b.y);
  const positions = new Float32Array(8 * pieces.length);
  const uvs = new Float32Array(8 * pieces.length);
  const indices = new Uint32Array(6 * pieces.length);
  pieces.forEach(({ cover, x, y, size, isMirrored }, index) => {
    const texture = textures[cover];
    const halfWidth = (texture.width / 2) * PICTURE_SCALE * size;
    const halfHeight = (texture.height / 2) * PICTURE_SCALE * size;
    const [left, right] = isMirrored ? [x + halfWidth, x - halfWidth] : [x - halfWidth, x + halfWidth];
    const [top, bottom] = [y - halfHeight, y + halfHeight];
    positions.set([left, top, right, top, right, bottom, left, bottom], 8 * index);
    const { x0, y0, x1, y1, x2, y2, x3, y3 } = texture.uvs;
    uvs.set([x0, y0, x1, y1, x2, y2, x3, y3], 8 * index);
    const first = 4 * index;
    indices.set([first, first + 1, first + 2, first, first + 2, first + 3], 6 * index);
  });
  const page = new PixiTexture({ source: textures.sprig1.source });
  return new Mesh({ geometry: new MeshGeometry({ positions, uvs, indices }), texture: page, label, eventMode: 'none' });
}
