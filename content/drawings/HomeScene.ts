import { MATERIALS } from '../art/Palette.ts';
import { seededRandom } from '../art/Random.ts';
import type { Frame } from '../art/Raster.ts';
import { bake } from '../art/Raster.ts';
import type { Stops } from '../art/Svg.ts';
import {
  blur,
  box,
  clay,
  clayPath,
  clip,
  contactShadow,
  define,
  ellipse,
  fromMiddle,
  glow,
  group,
  linear,
  num,
  path,
  place,
  stroke,
} from '../art/Svg.ts';
import { fenceAcross } from './Fences.ts';
import { gate } from './Gate.ts';
import { daisy } from './Plants.ts';
import { grassTick, road } from './Terrain.ts';
import { bakeWoodTrees, pine, tree } from './Trees.ts';

/** Frame of the home screen's backdrop, in the coordinates of the 390 x 844 screen. It extends 5% beyond each edge. */
export const HOME_FRAME: Frame = { x: -19.5, y: -42.2, w: 429, h: 928.4 };

const DUSK_INK = '#1d2c2c';
const HORIZON = 322;

/** Returns a filter for evening light: scales each colour channel and adds some haze. */
export function dusk(red: number, green: number, blue: number, haze = 0): string {
  const rows = `${red} 0 0 0 ${haze}  0 ${green} 0 0 ${num(haze * 0.5)}  0 0 ${blue} 0 ${num(haze * 1.2)}  0 0 0 1 0`;
  return define(
    `<filter x="0" y="0" width="100%" height="100%" color-interpolation-filters="sRGB"><feColorMatrix values="${rows}"/></filter>`,
  );
}

const band = (top: number, bottom: number, stops: Stops): string =>
  box(HOME_FRAME.x - 30, top, HOME_FRAME.w + 60, bottom - top, 0, linear(stops, 'down'));

const sky = (): string => {
  const random = seededRandom(5);
  const stars = Array.from({ length: 60 }, () => {
    const [x, y, r] = [random() * 430 - 20, random() * 190 - 40, 0.5 + random() * 1.1];
    return ellipse(x, y, r, r, '#FFF3DA', `opacity="${num(0.3 + random() * 0.5)}"`);
  });
  const light = fromMiddle([
    ['#FFE79A', 0, 0.95],
    ['#FFB45E', 0.3, 0.55],
    ['#FF8A6A', 1, 0],
  ]);
  return (
    band(-72, HORIZON + 30, ['#3A2C7E', ['#6A3C9E', 0.3], ['#C4559A', 0.56], ['#FF8A6A', 0.78], '#FFC86E']) +
    stars.join('') +
    ellipse(238, 292, 230, 200, light) +
    group(
      clay(5, { halo: 0, shadeOpacity: 0.2 }),
      ellipse(238, 282, 42, 42, linear(['#FFF6C8', '#FFD768', '#FF9F4A'], 'down')),
    )
  );
};

/** Hills, the distant tree line and a farmhouse. */
async function distance(): Promise<string> {
  const random = seededRandom(8);
  const trees = await bakeWoodTrees(0.6);
  const line = Array.from({ length: 18 }, (_, index) => {
    const x = -14 + index * 25 + (random() - 0.5) * 12;
    const hidesSun = x > 206 && x < 272;
    const shape = trees[random() < 0.5 ? 0 : 1];
    return hidesSun ? '' : place(x, HORIZON + 5 + Math.sin(index * 0.8) * 5, shape, { scale: 0.2 + random() * 0.08 });
  });
  return (
    path(
      'M-40 310 C50 246 120 262 170 282 C230 248 320 244 440 292 V400 H-40Z',
      linear(['#C86A96', '#8A4E93'], 'down'),
      'opacity=".9"',
    ) +
    clayPath(
      'M-80 334 C50 276 130 276 200 310 C260 284 340 276 470 322 V440 H-80Z',
      linear(['#A85F93', '#5C5690'], 'down'),
      6,
      { halo: 0.15 },
    ) +
    group(dusk(0.95, 0.62, 1.1, 0.1), ...line) +
    place(300, HORIZON - 4, group(dusk(1, 0.84, 0.98, 0.02), farmhouse()), { scale: 0.62 })
  );
}

const farmhouse = (): string =>
  group(clay(4), box(20, -74, 13, 34, 4, linear(['#E2A074', '#7D4038']))) +
  group(clay(6), box(-38, -42, 76, 46, 6, linear(['#FFF3E0', '#F0D2C2', '#B98FA6']))) +
  clayPath(
    'M-50 -36 C-46 -46 -20 -74 0 -76 C20 -74 46 -46 50 -36 C30 -30 -30 -30 -50 -36Z',
    ['#FF8A66', '#E84A48', '#A82850'],
    5,
  ) +
  box(-27, -28, 15, 15, 4, '#FFE08A') +
  box(11, -28, 15, 15, 4, '#FFE08A') +
  clayPath('M-7 4 V-16 C-7 -26 8 -26 8 -16 V4Z', '#7A452F', 1.6);

