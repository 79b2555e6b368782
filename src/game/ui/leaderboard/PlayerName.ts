import type { Text } from 'pixi.js';
import { setTextFittedToWidth } from '../layout/TextFit.ts';

/** Letters that would have to be smaller than this cannot be read. */
const SMALLEST_SCALE = 0.7;

/** Keeps a player's name inside its place: a long one is written smaller, and cut where that is not enough. */
export function showPlayerName(text: Text, name: string, maxWidth: number): void {
  const letters = [...name];
  let scale = setTextFittedToWidth(text, name, maxWidth);
  while (scale < SMALLEST_SCALE && letters.length > 1) {
    letters.pop();
    scale = setTextFittedToWidth(text, `${letters.join('').trim()}...`, maxWidth);
  }
}
