import type { ViteDevServer } from 'vite';
import { visitBenchPage } from './BenchBrowser.ts';

/** A level with water, trees, high grass and lanterns. */
const LEVEL = 'level-11';
const WEATHERS = [
  ['by day', 0],
  ['in a storm', 100],
] as const;
/** Highest allowed cost of the render pipeline with all its passes, relative to a plain stage. */
const MOST_OF_PLAIN_STAGE = 1.3;

const PATIENCE_MS = 120_000;

/** Draws a run in a real page and prints the script's time per frame. */
export async function reportDrawCosts(vite: ViteDevServer): Promise<void> {
  await visitBenchPage(vite, 'DrawCost.html', async (page) => {
    await page.waitForFunction(() => window.measureDrawing, null, { timeout: PATIENCE_MS });
    for (const [name, awakeningPoints] of WEATHERS) {
      const costs = await page.evaluate((args) => window.measureDrawing(...args), [LEVEL, awakeningPoints] as const);
      const { ms, drawCalls } = costs;
      const ratio = ms.pipeline / ms.plainStage;
      const times = `${ms.pipeline.toFixed(3)} ms a frame, ${ratio.toFixed(2)} of a plain stage`;
      const calls = `${Math.round(drawCalls.pipeline)} draw calls (${Math.round(drawCalls.plainStage)})`;
      console.log(`${ratio < MOST_OF_PLAIN_STAGE ? 'ok  ' : 'SLOW'} drawing ${LEVEL} ${name}: ${times}, ${calls}`);
    }
  });
}
