import { fitInto } from '../art/Fit.ts';
import { contactShadow, place } from '../art/Svg.ts';
import { fenceAcross, post, railAway } from '../drawings/Fences.ts';
import {
  cloverPatch,
  fallenLeaves,
  moleHill,
  pebbles,
  puddle,
  rimTuft,
  sprig,
  whiteDaisies,
  yellowFlowers,
} from '../drawings/GroundCover.ts';
import { hedgeAway, hedgeBush, hedgeEnd } from '../drawings/Hedges.ts';
import { bentLantern } from '../drawings/Lantern.ts';
import type { TuftShape } from '../drawings/Meadow.ts';
import { bellflowers, boulder, broadLeaves, clover, daisies, mossyRocks, tuft } from '../drawings/Meadow.ts';
import { bush } from '../drawings/Plants.ts';
import { canopy, forestTree, treetop } from '../drawings/Trees.ts';
import { paintMeadow } from './MeadowPicture.ts';
import type { PictureRow } from './Picture.ts';
import { paintGroundSheet, paintRoadSheet } from './TileSheets.ts';

/** Returns the part of a longer drawing that starts at x, y, so that neighbouring pieces join. */
const cutAt = (x: number, y: number, svg: () => string) => (): string => place(-x, -y, svg());

/** Each fence picture is as long as the distance between two posts. A vertical fence ends with a post. */
const WOOD_SCALE = 1.85;
const POST = 42;
const FENCE_STEP = 98;
const acrossFence = (): string => place(0, 112, fenceAcross(3, FENCE_STEP / WOOD_SCALE, POST), { scale: WOOD_SCALE });
const awayFence = (): string => {
  const feet = [82, 287, 468];
  const posts = feet.map((y) => place(0, y / WOOD_SCALE, post(POST)));
  return place(14, 0, railAway(2, 450 / WOOD_SCALE) + posts.join(''), { scale: WOOD_SCALE });
};

const hedge = (bushes: () => string) => (): string => place(0, 113, bushes());
const awayHedge = (): string => place(50, 78, hedgeAway(6, 49));

/** A plant or stone with a soft shadow. The forest floor may hide the lowest 12 pixels. */
const onGround =
  (draw: () => string, shadow = 0.34) =>
  async (w: number, h: number): Promise<string> =>
    contactShadow(w / 2, h - 7, w * 0.4, 6, shadow) +
    (await fitInto(draw(), { w, h: h - 4 }, { margin: 2, isStanding: true }));

const decorTuft = (shape: TuftShape) => onGround(() => tuft(shape), 0.22);
const LOW_TUFT: TuftShape = { seed: 3, blades: 5, height: 40, spread: 50, foot: 40, bladeWidth: 15 };
const TALL_TUFT: TuftShape = { seed: 8, blades: 5, height: 56, spread: 36, foot: 30, bladeWidth: 14 };

/** Tall grass in which the worker hides. It grows from the middle of the lower edge. */
const tallGrass = (seed: number, blades: number, spread: number) => (): string =>
  place(64, 123, tuft({ seed, blades, height: 118, spread, foot: 60, bladeWidth: 29, isCalm: true }));

/** Ground cover, drawn at twice its size in the field and centred in the picture. */
const cover = (name: string, width: number, height: number, draw: () => string): PictureRow => [
  `ground/cover/${name}`,
  width,
  height,
  () => place(width / 2, height / 2, draw(), { scale: 2 }),
];

/** Forest trees are drawn in the lightest green, because the game's tint can only darken them. */
const wholeForestTree = (): string =>
  contactShadow(128, 296, 92, 30, 0.5) + place(132, 291, forestTree('leafLime'), { scale: 1.7 });

const forestTreetop = (): string =>
  contactShadow(128, 116, 104, 18, 0.5) + place(132, 122, treetop('leafLime'), { scale: 1.7 });

export const TILE_PICTURES: readonly PictureRow[] = [
  ['ground/ground-tiles-1', 1536, 512, paintGroundSheet],
  ['road/road-tilemap', 1536, 512, paintRoadSheet],
];

export const MEADOW_PICTURE: PictureRow = ['ground/meadow-1', 512, 512, paintMeadow];

