import { existsSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { exportPictureFile } from '../../src/game/engine/pictures/PicturePaths.ts';
import { embed } from '../art/Raster.ts';

/** Folder of the design tool's exports and their pictures. */
export const EXPORT_FOLDER = 'content/layouts/exports';

interface ExportedPicture {
  readonly size: readonly [width: number, height: number];
  readonly draw: (width: number, height: number) => string;
}

/** Returns the PNG that replaces the game's picture at this path, wherever it is shown, if there is one. */
export function findReplacement(path: string): ExportedPicture | undefined {
  const file = join(EXPORT_FOLDER, exportPictureFile(path));
  return existsSync(file) ? readPng(file) : undefined;
}

function readPng(file: string): ExportedPicture {
  const png = readFileSync(file);
  if (png.toString('latin1', 1, 4) !== 'PNG') throw new Error(`${file} is not a PNG file.`);
  if (!png.includes('IEND')) throw new Error(`${file} is cut off.`);
  // The size stands at a fixed place.
  const [width, height] = [png.readUInt32BE(16), png.readUInt32BE(20)];
  const picture = embed(png, { x: 0, y: 0, w: width, h: height });
  return { size: [width, height], draw: (w, h) => `<g transform="scale(${w / width} ${h / height})">${picture}</g>` };
}
