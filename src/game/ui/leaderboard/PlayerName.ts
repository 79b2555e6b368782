import type { Text } from 'pixi.js';
import { setTextFittedToWidth } from '../layout/TextFit.ts';

/** Smallest scale at which a name can be read, and the scale of names in two lines. */
const SMALLEST_SCALE = 0.7;

/** Fits a player's name into its space. A long name is scaled down first, then broken into two lines, and then cut. */
export function showPlayerName(text: Text, name: string, maxWidth: number): void {
  if (setTextFittedToWidth(text, name, maxWidth) >= SMALLEST_SCALE) return;
  const letters = [...name];
  let end = '';
  while (setTextFittedToWidth(text, breakInTwo(letters) + end, maxWidth) < SMALLEST_SCALE && letters.length > 2) {
    letters.pop();
    end = '...';
  }
  text.scale.set(Math.min(SMALLEST_SCALE, text.scale.x));
}

/** Breaks the name at the space that is closest to its middle, or in the middle if its longest word needs that. */
function breakInTwo(letters: readonly string[]): string {
  const middle = Math.ceil(letters.length / 2);
  const [space = middle] = letters
    .flatMap((letter, index) => (letter === ' ' ? index : []))
    .sort((a, b) => Math.abs(a - middle) - Math.abs(b - middle));
  const place = Math.abs(space - middle) <= letters.length / 6 ? space : middle;
  return `${letters.slice(0, place).join('').trim()}\n${letters.slice(place).join('').trim()}`;
}
