import type { PictureIndex, PictureSheet } from '../../src/game/engine/PictureSheets.ts';
import { PICTURE_FOLDER } from '../../src/game/engine/PictureSheets.ts';

/** Browser page of the picture sheet. Shows the sheet named in the URL. */

const index: PictureIndex = await (await fetch(`${PICTURE_FOLDER}/index.json`)).json();
addEventListener('hashchange', show);
await show();

async function show(): Promise<void> {
  const name = location.hash.slice(1) as PictureSheet;
  const sheet = new Image();
  sheet.src = `${PICTURE_FOLDER}/${name}.webp`;
  await sheet.decode();
  document.body.style.cssText =
    'display: flex; flex-wrap: wrap; align-items: end; gap: 8px; margin: 8px; background: #94a862; font: 6px sans-serif';
  document.body.replaceChildren(
    ...Object.entries(index[name]).map(
      ([
        picture,
        {
          frame: [x, y, width, height],
        },
      ]) => {
        const cutOut = document.createElement('div');
        cutOut.style.cssText = `zoom: ${1 / devicePixelRatio}; width: ${width}px; height: ${height}px; background: url(${sheet.src}) ${-x}px ${-y}px`;
        const figure = document.createElement('figure');
        figure.style.margin = '0';
        figure.append(cutOut, picture);
        return figure;
      },
    ),
  );
  document.body.title = name;
}
