import type { Texture } from 'pixi.js';
import { clamp } from '../../core/Numbers.ts';
import type { PictureName } from '../../engine/pictures/PictureNames.ts';
import { getPicture, pictureTable } from '../../engine/pictures/Pictures.ts';

const indicators = pictureTable({
  targetGlow: 'effects/crop-indicators/crop-target-glow',
  abandonedGlow: 'effects/crop-indicators/crop-abandoned-glow',
  rareHalo: 'effects/crop-indicators/crop-rare-halo',
  rareSparkle: 'effects/crop-indicators/crop-rare-sparkle',
  progressFrame: 'effects/crop-indicators/crop-progress-frame',
  fallbackStem: 'effects/crop-indicators/crop-fallback-stem',
  fallbackBulbFill: 'effects/crop-indicators/crop-fallback-bulb-fill',
  fallbackBulbStroke: 'effects/crop-indicators/crop-fallback-bulb-stroke',
});

const PROGRESS_STEPS = 48;
const PROGRESS_PICTURES = Array.from(
  { length: PROGRESS_STEPS + 1 },
  (_, step) => `effects/crop-indicators/progress/crop-progress-${String(step).padStart(2, '0')}` as PictureName,
);

export const getCropIndicatorTexture = (key: keyof ReturnType<typeof indicators>): Texture => indicators()[key];

export function getCropProgressTexture(fraction: number): Texture {
  const step = clamp(Math.round(fraction * PROGRESS_STEPS), 0, PROGRESS_STEPS);
  return getPicture(PROGRESS_PICTURES[step] ?? 'effects/crop-indicators/progress/crop-progress-00');
}
