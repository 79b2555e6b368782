import { Container, Graphics, Rectangle } from 'pixi.js';
import { audioManager } from '../../engine/AudioManager.ts';
import { createGameText } from '../widgets/GameText.ts';
import { attachPressFeedback } from '../widgets/PressFeedback.ts';

/** The green plus beside the heart widget. */
export class HomeRefillPlusButton extends Container {
  constructor(size: number, onPressed: () => void) {
    super({ label: 'home-refill-plus', eventMode: 'static', cursor: 'pointer' });
    this.hitArea = new Rectangle(0, 0, size, size);
    const radius = Math.max(5, 0.28 * size);
    const background = new Graphics()
      .roundRect(0, 0, size, size, radius)
      .fill(0x74c946)
      .stroke({ color: 0x2f4f17, width: 2 })
      .roundRect(1.5, 1.5, size - 3, Math.max(6, 0.44 * size), Math.max(4, radius - 1))
      .fill({ color: 0xc7ff9c, alpha: 0.5 });
    const glyph = createGameText('+', {
      size: Math.max(12, Math.round(0.73 * size)),
      outline: { color: 0x102509, width: Math.max(2, Math.round(0.13 * size)) },
      anchor: 0.5,
    });
    glyph.position.set(size / 2, size / 2 - Math.max(0.2, 0.01 * size));
    this.addChild(background, glyph);
    attachPressFeedback(this);
    this.on('pointertap', () => {
      audioManager.play('button-click');
      onPressed();
    });
  }
}
