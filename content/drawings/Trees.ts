import { MATERIALS } from '../art/Palette.ts';
import { seededRandom } from '../art/Random.ts';
import { bake } from '../art/Raster.ts';
import { clay, clayPath, define, ellipse, group, linear, num, path, stroke } from '../art/Svg.ts';

/** Trees are about 170 units high and stand on the origin. */

const BARK = ['#B07A50', '#835039', '#56302F'] as const;
const LEAF_HALO = { halo: 0.42, haloColour: '#12301c' } as const;

export type Foliage = 'leafLime' | 'leafOak' | 'leafDeep' | 'leafDusk' | 'leafRust';

export const trunk = (height: number, width: number): string =>
  clayPath(
    `M${-width * 0.8} ${-height} C${-width * 0.75} -14 ${-width * 1.1} -6 ${-width * 1.9} 0 C${-width * 1.2} 5 ${-width * 0.5} 3 0 5 C${width * 0.6} 3 ${width * 1.3} 5 ${width * 1.9} 0 C${width * 1.1} -6 ${width * 0.75} -14 ${width * 0.8} ${-height}Z`,
    BARK,
    4,
  );

export const leafMarks = (points: readonly (readonly [x: number, y: number])[]): string =>
  points.map(([x, y]) => stroke(`M${x} ${y} q6 5 12 0`, '#E9FF9A', 3, 'opacity=".35"')).join('');

export interface Cushion {
  x: number;
  /** Position of the lower edge. */
  y: number;
  /** Half the width. */
  w: number;
  h: number;
  scallops: number;
  foliage: Foliage;
}

/** A cluster of leaves with a domed top and a scalloped lower edge. */
export function cushion({ x, y, w, h, scallops, foliage }: Cushion): string {
  const side = y - h * 0.16;
  const top = y - h;
  let d = `M${num(x - w)} ${num(side)} C${num(x - w * 1.06)} ${num(y - h * 0.72)} ${num(x - w * 0.55)} ${num(top)} ${num(x)} ${num(top)} C${num(x + w * 0.55)} ${num(top)} ${num(x + w * 1.06)} ${num(y - h * 0.72)} ${num(x + w)} ${num(side)}`;
  const step = (2 * w) / scallops;
  for (let i = 0; i < scallops; i++) {
    const from = x + w - i * step;
    const to = from - step;
    const depth = 1 - Math.abs((i + 0.5) / scallops - 0.5) * 0.7;
    const end = i === scallops - 1 ? side : y - h * 0.06 * depth;
    const low = num(y + h * 0.2 * depth);
    d += ` C${num(from + 1)} ${low} ${num(to - 1)} ${low} ${num(to)} ${num(end)}`;
  }
  return clayPath(`${d}Z`, MATERIALS[foliage], Number((h * 0.13).toFixed(1)), LEAF_HALO);
}

export const tree = (foliage: Foliage): string =>
  trunk(50, 15) +
  cushion({ x: 0, y: -36, w: 66, h: 62, scallops: 5, foliage }) +
  cushion({ x: 2, y: -74, w: 57, h: 58, scallops: 4, foliage }) +
  cushion({ x: 0, y: -112, w: 41, h: 52, scallops: 3, foliage }) +
  leafMarks([
    [8, -148],
    [26, -116],
    [-26, -108],
    [36, -78],
    [-6, -90],
    [-46, -66],
    [10, -54],
  ]);

/** A forest tree. Its round crown distinguishes it from trees that can be cut. */
export const forestTree = (foliage: Foliage): string =>
  trunk(50, 17) +
  cushion({ x: 0, y: -92, w: 47, h: 74, scallops: 4, foliage }) +
  cushion({ x: -31, y: -52, w: 37, h: 66, scallops: 3, foliage }) +
  cushion({ x: 32, y: -54, w: 36, h: 62, scallops: 3, foliage }) +
  cushion({ x: 1, y: -36, w: 45, h: 60, scallops: 4, foliage }) +
  leafMarks([
    [14, -148],
    [-22, -130],
    [40, -98],
    [-44, -92],
    [12, -80],
    [-18, -62],
    [44, -70],
  ]);

/** A crown without a trunk, 136 units wide and 62 high, for forests seen from above. */
export const treetop = (foliage: Foliage): string =>
  cushion({ x: -28, y: -14, w: 34, h: 38, scallops: 3, foliage }) +
  cushion({ x: 30, y: -15, w: 34, h: 35, scallops: 3, foliage }) +
  cushion({ x: 1, y: -8, w: 43, h: 51, scallops: 4, foliage }) +
  leafMarks([
    [12, -46],
    [-18, -32],
    [22, -26],
    [-42, -32],
    [44, -34],
  ]);

/** Returns a filter that darkens leaves and keeps them green. */
const inShade = (light: number): string => {
  const [red, green, blue] = [light * 0.86, light, light * 0.9].map(num);
  return define(
    `<filter x="-5%" y="-5%" width="110%" height="110%" color-interpolation-filters="sRGB"><feColorMatrix values="${red} 0 0 0 0  0 ${green} 0 0 0  0 0 ${blue} 0 0  0 0 0 1 0"/></filter>`,
  );
};

