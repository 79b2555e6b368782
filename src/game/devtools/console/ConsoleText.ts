/*
 * Creates console text with a monospaced font and green fill, which the given style can override.
 */
import type { TextStyleOptions } from 'pixi.js';
import { Text } from 'pixi.js';

export function createConsoleText(text: string, style: TextStyleOptions): Text {
  return new Text({ text, style: { fontFamily: ['Consolas', 'Courier New', 'monospace'], fill: 0xb8f0a0, ...style } });
}
