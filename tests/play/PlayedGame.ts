import type { Browser, Page } from 'playwright';
import { chromium } from 'playwright';
import type { PreviewServer, ViteDevServer } from 'vite';
import { createServer, preview } from 'vite';
import { distanceBetween } from '../../src/game/core/Geometry.ts';
import type { NodeReport, PlayReport, RunReport } from '../../src/game/devtools/PlayReport.ts';
import { IN_GAME_BOOSTERS } from '../../src/game/systems/Boosters.ts';
import type { SaveData } from '../../src/game/systems/SaveData.ts';
import { createDefaultSaveData } from '../../src/game/systems/SaveData.ts';
import { SAVE_STORAGE_KEY } from '../../src/game/systems/SaveStore.ts';

interface Place {
  x: number;
  y: number;
}

type GameState = Pick<PlayReport, 'run' | 'lastResult' | 'takesTaps'>;

const CHROMIUM_ARGS = ['--use-angle=swiftshader', '--enable-unsafe-swiftshader', '--mute-audio'];
const PHONE = { width: 390, height: 844 };
const CLAIMED_BOOSTERS = Object.fromEntries(
  Object.values(IN_GAME_BOOSTERS).map(({ claimedFlag }) => [claimedFlag, true]),
);
/** Between two looks at the game. */
const POLL_MS = 40;
const PATIENCE_MS = 60_000;
/** A key for each direction in which the way is longer than this. */
const STEERING_TOLERANCE = 6;

/**
 * The real game in a real browser, on a phone's screen. It is played with keys and taps, and read through the report
 * that the game gives of itself; nothing reaches into it.
 */
export class PlayedGame {
  /** Every error that the page reported. A test ends well only without one. */
  readonly errors: string[] = [];

  private constructor(
    private readonly server: ViteDevServer | PreviewServer,
    private readonly browser: Browser,
    readonly page: Page,
  ) {
    page.on('pageerror', (error) => this.errors.push(error.stack ?? error.message));
    // What the game itself reports as an error, it has survived, but the player has not got what he should. What the
    // browser tells of a bad line is no fault of the game.
    page.on('console', (message) => {
      const isOfLine = message.text().startsWith('Failed to load resource');
      if (message.type() === 'error' && !isOfLine) this.errors.push(message.text());
    });
  }

  /** Opens the game at an address of its own, such as "/?editorPlayLevelId=level-1". `prepare` runs in the page first. */
  static async open(path = '/', prepare?: () => void): Promise<PlayedGame> {
    return PlayedGame.openPrepared(path, async (page) => {
      if (prepare) await page.addInitScript(prepare);
    });
  }

  /** Opens the home screen of a player who has come so far, and has taken all boosters that were given to him there. */
  static async openAtLevel(currentLevelUnlocked: number, more: Partial<SaveData> = {}): Promise<PlayedGame> {
    const save = {
      ...createDefaultSaveData(),
      ...CLAIMED_BOOSTERS,
      hasCompletedFTUE: true,
      currentLevelUnlocked,
      ...more,
    };
    return PlayedGame.openPrepared('/', (page) =>
      page.addInitScript(
        ([key, text]) => {
          if (localStorage.getItem(key) === null) localStorage.setItem(key, text);
        },
        [SAVE_STORAGE_KEY, JSON.stringify(save)] as const,
      ),
    );
  }

  private static async openPrepared(path: string, prepare: (page: Page) => Promise<unknown>): Promise<PlayedGame> {
    const server = await createServer({ server: { port: 0, host: '127.0.0.1', hmr: false }, logLevel: 'error' });
    await server.listen();
    const game = await PlayedGame.visit(server, path, prepare);
    await game.waitForStart();
    return game;
  }

  /** Opens what the last production build made, as players get it. Whether it starts is for the test to see. */
  static async openBuilt(path: string, prepare?: (page: Page) => Promise<void>): Promise<PlayedGame> {
    const server = await preview({ preview: { port: 0, host: '127.0.0.1' }, logLevel: 'error' });
    return PlayedGame.visit(server, path, prepare);
  }

