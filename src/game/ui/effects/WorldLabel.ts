import { BitmapText, TextStyle } from 'pixi.js';
import { GAME_FONT_FAMILY } from '../../core/GameConstants.ts';

/** By look. Letters are drawn and kept for each style object, not for what it says. */
const styles = new Map<string, TextStyle>();

/**
 * A text whose words change all the time, around its middle. It is set from shared letters and coloured by its tint, so
 * that another word costs no new picture.
 */
export function createWorldLabel(size: number, outline: { color: number; width: number }): BitmapText {
  const look = [size, outline.color, outline.width].join();
  const style = styles.get(look) ?? createStyle(size, outline);
  styles.set(look, style);
  return new BitmapText({ anchor: 0.5, style });
}

function createStyle(size: number, outline: { color: number; width: number }): TextStyle {
  return new TextStyle({
    fontFamily: GAME_FONT_FAMILY,
    fontSize: size,
    fontWeight: '900',
    fill: 0xffffff,
    stroke: { ...outline, join: 'round' },
  });
}