const cornfield = (): string => {
  const [sunX, farY] = [238, 284];
  const at = (x: number, y: number): string => num(sunX + ((x - sunX) * (y - farY)) / (470 - farY));
  const strip = (x: number, width: number, stops: Stops): string =>
    path(
      `M${at(x, 322)} 322 L${at(x, 470)} 470 L${at(x + width, 470)} 470 L${at(x + width, 322)} 322Z`,
      linear(stops, 'down'),
    );
  const rows = Array.from({ length: 14 }, (_, index) => {
    const x = sunX + (index - 5) * 46;
    return (
      strip(x + 30, 14, ['#8A5A48', '#5E3A3C']) +
      group(clay(2.6, { halo: 0.35 }), strip(x, 30, ['#FFE48A', '#F2B54A', '#C07A3A']))
    );
  });
  return clip(
    '<path d="M176 326 C250 316 330 320 430 344 V496 C330 452 240 450 168 402Z"/>',
    box(0, 300, 440, 200, 0, '#7A5040') + rows.join(''),
  );
};

const meadow = (): string =>
  clayPath(
    'M-90 404 C60 372 150 382 230 430 C300 464 350 450 480 436 V930 H-90Z',
    linear(['#AFC25C', ['#7FA04E', 0.12], ['#5F8A4C', 0.4], '#2F5C4A'], 'down'),
    8,
    { halo: 0.25, haloColour: '#24361c' },
  );

const growth = (): string => {
  const random = seededRandom(12);
  return Array.from({ length: 96 }, () => {
    const [x, y] = [random() * 430 - 20, 452 + random() * 430];
    const blades = grassTick(random() < 0.5 ? '#B9D66A' : '#3F6E4E', 0.4);
    const flower = daisy(random() < 0.5 ? '#FFE9F2' : '#FFE98E');
    return place(x, y, random() < 0.09 ? flower : blades, { scale: 0.75 + (y - 452) / 900 });
  }).join('');
};

/** All static parts of the home screen's backdrop. */
export async function homeBackdrop(): Promise<string> {
  const burrow = await bake(gate(), { x: -130, y: -130, w: 260, h: 160 }, 2.6);
  const fence = await bake(fenceAcross(4, 42), { x: -20, y: -50, w: 220, h: 66 }, 2.8);
  return (
    sky() +
    (await distance()) +
    clayPath(
      'M-90 346 C80 308 300 306 480 342 V930 H-90Z',
      linear(['#C8B85A', ['#8FA552', 0.14], ['#6F9450', 0.4], '#3F6E4E'], 'down'),
      8,
      { halo: 0.2 },
    ) +
    cornfield() +
    meadow() +
    growth() +
    road('M150 426 C152 470 236 486 216 556 C202 620 166 690 176 930', [
      [134, 462],
      [206, 488],
      [238, 540],
      [180, 574],
      [206, 640],
      [150, 690],
    ]) +
    contactShadow(150, 430, 146, 24, 0.6, DUSK_INK) +
    place(150, 424, group(dusk(1, 0.9, 1, 0.02), burrow), { scale: 1.14 }) +
    group(dusk(1, 0.86, 0.96, 0.01), place(286, 472, fence, { scale: 1.05 })) +
    veil()
  );
}

/** Darkens the ground and the top of the sky, so that the UI over them is easy to read. */
const veil = (): string =>
  band(470, 900, [
    ['#1F2350', 0, 0],
    ['#1F2350', 0.5, 0.4],
    ['#1B1B44', 1, 0.66],
  ]) +
  band(-60, 130, [
    ['#20154A', 0, 0.45],
    ['#20154A', 1, 0],
  ]);

export const duskCloud = (): string =>
  clayPath(
    'M-78 22 C-92 22 -92 0 -74 -2 C-72 -20 -48 -24 -40 -14 C-34 -40 8 -42 16 -18 C30 -30 56 -22 54 -4 C74 -6 76 22 58 22Z',
    linear(['#FFE0C0', '#FFB3A2', '#E878A0'], 'down'),
    8,
    { halo: 0, shade: '#8a3fa0', shadeOpacity: 0.7, lightOpacity: 0.5 },
  );

export const smokePuff = (): string => group(blur(1.2), ellipse(0, 0, 12, 10, linear(['#FFE9DA', '#F7A9A8'], 'down')));

export const duskTree = (kind: 'oak' | 'deep' | 'pine'): string =>
  group(dusk(0.86, 0.84, 1.02, 0.015), kind === 'pine' ? pine() : tree(kind === 'oak' ? 'leafOak' : 'leafDeep'));

export const groundShadow = (rx: number, ry: number): string => contactShadow(0, 0, rx, ry, 0.6, DUSK_INK);

/** A warm glow for additive blending. */
export const warmGlow = (radius: number): string =>
  glow(0, 0, radius, radius, [
    ['#FFC85A', 0, 1],
    ['#FFA63E', 0.35, 0.5],
    ['#FF8A2E', 1, 0],
  ]);

export const firefly = (): string =>
  glow(0, 0, 9, 9, [
    ['#F4FF9A', 0, 0.9],
    ['#D6F25A', 0.3, 0.4],
    ['#B4E83A', 1, 0],
  ]) + ellipse(0, 0, 1.8, 1.8, '#FFFFE0');

