import { MATERIALS } from '../art/Palette.ts';
import { box, clay, clayPath, clip, ellipse, group, linear, stroke } from '../art/Svg.ts';

/** Drawings for fields with a well, and the ground under a stand of wheat. */

/** A bucket full of water, 84 wide and 96 high, centred on the origin. */
export function woodenBucket(): string {
  const body = 'M-36 -22 C-33 4 -30 24 -27 40 C-14 47 14 47 27 40 C30 24 33 4 36 -22Z';
  const staves = stroke('M-17 -14 L-13 44 M0 -12 V46 M17 -14 L13 44', '#7A4530', 2.6, 'opacity=".45"');
  const hoop = (y: number, half: number): string =>
    stroke(`M${-half} ${y} C${-half * 0.5} ${y + 6} ${half * 0.5} ${y + 6} ${half} ${y}`, linear(MATERIALS.steel), 6.5);
  return (
    group(clay(1.8), stroke('M-33 -22 C-32 -58 32 -58 33 -22', linear(MATERIALS.steel), 5.5)) +
    clayPath(body, MATERIALS.wood, 5) +
    clip(`<path d="${body}"/>`, staves) +
    group(clay(1.4), hoop(-4, 34.5), hoop(26, 30)) +
    group(clay(2.4), ellipse(0, -22, 37, 12, linear(['#FBD29A', '#C98450']))) +
    ellipse(0, -21, 30, 8.5, linear(MATERIALS.water)) +
    ellipse(9, -23, 11, 2.8, '#D8F7FF', 'opacity=".8"') +
    group(clay(1.3), ellipse(-33, -19, 4.5, 4.5, '#8A86A8'), ellipse(33, -19, 4.5, 4.5, '#8A86A8'))
  );
}

export const seedMound = (): string => {
  const soil = ['#C99468', '#A06B4A', '#6F4338'] as const;
  return (
    clayPath('M-50 22 C-52 -6 -30 -30 0 -31 C30 -30 52 -6 50 22 C34 36 -34 36 -50 22Z', soil, 7) +
    stroke('M-34 4 l8 7 l-3 9 M30 -4 l-7 8 l5 9 M-12 20 l9 4 M22 22 l-8 4', '#5E3A33', 2.6, 'opacity=".45"') +
    group(clay(2.6, { halo: 0 }), ellipse(0, -8, 21, 11, linear(['#7A4A38', '#472720'], 'down'))) +
    ellipse(0, -5, 15, 6.5, '#331A1C') +
    group(clay(1.4), ellipse(2, -6, 6, 4, linear(['#FFE3B0', '#D99A5E']), 'transform="rotate(-20 2 -6)"')) +
    group(
      clay(1.4),
      ellipse(-33, 20, 5, 4, soil[0]),
      ellipse(36, 14, 4, 3.4, soil[0]),
      ellipse(12, 26, 4.5, 3.4, soil[0]),
    )
  );
};

/** A speech bubble with its tail at the bottom, filling the given box. */
export function speechBubble(w: number, h: number): string {
  const [left, right, top, bottom] = [4, w - 4, 4, h - 24];
  const [x, r] = [w / 2, 30];
  const d = `M${left + r} ${top} H${right - r} Q${right} ${top} ${right} ${top + r} V${bottom - r} Q${right} ${bottom} ${right - r} ${bottom} H${x + 15} L${x + 3} ${h - 5} Q${x} ${h - 2} ${x - 3} ${h - 5} L${x - 15} ${bottom} H${left + r} Q${left} ${bottom} ${left} ${bottom - r} V${top + r} Q${left} ${top} ${left + r} ${top}Z`;
  return clayPath(d, linear(['#FFFFFF', '#F3FAFF', '#D3E6F7'], 'down'), 4, { halo: 0.4, shadeOpacity: 0.35 });
}

export const wheatGround = (): string => {
  const straws = [
    [-58, 4, -20],
    [-30, 16, 14],
    [-8, -10, -8],
    [24, 12, 24],
    [46, -6, -16],
    [62, 10, 10],
    [4, 22, -4],
    [-44, -12, 30],
  ] as const;
  return (
    clayPath(
      'M-84 2 C-88 -18 -60 -30 -34 -34 C-8 -40 30 -40 54 -32 C80 -26 92 -8 82 10 C74 30 40 36 6 38 C-34 40 -80 28 -84 2Z',
      ['#AE7A52', '#93603F', '#7A4A37'],
      4,
      { halo: 0.2, haloColour: '#3b3a14' },
    ) +
    stroke(
      'M-62 -10 C-30 -22 26 -24 60 -14 M-70 6 C-30 -6 30 -6 70 4 M-54 22 C-20 12 24 12 54 20',
      '#643B31',
      4,
      'opacity=".4"',
    ) +
    group(
      clay(0.9, { halo: 0.3 }),
      ...straws.map(([x, y, angle]) =>
        box(x - 9, y - 2, 18, 4, 2, linear(['#FFE391', '#D9A041'], 'down'), `transform="rotate(${angle} ${x} ${y})"`),
      ),
    )
  );
};
