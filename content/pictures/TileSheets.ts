import { clamp01 } from '../../src/game/core/Numbers.ts';
import type { PixelStack, Rgb } from '../art/PixelPainter.ts';
import { mix, paintPixels, rgb, smoothStep, tilingNoise } from '../art/PixelPainter.ts';
import { seededRandom } from '../art/Random.ts';
import type { Pixels } from '../art/Raster.ts';
import { ellipse } from '../art/Svg.ts';
import { drawTiling } from '../art/TilingDrawing.ts';
import type { EdgeRounding, TileShape } from './TileLayout.ts';
import { COLUMNS, distanceToEdge, freedom, ROWS, shareOfAlpha, TILE, TILE_SHAPES } from './TileLayout.ts';

/** Direction towards the sun, in picture coordinates. */
const SUN = { x: 0.6, y: -0.8 };
const SUNLIGHT = rgb('#FFF8E0');
const SHADE = rgb('#8A4A52');
const GRASS_SHADE = rgb('#4C5F2A');

/** Returns the alpha of an antialiased edge; `inside` is the distance from the edge in pixels. */
const coverage = (inside: number): number => clamp01(inside + 0.5);

/** Returns how much an edge faces the sun, from -1 to 1. An edge faces the side where the distance grows. */
function facingSun(shape: TileShape, x: number, y: number, rounding: EdgeRounding): number {
  const slope = (dx: number, dy: number): number =>
    distanceToEdge(shape, x + dx, y + dy, rounding) - distanceToEdge(shape, x - dx, y - dy, rounding);
  const [gx, gy] = [slope(1, 0), slope(0, 1)];
  const length = Math.hypot(gx, gy);
  return length > 0.01 ? (gx * SUN.x + gy * SUN.y) / length : 0;
}

/** Paints a sheet of tiles pixel by pixel. Numbers without a shape stay empty. */
function paintSheet(paint: (stack: PixelStack, shape: TileShape, x: number, y: number) => void): Pixels {
  return paintPixels(COLUMNS * TILE, ROWS * TILE, (stack, x, y) => {
    const [column, row] = [Math.floor(x / TILE), Math.floor(y / TILE)];
    const shape = TILE_SHAPES.get(row * COLUMNS + column);
    if (!shape) return;
    const [tileX, tileY] = [x - column * TILE, y - row * TILE];
    paint(stack, shape, tileX, tileY);
    stack.alpha = shareOfAlpha(shape, tileX, tileY, stack.alpha);
  });
}

/**
 * Distances in pixels from the tile's edge. The game's water reaches 33 pixels under it, where sand must hide its end.
 */
const SHORE = {
  waterline: 14,
  sandEnds: 40,
  shadeEnds: 54,
  rounding: { outer: 54, squareNotchAt: 34 },
  foam: rgb('#D3F5FF'),
  wetSand: rgb('#BE8E5C'),
  sand: rgb('#EFD3A0'),
  drySand: rgb('#F7E2B8'),
} as const;

const waterlineWander = tilingNoise(TILE, 3, 31);
const sandWander = tilingNoise(TILE, 4, 47);

function paintShore(stack: PixelStack, shape: TileShape, x: number, y: number, speck: number): void {
  const { waterline, sandEnds, shadeEnds, rounding } = SHORE;
  const distance = distanceToEdge(shape, x, y, rounding);
  if (distance >= shadeEnds) return;
  const free = freedom(shape, x, y);
  const fromWater = distance - waterline + waterlineWander(x, y) * 6 * free;
  const toGrass = sandEnds - distance + sandWander(x, y) * 2 * free;

  if (fromWater > 0) stack.lay(GRASS_SHADE, 0.42 * smoothStep(shadeEnds, sandEnds - 2, distance));
  let sand: Rgb = mix(SHORE.sand, SHORE.drySand, smoothStep(6, 16, fromWater));
  sand = mix(sand, SHORE.wetSand, smoothStep(9, 2, fromWater));
  const sun = toGrass < 8 ? facingSun(shape, x, y, rounding) : 0;
  sand = mix(sand, SHADE, 0.3 * Math.max(0, -sun) * smoothStep(8, 0, toGrass));
  sand = mix(sand, SUNLIGHT, 0.55 * Math.max(0, sun) * smoothStep(6, 0, toGrass));
  sand = mix(sand, SHORE.wetSand, 0.4 * speck);
  stack.lay(sand, Math.min(coverage(fromWater), coverage(toGrass)));
  stack.lay(SHORE.foam, 0.75 * Math.min(smoothStep(-5.5, -4, fromWater), smoothStep(0.5, -1, fromWater)));
}

