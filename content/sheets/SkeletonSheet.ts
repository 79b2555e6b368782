import { writeFileSync } from 'node:fs';
import { ATLASES } from '../skeletons/Figures.ts';
import { SHEET_FOLDER, visitSheetPage } from './SheetBrowser.ts';

/**
 * Draws several frames of every animation of every skeleton, with the game's own runtime: `npx tsx
 * content/sheets/SkeletonSheet.ts [part of the file's name] [animation] [frames]` writes
 * `.cache/sheets/skeletons-*.png`.
 */

const [wanted = '', animation = '', frames = '8'] = process.argv.slice(2);
await visitSheetPage('SkeletonSheetPage.ts', async (page, address) => {
  const files = Object.entries(ATLASES).flatMap(([atlas, figures]) => figures.map(({ file }) => ({ atlas, file })));
  for (const { atlas, file } of files.filter((figure) => figure.file.includes(wanted))) {
    await page.goto(`${address}?${new URLSearchParams({ atlas, file, animation, frames })}`);
    const sheet = await page.locator('body[data-sheet]').getAttribute('data-sheet');
    const path = `${SHEET_FOLDER}/skeletons-${file.split('/').at(-1)}.png`;
    writeFileSync(path, Buffer.from(sheet?.split(',')[1] ?? '', 'base64'));
    console.log(path);
  }
});
