import { chromium } from 'playwright';
import type { ViteDevServer } from 'vite';
import type { RunCost } from './RunCostPage.ts';

/** Hundreds of crops; a large world full of enemies; trees all around. */
const LEVELS = ['level-8', 'level-5', 'level-41'];
/** The run's own step beside the drawing of the same frame. */
const MOST_OF_DRAWING = 0.5;
/** A frame, on average. */
const MOST_GROWTH_BYTES = 200;

const PATIENCE_MS = 120_000;
const CHROMIUM_ARGS = [
  '--use-angle=swiftshader',
  '--enable-unsafe-swiftshader',
  '--enable-precise-memory-info',
  '--js-flags=--expose-gc',
];

/** Lets a scripted worker harvest in a real page, and prints what a frame of that costs. */
export async function reportRunCosts(vite: ViteDevServer): Promise<void> {
  const browser = await chromium.launch({
    executablePath: process.env.CHROMIUM_PATH ?? '/usr/bin/chromium',
    args: CHROMIUM_ARGS,
  });
  try {
    const page = await browser.newPage();
    page.on('pageerror', (error) => console.error(error));
    await page.goto(new URL('/tests/bench/RunCost.html', vite.resolvedUrls?.local[0]).href);
    await page.waitForFunction(() => window.measureRun, null, { timeout: PATIENCE_MS });
    for (const levelId of LEVELS) report(levelId, await page.evaluate((id) => window.measureRun(id), levelId));
  } finally {
    await browser.close();
  }
}

function report(levelId: string, { stepMs, drawMs, drawCalls, garbageBytes, growthBytes }: RunCost): void {
  const isGood = stepMs < drawMs * MOST_OF_DRAWING && growthBytes < MOST_GROWTH_BYTES;
  const times = `${stepMs.toFixed(2)} ms a step, ${drawMs.toFixed(2)} ms to draw it (${(stepMs / drawMs).toFixed(2)})`;
  const memory = `${Math.round(garbageBytes)} bytes of garbage and ${Math.round(growthBytes)} of growth`;
  console.log(
    `${isGood ? 'ok  ' : 'SLOW'} a run in ${levelId}: ${times}, ${Math.round(drawCalls)} draw calls, ${memory}`,
  );
}
