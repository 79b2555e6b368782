import type { PixelStack, Rgb } from '../art/PixelPainter.ts';
import { mix, paintPixels, rgb, smoothStep, tilingNoise } from '../art/PixelPainter.ts';
import { seededRandom } from '../art/Random.ts';
import type { Pixels } from '../art/Raster.ts';
import { rasterise, readPixels } from '../art/Raster.ts';
import { box, ellipse, num, place } from '../art/Svg.ts';
import type { EdgeRounding, TileShape } from './TileLayout.ts';
import { COLUMNS, distanceToEdge, freedom, ROWS, shareOfAlpha, TILE, TILE_SHAPES } from './TileLayout.ts';

/** Towards the sun, in the picture's own directions. */
const SUN = { x: 0.6, y: -0.8 };
const SUNLIGHT = rgb('#FFF8E0');
const SHADE = rgb('#8A4A52');
const GRASS_SHADE = rgb('#4C5F2A');

/** An edge one pixel soft. */
const coverage = (inside: number): number => Math.min(1, Math.max(0, inside + 0.5));

/** How much an edge that looks along the growing distance faces the sun, from -1 to 1. */
function facingSun(shape: TileShape, x: number, y: number, rounding: EdgeRounding): number {
  const slope = (dx: number, dy: number): number =>
    distanceToEdge(shape, x + dx, y + dy, rounding) - distanceToEdge(shape, x - dx, y - dy, rounding);
  const [gx, gy] = [slope(1, 0), slope(0, 1)];
  const length = Math.hypot(gx, gy);
  return length > 0.01 ? (gx * SUN.x + gy * SUN.y) / length : 0;
}

/** A sheet of tiles, each painted point by point by its shape; places without a shape stay empty. */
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

/** All distances in pixels from the tile's edge. The water under a tile reaches 33 far and must stay hidden. */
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

const roadWander = tilingNoise(TILE, 4, 12);
const roadHollows = tilingNoise(TILE, 3, 63);

/**
 * How far a point of a road's last tile lies towards its end, from 0 to 1. The middle, where all feet go, reaches the
 * farthest. 0 where the road goes on.
 */
function nearEnd({ open: { n, e, s, w } }: TileShape, x: number, y: number): number {
  if ([n, e, s, w].filter(Boolean).length < 3) return 0;
  const [fromMiddleX, fromMiddleY] = [Math.abs(x / TILE - 0.5), Math.abs(y / TILE - 0.5)];
  if (n && e && s && w) return 0.3 + 1.5 * (fromMiddleX ** 2 + fromMiddleY ** 2);
  const along = !n ? y : !e ? TILE - x : !s ? TILE - y : x;
  const aside = !n || !s ? fromMiddleX : fromMiddleY;
  return smoothStep(0, TILE, along) * (0.82 + 2 * aside ** 2);
}

const wornPatches = tilingNoise(TILE, 4, 77);
const wornSpots = tilingNoise(TILE, 9, 5);

