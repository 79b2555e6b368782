import type { ViteDevServer } from 'vite';
import { visitBenchPage } from './BenchBrowser.ts';
import type { RunCost } from './RunCostPage.ts';

/** In this order: hundreds of crops; a large world full of enemies; trees all around; crops, trees and water mixed. */
const LEVELS = ['level-8', 'level-5', 'level-41', 'level-12'];
/** Highest allowed script time per frame. Phones take several times as long as a developer's machine. */
const MOST_STEP_MS = 1;
const MOST_DRAW_MS = 2;
/** Highest allowed garbage per frame, on average. Phones stop for a moment to clear it away. */
const MOST_GARBAGE_BYTES = 30_000;
/** Highest allowed memory growth per frame, on average. */
const MOST_GROWTH_BYTES = 200;
/** Highest allowed number in any frame. All levels stay far below it; only broken batching exceeds it. */
const MOST_DRAW_CALLS = 25;

const PATIENCE_MS = 120_000;

/** Lets a scripted worker harvest in a real page and prints the cost per frame. */
export async function reportRunCosts(vite: ViteDevServer): Promise<void> {
  await visitBenchPage(vite, 'RunCost.html', async (page) => {
    await page.waitForFunction(() => window.measureRun, null, { timeout: PATIENCE_MS });
    for (const levelId of LEVELS) report(levelId, await page.evaluate((id) => window.measureRun(id), levelId));
  });
}

function report(levelId: string, { stepMs, drawMs, drawCalls, garbageBytes, growthBytes }: RunCost): void {
  const isFast = stepMs < MOST_STEP_MS && drawMs < MOST_DRAW_MS;
  const isClean = garbageBytes < MOST_GARBAGE_BYTES && growthBytes < MOST_GROWTH_BYTES;
  const isGood = isFast && isClean && drawCalls < MOST_DRAW_CALLS;
  const times = `${stepMs.toFixed(2)} ms a step, ${drawMs.toFixed(2)} ms to draw it`;
  const memory = `${Math.round(garbageBytes)} bytes of garbage and ${Math.round(growthBytes)} of growth`;
  console.log(`${isGood ? 'ok  ' : 'SLOW'} a run in ${levelId}: ${times}, ${drawCalls} draw calls, ${memory}`);
}
