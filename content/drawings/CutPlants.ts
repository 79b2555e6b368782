import { MATERIALS } from '../art/Palette.ts';
import { clay, clayPath, ellipse, group, linear, path, place, stroke } from '../art/Svg.ts';
import { leaf } from './Plants.ts';
import { bareTree, cushion, leafMarks, rings, stump, thinnedTree, tree, trunk } from './Trees.ts';

/** Plants that take several blows to cut, in each of their states. All stand on the origin. */

type Draw = () => string;
const sized =
  (scale: number, drawing: Draw): Draw =>
  () =>
    place(0, 0, drawing(), { scale });

const foliage = 'leafDusk';

/** Two more shapes of the dark tree, as large as the tiered `tree`. */
const broadDarkTree: Draw = () =>
  trunk(56, 17) +
  cushion({ x: -22, y: -44, w: 46, h: 58, scallops: 3, foliage }) +
  cushion({ x: 24, y: -48, w: 45, h: 62, scallops: 3, foliage }) +
  cushion({ x: 0, y: -84, w: 54, h: 80, scallops: 4, foliage }) +
  leafMarks([
    [12, -144],
    [-30, -118],
    [30, -104],
    [-40, -70],
    [38, -72],
  ]);

const tallDarkTree: Draw = () =>
  trunk(40, 14) +
  cushion({ x: 0, y: -28, w: 64, h: 52, scallops: 5, foliage }) +
  cushion({ x: 2, y: -58, w: 54, h: 46, scallops: 4, foliage }) +
  cushion({ x: 0, y: -88, w: 43, h: 42, scallops: 4, foliage }) +
  cushion({ x: 1, y: -118, w: 31, h: 46, scallops: 3, foliage }) +
  leafMarks([
    [6, -150],
    [-22, -110],
    [22, -84],
    [-40, -52],
    [30, -46],
  ]);

type Cushions = readonly (readonly [x: number, y: number, w: number, h: number])[];
type Points = readonly (readonly [x: number, y: number])[];

/** The berry bush; `cushions` are listed from back to front. */
const berryBush = (cushions: Cushions, berries: Points): string =>
  group(
    clay(3),
    stroke(
      'M0 2 C0 -30 -4 -60 -8 -92 M0 2 C-8 -24 -30 -44 -52 -62 M0 2 C8 -24 34 -46 54 -66',
      linear(['#B07A50', '#6B3D36']),
      12,
    ),
    '<rect x="-80" y="-130" width="160" height="150" fill-opacity="0"/>',
  ) +
  cushions.map(([x, y, w, h]) => cushion({ x, y, w, h, scallops: w > 40 ? 4 : 3, foliage: 'leafRust' })).join('') +
  berries
    .map(([x, y]) => group(clay(2, { halo: 0.5 }), ellipse(x, y, 9, 9, linear(['#FFF0A0', '#FFC23C', '#E87A2A']))))
    .join('');

const cutRoots: Draw = () =>
  clayPath(
    'M-12 -26 C-12 -14 -22 -4 -48 0 C-30 8 -12 3 0 7 C12 3 30 8 48 0 C22 -4 14 -14 14 -26Z',
    ['#B07A50', '#7E4A3C', '#56302F'],
    3.4,
  ) +
  group(clay(1.6), rings(1, -26, 14, 6)) +
  place(26, -6, group(clay(2.4, { halo: 0.3 }), ellipse(0, 0, 10, 7, linear(MATERIALS.leafRust))), { rotate: -24 });

const GRAIN = ['#FFE98E', '#F5B83C', '#D4862B'] as const;

function stalk(height: number): string {
  const grains = [0, 1, 2, 3].flatMap((row) =>
    [-1, 1].map((side) => {
      const y = -height + 36 - row * 13;
      return ellipse(side * 8, y, 8, 12, linear(GRAIN), `transform="rotate(${side * 24} ${side * 8} ${y})"`);
    }),
  );
  return (
    stroke(`M0 0 Q3 ${-height / 2} 0 ${-height + 34}`, linear(['#E9D36A', '#B08A35'], 'down'), 7) +
    grains.join('') +
    ellipse(0, -height - 14, 7.5, 13, linear(GRAIN))
  );
}

/** Positions of the stalks, outermost first, so that the middle ones are in front. */
const STALKS = [-3, 3, -2, 2, -1, 1, 0] as const;

const wheat: Draw = () =>
  group(
    clay(2.6, { halo: 0.5, haloColour: '#3b2a10' }),
    ...STALKS.map((at) =>
      place(at * 11, 0, stalk(122 - Math.abs(at) * 8 - (at % 2 === 0 ? 0 : 10)), { rotate: at * 6 }),
    ),
    leaf(-8, 0, -50, 62, 9, ['#F4E27A', '#C9A23E', '#8F7A2E']),
    leaf(8, 0, 52, 58, 9, ['#F4E27A', '#C9A23E', '#8F7A2E']),
  );

const stubble: Draw = () =>
  group(
    clay(2.2, { halo: 0.4, haloColour: '#3b2a10' }),
    ...STALKS.map((at) =>
      place(
        at * 17,
        at % 2 === 0 ? 2 : -4,
        path(
          `M-5 0 L-4.5 ${-22 - ((at + 3) % 3) * 6} L4.5 ${-25 - ((at + 3) % 3) * 6} L5 0Z`,
          linear(['#FFF0A8', '#E0AE4A', '#A9743C'], 'down'),
        ),
        { rotate: at * 5 },
      ),
    ),
  );

/** Drawings by the name of the skeleton's skin that shows them. */
export const CUT_PLANTS: Readonly<Record<string, Draw>> = {
  'state-1': sized(1.47, () => tree('leafLime')),
  'state-2': sized(1.62, () => thinnedTree('leafLime')),
  'state-3': sized(1.6, () => bareTree('leafLime')),
  'state-4': sized(1.25, stump),
  'dark-tree-1': sized(1.47, () => tree(foliage)),
  'dark-tree-2': sized(1.47, broadDarkTree),
  'dark-tree-3': sized(1.47, tallDarkTree),
  'dark-tree-stage-1': sized(1.62, () => thinnedTree(foliage)),
  'dark-tree-stage-2': sized(1.6, () => bareTree(foliage)),
  'dark-tree-stage-3': sized(1.25, stump),
  'bush-state-1': () =>
    berryBush(
      [
        [-44, -96, 44, 62],
        [44, -98, 44, 64],
        [0, -122, 46, 64],
        [-46, -34, 46, 62],
        [48, -34, 45, 64],
        [0, -58, 56, 68],
        [2, -10, 62, 62],
      ],
      [
        [-52, -66],
        [-30, -126],
        [42, -132],
        [56, -66],
        [4, -94],
        [-20, -34],
      ],
    ),
  'bush-state-2': () =>
    berryBush(
      [
        [-44, -52, 38, 54],
        [46, -56, 38, 56],
        [0, -86, 44, 58],
        [2, -34, 50, 56],
      ],
      [
        [-52, -72],
        [4, -118],
        [54, -82],
        [-12, -62],
        [24, -54],
      ],
    ),
  'bush-state-3': () =>
    berryBush(
      [
        [-50, -50, 27, 40],
        [52, -54, 28, 42],
        [-4, -82, 30, 44],
      ],
      [
        [-50, -68],
        [-2, -102],
      ],
    ),
  'bush-state-4': cutRoots,
  'wheat-state-1': wheat,
  'wheat-state-2': stubble,
};
