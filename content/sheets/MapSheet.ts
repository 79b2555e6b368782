import { SHEET_FOLDER, visitSheetPage } from './SheetBrowser.ts';

/**
 * Draws the home screen's hidden map on the left, and the field of a run through the same level on the right: `npx tsx
 * content/sheets/MapSheet.ts` writes `.cache/sheets/map.png`.
 */

await visitSheetPage('MapSheetPage.ts', async (page, address) => {
  await page.setViewportSize({ width: 780, height: 844 });
  await page.goto(address);
  await page.locator('body[title="map"]').waitFor();
  const path = `${SHEET_FOLDER}/map.png`;
  await page.screenshot({ path });
  console.log(path);
});