/** Rows of tree crowns, from the forest's edge inwards. `y` is their lower edge, `light` their brightness. */
const CANOPY_ROWS = [
  { y: 62, light: 0.86, shift: 0 },
  { y: 96, light: 0.77, shift: 26 },
  { y: 130, light: 0.68, shift: -4 },
  { y: 164, light: 0.59, shift: 22 },
  { y: 200, light: 0.5, shift: 4 },
] as const;
const CANOPY_FOLIAGE = ['leafLime', 'leafOak', 'leafLime', 'leafLime', 'leafOak'] as const;

/** A forest seen from above, 290 units wide and 215 high. The origin is its upper left corner. */
export const canopy = (): string => {
  const random = seededRandom(12);
  return CANOPY_ROWS.map(({ y, light, shift }, row) => {
    const crowns = [0, 1, 2, 3].map((index) => {
      const x = 52 + shift * 0.5 + index * 57 + (random() - 0.5) * 12;
      const [w, h] = [38 + random() * 7, 50 + random() * 10];
      const foliage = CANOPY_FOLIAGE[(index * 2 + row * 3) % CANOPY_FOLIAGE.length] ?? 'leafOak';
      const hem = y + (random() - 0.5) * 12;
      const marks = leafMarks([
        [x + 4, hem - h * 0.72],
        [x - 18, hem - h * 0.4],
      ]);
      return { hem, svg: cushion({ x, y: hem, w, h, scallops: 4, foliage }) + marks };
    });
    crowns.sort((a, b) => a.hem - b.hem);
    return group(inShade(light), ...crowns.map(({ svg }) => svg));
  }).join('');
};

const PINE_BOUGHS = [
  { y: -34, w: 58, h: 34 },
  { y: -70, w: 47, h: 32 },
  { y: -104, w: 35, h: 30 },
] as const;

export const pine = (): string =>
  trunk(26, 12) +
  PINE_BOUGHS.map(({ y, w, h }) =>
    clayPath(
      `M${-w} ${y} C${num(-w * 0.6)} ${num(y - h * 0.5)} ${num(-w * 0.3)} ${num(y - h * 1.1)} 0 ${num(y - h * 1.7)} C${num(w * 0.3)} ${num(y - h * 1.1)} ${num(w * 0.6)} ${num(y - h * 0.5)} ${w} ${y} C${num(w * 0.98)} ${y + 13} ${num(w * 0.6)} ${y + 11} ${num(w * 0.42)} ${y + 5} C${num(w * 0.25)} ${y + 15} ${num(-w * 0.1)} ${y + 15} ${num(-w * 0.2)} ${y + 6} C${num(-w * 0.4)} ${y + 15} ${num(-w * 0.98)} ${y + 13} ${-w} ${y}Z`,
      MATERIALS.leafDeep,
      6,
      { halo: 0.36, haloColour: '#143018' },
    ),
  ).join('');

/** Returns a leafy tree and a pine as finished pictures, for woods of many trees; `density` is in pixels per unit. */
export function bakeWoodTrees(density: number): Promise<[leafy: string, pine: string]> {
  const frame = { x: -110, y: -190, w: 220, h: 210 };
  return Promise.all([bake(tree('leafDeep'), frame, density), bake(pine(), frame, density)]);
}

/** The sawn face of a log or stump. */
export const rings = (x: number, y: number, rx: number, ry: number): string =>
  ellipse(x, y, rx, ry, linear(['#FFE0A8', '#F2BE7C', '#D99A5E'])) +
  ellipse(x, y, rx * 0.66, ry * 0.66, 'none', 'stroke="#B9744A" stroke-width="2.6" opacity=".65"') +
  ellipse(x, y, rx * 0.3, ry * 0.3, '#B9744A', 'opacity=".6"');

export const stump = (): string =>
  clayPath('M-19 -30 C-19 -14 -24 -5 -36 0 C-24 6 -10 3 0 6 C10 3 24 6 36 0 C24 -5 19 -14 19 -30Z', BARK, 4) +
  group(clay(1.6), rings(0, -31, 20, 8));

/** A tree after the first blows. */
export const thinnedTree = (foliage: Foliage): string =>
  trunk(70, 15) +
  path('M14 -34 L-2 -27 L15 -20Z', '#FFD9A0') +
  cushion({ x: 0, y: -66, w: 50, h: 48, scallops: 4, foliage }) +
  cushion({ x: 0, y: -98, w: 36, h: 44, scallops: 3, foliage }) +
  leafMarks([
    [8, -128],
    [24, -92],
    [-28, -88],
  ]);

/** A tree that is almost cut. */
export const bareTree = (foliage: Foliage): string =>
  group(clay(3), stroke('M-6 -60 C-14 -78 -26 -84 -34 -86 M6 -62 C12 -82 24 -88 32 -96', '#835039', 9)) +
  trunk(72, 13) +
  path('M15 -40 L-7 -29 L15 -16Z', '#FFD9A0') +
  path('M-7 -29 L15 -24 L15 -16Z', '#C98A55') +
  cushion({ x: -36, y: -80, w: 18, h: 26, scallops: 2, foliage }) +
  cushion({ x: 34, y: -92, w: 20, h: 28, scallops: 2, foliage });
