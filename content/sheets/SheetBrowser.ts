import { mkdirSync } from 'node:fs';
import type { Page } from 'playwright';
import { createServer } from 'vite';
import { launchChromium, PAGE_PATIENCE_MS } from '../../scripts/Chromium.ts';

export const SHEET_FOLDER = '.cache/sheets';

/**
 * Opens a browser page of phone size that runs only the given module of this folder, and closes everything after the
 * visit.
 */
export async function visitSheetPage(
  module: string,
  visit: (page: Page, address: string) => Promise<void>,
): Promise<void> {
  mkdirSync(SHEET_FOLDER, { recursive: true });
  const html = `<!doctype html><link rel="icon" href="data:,"><body style="margin:0"><script type="module" src="/content/sheets/${module}"></script></body>`;
  const server = await createServer({
    configFile: false,
    cacheDir: `${SHEET_FOLDER}/vite`,
    logLevel: 'error',
    server: { port: 0, hmr: false, watch: null },
    optimizeDeps: { noDiscovery: true, include: ['pixi.js', '@esotericsoftware/spine-pixi-v8'] },
    plugins: [
      {
        name: 'sheet-page',
        configureServer: ({ middlewares }) => {
          middlewares.use('/sheet', (_request, response) => response.setHeader('Content-Type', 'text/html').end(html));
        },
      },
    ],
  });
  await server.listen();
  const browser = await launchChromium();
  try {
    const page = await browser.newPage({ viewport: { width: 390, height: 844 }, deviceScaleFactor: 2 });
    page.setDefaultTimeout(PAGE_PATIENCE_MS);
    page.on('pageerror', (error) => console.error(error));
    page.on('console', (message) => console.log(message.text()));
    await visit(page, `${server.resolvedUrls?.local[0]}sheet`);
  } finally {
    await browser.close();
    await server.close();
  }
}
