/*
 * Gives typed access to the pictures of water levels and of waves. Fixed names go through a table,
 * numbered variants through key lists whose types are derived from the lists, so an added key is
 * accepted by its getter at once.
 */
import type { Texture } from 'pixi.js';
import { getPicture, pictureTable } from '../../engine/pictures/Pictures.ts';

const levelTextures = pictureTable({
  bucketIcon: 'test-level-55/bucket-icon',
  ingameTooltip: 'test-level-55/ingame-tooltip',
  waterDropIcon: 'test-level-55/water-drop-icon',
  soilSeed: 'test-level-55/soil-seed',
});

/** Pictures of full buckets. Callers pick one by index modulo the length, as with the particles. */
export const WATER_STACK_KEYS = ['stackable-bucket-1', 'stackable-bucket-2'] as const;
export const WATER_PARTICLE_KEYS = ['water-particle-1', 'water-particle-2'] as const;

export type WaterLevelTextureKey = keyof ReturnType<typeof levelTextures>;
export type WaterStackKey = (typeof WATER_STACK_KEYS)[number];
export type WaterParticleKey = (typeof WATER_PARTICLE_KEYS)[number];

/**
 * Narrows an arbitrary string for `getWaterStackTexture`. It compares with `some` because
 * `includes` on the literal tuple would not accept a plain string.
 */
export function isWaterStackKey(key: string): key is WaterStackKey {
  return WATER_STACK_KEYS.some((stackKey) => stackKey === key);
}

/** In the order of `textureIndex` in the wave layout. */
export const requireWaterWaveTextures = (): readonly Texture[] => [
  getPicture('water/wave-1'),
  getPicture('water/wave-2'),
  getPicture('water/wave-3'),
];

export const getWaterLevelTexture = (key: WaterLevelTextureKey): Texture => levelTextures()[key];

/**
 * The key is also the end of the picture's name, so each listed key needs a picture of that name.
 */
export const getWaterStackTexture = (key: WaterStackKey): Texture => getPicture(`test-level-55/${key}`);

export const getWaterParticleTexture = (key: WaterParticleKey): Texture => getPicture(`test-level-55/${key}`);
