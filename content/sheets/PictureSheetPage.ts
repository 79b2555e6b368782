import { GAME_ATLAS_URL, GENERATED_UI_ATLAS_URL } from '../../src/game/engine/pictures/PicturePaths.ts';
import type { PictureAtlasIndex } from '../../src/game/engine/pictures/PictureSheets.ts';
import { PICTURE_FOLDER } from '../../src/game/engine/pictures/PictureSheets.ts';

/** Browser page of the picture sheet. Shows the sheet named in the URL. */

const atlases: PictureAtlasIndex[] = await Promise.all(
  [GAME_ATLAS_URL, GENERATED_UI_ATLAS_URL].map(async (url) => (await fetch(url)).json()),
);
addEventListener('hashchange', show);
await show();

async function show(): Promise<void> {
  const name = location.hash.slice(1);
  const sheet = new Image();
  sheet.src = `${PICTURE_FOLDER}/${name}.webp`;
  await sheet.decode();
  document.body.style.cssText =
    'display: flex; flex-wrap: wrap; align-items: end; gap: 8px; margin: 8px; background: #94a862; font: 6px sans-serif';
  document.body.replaceChildren(
    ...atlases
      .flatMap((atlas) => Object.values(atlas[name]?.frames ?? {}))
      .map(({ name: picture = '', frame: { x, y, w, h } }) => {
        const cutOut = document.createElement('div');
        cutOut.style.cssText = `zoom: ${1 / devicePixelRatio}; width: ${w}px; height: ${h}px; background: url(${sheet.src}) ${-x}px ${-y}px`;
        const figure = document.createElement('figure');
        figure.style.margin = '0';
        figure.append(cutOut, picture);
        return figure;
      }),
  );
  document.body.title = name;
}
