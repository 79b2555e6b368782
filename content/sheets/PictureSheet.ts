import { PICTURE_SHEETS } from '../../src/game/engine/pictures/PictureSheets.ts';
import { SHEET_FOLDER, visitSheetPage } from './SheetBrowser.ts';

/**
 * Draws every picture of the game with its name, in the resolution and quality in which it is shipped: `npx tsx
 * content/sheets/PictureSheet.ts` writes `.cache/sheets/pictures-*.png`.
 */

await visitSheetPage('PictureSheetPage.ts', async (page, address) => {
  await page.setViewportSize({ width: 1100, height: 800 });
  for (const sheet of PICTURE_SHEETS) {
    await page.goto(`${address}#${sheet}`);
    await page.locator(`body[title="${sheet}"]`).waitFor();
    const path = `${SHEET_FOLDER}/pictures-${sheet}.png`;
    await page.screenshot({ path, fullPage: true });
    console.log(path);
  }
});