/** Grass takes back the end of a road, patch by patch: 0 where all of the earth still shows, 1 where none does. */
function wear(shape: TileShape, x: number, y: number): number {
  const end = nearEnd(shape, x, y);
  return end && smoothStep(0.34, 0.8, end + 0.14 * wornPatches(x, y) + 0.08 * wornSpots(x, y));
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

/** Repeats a drawing round its tile, so that what crosses an edge comes in again on the other side. */
const wrapped = (svg: string, size: number): string =>
  [-size, 0, size].flatMap((dx) => [-size, 0, size].map((dy) => place(dx, dy, svg))).join('');

const drawTile = async (svg: string, size = TILE): Promise<Pixels> =>
  await readPixels((await rasterise(wrapped(svg, size), { x: 0, y: 0, w: size, h: size })).png);

/** Fine stones in sand and earth: only their alpha counts. */
async function drawSpecks(count: number, seed: number): Promise<(x: number, y: number) => number> {
  const random = seededRandom(seed);
  const specks = Array.from({ length: count }, () => {
    const size = 0.8 + random() * 1.1;
    // Clear of the edges, where neighbouring tiles would cut a stone in two.
    const [x, y] = [5 + random() * (TILE - 10), 5 + random() * (TILE - 10)];
    return ellipse(x, y, size * 1.4, size, '#000');
  });
  const { rgba } = await drawTile(specks.join(''));
  return (x, y) => (rgba[(Math.floor(y) * TILE + Math.floor(x)) * 4 + 3] ?? 0) / 255;
}

/** The meadow repeats only after so many pixels: more than a phone shows side by side. */
const MEADOW = 512;
const PATCH = 64;

/** A patchwork of square, long and large pieces that fills the meadow; each piece as column, row, width and height. */
function cutPatches(random: () => number): (readonly [x: number, y: number, w: number, h: number])[] {
  const count = MEADOW / PATCH;
  const taken = new Set<number>();
  const isFree = (x: number, y: number): boolean => x < count && y < count && !taken.has(y * count + x);
  return Array.from(
    { length: count * count },
    (_, index) => [index % count, Math.floor(index / count)] as const,
  ).flatMap(([x, y]) => {
    if (!isFree(x, y)) return [];
    const w = random() < 0.5 && isFree(x + 1, y) ? 2 : 1;
    const h = random() < 0.45 && isFree(x, y + 1) && (w === 1 || isFree(x + 1, y + 1)) ? 2 : 1;
    for (let dx = 0; dx < w; dx++) for (let dy = 0; dy < h; dy++) taken.add((y + dy) * count + x + dx);
    return [[x, y, w, h] as const];
  });
}

/**
 * The endless meadow: mown patches, no two alike, with soft spots of other grass over them. It lies over a level's own
 * ground colour and therefore only lightens and darkens.
 */
export function paintMeadow(): Promise<Pixels> {
  const random = seededRandom(21);
  const patches = cutPatches(random).map(([x, y, w, h]) => {
    const [colour, strength] = random() < 0.5 ? ['#1E3214', 0.06] : ['#E9FF9E', 0.11];
    // Some are hardly there: a full patchwork would look paved.
    const opacity = num(strength * Math.max(0, 1.5 * random() - 0.5));
    return box(x * PATCH + 1, y * PATCH + 1, w * PATCH - 2, h * PATCH - 2, 20, `${colour}`, `opacity="${opacity}"`);
  });
  const spot = (index: number): string => {
    const [colour, opacity] = index % 2 ? ['#D2F070', 0.1] : ['#2F6414', 0.065];
    const turn = random() * 6;
    const lobes = [0, 1, 2, 3, 4, 5, 6].map((lobe) => {
      const angle = turn + (lobe / 7) * 2 * Math.PI;
      const reach = 0.7 + random() * 0.6;
      const [x, y] = [Math.cos(angle) * 19 * reach, Math.sin(angle) * 9 * reach];
      return ellipse(x, y, 11 + random() * 5, 7 + random() * 3, `${colour}`);
    });
    const scale = Number((0.7 + random() * 1.1).toFixed(2));
    return place(random() * MEADOW, random() * MEADOW, lobes.join('') + ellipse(0, 0, 17, 8, `${colour}`), {
      opacity,
      scale,
    });
  };
  const spots = Array.from({ length: 30 }, (_, index) => spot(index));
  return drawTile([...patches, ...spots].join(''), MEADOW);
}

export async function paintGroundSheet(): Promise<Pixels> {
  const specks = await drawSpecks(90, 4);
  return paintSheet((stack, shape, x, y) => paintShore(stack, shape, x, y, specks(x, y)));
}

export async function paintRoadSheet(): Promise<Pixels> {
  const specks = await drawSpecks(170, 9);
  return paintSheet((stack, shape, x, y) => paintRoad(stack, shape, x, y, specks(x, y)));
}
