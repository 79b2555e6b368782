/*
 * Draws a square plus button from shapes and a text glyph, with no picture. Everything that
 * depends on the size is computed in `setSize`, so one call redraws the plate and its highlight
 * and refits the glyph and tap area. The constructor adds the children, binds the handler if there
 * is one, and ends with a size of 22.
 */
import { Container, Graphics } from 'pixi.js';
import { onPress } from '../widgets/ButtonPress.ts';
import { createGameText } from '../widgets/GameText.ts';
import { PRESS_FEEDBACK_DEFAULTS } from '../widgets/PressFeedback.ts';
import { TapArea } from '../widgets/TapArea.ts';

const REFILL_PLUS_FILL = 0x74c946;
const REFILL_PLUS_STROKE = 0x2f4f17;
const REFILL_PLUS_HIGHLIGHT = 0xc7ff9c;
const REFILL_PLUS_GLYPH_FILL = '#ffffff';
const GLYPH_STROKE = 0x102509;

/** The green plus beside the heart widget. Without `onPressed`, it cannot be tapped. */
export class HomeRefillPlusButton extends Container {
  private readonly background = new Graphics();
  private readonly glyph = createGameText('+', { size: 16, fill: REFILL_PLUS_GLYPH_FILL, anchor: 0.5 });
  private size = 0;

  constructor({ onPressed }: { onPressed?: () => void } = {}) {
    super({ label: 'home-refill-plus' });
    this.addChild(this.background, this.glyph);
    if (onPressed) onPress(this, onPressed, PRESS_FEEDBACK_DEFAULTS);
    this.setSize(22);
  }

  override setSize(size: number): void {
    // The field starts at 0, so the constructor's call gets past this check; repeating the current
    // size redraws nothing.
    if (size === this.size) return;
    this.size = size;
    this.hitArea = new TapArea(this, { x: 0, y: 0, width: size, height: size });
    const radius = Math.max(5, 0.28 * size);
    this.background
      .clear()
      .roundRect(0, 0, size, size, radius)
      .fill(REFILL_PLUS_FILL)
      .stroke({ color: REFILL_PLUS_STROKE, width: 2 })
      .roundRect(1.5, 1.5, size - 3, Math.max(6, 0.44 * size), Math.max(4, radius - 1))
      .fill({ color: REFILL_PLUS_HIGHLIGHT, alpha: 0.5 });
    const { glyph } = this;
    // At size 22, the font size is 16 and the outline below 3 wide; the minimums of 12 and 2 apply
    // to smaller buttons.
    glyph.style.fontSize = Math.max(12, Math.round(0.73 * size));
    glyph.style.stroke = { color: GLYPH_STROKE, width: Math.max(2, Math.round(0.13 * size)), join: 'round' };
    glyph.position.set(size / 2, size / 2 - Math.max(0.2, 0.01 * size));
  }
}
