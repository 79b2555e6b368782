import { BUTTONS, MATERIALS } from '../art/Palette.ts';
import { bake } from '../art/Raster.ts';
import { box, clay, clayPath, ellipse, glow, group, linear, path, place, stroke, words } from '../art/Svg.ts';
import { coin } from './Icons.ts';

/** Chests and parcels for rewards, centred on the origin and about 120 units wide. */

export const GOLD = ['#FFF0A0', '#F9BC42', '#D5812C'] as const;

export interface ChestLook {
  wood: readonly string[];
  metal: readonly string[];
  gem?: string;
  isOpen?: boolean;
}

/** Chests from the plainest to the most valuable. */
export const CHESTS = [
  { wood: MATERIALS.darkWood, metal: MATERIALS.steel },
  { wood: ['#F0AE6C', '#C07748', '#8A4A36'], metal: GOLD },
  { wood: MATERIALS.teal, metal: GOLD, gem: '#FF5C8A' },
  { wood: MATERIALS.violet, metal: GOLD, gem: '#5FE0FF', isOpen: true },
] as const satisfies readonly ChestLook[];

export const OLD_GREY_CHEST: ChestLook = {
  wood: ['#B7B0BE', '#8D8698', '#625C72'],
  metal: ['#E9ECFA', '#C4C4D8', '#9791AC'],
};

export async function treasureChest({ wood, metal, gem, isOpen = false }: ChestLook): Promise<string> {
  const body = linear(wood);
  const band = linear(metal);
  const front =
    group(clay(6), box(-54, -4, 108, 52, 10, body)) +
    stroke('M-44 14 H44 M-44 31 H44', '#2A1218', 2.4, 'opacity=".22"') +
    group(clay(2.4), box(-39, -4, 12, 52, 3, band), box(27, -4, 12, 52, 3, band)) +
    group(clay(2.4), box(-57, -9, 114, 13, 5, band)) +
    clayPath('M-15 -12 H15 V10 C15 20 6 25 0 28 C-6 25 -15 20 -15 10Z', GOLD, 2.6) +
    (gem
      ? clayPath('M0 -6 L9 3 L0 16 L-9 3Z', gem, 2)
      : ellipse(0, 2, 4.2, 4.6, '#6A3A1E') + box(-2, 2, 4, 10, 2, '#6A3A1E'));
  if (isOpen) return (await openedLid(body, band)) + front;
  return (
    clayPath('M-56 2 C-58 -52 58 -52 56 2Z', body, 6) +
    group(
      clay(2.4),
      path('M-41 -5 C-42 -24 -38 -32 -30 -36 L-19 -39 C-27 -32 -29 -22 -28 -5Z', band),
      path('M41 -5 C42 -24 38 -32 30 -36 L19 -39 C27 -32 29 -22 28 -5Z', band),
    ) +
    front
  );
}

async function openedLid(body: string, band: string): Promise<string> {
  const gold = await goldCoin();
  const heap = [
    [-34, -14, -20],
    [34, -14, 18],
    [-12, -22, 8],
    [14, -21, -12],
    [0, -14, 0],
  ] as const;
  return (
    glow(0, -26, 74, 56, [
      ['#FFF2A8', 0, 0.95],
      ['#FFC84A', 0.5, 0.4],
      ['#FFB84A', 1, 0],
    ]) +
    clayPath('M-52 -14 C-62 -40 -54 -58 -42 -62 H42 C54 -58 62 -40 52 -14Z', body, 5) +
    path('M-45 -12 C-53 -36 -47 -50 -38 -54 H38 C47 -50 53 -36 45 -12Z', linear(['#3A1B56', '#6B2E6E'], 'down')) +
    clayPath(
      'M-52 -12 C-62 -40 -54 -60 -42 -64 H42 C54 -60 62 -40 52 -12 L45 -12 C53 -36 47 -50 38 -54 H-38 C-47 -50 -53 -36 -45 -12Z',
      band,
      2.2,
    ) +
    heap.map(([x, y, turn]) => place(x, y, gold, { rotate: turn, scale: 0.36 })).join('')
  );
}

export const goldCoin = (): Promise<string> => bake(coin(), { x: -55, y: -55, w: 110, h: 110 }, 1.6);

export interface ParcelLook {
  box: readonly string[];
  lid: readonly string[];
  band: readonly string[];
  sign?: string;
}

export const MYSTERY_PARCEL: ParcelLook = {
  box: ['#C79BFF', '#8A56E0', '#5A35B4'],
  lid: ['#DDBFFF', '#A06BF0', '#6A3CC4'],
  band: GOLD,
  sign: '?',
};

export const GRAND_PARCEL: ParcelLook = { box: GOLD, lid: GOLD, band: MATERIALS.coral };

export function parcel({ box: sides, lid, band, sign }: ParcelLook): string {
  const ribbon = linear(band);
  return (
    group(clay(6), box(-46, -18, 92, 68, 9, linear(sides))) +
    group(clay(2.6), box(-9, -18, 18, 68, 2, ribbon)) +
    group(clay(4.5), box(-53, -32, 106, 24, 8, linear(lid))) +
    group(clay(2.6), box(-10, -32, 20, 24, 2, ribbon)) +
    group(
      clay(3.4),
      path('M-3 -32 C-40 -34 -44 -62 -26 -62 C-12 -62 -4 -46 0 -34Z', ribbon),
      path('M3 -32 C40 -34 44 -62 26 -62 C12 -62 4 -46 0 -34Z', ribbon),
    ) +
    group(clay(2.4), ellipse(0, -35, 9, 7.5, ribbon)) +
    (sign
      ? group(clay(2), ellipse(0, 20, 23, 23, linear(['#FFF6E2', '#FBDDB4'], 'down'))) +
        words(sign, 0, 33, 36, BUTTONS.plum.ink)
      : '')
  );
}

export function starburst(): string {
  const points = 14;
  const edge = Array.from({ length: points * 2 }, (_, index) => {
    const radius = index % 2 ? 49 : 58;
    const angle = (index / points) * Math.PI;
    return `${(Math.cos(angle) * radius).toFixed(1)} ${(Math.sin(angle) * radius).toFixed(1)}`;
  });
  const star = (colour: string): string =>
    path(`M${edge.join(' L')}Z`, colour, `stroke="${colour}" stroke-width="5" stroke-linejoin="round"`);
  return (
    place(0, 3, star('#9C1C3C')) +
    group(clay(4, { halo: 0.3 }), star('#F9433F')) +
    ellipse(0, 0, 45, 45, 'none', 'stroke="#FFE9C0" stroke-width="2.4" opacity=".8"')
  );
}
