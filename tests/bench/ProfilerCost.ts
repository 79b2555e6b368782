import type { ViteDevServer } from 'vite';
import { visitBenchPage } from './BenchBrowser.ts';

/** Water, trees, high grass and lanterns. */
const LEVEL = 'level-11';
/** Of the time that a phone has for a frame. */
const MOST_OF_FRAME = 0.1;
const FRAME_MS = 1000 / 60;

const PATIENCE_MS = 120_000;

/** Runs a level in a real page with the profiler and without, and prints what it adds to a frame. */
export async function reportProfilerCost(vite: ViteDevServer): Promise<void> {
  await visitBenchPage(vite, 'ProfilerCost.html', async (page) => {
    await page.waitForFunction(() => window.measureProfiler, null, { timeout: PATIENCE_MS });
    const ms = await page.evaluate((levelId) => window.measureProfiler(levelId), LEVEL);
    const share = ms / FRAME_MS;
    const verdict = share < MOST_OF_FRAME ? 'ok  ' : 'SLOW';
    console.log(`${verdict} the profiler in ${LEVEL}: ${ms.toFixed(2)} ms more, ${share.toFixed(3)} of a frame`);
  });
}
