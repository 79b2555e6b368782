import { readdirSync } from 'node:fs';
import { parse } from 'node:path';
import { PICTURE_FOLDER } from '../../src/game/engine/pictures/PictureSheets.ts';
import { SHEET_FOLDER, visitSheetPage } from './SheetBrowser.ts';

/**
 * Draws every picture of the game with its name, in the resolution and quality in which it is shipped: `npx tsx
 * content/sheets/PictureSheet.ts` writes `.cache/sheets/pictures-*.png`.
 */

await visitSheetPage('PictureSheetPage.ts', async (page, address) => {
  await page.setViewportSize({ width: 1100, height: 800 });
  for (const { name: sheet } of readdirSync(`public${PICTURE_FOLDER}`).map((file) => parse(file))) {
    await page.goto(`${address}#${sheet}`);
    await page.locator(`body[title="${sheet}"]`).waitFor();
    const path = `${SHEET_FOLDER}/pictures-${sheet}.png`;
    await page.screenshot({ path, fullPage: true });
    console.log(path);
  }
});
