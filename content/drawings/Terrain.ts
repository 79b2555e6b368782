import { GROUND, MATERIALS } from '../art/Palette.ts';
import { seededRandom } from '../art/Random.ts';
import {
  blur,
  box,
  clay,
  clip,
  ellipse,
  grain,
  group,
  linear,
  num,
  path,
  place,
  reach,
  roughEdge,
  stroke,
} from '../art/Svg.ts';

/** The ground seen from above, for whole scenes (a menu's backdrop, a dialog's picture). */

export interface MeadowOptions {
  width: number;
  height: number;
  /** Side of the rounded checks. */
  tile?: number;
  seed?: number;
  colour?: string;
}

export function meadow({ width, height, tile = 65, seed = 4, colour = GROUND }: MeadowOptions): string {
  const random = seededRandom(seed);
  const area = width * height;
  const pieces = [box(0, 0, width, height, 0, colour)];

  for (let row = 0; row < height / tile; row++) {
    for (let column = 0; column < width / tile; column++) {
      const isLight = (row + column) % 2 === 1;
      const look = isLight ? (['#A3B86B', 0.5] as const) : (['#879C58', 0.38] as const);
      pieces.push(box(column * tile + 1, row * tile + 1, tile - 2, tile - 2, 15, look[0], `opacity="${look[1]}"`));
    }
  }

  const blotches = Array.from({ length: Math.ceil(area / 9000) }, () => {
    const fill = random() < 0.5 ? '#B4C973' : '#7C9350';
    const [x, y, rx, ry] = [random() * width, random() * height, 18 + random() * 34, 12 + random() * 20];
    return ellipse(x, y, rx, ry, fill, `opacity="${num(0.16 + random() * 0.2)}"`);
  });
  pieces.push(group(blur(9), ...blotches));

  const clover = (fill: string, spacing: number, opacity: number): string => {
    const leaves: string[] = [];
    for (let i = 0; i < area / spacing; i++) {
      const [x, y] = [random() * width, random() * height];
      for (let j = 0; j < 5; j++) {
        const [dx, dy] = [(random() - 0.5) * 44, (random() - 0.5) * 22];
        leaves.push(ellipse(x + dx, y + dy, 9 + random() * 13, 6 + random() * 7, fill));
      }
    }
    return `<g opacity="${opacity}" filter="${roughEdge(8, 0.09, 12)}">${leaves.join('')}</g>`;
  };
  pieces.push(clover('#B9D66A', 17000, 0.34), clover('#7C9E4C', 17000, 0.3));

  for (let i = 0; i < area / 1900; i++) {
    const [x, y] = [random() * width, random() * height];
    const ink = random() < 0.5 ? '#C1D57C' : '#6F8A49';
    pieces.push(place(x, y, grassTick(ink, 0.42), { scale: 0.7 + random() * 0.6 }));
  }
  return pieces.join('');
}

/** Three short blades drawn with a thin pen. */
export const grassTick = (colour: string, opacity: number): string =>
  stroke('M0 0 q-2.5 -3 -3.5 -5.5 M0 0 q0 -4 .8 -7 M0 0 q2.5 -2.5 4.5 -4.5', colour, 1.5, `opacity="${opacity}"`);

/** The meadow's darker lip under a bank of earth. */
const grassLip = (d: string, width: number, edge: string): string =>
  group(edge, reach(), stroke(d, '#5F7538', width, 'opacity=".35"'));

const bank = (softness: number, edge: string, svg: string): string =>
  group(
    clay(softness, { halo: 0.2, haloColour: '#3b3a14', shadeOpacity: 0.5, shade: '#b06a50' }),
    reach(),
    group(edge, reach(), svg),
  );

export interface RoadOptions {
  width?: number;
  seed?: number;
  /** Where pebbles lie. */
  pebbles?: readonly (readonly [x: number, y: number])[];
}

