import type { Texture } from 'pixi.js';
import { Preloaded } from '../Preloaded.ts';
import { loadTextureFile, loadTextures } from '../textures/TextureTables.ts';

const WAVE_PATHS = {
  'wave-1': '/assets/water/wave-1.png',
  'wave-2': '/assets/water/wave-2.png',
  'wave-3': '/assets/water/wave-3.png',
};
/** Signs and ground of the watering level. */
const LEVEL_PATHS = {
  bucketIcon: '/assets/test-level-55/bucket-icon.png',
  ingameTooltip: '/assets/test-level-55/ingame-tooltip.png',
  waterDropIcon: '/assets/test-level-55/water-drop-icon.png',
  soilSeed: '/assets/test-level-55/soil-seed.png',
};
/** Full buckets, as carried. */
const STACK_PATHS = {
  'stackable-bucket-1': '/assets/test-level-55/stackable-bucket-1.png',
  'stackable-bucket-2': '/assets/test-level-55/stackable-bucket-2.png',
};
const PARTICLE_PATHS = {
  'water-particle-1': '/assets/test-level-55/water-particle-1.png',
  'water-particle-2': '/assets/test-level-55/water-particle-2.png',
};

export type WaterLevelTextureKey = keyof typeof LEVEL_PATHS;
export type WaterStackKey = keyof typeof STACK_PATHS;
export type WaterParticleKey = keyof typeof PARTICLE_PATHS;

/** Users take one by an index modulo the length. */
export const WATER_STACK_KEYS = Object.keys(STACK_PATHS) as WaterStackKey[];
export const WATER_PARTICLE_KEYS = Object.keys(PARTICLE_PATHS) as WaterParticleKey[];

const textures = new Preloaded(async () => {
  const [waves, level, stack, particles] = await Promise.all([
    loadGroup('water', WAVE_PATHS),
    loadGroup('water-level', LEVEL_PATHS),
    loadGroup('water-stack', STACK_PATHS),
    loadGroup('water-particle', PARTICLE_PATHS),
  ]);
  return { waves: Object.values<Texture>(waves), level, stack, particles };
});

export const loadWaterAssets = textures.load;

export function isWaterStackKey(key: string): key is WaterStackKey {
  return WATER_STACK_KEYS.some((stackKey) => stackKey === key);
}

/** In the order in which the wave layout numbers them. */
export function requireWaterWaveTextures(): readonly Texture[] {
  return textures.require('Water wave assets must be loaded before creating water waves.').waves;
}

export function getWaterLevelTexture(key: WaterLevelTextureKey): Texture {
  return textures.require('Water level assets must be loaded before requesting water level textures.').level[key];
}

export function getWaterStackTexture(key: WaterStackKey): Texture {
  return textures.require('Water stack assets must be loaded before requesting water stack textures.').stack[key];
}

export function getWaterParticleTexture(key: WaterParticleKey): Texture {
  return textures.require('Water particle assets must be loaded before requesting water particle textures.').particles[
    key
  ];
}

function loadGroup<K extends string>(group: string, paths: Readonly<Record<K, string>>) {
  return loadTextures(paths, (path, key) => {
    const alias = `${group}:${key}`;
    return loadTextureFile(path, alias, `Water asset "${alias}"`);
  });
}
