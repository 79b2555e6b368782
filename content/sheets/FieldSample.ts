import { pickTileNumber } from '../../src/game/world/terrain/TileChoice.ts';
import { GROUND, MATERIALS } from '../art/Palette.ts';
import type { Picture } from '../art/Raster.ts';
import { embed } from '../art/Raster.ts';
import { box, place } from '../art/Svg.ts';
import { COLUMNS, TILE } from '../pictures/TileLayout.ts';

/** A piece of field laid as the game lays it: w water, r road, all else ground. */
const MAP = ['......r..', '.ww...r..', '.www..rrr', '..ww..r..', '......r..', '..rrrrr..', '..r......'];

/** Things with the middle of their foot at x, y. */
const THINGS: readonly (readonly [path: string, x: number, y: number, scale: number])[] = [
  ...[70, 170, 270, 360, 470, 560].map((x, index) => [decor('tree-2'), x, 96 + (index % 2) * 34, 0.445] as const),
  [decor('flower-1'), 610, 250, 0.6],
  [decor('flower-2'), 660, 280, 0.6],
  [decor('rock-1'), 600, 330, 0.5],
  [decor('bush-1'), 640, 420, 0.6],
  [decor('grass-1'), 590, 440, 0.55],
  [decor('bush-2'), 700, 500, 0.6],
  [decor('rock-2'), 90, 560, 0.55],
  [decor('grass-2'), 480, 600, 0.55],
  [decor('grass-4'), 620, 610, 0.6],
  ['/assets/biome/ground-decor-light-3.png', 730, 610, 0.54],
  [decor('grass-3'), 160, 620, 0.6],
  ['/assets/item-icons/item-carrot-flyout.png', 560, 692, 0.2],
  ['/assets/carry-bags/bag-orange.png', 560, 720, 0.43],
  ...[0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11].map(
    (index) =>
      [`/assets/biome/reactive-grass-${(index % 6) + 1}.png`, 930 + (index % 4) * 34, 520 + index * 13, 0.36] as const,
  ),
  ...[0, 1, 2, 3].map(
    (index) =>
      [
        `/assets/obstacles/fence/fence-horizontal-${['left', 'mid', 'mid', 'right'][index]}.png`,
        860 + index * 47,
        800,
        0.48,
      ] as const,
  ),
  ...[0, 1, 2].map(
    (index) => ['/assets/biome/thorny-bush-horizontal-middle.png', 560 + index * 47, 850, 0.48] as const,
  ),
];

function decor(name: string): string {
  return `/assets/biome/location-forest-ground-decor-${name}.png`;
}

export const FIELD_SAMPLE = { w: 9 * TILE, h: MAP.length * TILE };

/** Draws the field from finished pictures, named by their paths. */
export function drawFieldSample(pictures: ReadonlyMap<string, Picture>): string {
  const image = (path: string): { svg: string; w: number; h: number } => {
    const picture = pictures.get(path);
    if (!picture) throw new Error(`No picture is called ${path}.`);
    const [w, h] = [picture.width, picture.height];
    return { svg: embed(picture.png, { x: 0, y: 0, w, h }), w, h };
  };
  const ground = image('/assets/ground/ground-tiles-1.png').svg;
  const meadow = image('/assets/ground/meadow-1.png').svg;
  const road = image('/assets/road/road-tilemap.png').svg;

  const cells = MAP.flatMap((line, row) => [...line].map((cell, column) => ({ cell, column, row })));
  const water = cells.filter(({ cell }) => cell === 'w');
  const isShore = ({ cell, column, row }: Cell): boolean =>
    cell !== 'w' && water.some((pool) => Math.abs(pool.column - column) <= 1 && Math.abs(pool.row - row) <= 1);

  return [
    box(0, 0, FIELD_SAMPLE.w, FIELD_SAMPLE.h, 0, GROUND),
    ...[0, 512, 1024].flatMap((x) => [0, 512].map((y) => place(x, y, meadow))),
    ...water.map(({ column, row }) =>
      box(column * TILE - 32, row * TILE - 32, TILE + 64, TILE + 64, 0, MATERIALS.water[1]),
    ),
    ...cells.filter(isShore).map((cell) => fittingTile(ground, cell, (neighbour) => neighbour !== 'w')),
    ...cells
      .filter(({ cell }) => cell === 'r')
      .map((cell) => fittingTile(road, cell, (neighbour) => neighbour === 'r')),
    place(230, 290, image('/assets/water/wave-1.png').svg, { scale: 0.42, opacity: 0.5 }),
    place(300, 340, image('/assets/water/wave-2.png').svg, { scale: 0.48, opacity: 0.5 }),
    ...THINGS.map(([path, x, y, scale]) => {
      const { svg, w, h } = image(path);
      return place(x - (w * scale) / 2, y - h * scale, svg, { scale });
    }),
  ].join('');
}

interface Cell {
  cell: string;
  column: number;
  row: number;
}

/** One tile of a sheet at x, y. The game cuts joining tiles `inset` smaller and draws them as much larger. */
const cutTile = (sheet: string, tile: number, inset: number, x: number, y: number): string => {
  const [column, row] = [tile % COLUMNS, Math.floor(tile / COLUMNS)];
  const from = [column * TILE + inset, row * TILE + inset, TILE - 2 * inset, TILE - 2 * inset].join(' ');
  const side = TILE + 2 * inset;
  return `<svg x="${x - inset}" y="${y - inset}" width="${side}" height="${side}" viewBox="${from}">${sheet}</svg>`;
};

function fittingTile(sheet: string, { column, row }: Cell, isSame: (cell: string) => boolean): string {
  const same = (dx: number, dy: number): boolean => isSame(MAP[row + dy]?.[column + dx] ?? '');
  const tile = pickTileNumber({
    north: same(0, -1),
    east: same(1, 0),
    south: same(0, 1),
    west: same(-1, 0),
    northWest: same(-1, -1),
    northEast: same(1, -1),
    southEast: same(1, 1),
    southWest: same(-1, 1),
  });
  return cutTile(sheet, tile, 1, column * TILE, row * TILE);
}
