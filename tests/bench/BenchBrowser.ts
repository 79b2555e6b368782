import type { Browser, Page } from 'playwright';
import type { ViteDevServer } from 'vite';
import { launchChromium, PAGE_PATIENCE_MS } from '../../scripts/Chromium.ts';

/** Launches a browser that reports the exact memory use of a page. */
export function launchBenchBrowser(): Promise<Browser> {
  return launchChromium('--enable-precise-memory-info', '--js-flags=--expose-gc');
}

export async function visitBenchPage(
  vite: ViteDevServer,
  file: string,
  visit: (page: Page) => Promise<void>,
): Promise<void> {
  const browser = await launchBenchBrowser();
  try {
    const page = await browser.newPage();
    page.setDefaultTimeout(PAGE_PATIENCE_MS);
    page.on('pageerror', (error) => console.error(error));
    await page.goto(new URL(`/tests/bench/${file}`, vite.resolvedUrls?.local[0]).href);
    await visit(page);
  } finally {
    await browser.close();
  }
}
