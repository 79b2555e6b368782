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

/** Exported texts stand at the top left of their box; this centres one in place. */
export function centerTextInBox(text: Text, width: number, height: number): void {
  text.anchor.set(0.5);
  text.position.set(text.x + width / 2, text.y + height / 2);
}

/** A text that shrinks from the scale it was exported with, not from 1. */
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

/** Centres a text in its exported box and remembers how wide it may grow. */
export function prepareFittedText(text: Text, box: TextBox): FittedText {
  centerTextInBox(text, box.width, box.height);
  return fittedTextOf(text, box.maxWidth);
}

/** Centres a text in a box at its parent's origin, on one line, wherever it was exported. */
export function prepareCenteredBoxText(text: Text, box: TextBox): FittedText {
  text.style.align = 'center';
  text.style.wordWrap = false;
  text.anchor.set(0.5);
  text.position.set(box.width / 2, box.height / 2);
  return fittedTextOf(text, box.maxWidth);
}

export function setFittedText({ text, maxWidth, baseScaleX, baseScaleY }: FittedText, value: string): void {
  text.text = value;
  text.scale.set(baseScaleX, baseScaleY);
  const shrink = shrinkFactor(text.width, maxWidth);
  text.scale.set(baseScaleX * shrink, baseScaleY * shrink);
}

function fittedTextOf(text: Text, maxWidth: number): FittedText {
  return { text, maxWidth, baseScaleX: text.scale.x, baseScaleY: text.scale.y };
}

function shrinkFactor(size: number, limit: number): number {
  return size > limit ? limit / size : 1;
}