const ROAD = {
  starts: 12,
  rounding: { outer: 40, squareNotchAt: 0 },
  earth: rgb('#DDB27C'),
  middle: rgb('#EFCB97'),
  speck: rgb('#9A6A42'),
} as const;

const WAYS = ['n', 'e', 's', 'w'] as const;

const roadWander = tilingNoise(TILE, 4, 12);
const roadHollows = tilingNoise(TILE, 3, 63);
const wornPatches = tilingNoise(TILE, 4, 77);
const wornSpots = tilingNoise(TILE, 9, 5);

/**
 * Returns how close a point of a road's last tile is to the road's end, or 0 if the road goes on. The value is lower in
 * the middle, where a road reaches farthest.
 */
function nearEnd({ open }: TileShape, x: number, y: number): number {
  const [wayOn, otherWay] = WAYS.filter((way) => !open[way]);
  if (otherWay) return 0;
  const [fromMiddleX, fromMiddleY] = [Math.abs(x / TILE - 0.5), Math.abs(y / TILE - 0.5)];
  // A road of a single tile ends on all sides.
  if (!wayOn) return 0.3 + 1.5 * (fromMiddleX ** 2 + fromMiddleY ** 2);
  const along = { n: y, e: TILE - x, s: TILE - y, w: x }[wayOn];
  const aside = wayOn === 'n' || wayOn === 's' ? fromMiddleX : fromMiddleY;
  return smoothStep(0, TILE, along) * (0.82 + 2 * aside ** 2);
}

/** Returns how much grass covers the end of a road, from 0 for bare earth to 1 for grass only. */
function wear(shape: TileShape, x: number, y: number): number {
  const end = nearEnd(shape, x, y);
  return end === 0 ? 0 : smoothStep(0.34, 0.8, end + 0.14 * wornPatches(x, y) + 0.08 * wornSpots(x, y));
}

function paintRoad(stack: PixelStack, shape: TileShape, x: number, y: number, speck: number): void {
  const { starts, rounding } = ROAD;
  const distance = distanceToEdge(shape, x, y, rounding);
  const inside = distance - starts + roadWander(x, y) * 4.5 * freedom(shape, x, y);
  const worn = wear(shape, x, y);
  stack.lay(GRASS_SHADE, 0.45 * smoothStep(-9, -1, inside) * (1 - worn));
  const trodden = smoothStep(6, 34, inside) * (0.72 + 0.28 * roadHollows(x, y));
  let earth = mix(ROAD.earth, ROAD.middle, trodden);
  if (inside < 10) {
    const sun = -facingSun(shape, x, y, rounding);
    earth = mix(earth, SHADE, 0.45 * Math.max(0, -sun) * smoothStep(9, 0, inside));
    earth = mix(earth, SUNLIGHT, 0.5 * Math.max(0, sun) * smoothStep(6, 0, inside));
  }
  earth = mix(earth, ROAD.speck, 0.2 * speck * smoothStep(3, 8, inside));
  stack.lay(earth, coverage(inside) * (1 - worn));
}

/** Draws fine stones for sand and earth, and returns a function for their alpha at a point. */
async function drawSpecks(count: number, seed: number): Promise<(x: number, y: number) => number> {
  const random = seededRandom(seed);
  const specks = Array.from({ length: count }, () => {
    const size = 0.8 + random() * 1.1;
    // Stones keep clear of the edges, where neighbouring tiles would cut them in two.
    const [x, y] = [5 + random() * (TILE - 10), 5 + random() * (TILE - 10)];
    return ellipse(x, y, size * 1.4, size, '#000');
  });
  const { rgba } = await drawTiling(specks.join(''), TILE);
  return (x, y) => (rgba[(Math.floor(y) * TILE + Math.floor(x)) * 4 + 3] ?? 0) / 255;
}

export async function paintGroundSheet(): Promise<Pixels> {
  const specks = await drawSpecks(90, 4);
  return paintSheet((stack, shape, x, y) => paintShore(stack, shape, x, y, specks(x, y)));
}

export async function paintRoadSheet(): Promise<Pixels> {
  const specks = await drawSpecks(170, 9);
  return paintSheet((stack, shape, x, y) => paintRoad(stack, shape, x, y, specks(x, y)));
}
