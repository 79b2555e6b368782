import type { ViteDevServer } from 'vite';
import { visitBenchPage } from './BenchBrowser.ts';
import type { RunCost } from './RunCostPage.ts';

/** Hundreds of crops; a large world full of enemies; trees all around; crops, trees and water side by side. */
const LEVELS = ['level-8', 'level-5', 'level-41', 'level-12'];
/** The run's own step beside the drawing of the same frame. */
const MOST_OF_DRAWING = 0.5;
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
  const isGood = stepMs < drawMs * MOST_OF_DRAWING && growthBytes < MOST_GROWTH_BYTES && drawCalls < MOST_DRAW_CALLS;
  const times = `${stepMs.toFixed(2)} ms a step, ${drawMs.toFixed(2)} ms to draw it (${(stepMs / drawMs).toFixed(2)})`;
  const memory = `${Math.round(garbageBytes)} bytes of garbage and ${Math.round(growthBytes)} of growth`;
  console.log(`${isGood ? 'ok  ' : 'SLOW'} a run in ${levelId}: ${times}, ${drawCalls} draw calls, ${memory}`);
}
