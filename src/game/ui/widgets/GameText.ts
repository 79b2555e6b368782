import type { PointData, TextStyleOptions } from 'pixi.js';
import { Text } from 'pixi.js';
import { GAME_FONT_FAMILY } from '../../core/GameConstants.ts';

/** Also accepts all other text styles, such as `align`, `lineHeight` or `dropShadow`. */
export interface GameTextOptions extends Omit<TextStyleOptions, 'fontSize' | 'stroke'> {
  size: number;
  outline?: { color: number; width: number };
  anchor?: number | PointData;
}

/** Creates a text in the game's heavy font, white by default, with a rounded outline if one is given. */
export function createGameText(text: string, options: GameTextOptions): Text {
  const { size, outline, anchor = 0, ...style } = options;
  return new Text({
    text,
    anchor,
    style: {
      fontFamily: GAME_FONT_FAMILY,
      fontWeight: '900',
      fontSize: size,
      fill: 0xffffff,
      letterSpacing: 0,
      ...(outline && { stroke: { ...outline, join: 'round' } }),
      ...style,
    },
  });
}
