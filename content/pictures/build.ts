import { mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { writeAtlas } from '../art/AtlasPacker.ts';
import { GAME_FONT, readPixels, writePixels } from '../art/Raster.ts';
import type { ContentBuilder } from '../build.ts';
import type { PictureRow } from './Picture.ts';
import { drawPicture, PICTURE_TABLES } from './PictureList.ts';

const PUBLIC = 'public';

export const build: ContentBuilder = async (report) => {
  const atlasRows = PICTURE_TABLES.flatMap(({ atlas = [] }) => atlas);
  const fileRows = PICTURE_TABLES.flatMap(({ files = [] }) => files);
  const total = atlasRows.length + fileRows.length;
  let finished = 0;
  const draw = async (row: PictureRow) => {
    const picture = await drawPicture(row);
    if (++finished % 50 === 0) report(`${finished} of ${total}`);
    return picture;
  };

  const [frames, files] = await Promise.all([Promise.all(atlasRows.map(draw)), Promise.all(fileRows.map(draw))]);
  await Promise.all(files.map(async ({ name, png }) => writePublic(name, await writePixels(await readPixels(png)))));
  writePublic('assets/fonts/LilitaOne-Regular.ttf', readFileSync(GAME_FONT.file));
  writePublic('assets/fonts/LilitaOne-OFL.txt', readFileSync(GAME_FONT.licence));
  await writeAtlas(
    { file: join(PUBLIC, 'assets/generated/burrowlark-atlas.json'), maxWidth: 2048, maxHeight: 1024 },
    frames.map((frame) => ({ ...frame, name: frame.name.slice(1) })),
  );
};

function writePublic(path: string, content: Buffer): void {
  const file = join(PUBLIC, path);
  mkdirSync(dirname(file), { recursive: true });
  writeFileSync(file, content);
}