  private static async visit(
    server: ViteDevServer | PreviewServer,
    path: string,
    prepare?: (page: Page) => Promise<unknown>,
  ): Promise<PlayedGame> {
    const browser = await chromium.launch({
      executablePath: process.env.CHROMIUM_PATH ?? '/usr/bin/chromium',
      args: CHROMIUM_ARGS,
    });
    // A context of its own, so that a test can open further pages beside it.
    const context = await browser.newContext({ viewport: PHONE, hasTouch: true });
    const page = await context.newPage();
    const game = new PlayedGame(server, browser, page);
    await prepare?.(page);
    // Not until all is loaded: what the line holds back never is.
    await page.goto(new URL(path, server.resolvedUrls?.local[0]).href, { waitUntil: 'commit' });
    return game;
  }

  async reload(): Promise<void> {
    await this.page.reload();
    await this.waitForStart();
  }

  async close(): Promise<void> {
    await this.browser.close();
    await this.server.close();
  }

  async read(): Promise<GameState> {
    return this.page.evaluate(() => ({
      run: window.burrowlark?.run ?? null,
      lastResult: window.burrowlark?.lastResult ?? null,
      takesTaps: window.burrowlark?.takesTaps ?? false,
    }));
  }

  /** Looks again and again until the game shows it; `what` names it in the error. */
  async waitFor<T>(what: string, look: (state: GameState) => T | Promise<T>): Promise<NonNullable<T>> {
    const end = Date.now() + PATIENCE_MS;
    while (Date.now() < end && this.errors.length === 0) {
      const found = await look(await this.read());
      if (found) return found;
      await this.page.waitForTimeout(POLL_MS);
    }
    const { run, lastResult } = await this.read();
    const state = JSON.stringify({ run: run && { ...run, crops: run.crops.length }, lastResult });
    throw new Error([`Waited in vain for ${what}.`, ...this.errors, state].join('\n'));
  }

  /** What the player sees now of this label or with these words. */
  async find(name: string): Promise<NodeReport | null> {
    return this.page.evaluate((wanted) => window.burrowlark?.find(wanted) ?? null, name);
  }

  /** Taps a button as soon as it can be tapped. */
  async tap(label: string): Promise<void> {
    const { x, y } = await this.waitForButton(label);
    await this.page.touchscreen.tap(x, y);
  }

  /** The second tap hits whatever the first one has brought there. */
  async doubleTap(label: string): Promise<void> {
    const { x, y } = await this.waitForButton(label);
    await this.page.touchscreen.tap(x, y);
    await this.page.touchscreen.tap(x, y);
  }

  private waitForButton(label: string): Promise<NodeReport> {
    return this.waitFor(`the button "${label}"`, async ({ takesTaps }) => {
      const button = await this.find(label);
      return takesTaps && button?.takesTaps ? button : null;
    });
  }

  /** Taps wherever the player reads this. */
  async tapWords(words: string): Promise<void> {
    const { x, y } = await this.waitFor(`the words "${words}"`, async ({ takesTaps }) =>
      takesTaps ? this.find(words) : null,
    );
    await this.page.touchscreen.tap(x, y);
  }

  /** Steers to wherever the goal is now, until there is none. */
  async walk(what: string, findGoal: (state: GameState, run: RunReport) => Place | null | undefined): Promise<void> {
    await this.waitFor(what, async (report) => {
      const { run } = report;
      if (!run) return false;
      const goal = findGoal(report, run);
      await this.steer(goal ? { x: goal.x - run.worker.x, y: goal.y - run.worker.y } : { x: 0, y: 0 });
      return !goal;
    });
  }

  private async waitForStart(): Promise<void> {
    await this.page.waitForFunction(() => window.burrowlark, null, { timeout: PATIENCE_MS });
  }

  private async steer({ x, y }: Readonly<Place>): Promise<void> {
    const wanted: Readonly<Record<string, boolean>> = {
      ArrowLeft: x < -STEERING_TOLERANCE,
      ArrowRight: x > STEERING_TOLERANCE,
      ArrowUp: y < -STEERING_TOLERANCE,
      ArrowDown: y > STEERING_TOLERANCE,
    };
    for (const [key, isWanted] of Object.entries(wanted)) {
      if (isWanted) await this.page.keyboard.down(key);
      else await this.page.keyboard.up(key);
    }
  }
}

export function findNearest<T extends Place>({ worker }: RunReport, things: readonly T[]): T | undefined {
  return things.toSorted((a, b) => distanceBetween(worker, a) - distanceBetween(worker, b))[0];
}
