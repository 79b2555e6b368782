import type { Browser } from 'playwright';
import { chromium } from 'playwright';
import { findChromium } from './setup.mjs';

/** How long to wait for something in a page: on a busy machine it loads slowly. */
export const PAGE_PATIENCE_MS = 120_000;

/** The browser of all tests, benchmarks and sheets. It draws WebGL in software, so none needs a graphics card. */
export const CHROMIUM = {
  executablePath: findChromium(),
  args: ['--use-angle=swiftshader', '--enable-unsafe-swiftshader', '--mute-audio'],
  /** On a busy machine, starting it can take a minute. */
  timeout: 300_000,
};

export function launchChromium(...moreArgs: readonly string[]): Promise<Browser> {
  return chromium.launch({ ...CHROMIUM, args: [...CHROMIUM.args, ...moreArgs] });
}
