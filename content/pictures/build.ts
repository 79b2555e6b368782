import { readFileSync } from 'node:fs';
import type { PictureSheet } from '../../src/game/engine/pictures/PictureSheets.ts';
import { PICTURE_FOLDER, PICTURE_SHEETS } from '../../src/game/engine/pictures/PictureSheets.ts';
import type { Page } from '../art/Page.ts';
import { layPages } from '../art/Page.ts';
import type { Pixels } from '../art/Raster.ts';
import { GAME_FONT, rasterise, readPixels, writePng, writeWebp } from '../art/Raster.ts';
import { place } from '../art/Svg.ts';
import type { ContentBuilder } from '../build.ts';
import { emblem } from '../drawings/Title.ts';
import { writeOutput } from '../Output.ts';
import type { PlacedPicture } from './AtlasIndex.ts';
import { buildAtlasIndexes } from './AtlasIndex.ts';
import type { Picture } from './Picture.ts';
import { PICTURES } from './PictureList.ts';

const NAMES = 'src/game/engine/pictures/PictureNames.ts';

/** Packs all pictures into a few sheets, and writes two indexes with the position of each picture. */
export const build: ContentBuilder = async (report) => {
  let painted = 0;
  const paint = async (picture: Picture): Promise<[string, Pixels]> => {
    try {
      const pixels = await picture.paint(picture.density);
      if (++painted % 50 === 0) report(`${painted} of ${PICTURES.length}`);
      return [picture.name, pixels];
    } catch (error) {
      throw new Error(`Picture "${picture.name}" cannot be drawn.`, { cause: error });
    }
  };
  const writeSheet = async (sheet: PictureSheet) => {
    const pictures = PICTURES.filter((picture) => picture.sheet === sheet);
    const pages = layPages(sheet, new Map(await Promise.all(pictures.map(paint))));
    const isExact = sheet === 'exact' || sheet === 'meadow';
    for (const page of pages) {
      writeOutput(`public${PICTURE_FOLDER}/${page.name}.webp`, await writeWebp(page, { isExact }));
    }
    return pictures.map((picture) => placeOn(pages, picture));
  };

  writeNames();
  const [places] = await Promise.all([Promise.all(PICTURE_SHEETS.map(writeSheet)), writeFilesOfThePage()]);
  for (const [url, index] of Object.entries(buildAtlasIndexes(places.flat()))) {
    writeOutput(`public${url}`, JSON.stringify(index));
  }
};

function placeOn(pages: readonly Page[], picture: Picture): PlacedPicture {
  for (const { name: page, places } of pages) {
    const frame = places.get(picture.name);
    if (frame) return { picture, page, frame };
  }
  throw new Error(`Picture "${picture.name}" lies on no sheet.`);
}

function writeNames(): void {
  const names = PICTURES.map(({ name }) => name).sort();
  const twice = names.find((name, index) => name === names[index + 1]);
  if (twice) throw new Error(`Two pictures are named "${twice}".`);
  const lines = names.map((name) => `  | '${name}'`).join('\n');
  writeOutput(
    NAMES,
    `/** Every picture of the game. Written by "npm run content". */\nexport type PictureName =\n${lines};\n`,
  );
}

/** Writes the files that the page needs first and loads by URL. */
async function writeFilesOfThePage(): Promise<void> {
  writeOutput('public/assets/fonts/LilitaOne-Regular.ttf', readFileSync(GAME_FONT.file));
  writeOutput('public/assets/fonts/LilitaOne-OFL.txt', readFileSync(GAME_FONT.licence));
  const logo = await rasterise(place(0, 0, emblem(), { scale: 2 }), { x: 0, y: 0, w: 694, h: 394 });
  writeOutput('public/assets/ui/game-logo.png', await writePng(await readPixels(logo)));
}