export const FIELD_PICTURES: readonly PictureRow[] = [
  ['biome/location-forest-ground-decor-grass-1', 92, 64, decorTuft(LOW_TUFT)],
  ['biome/location-forest-ground-decor-grass-2', 92, 64, decorTuft(TALL_TUFT)],
  ['biome/location-forest-ground-decor-grass-3', 92, 64, onGround(broadLeaves, 0.22)],
  ['biome/location-forest-ground-decor-grass-4', 92, 64, onGround(clover, 0.22)],
  ['biome/location-forest-ground-decor-flower-1', 60, 60, onGround(daisies, 0.22)],
  ['biome/location-forest-ground-decor-flower-2', 60, 60, onGround(bellflowers, 0.22)],
  ['biome/location-forest-ground-decor-bush-1', 112, 84, onGround(bush)],
  ['biome/location-forest-ground-decor-bush-2', 112, 84, onGround(() => bush(true))],
  ['biome/location-forest-ground-decor-rock-1', 104, 76, onGround(boulder)],
  ['biome/location-forest-ground-decor-rock-2', 104, 76, onGround(mossyRocks)],
  ['biome/location-forest-ground-decor-tree-2', 264, 336, wholeForestTree],
  ['biome/location-forest-ground-decor-treetop', 264, 136, forestTreetop],
  cover('sprig-1', 48, 44, () => sprig(1)),
  cover('sprig-2', 48, 44, () => sprig(2)),
  cover('sprig-3', 48, 44, () => sprig(3, true)),
  cover('sprig-4', 48, 44, () => sprig(4, true)),
  cover('white-daisies', 84, 56, whiteDaisies),
  cover('yellow-flowers', 76, 52, yellowFlowers),
  cover('clover', 92, 60, cloverPatch),
  cover('pebbles', 72, 44, () => pebbles()),
  cover('sand-pebbles', 72, 44, () => pebbles(true)),
  cover('leaves-1', 88, 56, () => fallenLeaves()),
  cover('leaves-2', 88, 56, () => fallenLeaves(1)),
  cover('mole-hill', 96, 60, moleHill),
  cover('puddle-1', 76, 40, () => puddle()),
  cover('puddle-2', 112, 44, () => puddle(true)),
  cover('rim-tuft-1', 80, 60, () => rimTuft(1)),
  cover('rim-tuft-2', 80, 60, () => rimTuft(2)),
  ['biome/ground-decor-light-3', 72, 124, () => place(36, 124, bentLantern())],
  ['biome/reactive-grass-1', 128, 128, tallGrass(1, 5, 50)],
  ['biome/reactive-grass-2', 128, 128, tallGrass(2, 5, 56)],
  ['biome/reactive-grass-3', 128, 128, tallGrass(3, 4, 46)],
  ['biome/reactive-grass-4', 128, 128, tallGrass(4, 5, 54)],
  ['biome/reactive-grass-5', 128, 128, tallGrass(5, 5, 44)],
  ['biome/reactive-grass-6', 128, 128, tallGrass(6, 4, 52)],
  ['biome/forest-canopy', 580, 420, () => place(0, 0, canopy(), { scale: 2 })],
  ['obstacles/fence/fence-horizontal-left', 103, 116, cutAt(-54, 0, acrossFence)],
  ['obstacles/fence/fence-horizontal-mid', 98, 116, cutAt(49, 0, acrossFence)],
  ['obstacles/fence/fence-horizontal-right', 103, 116, cutAt(245, 0, acrossFence)],
  ['obstacles/fence/fence-vertical-top', 28, 175, cutAt(0, 0, awayFence)],
  ['obstacles/fence/fence-vertical-mid', 28, 150, cutAt(0, 175, awayFence)],
  ['obstacles/fence/fence-vertical-bottom', 28, 149, cutAt(0, 325, awayFence)],
  ['biome/thorny-bush-horizontal-side', 103, 116, hedge(hedgeEnd)],
  ['biome/thorny-bush-horizontal-middle', 98, 116, hedge(hedgeBush)],
  ['biome/thorny-bush-vertical-top', 100, 120, cutAt(0, 0, awayHedge)],
  ['biome/thorny-bush-vertical-middle', 100, 98, cutAt(0, 120, awayHedge)],
  ['biome/thorny-bush-bottom', 100, 110, cutAt(0, 218, awayHedge)],
];
