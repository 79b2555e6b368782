import type { PointData, TextStyleOptions } from 'pixi.js';
import { Text } from 'pixi.js';
import { GAME_FONT_FAMILY } from '../../core/GameConstants.ts';

/** Any other text style (`align`, `lineHeight`, `wordWrapWidth`, `dropShadow` ...) goes by its own name. */
export interface GameTextOptions extends Omit<TextStyleOptions, 'fontSize' | 'stroke'> {
  size: number;
  outline?: { color: number; width: number };
  anchor?: number | PointData;
}

/** A text in the game's own hand: heavy game font, white unless told otherwise, outlines with round joins. */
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
