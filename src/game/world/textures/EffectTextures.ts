import type { Texture } from 'pixi.js';
import { Preloaded } from '../Preloaded.ts';
import { loadAtlasTextures, loadTextureFile } from './TextureTables.ts';

const FOOTPRINT_PATHS = { left: '/assets/footprints/left.png', right: '/assets/footprints/right.png' };
const RUN_SHAPE_PATHS = { entranceProgressFill: '/assets/effects/runtime-shapes/entrance-progress-fill.png' };
const SPEED_BOOST_SMOKE_PATHS = [
  '/assets/effects/speed-boost/vfx-smoke-1.png',
  '/assets/effects/speed-boost/vfx-smoke-2.png',
  '/assets/effects/speed-boost/vfx-smoke-3.png',
];
const TREE_CROP_PARTICLE_PATHS = {
  leaves: [
    '/assets/effects/tree-crop/tree-leaves-particle-1.png',
    '/assets/effects/tree-crop/tree-leaves-particle-2.png',
  ],
  wood: ['/assets/effects/tree-crop/tree-wood-particle.png'],
  wheat: [
    '/assets/effects/tree-crop/wheat-fx-particle-1.png',
    '/assets/effects/tree-crop/wheat-fx-particle-2.png',
    '/assets/effects/tree-crop/wheat-fx-particle-3.png',
    '/assets/effects/tree-crop/wheat-fx-particle-4.png',
  ],
};
const TREE_BIRD_PATH = '/assets/effects/tree-crop/tree-bird.png';

export type TreeCropParticleKind = keyof typeof TREE_CROP_PARTICLE_PATHS;

const footprints = new Preloaded(() => loadAtlasTextures(FOOTPRINT_PATHS));
const runShapes = new Preloaded(() => loadAtlasTextures(RUN_SHAPE_PATHS));
const speedBoostSmoke = new Preloaded(() => loadFiles(SPEED_BOOST_SMOKE_PATHS));
const treeCropParticles = new Preloaded(async () => {
  const [leaves, wood, wheat, bird] = await Promise.all([
    loadFiles(TREE_CROP_PARTICLE_PATHS.leaves),
    loadFiles(TREE_CROP_PARTICLE_PATHS.wood),
    loadFiles(TREE_CROP_PARTICLE_PATHS.wheat),
    loadTextureFile(TREE_BIRD_PATH),
  ]);
  return { leaves, wood, wheat, bird };
});

export const loadFootprintTextures = footprints.load;
export const loadRunShapeAssets = runShapes.load;
export const loadSpeedBoostSmokeTextures = speedBoostSmoke.load;
export const loadTreeCropParticleTextures = treeCropParticles.load;

/** Null before loading: the worker then leaves no marks. */
export function footprintTextures() {
  return footprints.get();
}

export function runShapeTexture(key: keyof typeof RUN_SHAPE_PATHS): Texture {
  return runShapes.require(`Run shape texture "${key}" was not loaded. Run loadRunShapeAssets() first.`)[key];
}

export function speedBoostSmokeTextures(): readonly Texture[] {
  return speedBoostSmoke.require('Speed boost smoke assets must be loaded before creating speed boost VFX.');
}

/** What flies off when a tree crop of that kind is hit. */
export function treeCropParticleTextures(kind: TreeCropParticleKind): readonly Texture[] {
  return treeCropParticles.require('Tree crop particle assets must be loaded before creating tree impact VFX.')[kind];
}

export function treeBirdTexture(): Texture {
  return treeCropParticles.require('Tree crop particle assets must be loaded before creating tree bird VFX.').bird;
}

function loadFiles(paths: readonly string[]): Promise<Texture[]> {
  return Promise.all(paths.map((path) => loadTextureFile(path)));
}
