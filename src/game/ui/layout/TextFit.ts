import type { Sprite, Text } from 'pixi.js';

/** Scales the text down if it is wider than `maxWidth`, and never up. Returns the scale. */
export function fitTextToWidth(text: Text, maxWidth: number): number {
  return fitTextWithin(text, maxWidth, Number.POSITIVE_INFINITY);
}

export function setTextFittedToWidth(text: Text, value: string, maxWidth: number): number {
  text.text = value;
  return fitTextToWidth(text, maxWidth);
}

/** Scales a text or a picture down if it does not fit into the box, and never up. Returns the scale. */
export function fitTextWithin(node: Text | Sprite, maxWidth: number, maxHeight: number): number {
  node.scale.set(1);
  const scale = Math.min(shrinkFactor(node.width, maxWidth), shrinkFactor(node.height, maxHeight));
  node.scale.set(scale);
  return scale;
}

function shrinkFactor(size: number, limit: number): number {
  return size > limit ? limit / size : 1;
}
