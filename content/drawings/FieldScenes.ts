import { seededRandom } from '../art/Random.ts';
import { bake, emoji } from '../art/Raster.ts';
import type { Stops } from '../art/Svg.ts';
import { blur, box, clayPath, ellipse, glow, group, halo, linear, path, place } from '../art/Svg.ts';
import { fenceAcross } from './Fences.ts';
import { dusk } from './HomeScene.ts';
import { gnome } from './Icons.ts';
import { lantern } from './Lantern.ts';
import { bush, daisy, grass } from './Plants.ts';
import { bakeWoodTrees } from './Trees.ts';

/** Side views of the farm, as backgrounds of dialogs. The middle is left free for a figure. */

interface Hour {
  sky: Stops;
  /** Position as fractions of the picture's size. A radius of 0 means that the sun has set. */
  sun: readonly [x: number, y: number, radius: number];
  shine: Stops;
  hills: readonly [far: readonly string[], near: readonly string[]];
  ground: Stops;
  /** Colour factors for trees, fences and grass. */
  light: readonly [red: number, green: number, blue: number];
  isNight: boolean;
}

const LOW_SUNSHINE: Stops = [
  ['#FFE79A', 0, 0.85],
  ['#FFB45E', 0.3, 0.4],
  ['#FF8A6A', 1, 0],
];
/** Paler than `LOW_SUNSHINE`: orange would turn a blue sky grey. */
const HIGH_SUNSHINE: Stops = [
  ['#FFF3B8', 0, 0.85],
  ['#FFF8D8', 0.3, 0.4],
  ['#FFFFFF', 1, 0],
];

const DUSK: Hour = {
  sky: [
    ['#2F2368', 0],
    ['#6A3C9E', 0.4],
    ['#C4559A', 0.75],
    ['#FF9A74', 1],
  ],
  sun: [0.78, 0.44, 0],
  shine: LOW_SUNSHINE,
  hills: [
    ['#9A5C9E', '#5C4B8E'],
    ['#57608C', '#37476E'],
  ],
  ground: [
    ['#6F8F52', 0],
    ['#4D7350', 0.4],
    ['#2B4A48', 1],
  ],
  light: [0.58, 0.64, 0.98],
  isNight: true,
};

const SUNSET: Hour = {
  sky: [
    ['#C4559A', 0],
    ['#FF8A6A', 0.45],
    ['#FFC86E', 0.85],
    ['#FFE9A6', 1],
  ],
  sun: [0.74, 0.3, 24],
  shine: LOW_SUNSHINE,
  hills: [
    ['#F09A7E', '#B8688A'],
    ['#B9925A', '#7E7A52'],
  ],
  ground: [
    ['#C9B95A', 0],
    ['#8FA04E', 0.35],
    ['#52763F', 1],
  ],
  light: [1, 0.82, 0.8],
  isNight: false,
};

const NOON: Hour = {
  sky: [
    ['#4FB8F5', 0],
    ['#9FE0FF', 0.7],
    ['#E9FBFF', 1],
  ],
  sun: [0.85, 0.2, 18],
  shine: HIGH_SUNSHINE,
  hills: [
    ['#A9DDB0', '#6FB98F'],
    ['#9CCB62', '#5F9F54'],
  ],
  ground: [
    ['#C4DE72', 0],
    ['#94B95A', 0.4],
    ['#5F8F48', 1],
  ],
  light: [1, 1, 1],
  isNight: false,
};

type Size = readonly [w: number, h: number];

function sky([w, h]: Size, { sky: colours, sun: [x, y, radius], shine, isNight }: Hour): string {
  const random = seededRandom(5);
  const stars = Array.from({ length: isNight ? 26 : 0 }, () => {
    const size = 0.5 + random() * 0.9;
    return ellipse(random() * w, random() * h * 0.32, size, size, '#FFF3DA', `opacity="${0.4 + random() * 0.5}"`);
  });
  return (
    box(0, 0, w, h, 0, linear(colours, 'down')) +
    stars.join('') +
    glow(w * x, h * y, w * 0.5, h * 0.5, shine) +
    (radius ? ellipse(w * x, h * y, radius, radius, linear(['#FFF9DC', '#FFD768', '#FFAE4F'], 'down')) : '')
  );
}

const hills = ([w, h]: Size, horizon: number, [far, near]: Hour['hills']): string =>
  path(
    `M-10 ${horizon} C${w * 0.2} ${horizon - 46} ${w * 0.36} ${horizon - 40} ${w * 0.5} ${horizon - 18} C${w * 0.68} ${horizon - 48} ${w * 0.86} ${horizon - 40} ${w + 10} ${horizon - 14} V${h} H-10Z`,
    linear(far, 'down'),
  ) +
  path(
    `M-10 ${horizon - 12} C${w * 0.3} ${horizon - 30} ${w * 0.6} ${horizon + 6} ${w + 10} ${horizon - 20} V${h} H-10Z`,
    linear(near, 'down'),
  );

