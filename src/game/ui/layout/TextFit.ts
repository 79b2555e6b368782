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

/** Centres a text in place whose position is the top left corner of its box, as the design tool exports it. */
export function centerTextInBox(text: Text, width: number, height: number): void {
  text.anchor.set(0.5);
  text.position.set(text.x + width / 2, text.y + height / 2);
}

/** A text with the scale from which it shrinks. */
export interface FittedText {
  readonly text: Text;
  readonly maxWidth: number;
  readonly baseScaleX: number;
  readonly baseScaleY: number;
}

export interface TextBox {
  width: number;
  height: number;
  maxWidth: number;
}

/** Centres an exported text in its box, for texts that keep the scale that the export gives them. */
export function prepareFittedText(text: Text, { width, height, maxWidth }: TextBox): FittedText {
  centerTextInBox(text, width, height);
  return { text, maxWidth, baseScaleX: text.scale.x, baseScaleY: text.scale.y };
}

/**
 * Centres a text on one line in a box at its parent's origin, wherever it was exported.
 * @public
 */
export function prepareCenteredBoxText(text: Text, box: TextBox): FittedText {
  text.style.align = 'center';
  text.style.wordWrap = false;
  text.position.set(0, 0);
  return prepareFittedText(text, box);
}

/** @public */
export function setFittedText({ text, maxWidth, baseScaleX, baseScaleY }: FittedText, value: string): void {
  text.text = value;
  text.scale.set(baseScaleX, baseScaleY);
  const shrink = shrinkFactor(text.width, maxWidth);
  text.scale.set(baseScaleX * shrink, baseScaleY * shrink);
}

function shrinkFactor(size: number, limit: number): number {
  return size > limit ? limit / size : 1;
}
