import { readdirSync } from 'node:fs';
import { SHEET_FOLDER, visitSheetPage } from './SheetBrowser.ts';

/**
 * Shows every screen and dialog as a phone of 390 x 844 does, built by the game's own layout runtime:
 * `npx tsx content/sheets/LayoutSheet.ts [part of a layout's name]` writes `.cache/sheets/layouts-*.png`.
 */

const wanted = process.argv[2] ?? '';
const names = readdirSync('public/generated-ui')
  .filter((file) => file.endsWith('.json') && file.includes(wanted))
  .map((file) => file.replace('.json', ''));

await visitSheetPage('LayoutSheetPage.ts', async (page, address) => {
  for (const name of names) {
    await page.goto(`${address}#${name}`);
    await page.locator(`body[title="${name}"]`).waitFor();
    await page.screenshot({ path: `${SHEET_FOLDER}/layouts-${name}.png` });
  }
});
console.log(`${names.length} layouts in ${SHEET_FOLDER}`);