/** Parts of the flying lark. The wing's joint is its shoulder. */
export const FLYING_LARK = {
  body: () =>
    clayPath('M12 -2 C22 -6 32 -4 38 -10 C38 0 30 8 14 6Z', ['#A8633F', '#7A3D30'], 2) +
    clayPath(
      'M-22 -4 C-20 -16 -4 -16 6 -10 C16 -6 20 2 14 8 C4 14 -18 12 -22 -4Z',
      ['#E2A06A', '#B56D45', '#7C4136'],
      3.4,
    ) +
    path('M-20 0 C-14 -2 0 0 8 8 C-2 13 -17 11 -20 0Z', '#FFF0D8') +
    clayPath('M-20 -8 C-28 -8 -32 -5 -33 -3 C-29 -1 -24 -1 -20 -3Z', ['#FFC266', '#F58A3A'], 1.6) +
    ellipse(-15, -8, 2.6, 3.2, '#2B1220') +
    ellipse(-14.2, -9.2, 0.9, 1.2, '#fff'),
  wing: () =>
    clayPath('M-8 2 C-6 -14 6 -30 24 -34 C24 -18 16 2 4 5 C-2 6 -7 6 -8 2Z', ['#D99A66', '#A5633F', '#6C352F'], 2.6),
} as const;

/** A dense bunch of leaves, 170 units wide, for the transition from the home screen to a run. */
export function leafBunch(seed: number): string {
  const random = seededRandom(seed);
  const stops = [
    ['#C9E06A', '#94B854', '#5F8F48'],
    ['#B4D05E', '#86AC52', '#568544'],
    ['#A9C46A', '#94A862', '#67894C'],
  ] as const;
  const leaves = [80, 58, 34].flatMap((reach, ring) =>
    Array.from({ length: 11 - ring * 3 }, (_, index) => {
      const angle = (index / (11 - ring * 3)) * 360 + random() * 24;
      const fill = linear(stops[(index + ring) % 3] ?? stops[0]);
      const leaf =
        path(
          `M0 6 C-27 ${-reach * 0.3} -22 ${-reach * 0.8} 0 ${-reach} C22 ${-reach * 0.8} 27 ${-reach * 0.3} 0 6Z`,
          fill,
        ) + stroke(`M0 0 Q3 ${-reach * 0.5} 0 ${-reach * 0.8}`, '#E4F3A0', 2, 'opacity=".4"');
      return place(0, 0, group(clay(3.4, { halo: 0.4, haloColour: '#2c4416' }), leaf), { rotate: angle });
    }),
  );
  return leaves.join('');
}

const moss = (d: string): string => clayPath(d, ['#C2E070', '#82B84C', '#4A8B47'], 4.5, { halo: 0.25 });

/** A boulder of 184 x 156 units that stands on the origin. */
export const mossyBoulder = (): string =>
  clayPath(
    'M-88 -5 C-97 -36 -88 -78 -62 -100 C-50 -134 -4 -158 30 -142 C62 -128 76 -94 70 -62 C82 -42 80 -12 70 -3 C30 4 -50 3 -88 -5Z',
    MATERIALS.stone,
    12,
    { halo: 0.3 },
  ) +
  path(
    'M-60 -98 C-34 -84 -12 -90 -2 -70 C8 -50 -4 -24 -26 -8 C-48 -4 -72 -4 -86 -10 C-92 -44 -84 -78 -60 -98Z',
    '#6A5F94',
    'opacity=".16"',
  ) +
  stroke('M-2 -70 C14 -74 30 -70 42 -58 M-30 -40 l-14 10 l2 12', '#665D8C', 4.5, 'opacity=".4"') +
  moss(
    'M-66 -92 C-54 -130 -8 -156 30 -141 C52 -132 66 -112 70 -88 C58 -80 52 -96 40 -92 C30 -88 32 -72 20 -74 C8 -76 10 -98 -4 -98 C-18 -98 -16 -78 -30 -80 C-42 -82 -46 -98 -66 -92Z',
  ) +
  clayPath('M24 0 C16 -28 34 -56 62 -55 C86 -52 96 -24 90 -2 C74 4 40 4 24 0Z', MATERIALS.stone, 7, { halo: 0.4 }) +
  moss(
    'M30 -32 C36 -48 48 -56 62 -55 C76 -53 86 -42 90 -28 C80 -22 76 -34 66 -30 C58 -24 54 -38 46 -34 C40 -28 36 -34 30 -32Z',
  );

/** The front of a crate, drawn over the harvest inside. */
export const crateFront = (): string =>
  group(
    clay(3),
    box(-42, -32, 84, 16, 5, linear(['#FBD29A', '#D9925A', '#A4603F'])),
    box(-40, -15, 80, 16, 5, linear(['#F2BC80', '#C98450', '#8E5136'])),
    box(-44, -36, 12, 40, 4, linear(['#FBD29A', '#B9744A'])),
    box(32, -36, 12, 40, 4, linear(['#FBD29A', '#B9744A'])),
  );