const ground = ([w, h]: Size, horizon: number, colours: Stops): string =>
  clayPath(
    `M-60 ${horizon + 12} C${w * 0.3} ${horizon - 2} ${w * 0.7} ${horizon - 2} ${w + 60} ${horizon + 12} V${h + 60} H-60Z`,
    linear(colours, 'down'),
    6,
    { halo: 0.2, lightOpacity: 0.35 },
  );

async function wood(w: number, horizon: number): Promise<string> {
  const [oak, fir] = await bakeWoodTrees(1);
  return Array.from({ length: 19 }, (_, index) => {
    const edge = Math.abs(index / 9 - 1);
    const x = (index / 18) * (w + 30) - 15;
    return place(x, horizon + 7 + edge * 9, (index * 5) % 3 ? oak : fir, { scale: 0.2 + edge * 0.2 });
  }).join('');
}

const TUFTS = [
  [0.06, 0.66, 0.9],
  [0.17, 0.83, 1],
  [0.3, 0.62, 0.6],
  [0.42, 0.95, 1],
  [0.62, 0.6, 0.6],
  [0.7, 0.9, 1],
  [0.86, 0.68, 0.8],
  [0.95, 0.86, 1],
] as const;

async function fencesAndGrass([w, h]: Size, horizon: number): Promise<string> {
  const fence = await bake(fenceAcross(4, 42), { x: -20, y: -50, w: 210, h: 60 });
  const tufts = TUFTS.map(async ([x, y, scale], index) => {
    const tuft = await bake(grass(1 + (index % 3)), { x: -40, y: -50, w: 80, h: 60 });
    return place(w * x, h * y, tuft, { scale });
  });
  return place(-26, horizon + 40, fence) + place(w - 118, horizon + 36, fence) + (await Promise.all(tufts)).join('');
}

async function lanterns([w, h]: Size): Promise<string> {
  const post = await bake(lantern(), { x: -30, y: -90, w: 80, h: 110 }, 2.4);
  const light: Stops = ['#FFC85A', ['#FFC85A', 0.35, 0.45], ['#FFC85A', 1, 0]];
  const shining = post + glow(18, -49, 62, 62, light, 'opacity="0.65" style="mix-blend-mode:screen"');
  return (
    place(w * 0.1, h * 0.76, shining, { scale: 1.1 }) + place(w * 0.9, h * 0.74, shining, { scaleX: -1.1, scaleY: 1.1 })
  );
}

async function field(w: number, h: number, hour: Hour): Promise<string> {
  const horizon = h * 0.46;
  const light = dusk(...hour.light);
  return (
    sky([w, h], hour) +
    hills([w, h], horizon, hour.hills) +
    group(light, await wood(w, horizon)) +
    ground([w, h], horizon, hour.ground) +
    group(light, await fencesAndGrass([w, h], horizon)) +
    (hour.isNight ? await lanterns([w, h]) : '')
  );
}

export const duskField = (w: number, h: number): Promise<string> => field(w, h, DUSK);
export const sunsetField = (w: number, h: number): Promise<string> => field(w, h, SUNSET);
export const noonField = (w: number, h: number): Promise<string> => field(w, h, NOON);

export async function gnomeGarden(w: number, h: number): Promise<string> {
  const dwarf = await bake(gnome(), { x: -50, y: -80, w: 100, h: 140 }, 2.4);
  const hedge = await bake(bush(true), { x: -70, y: -70, w: 140, h: 90 }, 2);
  const mushroom = group(halo(1.6, 0.4), await emoji('1f344', 44));
  const shadow = (x: number, y: number, radius: number): string =>
    ellipse(x, y, radius, radius * 0.28, '#2C3A14', `opacity=".35" filter="${blur(2)}"`);
  const gnomes = [
    [0.34, 0.62, 0.72],
    [0.51, 0.7, 0.96],
    [0.69, 0.64, 0.78],
  ] as const;
  const flowers = [
    [0.09, 0.82, '#FFFFFF'],
    [0.2, 0.92, '#FFD1E2'],
    [0.37, 0.94, '#FFE98E'],
    [0.64, 0.93, '#FFFFFF'],
    [0.8, 0.9, '#FFD1E2'],
    [0.93, 0.8, '#FFE98E'],
  ] as const;
  return (
    (await field(w, h, NOON)) +
    place(w * 0.17, h * 0.66, dwarf, { scale: 0.62 }) +
    place(w * 0.17, h * 0.82, hedge, { scale: 0.95 }) +
    place(w * 0.86, h * 0.8, hedge, { scale: 1.1 }) +
    gnomes
      .map(([x, y, scale]) => shadow(w * x, h * y + 46 * scale, 38 * scale) + place(w * x, h * y, dwarf, { scale }))
      .join('') +
    place(w * 0.27, h * 0.9, mushroom) +
    place(w * 0.76, h * 0.86, mushroom, { scale: 0.8 }) +
    flowers.map(([x, y, colour]) => place(w * x, h * y, daisy(colour), { scale: 1.6 })).join('')
  );
}
