import type { Text } from 'pixi.js';
import { Container, Sprite } from 'pixi.js';
import { GAME_COLORS } from '../../core/GameConstants.ts';
import { createGameText } from '../../ui/widgets/GameText.ts';
import { getCropIndicatorTexture } from './CropTextures.ts';

const SPARKLE_COUNT = 4;

/** Marks a rare crop with circling sparkles and a title, which stand in front of its plants, and with a halo. */
export class RareCropMarks extends Container {
  /** Lies on the ground; the caller adds it under the plants. */
  readonly halo = createMark('rareHalo');
  private readonly sparkles = Array.from({ length: SPARKLE_COUNT }, () => createMark('rareSparkle'));
  private readonly title: Text = createGameText('Rare!', {
    size: 11,
    fill: GAME_COLORS.rare,
    outline: { color: 0x211329, width: 3 },
    anchor: 0.5,
  });

  constructor() {
    super({ label: 'crop-rare-sparkles', eventMode: 'none' });
    this.title.y = -50;
    this.addChild(...this.sparkles, this.title);
  }

  update(seconds: number, phase: number, pulse: number): void {
    const glow = 0.45 + 0.25 * Math.sin(5.4 * seconds + phase);
    this.halo.scale.set(pulse);
    for (let i = 0; i < this.sparkles.length; i++) {
      const sparkle = this.sparkles[i];
      const angle = 1.35 * seconds + (i * Math.PI) / 2 + phase;
      const distance = 24 + 3 * Math.sin(3 * seconds + i);
      sparkle?.position.set(Math.cos(angle) * distance, Math.sin(angle) * distance - 8);
      sparkle?.scale.set((1.8 + glow) / 4);
      if (sparkle) sparkle.alpha = 0.5 + 0.6 * glow;
    }
    this.title.alpha = 0.75 + 0.18 * Math.sin(4.8 * seconds);
    this.title.scale.set(1 + 0.045 * Math.sin(6.5 * seconds));
  }
}

function createMark(key: 'rareHalo' | 'rareSparkle'): Sprite {
  return new Sprite({ texture: getCropIndicatorTexture(key), anchor: 0.5, tint: GAME_COLORS.rare });
}
