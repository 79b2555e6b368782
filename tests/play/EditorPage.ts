import { cpSync, mkdtempSync, readFileSync, rmSync, symlinkSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join, resolve } from 'node:path';
import type { Browser, Page } from 'playwright';
import type { ViteDevServer } from 'vite';
import { createServer } from 'vite';
import { launchChromium, PAGE_PATIENCE_MS } from '../../scripts/Chromium.ts';
import type { WrittenLevel } from '../../src/game/levels/LevelDefinition.ts';

/** Everything that the developer server reads, except for installed packages and built files. */
const SOURCES = [
  'src',
  'scripts',
  'server',
  'index.html',
  'editor.html',
  'package.json',
  'tsconfig.json',
  'vite.config.ts',
];
const LEVEL_FOLDER = 'src/game/levels/data';
const DESKTOP = { width: 1600, height: 1000 };

/** The level editor in a real browser, working on its own copy of the game, so that saving changes no real level. */
export class EditorPage {
  /** All errors that the page has reported. */
  readonly errors: string[] = [];

  private constructor(
    private readonly root: string,
    private readonly server: ViteDevServer,
    private readonly browser: Browser,
    readonly page: Page,
  ) {
    page.on('pageerror', (error) => this.errors.push(error.stack ?? error.message));
  }

  static async open(): Promise<EditorPage> {
    const root = mkdtempSync(join(tmpdir(), 'level-editor-'));
    for (const source of SOURCES) cpSync(source, join(root, source), { recursive: true });
    for (const folder of ['node_modules', 'public']) symlinkSync(resolve(folder), join(root, folder), 'junction');
    const server = await createServer({
      root,
      configFile: join(root, 'vite.config.ts'),
      cacheDir: join(root, '.vite'),
      server: { port: 0, host: '127.0.0.1', fs: { allow: [root, process.cwd()] } },
      logLevel: 'error',
    });
    await server.listen();
    const browser = await launchChromium();
    const page = await browser.newPage({ viewport: DESKTOP });
    page.setDefaultTimeout(PAGE_PATIENCE_MS);
    const editor = new EditorPage(root, server, browser, page);
    await editor.load();
    return editor;
  }

  async load(): Promise<void> {
    await this.page.goto(new URL('/editor.html', this.server.resolvedUrls?.local[0]).href);
    await this.page.waitForSelector('.canvas-pane canvas');
  }

  async close(): Promise<void> {
    await this.browser.close();
    await this.server.close();
    rmSync(this.root, { recursive: true });
  }

  readLevel(id: string): WrittenLevel {
    return JSON.parse(readFileSync(join(this.root, LEVEL_FOLDER, `${id}.json`), 'utf8'));
  }

  async clickAction(name: string, levelId?: string): Promise<void> {
    const level = levelId === undefined ? '' : `[data-level-id="${levelId}"]`;
    await this.page.locator(`[data-action="${name}"]${level}`).first().click();
  }

  /** Waits for the editor's last message, which keeps its text after it has faded. */
  async waitForToast(text: string): Promise<void> {
    await this.page.locator('.toast', { hasText: text }).waitFor({ state: 'attached' });
  }

  /** Drags the pointer over the canvas from point to point, in world coordinates. A single point is a click. */
  async drag(...points: readonly (readonly [x: number, y: number])[]): Promise<void> {
    const canvas = await this.page.locator('.canvas-pane canvas').boundingBox();
    const width = Number(await this.page.locator('#level-width').inputValue());
    if (!canvas) throw new Error('The editor shows no canvas.');
    const scale = canvas.width / width;
    for (const [index, [x, y]] of points.entries()) {
      await this.page.mouse.move(canvas.x + x * scale, canvas.y + y * scale, { steps: 5 });
      if (index === 0) await this.page.mouse.down();
    }
    await this.page.mouse.up();
  }
}
