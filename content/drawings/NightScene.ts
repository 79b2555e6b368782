import { MATERIALS } from '../art/Palette.ts';
import { seededRandom } from '../art/Random.ts';
import { bake } from '../art/Raster.ts';
import type { Stops } from '../art/Svg.ts';
import { blur, box, clay, clayPath, ellipse, glow, group, linear, place, stroke } from '../art/Svg.ts';
import { gate } from './Gate.ts';
import { dusk } from './HomeScene.ts';
import { grass } from './Plants.ts';
import { grassTick } from './Terrain.ts';
import { bakeWoodTrees } from './Trees.ts';

/** The burrow at night, for the loading screen. Coordinates are those of the 390 x 844 screen. */

const sky = (): string => {
  const random = seededRandom(31);
  const stars = Array.from({ length: 70 }, () => {
    const [x, y, r] = [random() * 430 - 20, random() * 400 - 30, 0.5 + random() * 1.1];
    return ellipse(x, y, r, r, '#E6FFF4', `opacity="${(0.25 + random() * 0.55).toFixed(2)}"`);
  });
  return (
    box(
      -60,
      -80,
      520,
      1020,
      0,
      linear(['#0E2630', ['#14404A', 0.24], ['#1F6660', 0.46], ['#17453E', 0.52], ['#102620', 0.7], '#0D1815'], 'down'),
    ) +
    stars.join('') +
    glow(300, 336, 150, 150, [
      ['#CFFFE0', 0, 0.4],
      ['#7FD8B8', 0.35, 0.16],
      ['#7FD8B8', 1, 0],
    ]) +
    group(
      clay(4, { halo: 0, shade: '#4a9a9a', shadeOpacity: 0.4 }),
      ellipse(300, 336, 34, 34, linear(['#FFFFF0', '#E6F6D2', '#A9D9BE'])),
    ) +
    ellipse(290, 328, 7, 6, '#9CCBB0', 'opacity=".5"') +
    ellipse(312, 346, 5, 4, '#9CCBB0', 'opacity=".5"')
  );
};

async function woods(): Promise<string> {
  const random = seededRandom(9);
  const trees = await bakeWoodTrees(0.9);
  const row = (count: number, y: number, size: number): string =>
    Array.from({ length: count }, (_, index) => {
      const x = -24 + (index * 440) / (count - 1) + (random() - 0.5) * 18;
      return place(x, y + random() * 10, trees[random() < 0.45 ? 0 : 1], {
        scale: size * (0.85 + random() * 0.4),
      });
    }).join('');
  return group(dusk(0.3, 0.46, 0.56, 0.07), row(13, 446, 0.36)) + group(dusk(0.24, 0.4, 0.44, 0.03), row(9, 474, 0.58));
}

const ground = (): string => {
  const random = seededRandom(4);
  const blades = Array.from({ length: 44 }, () =>
    place(random() * 430 - 20, 500 + random() * 360, grassTick('#3E7A62', 0.3), { scale: 1 + random() * 0.5 }),
  );
  return (
    clayPath(
      'M-70 470 C60 440 300 440 470 472 V960 H-70Z',
      linear(['#2E6B55', ['#1B4238', 0.16], ['#102620', 0.5], '#0D1815'], 'down'),
      9,
      { halo: 0.2 },
    ) + blades.join('')
  );
};

/** All static parts of the loading screen's backdrop. */
export async function nightBackdrop(): Promise<string> {
  const burrow = await bake(gate(), { x: -130, y: -130, w: 260, h: 160 }, 3);
  return (
    sky() +
    (await woods()) +
    ground() +
    ellipse(186, 566, 190, 30, '#07120F', `opacity=".6" filter="${blur(6)}"`) +
    place(186, 560, group(dusk(0.52, 0.62, 0.7, 0.015), burrow), { scale: 1.42 }) +
    glow(186, 606, 120, 24, [
      ['#FFC25A', 0, 0.42],
      ['#FF9A3C', 1, 0],
    ])
  );
}

/** The door sill, drawn in front of a figure in the door. It is centred on the origin. */
export const sill = (): string =>
  group(dusk(0.72, 0.7, 0.7), group(clay(3), box(-66, -8, 132, 17, 7, linear(MATERIALS.wood)))) +
  group(
    dusk(0.4, 0.62, 0.6, 0.01),
    place(-60, 14, grass(2), { scale: 0.8 }),
    place(58, 15, grass(4), { scale: 0.85 }),
    place(20, 17, grass(3), { scale: 0.5 }),
  );

export const nightGrass = (seed: number): string => group(dusk(0.28, 0.5, 0.5, 0.01), grass(seed));

/** A hanging lamp; its joint is the hook. */
export const hangingLamp = (): string =>
  stroke('M0 0 Q1 8 0 16', '#4A2F2C', 3) +
  group(clay(2.4), box(-11, 18, 22, 27, 8, linear(['#FFF9CC', '#FFD65A', '#FF9F2E'], 'down'))) +
  ellipse(0, 31, 5, 8, '#fff', 'opacity=".9"') +
  group(
    clay(1.8),
    box(-13, 13, 26, 8, 4, linear(['#8C5136', '#4E2A28'])),
    box(-12, 42, 24, 7, 3.5, linear(['#8C5136', '#4E2A28'])),
  );

/** The post of the hanging lamp. It stands on the origin; its hook is 48 units to the left and 128 above. */
export const lampPost = (): string =>
  group(
    dusk(0.6, 0.66, 0.7),
    clayPath('M-6 0 L-5 -132 L5 -132 L6 0 C3 3 -3 3 -6 0Z', MATERIALS.darkWood, 3) +
      group(
        clay(2),
        stroke('M0 -126 C-4 -152 -40 -154 -48 -128', '#7A452F', 8),
        '<rect x="-60" y="-165" width="80" height="60" fill-opacity="0"/>',
      ),
  );

const EYES: Stops = ['#FFF7B0', '#FFD23E'];

export const watchingEyes = (): string =>
  [-9, 9].map((x) => ellipse(x, 0, 6.5, 7.5, linear(EYES, 'down')) + ellipse(x - 1.5, 1, 2.2, 5, '#14231F')).join('') +
  stroke('M-17 -9 L-5 -5 M17 -9 L5 -5', '#0B1512', 4);
