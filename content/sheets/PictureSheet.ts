import { mkdirSync, writeFileSync } from 'node:fs';
import { GROUND } from '../art/Palette.ts';
import { embed, rasterise } from '../art/Raster.ts';
import { box, place, words } from '../art/Svg.ts';
import { drawPicture, PICTURE_TABLES } from '../pictures/PictureList.ts';
import { drawFieldSample, FIELD_SAMPLE } from './FieldSample.ts';

/**
 * All pictures of the game on one sheet, to be looked at: on the ground's colour, pixel for pixel as on a phone with
 * two pixels for a design pixel. On top a piece of field, laid with them.
 *
 * Run it with `npx tsx content/sheets/PictureSheet.ts`.
 */
const FILE = '.cache/sheets/pictures.png';
const WIDTH = 2200;
const GAP = 16;
const LABEL = 16;

const rows = PICTURE_TABLES.flatMap(({ atlas = [], files = [] }) => [...atlas, ...files])
  .filter(([name, width]) => width > 8 && !/progress-\d/.test(name))
  .sort((a, b) => b[2] - a[2]);
const pictures = await Promise.all(rows.map(drawPicture));

let [x, y, lineHeight] = [GAP, FIELD_SAMPLE.h + GAP, 0];
const pieces = pictures.map(({ name, png, width, height }) => {
  const label = name.replace(/^.*\//, '').replace('.png', '');
  const room = Math.max(width, label.length * 6);
  if (x + room + GAP > WIDTH) [x, y, lineHeight] = [GAP, y + lineHeight + LABEL + GAP, 0];
  const piece =
    place(x, y, embed(png, { x: 0, y: 0, w: width, h: height })) +
    words(label, x, y + height + 12, 11, { anchor: 'start', strokeWidth: 0, fill: '#2B1230' });
  x += room + GAP;
  lineHeight = Math.max(lineHeight, height);
  return piece;
});

const height = y + lineHeight + LABEL + GAP;
const field = drawFieldSample(new Map(pictures.map((picture) => [picture.name, picture])));
const drawing = box(0, 0, WIDTH, height, 0, GROUND) + field + pieces.join('');
const sheet = await rasterise(drawing, { x: 0, y: 0, w: WIDTH, h: height });
mkdirSync('.cache/sheets', { recursive: true });
writeFileSync(FILE, sheet.png);
console.log(FILE);
