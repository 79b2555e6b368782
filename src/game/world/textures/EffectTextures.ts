/*
 * Names the pictures of visual effects and hands out their textures. Groups with variants are
 * arrays from which the caller chooses; single pictures come from tables or a getter of their own.
 */
import type { Texture } from 'pixi.js';
import type { PictureName } from '../../engine/pictures/PictureNames.ts';
import { getPicture, pictureTable } from '../../engine/pictures/Pictures.ts';

const SPEED_BOOST_SMOKE = [
  'effects/speed-boost/vfx-smoke-1',
  'effects/speed-boost/vfx-smoke-2',
  'effects/speed-boost/vfx-smoke-3',
] as const;

/**
 * `as const` keeps the kinds and names literal, while `satisfies` makes a misspelt picture name a
 * compile error. Kinds with one picture still use an array, so callers can treat all kinds alike.
 */
const TREE_CROP_PARTICLES = {
  leaves: ['effects/tree-crop/tree-leaves-particle-1', 'effects/tree-crop/tree-leaves-particle-2'],
  darkLeaves: ['effects/tree-crop/dark-leaf'],
  bushLeaves: ['effects/tree-crop/bush-leaf'],
  wood: ['effects/tree-crop/tree-wood-particle'],
  wheat: [
    'effects/tree-crop/wheat-fx-particle-1',
    'effects/tree-crop/wheat-fx-particle-2',
    'effects/tree-crop/wheat-fx-particle-3',
    'effects/tree-crop/wheat-fx-particle-4',
  ],
} as const satisfies Record<string, readonly PictureName[]>;

/** Particles for picked crops and for the worker's escape. All but the leaf are white, for tinting. */
export const popTextures = pictureTable({
  puff: 'effects/speed-boost/vfx-smoke-1',
  crumb: 'effects/harvest/crumb',
  clod: 'effects/harvest/clod',
  leaf: 'effects/tree-crop/tree-leaves-particle-1',
  star: 'effects/harvest/star',
});

export type TreeCropParticleKind = keyof typeof TREE_CROP_PARTICLES;

export const footprintTextures = pictureTable({ left: 'footprints/left', right: 'footprints/right' });

/**
 * `map` also passes the index and the array, so `getPicture` must not gain an optional second
 * parameter without a change here. Each call returns a new array.
 */
export const speedBoostSmokeTextures = (): readonly Texture[] => SPEED_BOOST_SMOKE.map(getPicture);

export const treeCropParticleTextures = (kind: TreeCropParticleKind): readonly Texture[] =>
  TREE_CROP_PARTICLES[kind].map(getPicture);

export const treeBirdTexture = (): Texture => getPicture('effects/tree-crop/tree-bird');
