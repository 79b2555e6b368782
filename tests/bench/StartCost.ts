import type { Browser } from 'playwright';
import { build } from 'vite';
import { createDefaultSaveData } from '../../src/game/systems/SaveData.ts';
import { SAVE_STORAGE_KEY } from '../../src/game/systems/SaveStore.ts';
import { launchBenchBrowser } from './BenchBrowser.ts';
import type { SentFile } from './BuiltGameServer.ts';
import { BuiltGameServer } from './BuiltGameServer.ts';

/**
 * The emulated connection is slower than a real one by this factor, and the measured times are divided by it. Otherwise
 * the software renderer of this machine, and not the connection, would decide the result.
 */
const SLOW_MOTION = 4;
/** Speed of a phone's mobile connection. */
const BYTES_PER_SECOND = 9e6 / 8 / SLOW_MOTION;
const LINE = {
  offline: false,
  latency: 85 * SLOW_MOTION,
  downloadThroughput: BYTES_PER_SECOND,
  uploadThroughput: BYTES_PER_SECOND,
};
const SCREEN = { viewport: { width: 390, height: 844 }, deviceScaleFactor: 0.25 };
const PATIENCE_MS = 120_000;
const MEGABYTE = 1e6;

const FILE_KINDS: readonly (readonly [name: string, paths: RegExp])[] = [
  ['pictures', /\.(png|webp|skel|atlas)$|^\/(generated-ui|assets\/generated)\//],
  ['scripts', /\.js$/],
  ['sounds', /\.wav$/],
  ['others', /./],
];

/** Seconds since the page was opened. */
interface Start {
  picture: number;
  /** When the worker comes out of his burrow. */
  game: number;
  playing: number;
}

interface FrameTimes {
  count: number;
  longestMs: number;
}

/**
 * Opens the production build as a new player does, and prints how soon they can play and what is loaded until then. Also
 * prints how long the game stands still when a run starts from the home screen.
 */
export async function reportStartCosts(): Promise<void> {
  const outDir = '.cache/bench-build';
  await build({ logLevel: 'error', build: { outDir, emptyOutDir: true } });
  const server = new BuiltGameServer(outDir);
  const browser = await launchBenchBrowser();
  try {
    const url = `${await server.listen()}/?playReport`;
    const machine = await visit(browser, url, null);
    const frames = await startRun(browser, url);
    server.sentFiles = [];
    const start = await visit(browser, url, LINE);
    report(start, machine, server.sentFiles, frames);
  } finally {
    await browser.close();
    server.close();
  }
}

async function visit(browser: Browser, url: string, line: typeof LINE | null): Promise<Start> {
  const context = await browser.newContext(SCREEN);
  try {
    const page = await context.newPage();
    const devtools = await context.newCDPSession(page);
    if (line) await devtools.send('Network.emulateNetworkConditions', line);
    await page.goto(url, { timeout: PATIENCE_MS });
    const waitFor = async (isThere: () => boolean): Promise<number> => {
      await page.waitForFunction(isThere, null, { polling: 20, timeout: PATIENCE_MS });
      return page.evaluate(() => performance.now() / 1000);
    };
    const game = await waitFor(() => Boolean(window.burrowlark?.run));
    const playing = await waitFor(() => window.burrowlark?.run?.phase === 'playing');
    return { picture: (await page.evaluate(readFirstPictureMs)) / 1000, game, playing };
  } finally {
    await context.close();
  }
}

/** Taps the start button of a player who has finished the first level. */
async function startRun(browser: Browser, url: string): Promise<FrameTimes> {
  const context = await browser.newContext(SCREEN);
  try {
    const save = { ...createDefaultSaveData(), hasCompletedFTUE: true, currentLevelUnlocked: 2 };
    await context.addInitScript(([key, text]) => localStorage.setItem(key, text), [
      SAVE_STORAGE_KEY,
      JSON.stringify(save),
    ] as const);
    const page = await context.newPage();
    await page.goto(url, { timeout: PATIENCE_MS });
    const isReady = () => window.burrowlark?.find('main-menu-start-button')?.takesTaps;
    await page.waitForFunction(isReady, null, { polling: 20, timeout: PATIENCE_MS });
    const { x = 0, y = 0 } = (await page.evaluate(() => window.burrowlark?.find('main-menu-start-button'))) ?? {};
    const watching = page.evaluate(watchFramesUntilPlaying);
    await page.mouse.click(x, y);
    return await watching;
  } finally {
    await context.close();
  }
}

async function watchFramesUntilPlaying(): Promise<FrameTimes> {
  const times = { count: 0, longestMs: 0 };
  let last = performance.now();
  while (window.burrowlark?.run?.phase !== 'playing') {
    const now = await new Promise<number>(requestAnimationFrame);
    times.longestMs = Math.max(times.longestMs, now - last);
    times.count++;
    last = now;
  }
  return times;
}

/** Returns when the page showed its first image. Backdrops and the content of a canvas do not count. */
function readFirstPictureMs(): Promise<number> {
  return new Promise((resolve) => {
    const observer = new PerformanceObserver((list) => resolve(list.getEntries()[0]?.startTime ?? 0));
    observer.observe({ type: 'largest-contentful-paint', buffered: true });
  });
}

/** `machine` is the same start on a fast connection; `files` were sent before the player could play. */
function report(start: Start, machine: Start, files: readonly SentFile[], { longestMs, count }: FrameTimes): void {
  const kindOf = ({ path }: SentFile) => FILE_KINDS.find(([, paths]) => paths.test(path))?.[0];
  const byKind = (describe: (files: readonly SentFile[]) => string | number): string =>
    FILE_KINDS.map(([kind]) => `${describe(files.filter((file) => kindOf(file) === kind))} ${kind}`).join(', ');
  const shareOf = (seconds: number): string => `the machine's share is ${(seconds / SLOW_MOTION).toFixed(2)}`;
  const playing = start.game / SLOW_MOTION + (start.playing - start.game);
  const rows: readonly (readonly [name: string, value: number, most: number, details: string])[] = [
    ['seconds until the first picture', start.picture / SLOW_MOTION, 1, shareOf(machine.picture)],
    ['seconds until a new player stands on the field', playing, 5, shareOf(machine.game)],
    ['files until then', files.length, 60, byKind(({ length }) => length)],
    ['megabytes until then', sumMegabytes(files), 4, byKind((some) => sumMegabytes(some).toFixed(2))],
    ['ms for the longest frame between a tap on "Start" and the field', longestMs, 200, `one of ${count}`],
  ];
  for (const [name, value, most, details] of rows) {
    const verdict = value < most ? 'ok  ' : 'SLOW';
    console.log(`${verdict} start: ${Number(value.toFixed(2))} of ${most} ${name} (${details})`);
  }
}

function sumMegabytes(files: readonly SentFile[]): number {
  return files.reduce((sum, { bytes }) => sum + bytes, 0) / MEGABYTE;
}
