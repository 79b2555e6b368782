import { MATERIALS } from '../art/Palette.ts';
import { bake } from '../art/Raster.ts';
import { box, clay, clayPath, ellipse, glow, group, linear, path, place, stroke } from '../art/Svg.ts';
import { CHESTS, GOLD, goldCoin, treasureChest } from './Treasures.ts';

/** Heaps of coins for the shop. Each stands on y = 0 and is at most about 150 units wide. */

type CoinPlace = readonly [x: number, y: number, turn: number, scale?: number];

async function coinsAt(...places: readonly CoinPlace[]): Promise<string> {
  const gold = await goldCoin();
  return places.map(([x, y, rotate, scale = 0.4]) => place(x, y, gold, { rotate, scale })).join('');
}

async function coinStack(x: number, count: number): Promise<string> {
  const side = linear(['#FFD04E', '#F0A02E', '#C96A1E'], 'across');
  const flatCoin = await bake(
    group(
      clay(2, { halo: 0.35 }),
      path('M-17 -3 V3 A17 7.4 0 0 0 17 3 V-3Z', side),
      ellipse(0, -3, 17, 7.4, linear(['#FFF3A6', '#FFCB42'])),
    ) + ellipse(0, -3, 11.5, 4.6, linear(['#F0A232', '#FFD45A'])),
    { x: -20, y: -14, w: 40, h: 28 },
    3,
  );
  const wobble = (index: number): number => ((index * 7) % 5) - 2;
  return Array.from({ length: count }, (_, index) => place(x + wobble(index), -6 - index * 6, flatCoin)).join('');
}

export async function moneySack(): Promise<string> {
  const gold = await goldCoin();
  return (
    clayPath('M-20 -34 C-34 -54 -18 -58 -8 -52 C0 -60 12 -58 14 -51 C26 -56 34 -48 20 -34Z', MATERIALS.wood, 4) +
    clayPath(
      'M-18 -32 C-52 -14 -62 20 -50 42 C-38 56 38 56 50 42 C62 20 52 -14 18 -32Z',
      ['#FBD096', '#DE9A5C', '#A4603F'],
      8,
    ) +
    group(clay(2.2), box(-24, -38, 48, 11, 5.5, linear(MATERIALS.coral))) +
    place(0, 12, gold, { scale: 0.52 })
  );
}

const shine = (y: number, radius: number): string =>
  glow(0, y, radius, radius * 0.86, [
    ['#FFF6C8', 0, 0.95],
    ['#FFE08A', 0.55, 0.5],
    ['#FFD36A', 1, 0],
  ]);

const sparkle = (x: number, y: number, size: number): string =>
  place(x, y, path('M0 -10 Q1 -1 10 0 Q1 1 0 10 Q-1 1 -10 0 Q-1 -1 0 -10Z', '#FFFDF0'), { scale: size / 10 });

export const fewCoins = async (): Promise<string> =>
  (await coinStack(-4, 8)) +
  (await coinStack(27, 4)) +
  (await coinsAt([-29, -17, -14, 0.46], [30, -16, 12, 0.42], [1, -19, 4, 0.5]));

export const coinHeap = async (): Promise<string> =>
  (await coinStack(-36, 6)) +
  (await coinStack(37, 8)) +
  (await coinStack(1, 12)) +
  (await coinsAt([-18, -37, -8], [20, -36, 10])) +
  (await coinsAt([-52, -16, -16], [53, -16, 14], [-27, -16, 8], [28, -16, -10], [0, -17, 4, 0.46]));

export const coinSack = async (): Promise<string> =>
  (await coinStack(-38, 3)) +
  (await coinStack(39, 5)) +
  place(0, -38, await moneySack(), { scale: 0.8 }) +
  (await coinsAt([-36, -14, -16], [35, -14, 14], [-12, -13, -6], [12, -13, 10]));

export const coinSacks = async (): Promise<string> =>
  place(24, -44, await moneySack(), { scale: 0.84, rotate: 8 }) +
  place(-20, -41, await moneySack(), { scale: 0.86, rotate: -4 }) +
  (await coinStack(-56, 3)) +
  (await coinStack(58, 5)) +
  (await coinsAt([-52, -14, -16], [52, -14, 14], [-28, -14, 8], [27, -14, -10], [0, -13, 4, 0.44]));

export async function coinTub(): Promise<string> {
  const hoop = linear(GOLD);
  const staves = 'M-30 -38 L-25 -8 M-10 -38 L-8 -6 M10 -38 L8 -6 M30 -38 L25 -8';
  return (
    (await coinsAt([-30, -64, -12], [30, -64, 14], [-16, -76, 8], [17, -77, -8], [0, -88, 4], [0, -66, -6])) +
    (await coinsAt([-42, -56, 10], [42, -56, -12])) +
    clayPath('M-54 -52 H54 L44 -6 C42 2 -42 2 -44 -6Z', ['#F0AE6C', '#C07748', '#8A4A36'], 6) +
    stroke(staves, '#5A2A26', 2.2, 'opacity=".3"') +
    clayPath('M-49 -26 C-20 -20 20 -20 49 -26 L47 -16 C20 -10 -20 -10 -47 -16Z', hoop, 2.4) +
    group(clay(2.4), box(-58, -57, 116, 13, 6, hoop)) +
    (await coinsAt([-56, -14, -16], [56, -14, 14], [-38, -12, 8, 0.36], [36, -12, -10, 0.36]))
  );
}

export const coinChest = async (): Promise<string> =>
  shine(-70, 66) +
  place(0, -46, await treasureChest({ ...CHESTS[1], isOpen: true }), { scale: 0.95 }) +
  (await coinsAt([-34, -62, -12, 0.34], [32, -61, 14, 0.34])) +
  (await coinsAt([-57, -14, -16], [57, -14, 14], [-42, -12, 8, 0.36], [40, -12, -10, 0.36]));

export const coinTreasure = async (): Promise<string> =>
  shine(-64, 64) +
  place(-43, -36, await moneySack(), { scale: 0.64, rotate: -9 }) +
  place(44, -36, await moneySack(), { scale: 0.64, rotate: 9 }) +
  place(0, -48, await treasureChest(CHESTS[3])) +
  (await coinsAt([-36, -64, -12, 0.36], [34, -63, 14, 0.36], [-58, -13, -16], [58, -13, 14])) +
  (await coinsAt([-41, -12, 8], [40, -12, -10], [-21, -10, 5, 0.34], [21, -10, -5, 0.34])) +
  sparkle(-44, -104, 8) +
  sparkle(50, -96, 6);
