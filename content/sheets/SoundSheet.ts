import { SHEET_FOLDER, visitSheetPage } from './SheetBrowser.ts';

/**
 * Draws the spectrum and loudness of every sound as heard on a phone: `npx tsx content/sheets/SoundSheet.ts [part of
 * the file's name]` writes `.cache/sheets/sounds.png`.
 */

const [wanted = ''] = process.argv.slice(2);
await visitSheetPage('SoundSheetPage.ts', async (page, address) => {
  await page.setViewportSize({ width: 1400, height: 800 });
  await page.goto(`${address}#${wanted}`);
  await page.locator('body[title="sounds"]').waitFor();
  const path = `${SHEET_FOLDER}/sounds.png`;
  await page.screenshot({ path, fullPage: true });
  console.log(path);
});
