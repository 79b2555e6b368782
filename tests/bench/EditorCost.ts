import { readFileSync } from 'node:fs';
import type { Page } from 'playwright';
import type { ViteDevServer } from 'vite';
import type { WrittenLevel } from '../../src/game/levels/LevelDefinition.ts';
import { visitBenchPage } from './BenchBrowser.ts';

/** The level with the most crops, and the largest level. */
const LEVELS = ['level-8', 'level-5'];
/** Keys of the tools. The pointer starts on a crop: one tool drags it along, the other paints grass over it. */
const GESTURES = { dragging: '1', painting: '7' };
/** Highest allowed script time per frame. At 60 frames per second, a frame has 16.7 ms. */
const BUDGET_MS = 5;

const CANVAS = '.canvas-pane canvas';

/** Drags and paints in the real level editor and prints the script's time per frame. */
export async function reportEditorCosts(vite: ViteDevServer): Promise<void> {
  await visitBenchPage(vite, '../../editor.html', async (page) => {
    await page.setViewportSize({ width: 1600, height: 1000 });
    await page.waitForSelector(CANVAS);
    for (const levelId of LEVELS) {
      await page.selectOption('#active-level', levelId);
      for (const [name, toolKey] of Object.entries(GESTURES)) {
        await page.locator('h1').click();
        await page.keyboard.press(toolKey);
        await pressOnCrop(page, levelId);
        const ms = await page.evaluate(measureMoves, CANVAS);
        await page.mouse.up();
        const verdict = ms < BUDGET_MS ? 'ok  ' : 'SLOW';
        console.log(`${verdict} ${name} in the editor on ${levelId}: ${ms.toFixed(2)} of ${BUDGET_MS} ms a frame`);
      }
    }
  });
}

async function pressOnCrop(page: Page, levelId: string): Promise<void> {
  const level: WrittenLevel = JSON.parse(readFileSync(`src/game/levels/data/${levelId}.json`, 'utf8'));
  const canvas = await page.locator(CANVAS).boundingBox();
  const crop = level.cropPlacements[0];
  if (!canvas || !crop) throw new Error(`There is no crop to drag on ${levelId}.`);
  const scale = canvas.width / (level.worldWidth ?? canvas.width);
  await page.mouse.move(canvas.x + crop.x * scale, canvas.y + crop.y * scale);
  await page.mouse.down();
}

/** Runs in the page. Moves the pointer once per frame and returns the median time of the script per frame. */
async function measureMoves(selector: string): Promise<number> {
  const canvas = document.querySelector(selector);
  const { left, top, width, height } = canvas?.getBoundingClientRect() ?? new DOMRect();
  const costs: number[] = [];
  for (let frame = 0; frame < 60; frame++) {
    const clientX = left + width * (0.5 + 0.3 * Math.sin(frame / 7));
    const clientY = top + height * (0.5 + 0.3 * Math.cos(frame / 11));
    // The editor draws in the next animation frame, between these two callbacks.
    const beforeDrawing = new Promise(requestAnimationFrame).then(() => performance.now());
    const start = performance.now();
    canvas?.dispatchEvent(new PointerEvent('pointermove', { pointerId: 1, clientX, clientY }));
    const handling = performance.now() - start;
    const afterDrawing = new Promise(requestAnimationFrame).then(() => performance.now());
    costs.push(handling + (await afterDrawing) - (await beforeDrawing));
  }
  return costs.sort((a, b) => a - b)[30] ?? 0;
}
