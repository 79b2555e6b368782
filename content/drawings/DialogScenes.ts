import { MATERIALS } from '../art/Palette.ts';
import { bake, emoji } from '../art/Raster.ts';
import type { Stops } from '../art/Svg.ts';
import { blur, box, clay, define, ellipse, group, halo, linear, path, place, radial } from '../art/Svg.ts';
import { fenceAcross } from './Fences.ts';
import { gnome } from './Icons.ts';
import { glow, lantern } from './Lantern.ts';
import { bush, daisy, grass } from './Plants.ts';
import { pine, tree } from './Trees.ts';
import { arm, backpack, brows, EYES, feather, hat, head, leg, MOUTHS, scarfEnd, torso } from './Worker.ts';

/** Whole pictures for dialogs: fields at different hours and the worker in trouble. */

interface Hour {
  sky: Stops;
  sun: readonly [x: number, y: number, radius: number];
  hills: readonly [far: readonly string[], near: readonly string[]];
  ground: Stops;
  /** Red, green and blue are multiplied by these: evening cools the field and keeps the sky warm. */
  light: readonly [red: number, green: number, blue: number];
  lanternsShine: boolean;
}

const DUSK: Hour = {
  sky: [
    ['#2F2368', 0],
    ['#6A3C9E', 0.4],
    ['#C4559A', 0.75],
    ['#FF9A74', 1],
  ],
  sun: [0.78, 0.44, 0],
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
  lanternsShine: true,
};

const SUNSET: Hour = {
  sky: [
    ['#C4559A', 0],
    ['#FF8A6A', 0.45],
    ['#FFC86E', 0.85],
    ['#FFE9A6', 1],
  ],
  sun: [0.74, 0.3, 24],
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
  lanternsShine: false,
};

const NOON: Hour = {
  sky: [
    ['#4FB8F5', 0],
    ['#9FE0FF', 0.7],
    ['#E9FBFF', 1],
  ],
  sun: [0.85, 0.2, 18],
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
  lanternsShine: false,
};

function lightFilter([red, green, blue]: Hour['light']): string {
  const id = `light-${[red, green, blue].map((share) => Math.round(share * 100)).join('-')}`;
  define(
    id,
    `<filter id="${id}" x="0" y="0" width="100%" height="100%" color-interpolation-filters="sRGB"><feColorMatrix values="${red} 0 0 0 0  0 ${green} 0 0 0  0 0 ${blue} 0 0  0 0 0 1 0"/></filter>`,
  );
  return `url(#${id})`;
}

