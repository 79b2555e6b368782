import type { Sprite, Text } from 'pixi.js';

/** Shows the text at its own size, or scaled down to the width when it is wider. Gives the scale used. */
export function fitTextToWidth(text: Text, maxWidth: number): number {
  return fitTextWithin(text, maxWidth, Number.POSITIVE_INFINITY);
}

export function setTextFittedToWidth(text: Text, value: string, maxWidth: number): number {
  text.text = value;
  return fitTextToWidth(text, maxWidth);
}

/** As `fitTextToWidth`, for both sides of a box: the tighter side decides. Pictures may be fitted the same way. */
export function fitTextWithin(node: Text | Sprite, maxWidth: number, maxHeight: number): number {
  node.scale.set(1);
  const scale = Math.min(shrinkFactor(node.width, maxWidth), shrinkFactor(node.height, maxHeight));
  node.scale.set(scale);
  return scale;
}

function shrinkFactor(size: number, limit: number): number {
  return size > limit ? limit / size : 1;
}
