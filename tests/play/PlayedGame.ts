import type { Browser, Page } from 'playwright';
import type { PreviewServer, ViteDevServer } from 'vite';
import { createServer, preview } from 'vite';
import { launchChromium, PAGE_PATIENCE_MS } from '../../scripts/Chromium.ts';
import { distanceBetween } from '../../src/game/core/Geometry.ts';
import type { NodeReport, PlayReport, RunReport } from '../../src/game/devtools/PlayReport.ts';
import { IN_GAME_BOOSTERS } from '../../src/game/systems/Boosters.ts';
import type { SaveData } from '../../src/game/systems/SaveData.ts';
import { createDefaultSaveData } from '../../src/game/systems/SaveData.ts';
import { SAVE_STORAGE_KEY } from '../../src/game/systems/SaveStore.ts';
import { controlFrames, FRAMES_PER_SECOND } from './PlayedFrames.ts';

interface Place {
  x: number;
  y: number;
}

type GameState = Pick<PlayReport, 'run' | 'lastResult' | 'takesTaps'>;

/** Device pixels per CSS pixel. Low, because software draws them; a script that takes screenshots sets this to 2. */
const SHARPNESS = Number(process.env.PLAY_SHARPNESS ?? 0.25);
const PHONE = { viewport: { width: 390, height: 844 }, deviceScaleFactor: SHARPNESS, hasTouch: true };
const CLAIMED_BOOSTERS = Object.fromEntries(
  Object.values(IN_GAME_BOOSTERS).map(({ claimedFlag }) => [claimedFlag, true]),
);
/** Longest time that a test waits for a state, in the game's own time. No run takes longer. */
const PATIENCE_SECONDS = 120;
const DOUBLE_TAP_SECONDS = 0.15;
/** A direction key is pressed only if the goal is farther away than this in that direction. */
const STEERING_TOLERANCE = 6;

/**
 * The real game in a real browser, on a phone's screen. Tests play it with keys and taps and read its play report; they
 * never reach into it. The game stands still while a method of this class looks and acts, and waiting is measured in
 * the game's own time, so a busy machine makes a test slower but does not change its result.
 */
export class PlayedGame {
  /** All errors that the page has reported. */
  readonly errors: string[] = [];
  private isHeld = false;

  private constructor(
    private readonly server: ViteDevServer | PreviewServer,
    private readonly browser: Browser,
    readonly page: Page,
  ) {
    page.on('pageerror', (error) => this.errors.push(error.stack ?? error.message));
    // When the game logs an error, it goes on, but the player has missed something. Failed requests, which the browser
    // logs, are no fault of the game.
    page.on('console', (message) => {
      const isOfLine = message.text().startsWith('Failed to load resource');
      if (message.type() === 'error' && !isOfLine) this.errors.push(message.text());
    });
  }

  /** Opens the game at a path such as "/?editorPlayLevelId=level-1". `prepare` runs in the page before the game. */
  static async open(path = '/', prepare?: () => void): Promise<PlayedGame> {
    return PlayedGame.openPrepared(path, async (page) => {
      if (prepare) await page.addInitScript(prepare);
    });
  }

  /**
   * Opens the home screen of a player who has unlocked this level and claimed the boosters given there. Tutorials that
   * are not completed in the save still appear; `finishTutorials` shows which fields skip them.
   */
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

  /** Opens the production build. Does not wait for its start, because some tests prevent it. */
  static async openBuilt(path: string, prepare?: (page: Page) => Promise<void>): Promise<PlayedGame> {
    const build = { outDir: process.env.PLAYED_BUILD };
    const server = await preview({ build, preview: { port: 0, host: '127.0.0.1' }, logLevel: 'error' });
    return PlayedGame.visit(server, path, prepare);
  }

