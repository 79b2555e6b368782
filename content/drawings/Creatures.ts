import { EYE_INK, MATERIALS, MOUTH } from '../art/Palette.ts';
import { seededRandom } from '../art/Random.ts';
import { clay, clayPath, ellipse, group, linear, num, path, place, stroke } from '../art/Svg.ts';

/** Parts of the enemies' skeletons. The origin of each part is its joint, and all enemies face left. */

const BROW = '#3A1B78';
const FACE_SKIN = ['#FFE9D6', '#F9CDB4', '#E29AA6'] as const;
const FOOT = ['#FFC266', '#F58A3A', '#C4503A'] as const;

/** A white eye that looks to the lower left. Friends and enemies share it and differ in their brows. */
export const eye = (rx: number, ry = rx * 1.1): string =>
  group(clay(Number((rx * 0.19).toFixed(1)), { halo: 0.25 }), ellipse(0, 0, rx, ry, '#fff')) +
  ellipse(-rx * 0.27, ry * 0.14, rx * 0.53, ry * 0.59, EYE_INK) +
  ellipse(-rx * 0.08, -ry * 0.15, rx * 0.2, ry * 0.22, '#fff');

/** A heavy brow that slopes down to the right, or to the left if `fall` is negative. */
const brow = (length: number, fall: number, colour = BROW): string =>
  stroke(`M${-length / 2} ${-fall / 2} L${length / 2} ${fall / 2}`, colour, length * 0.36);

/** Returns a round outline with fur tips; a positive `sweep` bends them clockwise. */
function furOutline(radius: number, tips: number, depth: number, sweep: number): string {
  const random = seededRandom(3);
  const at = (angle: number, r: number): string => `${num(Math.cos(angle) * r)} ${num(Math.sin(angle) * r)}`;
  const step = (Math.PI * 2) / tips;
  let d = `M${at(0, radius * 0.94)}`;
  for (let i = 0; i < tips; i++) {
    const angle = i * step;
    const tip = at(angle + step * (0.5 + sweep), radius * (1 + depth * (0.8 + random() * 0.4)));
    d += ` Q${at(angle + step * 0.35, radius * 1.12)} ${tip} Q${at(angle + step * 1.02, radius * 1.02)} ${at(angle + step, radius * 0.94)}`;
  }
  return `${d}Z`;
}

const fur = (): string => clayPath(furOutline(43, 15, 0.2, 0.35), MATERIALS.violet, 7, { shade: '#8a4fd0' });

/** The furball, about 110 units high. */
export const FURBALL = {
  foot: () => clayPath('M-13 2 C-14 -8 10 -10 11 0 C11 7 -12 8 -13 2Z', FOOT, 2.6),
  ear: () =>
    clayPath('M-10 4 C-16 -14 -8 -26 2 -28 C12 -20 14 -6 9 6Z', MATERIALS.violet, 3) +
    path('M-4 2 C-8 -9 -3 -17 2 -19 C7 -13 7 -4 4 3Z', '#FF9DC0', 'opacity=".9"'),
  tail: () => clayPath('M0 0 C14 -4 22 -16 20 -28 C32 -20 34 0 18 10 C10 14 2 10 0 0Z', MATERIALS.violet, 3),
  body: () =>
    fur() + stroke('M8 -28 q6 3 9 9 M26 -14 q6 3 9 9 M30 8 q6 3 9 9 M14 24 q6 3 9 9', '#E6CFFF', 3, 'opacity=".5"'),
  ball: () =>
    fur() +
    stroke(
      'M6 4 C2 10 -9 7 -9 -3 C-9 -16 10 -19 18 -7 C26 8 12 25 -6 23 C-26 20 -32 -4 -20 -20',
      '#E6CFFF',
      4.5,
      'opacity=".55"',
    ),
  face: () =>
    clayPath(
      'M-27 0 C-29 -20 -13 -26 0 -18 C13 -26 29 -18 27 2 C25 20 9 27 -3 26 C-17 25 -26 14 -27 0Z',
      FACE_SKIN,
      3.4,
      { halo: 0.22 },
    ),
  eyes: () => place(-12, 0, eye(9.5)) + place(12, 0, eye(9.5)),
  brows: () => place(-15, 0, brow(19, 7)) + place(16, 0, brow(19, -7)),
  mouth: () =>
    path('M-14 -6 C-6 -9 6 -9 14 -6 C13 5 6 7 0 7 C-6 7 -13 4 -14 -6Z', MOUTH) +
    path('M-10 -6.5 L-7 0 L-3.5 -7.3Z M3.5 -7.3 L7 0 L10 -6.5Z', '#fff') +
    ellipse(0, 3.5, 6, 3, '#FF6F8E'),
} as const;

