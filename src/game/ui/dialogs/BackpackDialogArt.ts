import type { PointData, Sprite, Text } from 'pixi.js';
import { getPicture } from '../../engine/pictures/Pictures.ts';
import { createFittedSprite } from '../layout/SpriteFit.ts';
import { createGameText } from '../widgets/GameText.ts';

// Sizes are in layout units, in which the screen is 1080 wide.

const OUTLINE_COLOR = 0x3b2216;
/** The same colour as the layout's labels next to the values. */
const VALUE_COLOR = 0x634934;
const COIN_SIZE = 54;

interface OutlinedTextOptions {
  size: number;
  outlineWidth: number;
  anchor: PointData;
}

/** Creates an empty white text with a dark outline and a drop shadow right below it. */
export function createOutlinedText({ size, outlineWidth, anchor }: OutlinedTextOptions): Text {
  const distance = Math.max(2, 0.45 * outlineWidth);
  return createGameText('', {
    size,
    anchor,
    outline: { color: OUTLINE_COLOR, width: outlineWidth },
    dropShadow: { color: 0x000000, alpha: 0.35, angle: Math.PI / 2, distance, blur: 1 },
  });
}

export function createValueText({ x, y }: Readonly<PointData>): Text {
  const text = createGameText('-', { size: 58, fill: VALUE_COLOR, anchor: { x: 0, y: 0.5 } });
  text.position.set(x, y);
  return text;
}

export function createCoinIcon(): Sprite {
  return createFittedSprite(getPicture('coin_currency'), COIN_SIZE);
}
