import type { Container } from 'pixi.js';
import { Sprite } from 'pixi.js';
import { rectCenter } from '../../core/Geometry.ts';
import { getPicture } from '../../engine/pictures/Pictures.ts';
import { createFittedSprite } from '../layout/SpriteFit.ts';

// Sizes are in layout units.
const DAILY_CURRENT_BADGE_SIZE = 50;

/** Creates the red badge of the day that can be claimed. */
export function createDailyRewardCurrentBadge(): Sprite {
  const badge = createFittedSprite(getPicture('notification_badge'), DAILY_CURRENT_BADGE_SIZE);
  badge.label = 'daily-rewards-current-notification';
  return badge;
}

/** Creates a soft light for the space behind a large present. Both must have the same parent. */
export function createFeaturedRewardGlow(box: Container): Sprite {
  const texture = getPicture('get-booster-dialog/glow');
  const glow = new Sprite({ texture, anchor: 0.5, label: 'dynamic-featured-reward-glow', position: rectCenter(box) });
  // Normal blending would turn the light grey on the violet card.
  glow.blendMode = 'add';
  glow.tint = 0xffb43a;
  glow.alpha = 0.6;
  glow.setSize(box.width * 1.36, box.height * 0.96);
  return glow;
}
