import type { ViteDevServer } from 'vite';
import { visitBenchPage } from './BenchBrowser.ts';

/** Highest allowed cost per frame of the map, which the home screen keeps but does not show. */
const MOST_MAP_FRAME_MS = 0.1;
const PATIENCE_MS = 120_000;

/** Creates home screens in a real page and prints what they cost. */
export async function reportHomeCosts(vite: ViteDevServer): Promise<void> {
  await visitBenchPage(vite, 'HomeCost.html', async (page) => {
    await page.waitForFunction(() => window.measureHome, null, { timeout: PATIENCE_MS });
    const { screen, map } = await page.evaluate(() => window.measureHome());
    const describe = ({ createMs, frameMs }: typeof map) =>
      `${createMs.toFixed(1)} ms to create, ${frameMs.toFixed(3)} ms a frame`;
    const verdict = map.frameMs < MOST_MAP_FRAME_MS ? 'ok  ' : 'SLOW';
    console.log(`${verdict} a home screen: ${describe(screen)}; its hidden map: ${describe(map)}`);
  });
}
