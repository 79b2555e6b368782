import { mkdirSync, writeFileSync } from 'node:fs';
import { chromium } from 'playwright';
import { createServer } from 'vite';
import { FIGURES } from '../skeletons/Figures.ts';

/**
 * Shows a few moments of every animation of every skeleton, drawn by the game's own runtime:
 * `npx tsx content/sheets/SkeletonSheet.ts [part of the file's name] [animation] [frames]`
 * writes `.cache/sheets/skeletons-*.png`.
 */

const FOLDER = '.cache/sheets';
const PAGE = `<!doctype html><link rel="icon" href="data:,"><body style="margin:0"><script type="module" src="/content/sheets/SkeletonSheetPage.ts"></script></body>`;

const [wanted = '', animation = '', frames = '8'] = process.argv.slice(2);
mkdirSync(FOLDER, { recursive: true });
const server = await createServer({
  configFile: false,
  cacheDir: '.cache/sheets/vite',
  logLevel: 'error',
  server: { port: 5490, hmr: false, watch: null },
  optimizeDeps: { noDiscovery: true, include: ['pixi.js', '@esotericsoftware/spine-pixi-v8'] },
  plugins: [
    {
      name: 'sheet-page',
      configureServer: ({ middlewares }) => {
        middlewares.use('/sheet', (_request, response) => response.setHeader('Content-Type', 'text/html').end(PAGE));
      },
    },
  ],
});
await server.listen();
const browser = await chromium.launch({
  executablePath: process.env.CHROMIUM_PATH ?? '/usr/bin/chromium',
  args: ['--use-angle=swiftshader', '--enable-unsafe-swiftshader'],
});
try {
  const page = await browser.newPage();
  page.on('pageerror', (error) => console.error(error));
  page.on('console', (message) => console.log(message.text()));
  for (const { file } of FIGURES.filter((figure) => figure.file.includes(wanted))) {
    const query = new URLSearchParams({ file, animation, frames });
    await page.goto(`${server.resolvedUrls?.local[0]}sheet?${query}`);
    const sheet = await page.locator('body[data-sheet]').getAttribute('data-sheet', { timeout: 120_000 });
    const path = `${FOLDER}/skeletons-${file.split('/').at(-1)}.png`;
    writeFileSync(path, Buffer.from(sheet?.split(',')[1] ?? '', 'base64'));
    console.log(path);
  }
} finally {
  await browser.close();
  await server.close();
}
