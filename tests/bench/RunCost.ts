import type { ViteDevServer } from 'vite';
import { visitBenchPage } from './BenchBrowser.ts';
import type { RunCost } from './RunCostPage.ts';

/** Hundreds of crops; a large world full of enemies; trees all around; crops, trees and water side by side. */
const LEVELS = ['level-8', 'level-5', 'level-41', 'level-12'];
/** Of the 16 ms that a frame has. A phone takes several times as long as the machine of a developer. */
const MOST_STEP_MS = 1;
const MOST_DRAW_MS = 2;
/** A frame, on average. */
const MOST_GROWTH_BYTES = 200;
/** In any frame. All levels stay far below it, even at night: whatever breaks the batches apart goes far beyond. */
const MOST_DRAW_CALLS = 25;

const PATIENCE_MS = 120_000;

/** Lets a scripted worker harvest in a real page, and prints what a frame of that costs. */
export async function reportRunCosts(vite: ViteDevServer): Promise<void> {
  await visitBenchPage(vite, 'RunCost.html', async (page) => {
    await page.waitForFunction(() => window.measureRun, null, { timeout: PATIENCE_MS });
    for (const levelId of LEVELS) report(levelId, await page.evaluate((id) => window.measureRun(id), levelId));
  });
}

function report(levelId: string, { stepMs, drawMs, drawCalls, garbageBytes, growthBytes }: RunCost): void {
  const isFast = stepMs < MOST_STEP_MS && drawMs < MOST_DRAW_MS;
  const isGood = isFast && growthBytes < MOST_GROWTH_BYTES && drawCalls < MOST_DRAW_CALLS;
  const times = `${stepMs.toFixed(2)} ms a step, ${drawMs.toFixed(2)} ms to draw it`;
  const memory = `${Math.round(garbageBytes)} bytes of garbage and ${Math.round(growthBytes)} of growth`;
  console.log(`${isGood ? 'ok  ' : 'SLOW'} a run in ${levelId}: ${times}, ${drawCalls} draw calls, ${memory}`);
}
