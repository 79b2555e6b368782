import { BitmapText } from 'pixi.js';
import { GAME_FONT_FAMILY } from '../../core/GameConstants.ts';

/**
 * A text whose words change all the time, around its middle. It is set from shared letters and coloured by its tint, so
 * that another word costs no new picture.
 */
export function createWorldLabel(size: number, outline: { color: number; width: number }): BitmapText {
  return new BitmapText({
    anchor: 0.5,
    style: {
      fontFamily: GAME_FONT_FAMILY,
      fontSize: size,
      fontWeight: '900',
      fill: 0xffffff,
      stroke: { ...outline, join: 'round' },
    },
  });
}
