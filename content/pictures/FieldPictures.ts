import { fitInto } from '../art/Fit.ts';
import { contactShadow, place } from '../art/Svg.ts';
import { fenceAcross, post, railAway } from '../drawings/Fences.ts';
import { hedgeAway, hedgeBush, hedgeEnd } from '../drawings/Hedges.ts';
import { bentLantern } from '../drawings/Lantern.ts';
import type { TuftShape } from '../drawings/Meadow.ts';
import { bellflowers, boulder, broadLeaves, clover, daisies, mossyRocks, tuft } from '../drawings/Meadow.ts';
import { bush } from '../drawings/Plants.ts';
import { tree } from '../drawings/Trees.ts';
import type { PictureTable } from './Picture.ts';
import { paintGroundSheet, paintRoadSheet } from './TileSheets.ts';

/** Cuts a piece out of a longer drawing, so that it joins its neighbours. */
const cutAt = (x: number, y: number, svg: () => string) => (): string => place(-x, -y, svg());

/** Fence pictures are as long as one step from post to post. A vertical fence ends on the post it comes to. */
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

/** A plant or stone on its soft ground shadow: the lowest 12 pixels may sink into the forest floor. */
const onGround =
  (draw: () => string, shadow = 0.34) =>
  async (w: number, h: number): Promise<string> =>
    contactShadow(w / 2, h - 7, w * 0.4, 6, shadow) +
    (await fitInto(draw(), { w, h: h - 4 }, { margin: 2, isStanding: true }));

const decorTuft = (shape: TuftShape) => onGround(() => tuft(shape), 0.22);
const LOW_TUFT: TuftShape = { seed: 3, blades: 7, height: 40, spread: 52, foot: 40, bladeWidth: 10 };
const TALL_TUFT: TuftShape = { seed: 8, blades: 6, height: 60, spread: 34, foot: 30, bladeWidth: 9 };

/** The worker hides in these: many blades, as wide as high, rising from the middle of the lower edge. */
const tallGrass = (seed: number, blades: number, spread: number) => (): string =>
  place(64, 125, tuft({ seed, blades, height: 122, spread, foot: 46, bladeWidth: 17, isCalm: true }));

/** In the lightest green: the game tints it, and a tint only darkens. */
const forestTree = (): string =>
  contactShadow(128, 296, 92, 30, 0.5) + place(132, 291, tree('leafLime'), { scale: 1.7 });

export const FIELD_PICTURES: PictureTable = {
  atlas: [
    ['/assets/road/road-tilemap.png', 1536, 512, paintRoadSheet],
    ['/assets/biome/location-forest-ground-decor-grass-1.png', 92, 64, decorTuft(LOW_TUFT)],
    ['/assets/biome/location-forest-ground-decor-grass-2.png', 92, 64, decorTuft(TALL_TUFT)],
    ['/assets/biome/location-forest-ground-decor-grass-3.png', 92, 64, onGround(broadLeaves, 0.22)],
    ['/assets/biome/location-forest-ground-decor-grass-4.png', 92, 64, onGround(clover, 0.22)],
    ['/assets/biome/location-forest-ground-decor-flower-1.png', 60, 60, onGround(daisies, 0.22)],
    ['/assets/biome/location-forest-ground-decor-flower-2.png', 60, 60, onGround(bellflowers, 0.22)],
    ['/assets/biome/location-forest-ground-decor-bush-1.png', 112, 84, onGround(bush)],
    ['/assets/biome/location-forest-ground-decor-bush-2.png', 112, 84, onGround(() => bush(true))],
    ['/assets/biome/location-forest-ground-decor-rock-1.png', 104, 76, onGround(boulder)],
    ['/assets/biome/location-forest-ground-decor-rock-2.png', 104, 76, onGround(mossyRocks)],
    ['/assets/biome/location-forest-ground-decor-tree-2.png', 264, 336, forestTree],
    ['/assets/biome/ground-decor-light-3.png', 72, 124, () => place(36, 124, bentLantern())],
    ['/assets/biome/reactive-grass-1.png', 128, 128, tallGrass(1, 9, 58)],
    ['/assets/biome/reactive-grass-2.png', 128, 128, tallGrass(2, 10, 62)],
    ['/assets/biome/reactive-grass-3.png', 128, 128, tallGrass(3, 8, 52)],
    ['/assets/biome/reactive-grass-4.png', 128, 128, tallGrass(4, 9, 64)],
    ['/assets/biome/reactive-grass-5.png', 128, 128, tallGrass(5, 10, 54)],
    ['/assets/biome/reactive-grass-6.png', 128, 128, tallGrass(6, 9, 60)],
  ],
  files: [
    ['/assets/ground/ground-tiles-1.png', 1536, 512, paintGroundSheet],
    ['/assets/obstacles/fence/fence-horizontal-left.png', 103, 116, cutAt(-54, 0, acrossFence)],
    ['/assets/obstacles/fence/fence-horizontal-mid.png', 98, 116, cutAt(49, 0, acrossFence)],
    ['/assets/obstacles/fence/fence-horizontal-right.png', 103, 116, cutAt(245, 0, acrossFence)],
    ['/assets/obstacles/fence/fence-vertical-top.png', 28, 175, cutAt(0, 0, awayFence)],
    ['/assets/obstacles/fence/fence-vertical-mid.png', 28, 150, cutAt(0, 175, awayFence)],
    ['/assets/obstacles/fence/fence-vertical-bottom.png', 28, 149, cutAt(0, 325, awayFence)],
    ['/assets/biome/thorny-bush-horizontal-side.png', 103, 116, hedge(hedgeEnd)],
    ['/assets/biome/thorny-bush-horizontal-middle.png', 98, 116, hedge(hedgeBush)],
    ['/assets/biome/thorny-bush-vertical-top.png', 100, 120, cutAt(0, 0, awayHedge)],
    ['/assets/biome/thorny-bush-vertical-middle.png', 100, 98, cutAt(0, 120, awayHedge)],
    ['/assets/biome/thorny-bush-bottom.png', 100, 110, cutAt(0, 218, awayHedge)],
  ],
};
