import type { ViteDevServer } from 'vite';
import { visitBenchPage } from './BenchBrowser.ts';

/** A level with water, trees, high grass and lanterns. */
const LEVEL = 'level-11';
/** Highest allowed share of a frame's time. */
const MOST_OF_FRAME = 0.1;
const FRAME_MS = 1000 / 60;

const PATIENCE_MS = 120_000;

/** Runs a level in a real page with and without the profiler and prints the difference per frame. */
export async function reportProfilerCost(vite: ViteDevServer): Promise<void> {
  await visitBenchPage(vite, 'ProfilerCost.html', async (page) => {
    await page.waitForFunction(() => window.measureProfiler, null, { timeout: PATIENCE_MS });
    const ms = await page.evaluate((levelId) => window.measureProfiler(levelId), LEVEL);
    const share = ms / FRAME_MS;
    const verdict = share < MOST_OF_FRAME ? 'ok  ' : 'SLOW';
    console.log(`${verdict} the profiler in ${LEVEL}: ${ms.toFixed(2)} ms more, ${share.toFixed(3)} of a frame`);
  });
}
