import type { Texture } from 'pixi.js';
import { clamp } from '../../core/Numbers.ts';
import { Preloaded } from '../../world/Preloaded.ts';
import { loadAtlasTextures, loadTextureFile, loadTextures } from '../../world/textures/TextureTables.ts';
import { loadCarryStackBlocks } from './CarryStackBlocks.ts';

const INDICATOR_FOLDER = '/assets/effects/crop-indicators';
const INDICATOR_PATHS = {
  targetGlow: `${INDICATOR_FOLDER}/crop-target-glow.png`,
  abandonedGlow: `${INDICATOR_FOLDER}/crop-abandoned-glow.png`,
  rareHalo: `${INDICATOR_FOLDER}/crop-rare-halo.png`,
  rareSparkle: `${INDICATOR_FOLDER}/crop-rare-sparkle.png`,
  progressFrame: `${INDICATOR_FOLDER}/crop-progress-frame.png`,
  fallbackStem: `${INDICATOR_FOLDER}/crop-fallback-stem.png`,
  fallbackBulbFill: `${INDICATOR_FOLDER}/crop-fallback-bulb-fill.png`,
  fallbackBulbStroke: `${INDICATOR_FOLDER}/crop-fallback-bulb-stroke.png`,
};
/** The progress ring is drawn in this many steps, from empty to full. */
const PROGRESS_STEPS = 48;
const PROGRESS_PATHS = Object.fromEntries(
  Array.from({ length: PROGRESS_STEPS + 1 }, (_, frame) => [
    frame,
    `${INDICATOR_FOLDER}/progress/crop-progress-${String(frame).padStart(2, '0')}.png`,
  ]),
);
const HARVEST_PATHS = {
  wheatBase: '/assets/items/wheat/wheat-state-1-2-base.png',
};

const indicators = new Preloaded(() => loadAtlasTextures(INDICATOR_PATHS));
const progressFrames = new Preloaded(() => loadAtlasTextures(PROGRESS_PATHS));
const harvestTextures = new Preloaded(() => loadTextures(HARVEST_PATHS, (path) => loadTextureFile(path)));

/** The marks of crops that are targeted, deserted, rare or being harvested. */
export async function loadCropIndicatorAssets(): Promise<void> {
  await Promise.all([indicators.load(), progressFrames.load()]);
}

/** What trees, wheat and bushes turn into when they are cut. */
export async function loadTreeLogAssets(): Promise<void> {
  await Promise.all([harvestTextures.load(), loadCarryStackBlocks()]);
}

export function getCropIndicatorTexture(key: keyof typeof INDICATOR_PATHS): Texture {
  return indicators.require(`Crop indicator texture "${key}" was not loaded. Run loadCropIndicatorAssets() first.`)[
    key
  ];
}

/** The progress ring, filled up to the fraction. */
export function getCropProgressTexture(fraction: number): Texture {
  const frame = clamp(Math.round(fraction * PROGRESS_STEPS), 0, PROGRESS_STEPS);
  const frames = progressFrames.require('Crop progress textures were not loaded. Run loadCropIndicatorAssets() first.');
  const texture = frames[frame];
  if (!texture) throw new Error(`Crop progress texture frame ${frame} is missing.`);
  return texture;
}

/** What lies on the ground under a wheat crop. */
export function getWheatCropBaseTexture(): Texture {
  return harvestTextures.require('Wheat crop base asset must be loaded before requesting the wheat crop base texture.')
    .wheatBase;
}
