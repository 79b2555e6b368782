import type { Browser, Page } from 'playwright';
import { chromium } from 'playwright';
import type { ViteDevServer } from 'vite';

const CHROMIUM_ARGS = [
  '--use-angle=swiftshader',
  '--enable-unsafe-swiftshader',
  '--enable-precise-memory-info',
  '--js-flags=--expose-gc',
];

export function launchBenchBrowser(): Promise<Browser> {
  return chromium.launch({ executablePath: process.env.CHROMIUM_PATH ?? '/usr/bin/chromium', args: CHROMIUM_ARGS });
}

/** Opens a page of this folder, and closes the browser after the visit. */
export async function visitBenchPage(
  vite: ViteDevServer,
  file: string,
  visit: (page: Page) => Promise<void>,
): Promise<void> {
  const browser = await launchBenchBrowser();
  try {
    const page = await browser.newPage();
    page.on('pageerror', (error) => console.error(error));
    await page.goto(new URL(`/tests/bench/${file}`, vite.resolvedUrls?.local[0]).href);
    await visit(page);
  } finally {
    await browser.close();
  }
}
