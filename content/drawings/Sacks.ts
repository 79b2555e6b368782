import { clay, clayPath, ellipse, group, linear, path, place, stroke } from '../art/Svg.ts';

/** Sacks, about 90 units wide and centred on the origin. */

const ROPE = ['#FBE0A8', '#D9A765', '#9C6A45'] as const;

export type Cloth = readonly [light: string, base: string, shade: string];

export const CLOTHS = {
  orange: ['#FFC27A', '#F58B36', '#C4502F'],
  brown: ['#F0A07A', '#C4573C', '#7E2F34'],
  blue: ['#8FC4FF', '#4A86EC', '#3450B8'],
  red: ['#FFA6B8', '#EC4A76', '#A42460'],
  green: ['#C4E86A', '#6CBB48', '#2C8454'],
  yellow: ['#FFF09A', '#FBC53A', '#D98628'],
  flour: ['#FFFBF0', '#F3E2C8', '#C9A79A'],
} as const satisfies Record<string, Cloth>;

export function tiedSack([light, base, shade]: Cloth): string {
  const cloth = linear([light, base, shade]);
  return (
    clayPath(
      'M-12 -20 C-22 -30 -20 -36 -12 -34 C-8 -38 -3 -38 0 -34 C4 -38 9 -38 12 -34 C20 -36 22 -30 12 -20Z',
      cloth,
      3,
    ) +
    clayPath('M-11 -18 C-34 -16 -46 0 -44 14 C-42 26 -24 28 0 28 C24 28 42 26 44 14 C46 0 34 -16 11 -18Z', cloth, 6) +
    stroke('M-12 -12 C-20 -8 -26 -2 -28 6 M12 -12 C18 -9 22 -4 24 2', shade, 3, 'opacity=".4"') +
    group(
      clay(1.4),
      stroke('M-12 -19 C-5 -15.5 5 -15.5 12 -19', linear(ROPE, 'down'), 6.5),
      stroke('M9 -17 C15 -14 17 -9 16 -5', ROPE[1], 3.6),
    )
  );
}

export function standingFlourSack(): string {
  const cloth = linear(CLOTHS.flour);
  return (
    clayPath(
      'M-14 -34 C-26 -44 -24 -52 -14 -49 C-9 -54 -4 -54 0 -49 C4 -54 9 -54 14 -49 C24 -52 26 -44 14 -34Z',
      cloth,
      3,
    ) +
    clayPath(
      'M-13 -32 C-32 -28 -36 -8 -35 14 C-35 34 -36 44 -26 45 C-10 48 10 48 26 45 C36 44 35 34 35 14 C36 -8 32 -28 13 -32Z',
      cloth,
      6,
    ) +
    group(clay(1.4), stroke('M-14 -33 C-5 -29 5 -29 14 -33', linear(ROPE, 'down'), 7)) +
    place(0, 10, group(clay(1.4, { halo: 0.2 }), wheatMark()), { scale: 1.35 })
  );
}

/** A sack of flour on its side; `folding` varies its creases. */
export function flourSack(folding: 0 | 1 | 2): string {
  const cloth = linear(CLOTHS.flour);
  const creases = [
    'M-32 -14 C-26 -8 -26 2 -30 10 M30 -16 C24 -8 26 4 31 10',
    'M-30 -17 C-22 -12 -20 -6 -22 0 M33 -6 C25 -3 24 6 28 13',
    'M-34 -4 C-26 -4 -22 4 -24 12 M26 -18 C24 -10 28 -3 33 0',
  ] as const;
  const ear = (x: number, y: number, rotate: number): string =>
    place(x, y, path('M-7 5 C-10 -4 -6 -10 0 -9 C6 -10 10 -4 7 5Z', cloth), { rotate });
  return place(
    0,
    0,
    group(clay(2.4), ear(-37, -17, -42), ear(37, -17, 42), ear(-38, 17, -138), ear(38, 17, 138)) +
      clayPath(
        'M-36 -20 C-14 -28 14 -28 36 -20 C46 -8 46 10 37 20 C14 28 -14 28 -37 20 C-46 10 -46 -8 -36 -20Z',
        cloth,
        6,
      ) +
      stroke(creases[folding], '#B28C84', 2.8, 'opacity=".45"') +
      group(clay(1.2, { halo: 0.2 }), wheatMark()),
    { rotate: ([0, -2, 2] as const)[folding] },
  );
}

const wheatMark = (): string =>
  stroke('M0 14 V-4', '#D9912E', 3) +
  [-1, 1]
    .flatMap((side) =>
      [7, 0, -7].map((y) =>
        ellipse(side * 5, y, 3.4, 5.4, '#F2B23A', `transform="rotate(${side * 32} ${side * 5} ${y})"`),
      ),
    )
    .join('') +
  ellipse(0, -12, 3.4, 5.6, '#F2B23A');
