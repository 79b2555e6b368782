import type { Texture } from 'pixi.js';
import { Sprite } from 'pixi.js';
import { clamp01 } from '../../core/Numbers.ts';
import { getPicture } from '../../engine/pictures/Pictures.ts';

/** The glow of a quest card, centred on the card and drawn at the same pixel scale. */
export class QuestGlow extends Sprite {
  constructor(
    card: Texture,
    private readonly baseScale: number,
  ) {
    super({ texture: getPicture('gameplay_quest_glow'), anchor: 0.5 });
    this.position.set((card.width * baseScale) / 2, (card.height * baseScale) / 2);
    this.show(0);
  }

  show(alpha: number, growth = 0): void {
    this.visible = alpha > 0.001;
    this.alpha = clamp01(alpha);
    this.scale.set(this.baseScale * (1 + Math.max(0, growth)));
  }
}