/** Sky, hills, a line of trees, a fence and open ground below; the middle stays free for whoever stands there. */
async function field(w: number, h: number, hour: Hour): Promise<string> {
  const horizon = h * 0.46;
  const treeFrame = { x: -110, y: -190, w: 220, h: 210 };
  const [oak, fir, fence, lamp, ...tufts] = await Promise.all([
    bake(tree('leafDeep'), treeFrame, 1),
    bake(pine(), treeFrame, 1),
    bake(fenceAcross(4, 42), { x: -20, y: -50, w: 210, h: 60 }, 2),
    bake(lantern(), { x: -30, y: -90, w: 80, h: 110 }, 2.4),
    ...[1, 2, 3].map((seed) => bake(grass(seed), { x: -40, y: -50, w: 80, h: 60 }, 2)),
  ]);
  const light = lightFilter(hour.light);
  const [sunX, sunY, sunRadius] = hour.sun;
  const [far, near] = hour.hills;

  const trees = Array.from({ length: 19 }, (_, index) => {
    const x = (index / 18) * (w + 30) - 15;
    const edge = Math.abs(index / 9 - 1);
    return place(x, horizon + 7 + edge * 9, (index * 5) % 3 ? oak : fir, { scale: 0.2 + edge * 0.2 });
  });
  const tuftSpots = [
    [0.06, 0.66, 0.9],
    [0.17, 0.83, 1],
    [0.3, 0.62, 0.6],
    [0.42, 0.95, 1],
    [0.62, 0.6, 0.6],
    [0.7, 0.9, 1],
    [0.86, 0.68, 0.8],
    [0.95, 0.86, 1],
  ] as const;

  return (
    box(0, 0, w, h, 0, linear(hour.sky, 'down')) +
    ellipse(
      w * sunX,
      h * sunY,
      w * 0.5,
      h * 0.5,
      radial(
        [
          ['#FFE79A', 0, 0.85],
          ['#FFB45E', 0.3, 0.4],
          ['#FF8A6A', 1, 0],
        ],
        0.5,
        0.5,
        0.5,
      ),
    ) +
    (sunRadius
      ? ellipse(w * sunX, h * sunY, sunRadius, sunRadius, linear(['#FFF9DC', '#FFD768', '#FFAE4F'], 'down'))
      : '') +
    path(
      `M-10 ${horizon} C${w * 0.2} ${horizon - 46} ${w * 0.36} ${horizon - 40} ${w * 0.5} ${horizon - 18} C${w * 0.68} ${horizon - 48} ${w * 0.86} ${horizon - 40} ${w + 10} ${horizon - 14} V${h} H-10Z`,
      linear(far, 'down'),
    ) +
    path(
      `M-10 ${horizon - 12} C${w * 0.3} ${horizon - 30} ${w * 0.6} ${horizon + 6} ${w + 10} ${horizon - 20} V${h} H-10Z`,
      linear(near, 'down'),
    ) +
    group(light, ...trees) +
    group(
      clay(6, { halo: 0.2, lightOpacity: 0.35 }),
      path(
        `M-60 ${horizon + 12} C${w * 0.3} ${horizon - 2} ${w * 0.7} ${horizon - 2} ${w + 60} ${horizon + 12} V${h + 60} H-60Z`,
        linear(hour.ground, 'down'),
      ),
    ) +
    group(light, place(-26, horizon + 40, fence ?? ''), place(w - 118, horizon + 36, fence ?? '')) +
    tuftSpots
      .map(([x, y, scale], index) => group(light, place(w * x, h * y, tufts[index % 3] ?? '', { scale })))
      .join('') +
    (hour.lanternsShine
      ? place(w * 0.1, h * 0.76, (lamp ?? '') + place(18, -49, glow(62, '#FFC85A', 0.65)), { scale: 1.1 }) +
        place(
          w * 0.9,
          h * 0.74,
          `<g transform="scale(-1 1)">${lamp}</g>${place(-18, -49, glow(62, '#FFC85A', 0.65))}`,
          { scale: 1.1 },
        )
      : '')
  );
}

export const duskField = (w: number, h: number): Promise<string> => field(w, h, DUSK);
export const sunsetField = (w: number, h: number): Promise<string> => field(w, h, SUNSET);
export const noonField = (w: number, h: number): Promise<string> => field(w, h, NOON);

/** Gnomes at home: some in front, one behind his bush. */
export async function gnomeGarden(w: number, h: number): Promise<string> {
  const dwarf = await bake(gnome(), { x: -50, y: -80, w: 100, h: 140 }, 2.4);
  const hedge = await bake(bush(true), { x: -70, y: -70, w: 140, h: 90 }, 2);
  const mushroom = group(halo(1.6, 0.4), await emoji('1f344', 44));
  const shadow = (x: number, y: number, radius: number): string =>
    ellipse(x, y, radius, radius * 0.28, '#2C3A14', `opacity=".35" filter="${blur(2)}"`);
  const gnomes = [
    [0.34, 0.62, 0.72, false],
    [0.51, 0.7, 0.96, true],
    [0.69, 0.64, 0.78, false],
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
    place(w * 0.17, h * 0.72, dwarf, { scale: 0.62 }) +
    place(w * 0.17, h * 0.82, hedge, { scale: 0.95 }) +
    place(w * 0.86, h * 0.8, hedge, { scale: 1.1 }) +
    gnomes
      .map(
        ([x, y, scale, faces]) =>
          shadow(w * x, h * y + 46 * scale, 38 * scale) +
          place(w * x, h * y, dwarf, { scaleX: faces ? -scale : scale, scaleY: scale }),
      )
      .join('') +
    place(w * 0.27, h * 0.9, mushroom) +
    place(w * 0.76, h * 0.86, mushroom, { scale: 0.8 }) +
    flowers.map(([x, y, colour]) => place(w * x, h * y, daisy(colour), { scale: 1.6 })).join('')
  );
}

interface Pose {
  nearLeg: number;
  farLeg: number;
  nearArm: number;
  farArm: number;
  headTurn: number;
  hatTurn: number;
  eyes: string;
  mouth: string;
}

/** The worker put together round the middle of his hips. */
function worker(pose: Pose): Promise<string> {
  return bake(assembled(pose), { x: -85, y: -175, w: 170, h: 225 }, 2.4);
}

