import type { Stops } from '../art/Svg.ts';
import { blur, clay, group, linear, num, place } from '../art/Svg.ts';
import { gate } from './Gate.ts';
import { lark } from './Icons.ts';

/** Letters with their widths at a font size of 1. On an arch they must be placed one by one. */
const LETTERS = [
  ['B', 0.56],
  ['u', 0.545],
  ['r', 0.425],
  ['r', 0.425],
  ['o', 0.52],
  ['w', 0.74],
  ['l', 0.275],
  ['a', 0.5],
  ['r', 0.425],
  ['k', 0.54],
] as const;

const GOLD: Stops = ['#FFFDE8', '#FFE37A', '#FFB637'];

/** The game's name in golden letters on an arch. The origin is the middle of the baseline. */
export function title(size: number): string {
  const width = LETTERS.reduce((sum, [, advance]) => sum + advance, 0) * size;
  let end = -width / 2;
  const letters = LETTERS.map(([letter, advance]) => {
    const x = end + (advance * size) / 2;
    end += advance * size;
    const side = x / (width / 2);
    return { letter, x, y: side * side * 0.186 * size, turn: side * 8 };
  });
  const line = (fill: string, outline: number, drop: number): string =>
    letters
      .map(
        ({ letter, x, y, turn }) =>
          `<text transform="translate(${num(x)} ${num(y + drop * size)}) rotate(${num(turn)})" text-anchor="middle" font-family="Lilita One" font-size="${size}" fill="${fill}" stroke="${fill}" stroke-width="${num(outline * size)}" stroke-linejoin="round">${letter}</text>`,
      )
      .join('');
  const face = clay(size * 0.029, { halo: 0, shadeOpacity: 0.35, shade: '#d0603a', lightOpacity: 0.9 });
  return (
    `<g opacity=".5">${group(blur(4), line('#1A0B33', 0.26, 0.13))}</g>` +
    line('#4A1D6E', 0.243, 0.086) +
    line('#6E2E8E', 0.243, 0) +
    line('#C8651E', 0.071, 0.043) +
    group(face, line(linear(GOLD, 'down'), 0, 0))
  );
}

/** Logo of the loading screen, 346 x 197. */
export const emblem = (): string =>
  place(176, 128, gate(), { scale: 0.98 }) +
  place(173, 167, title(62.5)) +
  place(112, 35, lark(), { scaleX: -0.44, scaleY: 0.44 });