  private static async visit(
    server: ViteDevServer | PreviewServer,
    path: string,
    prepare?: (page: Page) => Promise<unknown>,
  ): Promise<PlayedGame> {
    const browser = await launchChromium();
    // The page has its own browser context, in which a test can open further pages.
    const context = await browser.newContext(PHONE);
    context.setDefaultTimeout(PAGE_PATIENCE_MS);
    const page = await context.newPage();
    const game = new PlayedGame(server, browser, page);
    // Outside of the tests, the TypeScript runner inserts calls of `__name` into functions that are sent to the page.
    await page.addInitScript('globalThis.__name = (namedFunction) => namedFunction');
    await page.addInitScript(controlFrames, FRAMES_PER_SECOND);
    await prepare?.(page);
    // Does not wait until the page has loaded, because requests that a test holds back never finish.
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

  /** Returns what the player sees with this label or text. */
  async find(name: string): Promise<NodeReport | null> {
    return this.page.evaluate((wanted) => window.burrowlark?.find(wanted) ?? null, name);
  }

  /** Calls `look` once per frame until it finds something. `what` describes that in the error message. */
  waitFor<T>(what: string, look: (state: GameState) => T | Promise<T>): Promise<NonNullable<T>> {
    return this.hold(async () => {
      for (let frame = 0; frame < PATIENCE_SECONDS * FRAMES_PER_SECOND && this.errors.length === 0; frame++) {
        const found = await look(await this.read());
        if (found) return found;
        await this.showFrames(1);
      }
      throw new Error([`Waited in vain for ${what}.`, ...this.errors, await this.describe()].join('\n'));
    });
  }

  /** Lets the game run for this many seconds of its own time. */
  pass(seconds: number): Promise<void> {
    return this.hold(() => this.showFrames(Math.ceil(seconds * FRAMES_PER_SECOND)));
  }

  /** Waits until a tap would reach the button. */
  waitForButton(label: string): Promise<NodeReport> {
    return this.waitFor(`a tap on "${label}"`, async () => {
      const button = await this.find(label);
      return button?.takesTaps ? button : null;
    });
  }

  /** Taps a button, which is found by its label or text, as soon as a tap reaches it. */
  tap(label: string): Promise<void> {
    return this.hold(async () => this.touch(await this.waitForButton(label)));
  }

  /** The second tap hits whatever the first one has opened at that place. */
  doubleTap(label: string): Promise<void> {
    return this.hold(async () => {
      const button = await this.waitForButton(label);
      await this.touch(button);
      await this.pass(DOUBLE_TAP_SECONDS);
      await this.touch(button);
    });
  }

  tapWords(words: string): Promise<void> {
    return this.tap(words);
  }

  /** Steers towards the current goal until `findGoal` returns none. */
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
    await this.page.waitForFunction(() => window.burrowlark);
  }

  private touch({ x, y }: Place): Promise<void> {
    return this.page.touchscreen.tap(x, y);
  }

  private async steer({ x, y }: Readonly<Place>): Promise<void> {
    const wanted: Readonly<Record<string, boolean>> = {
      ArrowLeft: x < -STEERING_TOLERANCE,
      ArrowRight: x > STEERING_TOLERANCE,
      ArrowUp: y < -STEERING_TOLERANCE,
      ArrowDown: y > STEERING_TOLERANCE,
    };
    const { keyboard } = this.page;
    await Promise.all(
      Object.entries(wanted).map(([key, isWanted]) => (isWanted ? keyboard.down(key) : keyboard.up(key))),
    );
  }

  /** Stops the game while `act` runs. Only `showFrames` advances it. */
  private async hold<T>(act: () => Promise<T>): Promise<T> {
    if (this.isHeld) return act();
    this.isHeld = true;
    await this.page.evaluate(() => window.playedFrames.hold());
    try {
      return await act();
    } finally {
      this.isHeld = false;
      await this.page.evaluate(() => window.playedFrames.release());
    }
  }

  private async showFrames(count: number): Promise<void> {
    await this.page.evaluate((frames) => window.playedFrames.show(frames), count);
  }

  private async describe(): Promise<string> {
    const { run, ...rest } = await this.read();
    const words = await this.page.evaluate(() => window.burrowlark?.words ?? []);
    const state = { ...rest, run: run && { ...run, crops: run.crops.length } };
    return `The player reads: ${words.join(' | ')}\n${JSON.stringify(state, null, 1)}`;
  }
}

export function findNearest<T extends Place>({ worker }: RunReport, things: readonly T[]): T | undefined {
  return things.toSorted((a, b) => distanceBetween(worker, a) - distanceBetween(worker, b))[0];
}