const SPIDER = ['#B45AC0', '#7A3AA0', '#45207A'] as const;

/** The spider, 95 units wide with its legs. */
export const SPIDER_PARTS = {
  /** A leg that reaches from its hip to the left. */
  leg: () => group(clay(2), stroke('M3 0 Q-17 -20 -28 10', linear(['#8F5FBE', '#4B2B78']), 7)),
  body: () =>
    group(clay(5), ellipse(0, 0, 25, 23, linear(SPIDER))) +
    clayPath('M-4 -22 l10 2 l-4 8z M10 -16 l8 6 l-8 3z M-13 -17 l7 5 l-8 3z', '#FFB65A', 1.4, { halo: 0.2 }),
  eyes: () => place(-8, 0, eye(8.5)) + place(8, 0, eye(8.5)),
  brows: () => place(-9, 0, brow(13, 4, '#2E1450')) + place(9, 0, brow(13, -4, '#2E1450')),
  mouth: () =>
    path('M-6 -2 Q0 0 6 -2 Q4 5 0 5 Q-4 5 -6 -2Z', MOUTH) +
    path('M-4 -1.5 l2 4.5 l2 -4z M4 -1.5 l-2 4.5 l-2 -4z', '#fff'),
} as const;

const HIDE = ['#FF9CCB', '#DD4690', '#7E1F78'] as const;
const TOOTH = linear(['#FFFFFF', '#FFF3DC', '#E2C6C2']);

const teeth = (xs: readonly number[], y: number, length: number): string =>
  group(
    clay(2, { halo: 0.2 }),
    ...xs.map((x) =>
      path(
        `M${x - 11} ${y} Q${x} ${y + length * 0.3} ${x + 11} ${y} Q${x + 5} ${y + length} ${x} ${y + length} Q${x - 5} ${y + length} ${x - 11} ${y}Z`,
        TOOTH,
      ),
    ),
  );

/** The chomp, 180 units high. Skull and jaw share a hinge at the back. */
export const CHOMP = {
  foot: () => clayPath('M-24 4 C-26 -14 18 -18 20 0 C20 13 -22 14 -24 4Z', MATERIALS.violet, 4),
  /** Inside of the mouth, with the hinge at its right edge. */
  throat: () => ellipse(-62, 0, 78, 62, linear(['#8E1F4B', '#5A1038', '#2E0A2C'], 'down')),
  tongue: () =>
    clayPath(
      'M-52 8 C-58 -14 -30 -20 0 -16 C28 -14 40 -2 34 12 C20 26 -44 26 -52 8Z',
      ['#FF9DB4', '#F2607F', '#B53668'],
      4,
    ),
  skull: () =>
    teeth([-124, -98, -70, -42], 0, 26) +
    clayPath(
      'M-148 6 C-156 -56 -116 -104 -62 -104 C-8 -104 30 -66 28 -14 C27 6 8 12 -14 6 C-50 -6 -100 -6 -136 10 C-142 13 -147 12 -148 6Z',
      HIDE,
      11,
      { shade: '#7a3fc0' },
    ) +
    [
      [-30, -82, 9],
      [-4, -62, 11],
      [12, -34, 8],
      [-58, -92, 6],
    ]
      .map(([x = 0, y = 0, r = 0]) => ellipse(x, y, r, r * 0.8, '#8A56E0', 'opacity=".55"'))
      .join(''),
  jaw: () =>
    clayPath(
      'M-144 -4 C-138 -12 -128 -8 -118 -2 C-86 12 -40 14 -12 2 C8 -8 28 -10 28 6 C26 52 -14 80 -62 80 C-112 80 -148 44 -144 -4Z',
      HIDE,
      10,
      { shade: '#7a3fc0' },
    ) + place(0, 0, teeth([-112, -84, -56], -7, 24), { scaleX: 1, scaleY: -1 }),
  horn: () => clayPath('M-15 6 C-16 -14 -8 -30 6 -38 C12 -24 18 -8 15 8Z', ['#FFF3D6', '#F7C98A', '#C97F5C'], 3.4),
  eyes: () => place(-23, 0, eye(19, 21)) + place(22, -2, eye(21, 23)),
  brows: () => place(-28, 2, brow(40, 14, '#571A5E')) + place(28, 0, brow(42, -14, '#571A5E')),
} as const;

