import { Sprite } from 'pixi.js';
import { getPicture } from '../../engine/Pictures.ts';

export const SIDE_OFFER_BADGE_SIZE = 18;

/** A red dot, centred on its origin. It is visible while the count is above 0. */
export class GameMarkerBadge extends Sprite {
  constructor() {
    const texture = getPicture('notification_badge');
    super({ texture, label: 'game-marker-badge', anchor: 0.5, eventMode: 'none', visible: false });
    this.setSize(SIDE_OFFER_BADGE_SIZE);
  }

  setCount(count: number): void {
    this.visible = count > 0;
  }
}