function assembled({ nearLeg, farLeg, nearArm, farArm, headTurn, hatTurn, eyes, mouth }: Pose): string {
  const face =
    head() +
    place(-19, -31, eyes) +
    place(-19, -46, brows()) +
    place(-18, -9, mouth) +
    place(0, -58, hat() + place(27, -9, feather()), { rotate: hatTurn });
  return (
    place(10, 2, leg(), { rotate: farLeg }) +
    place(-10, 2, leg(), { rotate: nearLeg }) +
    place(-17, -34, arm(true), { rotate: farArm }) +
    place(17, -22, backpack()) +
    torso() +
    place(-14, -43, scarfEnd()) +
    place(-2, -48, face, { rotate: headTurn }) +
    place(15, -33, arm(), { rotate: nearArm })
  );
}

/** Sits on the ground with stars round his hat. */
export async function knockedOutWorker(): Promise<string> {
  const star = group(halo(2, 0.4, '#2A1430'), await emoji('2b50', 26));
  const orbit = (from: number, to: number): string =>
    Array.from({ length: to - from }, (_, index) => {
      const angle = ((from + index) / 6) * 2 * Math.PI + 0.35;
      const depth = 0.85 + 0.25 * Math.sin(angle);
      return place(-4 + Math.cos(angle) * 78, -128 + Math.sin(angle) * 20, star, { scale: depth, rotate: index * 23 });
    }).join('');
  const ring = `cx="-4" cy="-128" rx="78" ry="20" fill="none" stroke="#FFE9A0" stroke-width="2.5" stroke-dasharray="2 9" stroke-linecap="round" opacity=".7"`;
  return (
    ellipse(-8, 33, 84, 13, '#16202A', `opacity=".45" filter="${blur(4)}"`) +
    orbit(3, 6) +
    place(
      0,
      14,
      await worker({
        nearLeg: 78,
        farLeg: 64,
        nearArm: -22,
        farArm: 24,
        headTurn: -8,
        hatTurn: 9,
        eyes: EYES.hurt,
        mouth: MOUTHS.gasp,
      }),
      { rotate: 6 },
    ) +
    `<ellipse ${ring}/>` +
    orbit(0, 3)
  );
}

/** Throws up his hands before a clock as tall as himself. */
export async function lateWorker(): Promise<string> {
  const clock = group(halo(3, 0.4, '#2A1430'), await emoji('23f0', 138));
  return (
    ellipse(-10, 37, 50, 9, '#3A2A14', `opacity=".45" filter="${blur(3)}"`) +
    ellipse(62, 37, 54, 9, '#3A2A14', `opacity=".45" filter="${blur(3)}"`) +
    place(64, -34, clock, { rotate: 9 }) +
    place(
      -14,
      0,
      await worker({
        nearLeg: 8,
        farLeg: -10,
        nearArm: 152,
        farArm: 138,
        headTurn: -4,
        hatTurn: -12,
        eyes: EYES.open,
        mouth: MOUTHS.gasp,
      }),
    )
  );
}

/** A great heart with a shovel leaning on it: strength for more work. */
export async function heartAndShovel(): Promise<string> {
  const shovel =
    group(clay(3.4), box(-6, -64, 12, 104, 6, linear(['#D9935B', '#A65F38', '#74382C']))) +
    group(clay(3.4), box(-22, -76, 44, 16, 8, linear(MATERIALS.coral))) +
    group(
      clay(6),
      path('M-27 34 C-27 26 27 26 27 34 L26 66 C22 88 8 98 0 104 C-8 98 -22 88 -26 66Z', linear(MATERIALS.steel)),
    );
  return (
    place(-14, -4, group(halo(3, 0.4, '#2B1310'), await emoji('2764', 150))) +
    place(48, -2, shovel, { rotate: -16 }) +
    sparkle(-84, -62, 12) +
    sparkle(88, -62, 10) +
    sparkle(-70, 60, 9)
  );
}

const sparkle = (x: number, y: number, size: number): string => {
  const waist = size * 0.16;
  return path(
    `M${x} ${y - size} Q${x + waist} ${y - waist} ${x + size} ${y} Q${x + waist} ${y + waist} ${x} ${y + size} Q${x - waist} ${y + waist} ${x - size} ${y} Q${x - waist} ${y - waist} ${x} ${y - size}Z`,
    '#FFFDE8',
  );
};