const CACTUS = ['#9BE06E', '#41A65C', '#176355'] as const;
const CACTUS_CLAY = { halo: 0.6, haloColour: '#16300f' } as const;
const RIB = '#17604F';

/** A ribbed stem or pad that stands on the origin. */
function pad(width: number, height: number, ribs: readonly number[]): string {
  const [w, h] = [width / 2, height];
  const outline = `M${-w * 0.72} 0 C${-w * 1.1} ${num(-h * 0.3)} ${-w * 1.1} ${-h} 0 ${-h} C${w * 1.1} ${-h} ${w * 1.1} ${num(-h * 0.3)} ${w * 0.72} 0 C${w * 0.4} 7 ${-w * 0.4} 7 ${-w * 0.72} 0Z`;
  const lines = ribs.map(
    (x) =>
      `M${num(x * w)} ${num(-h * 0.1)} Q${num(x * w * 1.35)} ${num(-h * 0.5)} ${num(x * w * 0.7)} ${num(-h * 0.86)}`,
  );
  return (
    clayPath(outline, CACTUS, Number((width * 0.12).toFixed(1)), CACTUS_CLAY) +
    stroke(lines.join(' '), RIB, 3.4, 'opacity=".4"')
  );
}

/** Needles round a stem of the given size, which is centred on the origin. */
function needles(width: number, height: number, count: number): string {
  const needle = path(
    'M-4.5 0 L0 -24 L4.5 0Z',
    linear(['#FFFFFF', '#FFE3EE', '#E58CB4'], 'down'),
    'stroke="#7E2A57" stroke-width="1.6" stroke-linejoin="round"',
  );
  return Array.from({ length: count }, (_, index) => {
    const angle = ((index + 0.5) / count) * 250 - 125;
    const turn = (angle * Math.PI) / 180;
    return place(Math.sin(turn) * (width / 2 - 4), -Math.cos(turn) * (height / 2 - 4), needle, { rotate: angle });
  }).join('');
}

/** Parts for the three kinds of cactus, each 170 units high. */
export const CACTUS_PARTS = {
  pad,
  needles,
  /** An arm that grows to the right from its joint and then upwards. */
  arm: () =>
    clayPath('M-6 -14 C14 -16 18 -20 18 -34 C18 -56 50 -56 50 -34 C50 -2 30 14 -6 14Z', CACTUS, 5, CACTUS_CLAY) +
    stroke('M0 2 C26 2 34 -10 34 -36', RIB, 3, 'opacity=".4"'),
  flower: () =>
    group(
      clay(3, { halo: 0.4 }),
      ...[-64, -32, 32, 64, 0].map((angle) =>
        ellipse(0, -16, 9, 17, linear(['#FFB3D4', '#FF4F8E', '#C41F6B'], 'down'), `transform="rotate(${angle})"`),
      ),
    ) + group(clay(1.6, { halo: 0 }), ellipse(0, -2, 8, 6, '#FFD24A')),
  eyes: () => place(-15, 0, eye(14, 16)) + place(15, 0, eye(14, 16)),
  brows: () => place(-19, 0, brow(28, 11, '#0F3F30')) + place(19, 0, brow(28, -11, '#0F3F30')),
  mouth: () => stroke('M-15 6 Q0 -10 15 6', '#0F3F30', 7),
} as const;

/** Broken soil in front of an enemy that comes out of the ground. The ground line is at y = 0. */
export const soilMound = (width: number): string => {
  const w = width / 2;
  return clayPath(
    `M${-w} 6 C${-w} ${-8} ${num(-w * 0.74)} -14 ${num(-w * 0.56)} -12 C${num(-w * 0.46)} -26 ${num(-w * 0.16)} -26 ${num(-w * 0.06)} -18 C${num(w * 0.1)} -30 ${num(w * 0.42)} -26 ${num(w * 0.5)} -13 C${num(w * 0.76)} -18 ${w} -6 ${w} 6 C${num(w * 0.6)} 16 ${num(-w * 0.6)} 16 ${-w} 6Z`,
    MATERIALS.soilRow,
    5,
    { halo: 0.35 },
  );
};

export const soilCrumb = (): string =>
  clayPath('M-9 3 C-11 -6 -2 -10 5 -8 C12 -4 10 6 3 8 C-3 9 -8 8 -9 3Z', MATERIALS.soilRow, 2.4);
