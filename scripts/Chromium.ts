import type { Browser } from 'playwright';
import { chromium } from 'playwright';
import { findChromium } from './setup.mjs';

/** Timeout for anything awaited in a page; generous, because a busy machine loads pages slowly. */
export const PAGE_PATIENCE_MS = 120_000;

/** Launch options for the browser of all tests, benchmarks and sheets. WebGL runs in software, so no GPU is needed. */
export const CHROMIUM = {
  executablePath: findChromium(),
  args: ['--use-angle=swiftshader', '--enable-unsafe-swiftshader', '--mute-audio'],
  /** Starting Chromium can take a minute on a busy machine. */
  timeout: 300_000,
};

export function launchChromium(...moreArgs: readonly string[]): Promise<Browser> {
  return chromium.launch({ ...CHROMIUM, args: [...CHROMIUM.args, ...moreArgs] });
}
