import { LAYOUTS } from '../layouts/Layouts.ts';
import { SHEET_FOLDER, visitSheetPage } from './SheetBrowser.ts';

/**
 * Draws every layout on a screen of 390 x 844, with the game's own layout runtime: `npx tsx
 * content/sheets/LayoutSheet.ts [part of a layout's name]` writes `.cache/sheets/layouts-*.png`.
 */

const [wanted = ''] = process.argv.slice(2);
const names = Object.keys(LAYOUTS).filter((name) => name.includes(wanted));

await visitSheetPage('LayoutSheetPage.ts', async (page, address) => {
  for (const name of names) {
    await page.goto(`${address}#${name}`);
    await page.locator(`body[title="${name}"]`).waitFor();
    await page.screenshot({ path: `${SHEET_FOLDER}/layouts-${name}.png` });
  }
});
console.log(`${names.length} layouts in ${SHEET_FOLDER}`);