/** A trodden road along a path. */
export function road(d: string, { width = 58, seed = 2, pebbles = [] }: RoadOptions = {}): string {
  const random = seededRandom(seed);
  const edge = roughEdge(11, 0.035);
  const stones = pebbles.map(([x, y]) => {
    const size = 1.5 + random() * 2.5;
    const fill = random() < 0.5 ? '#F3DDB8' : '#C3946A';
    return group(clay(1, { halo: 0.3, haloColour: '#5a3a1c' }), ellipse(x, y, size * 1.5, size, fill));
  });
  return (
    grassLip(d, width + 9, edge) +
    bank(2.6, edge, stroke(d, '#DDB27C', width)) +
    `<g opacity=".55">${group(blur(4), reach(), stroke(d, '#F3D3A2', width * 0.5))}</g>` +
    `<g opacity=".3">${group(grain('#8A5A36', 0.34), reach(), stroke(d, '#000', width - 10))}</g>` +
    stones.join('')
  );
}

/** A pond inside a closed path; `frame` is the path's own box. */
export function pond(d: string, frame: { x: number; y: number; w: number; h: number }): string {
  const edge = roughEdge(9, 0.04, 5);
  const { x, y, w, h } = frame;
  const water =
    `<g transform="translate(-3 7)" opacity=".5">${group(blur(3.5), reach(), stroke(d, '#0B62B4', 12))}</g>` +
    place(0, 2, stroke(d, '#BDF0FF', 7, 'opacity=".75"')) +
    `<g opacity=".55">${group(blur(10), ellipse(x + w * 0.62, y + h * 0.36, w * 0.26, h * 0.2, '#8FE3FF'))}</g>`;
  return (
    grassLip(d, 36, edge) +
    bank(2.8, edge, stroke(d, '#F1D7A6', 28)) +
    group(blur(1.5), reach(), stroke(d, '#C99B66', 12)) +
    path(d, linear(MATERIALS.water)) +
    clip(`<path d="${d}"/>`, water)
  );
}

/** A short wave line on water, starting at the origin. */
export const ripple = (width: number, opacity = 0.8): string =>
  stroke(
    `M0 0 q${num(width * 0.25)} ${num(-width * 0.09)} ${num(width * 0.5)} 0 t${num(width * 0.5)} 0`,
    '#D8F7FF',
    2.4,
    `opacity="${opacity}"`,
  );

export interface SoilBed {
  svg: string;
  /** The height at which each row is planted. */
  plantingLines: number[];
}

/** A dark tray of earth with raised rows on it. */
export function soilBed(x: number, y: number, w: number, h: number, rows: number): SoilBed {
  const random = seededRandom(9);
  const rowHeight = (h - 16) / rows;
  const pieces = [
    `<g opacity=".5">${group(blur(3), box(x - 5, y - 3, w + 10, h + 10, 20, '#4F6430'))}</g>`,
    group(
      clay(4, { halo: 0.35, haloColour: '#2e2310', shadeOpacity: 0.7, lightOpacity: 0.35 }),
      box(x, y, w, h, 16, linear(MATERIALS.soilBed)),
    ),
  ];
  const plantingLines: number[] = [];
  for (let row = 0; row < rows; row++) {
    const top = y + 8 + row * rowHeight;
    const ridge = box(x + 8, top + 3, w - 16, rowHeight - 8, (rowHeight - 8) / 2, linear(MATERIALS.soilRow, 'down'));
    pieces.push(group(clay(4.5, { halo: 0.55, haloColour: '#2b1310', lightOpacity: 0.55 }), ridge));
    for (let i = 0; i < w / 13; i++) {
      const [cx, cy] = [x + 20 + random() * (w - 40), top + 9 + random() * (rowHeight - 20)];
      const [rx, ry] = [1.3 + random() * 2, 1 + random() * 1.3];
      pieces.push(ellipse(cx, cy, rx, ry, random() < 0.5 ? '#CF9468' : '#673B2F', 'opacity=".75"'));
    }
    plantingLines.push(top + rowHeight * 0.56);
  }
  return { svg: pieces.join(''), plantingLines };
}
