import type { Text } from 'pixi.js';
import { setTextFittedToWidth } from '../layout/TextFit.ts';

/** Smallest scale at which a name can be read. */
const SMALLEST_SCALE = 0.7;

/** Fits a player's name into its space. A long name is scaled down first, and then cut. */
export function showPlayerName(text: Text, name: string, maxWidth: number): void {
  const letters = [...name];
  let scale = setTextFittedToWidth(text, name, maxWidth);
  while (scale < SMALLEST_SCALE && letters.length > 1) {
    letters.pop();
    scale = setTextFittedToWidth(text, `${letters.join('').trim()}...`, maxWidth);
  }
}
