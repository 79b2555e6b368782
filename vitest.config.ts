import { playwright } from '@vitest/browser-playwright';
import { defineConfig } from 'vitest/config';
import { CHROMIUM } from './scripts/Chromium.ts';

const SECOND = 1000;

/** Time limits that only end tests that hang; a busy machine may take many times longer than usual. */
const endAfter = (seconds: number) => ({
  testTimeout: seconds * SECOND,
  hookTimeout: seconds * SECOND,
  expect: { poll: { timeout: 60 * SECOND } },
});

export default defineConfig({
  test: {
    browser: { connectTimeout: 300 * SECOND },
    projects: [
      { test: { name: 'rules', include: ['tests/rules/**/*.test.ts'], environment: 'node', ...endAfter(120) } },
      {
        optimizeDeps: { include: ['pixi.js', '@esotericsoftware/spine-pixi-v8', '@capacitor/core'] },
        test: {
          name: 'page',
          include: ['tests/page/**/*.test.ts'],
          ...endAfter(180),
          browser: {
            enabled: true,
            headless: true,
            screenshotFailures: false,
            viewport: { width: 390, height: 844 },
            provider: playwright({
              launchOptions: { ...CHROMIUM, args: [...CHROMIUM.args, '--autoplay-policy=no-user-gesture-required'] },
            }),
            instances: [{ browser: 'chromium' }],
          },
        },
      },
      {
        test: {
          name: 'play',
          include: ['tests/play/**/*.test.ts'],
          environment: 'node',
          globalSetup: 'tests/play/BuildGame.ts',
          ...endAfter(600),
          // Runs after the other projects, and a few files at a time, because each file starts its own browser.
          sequence: { groupOrder: 1 },
          maxWorkers: 3,
        },
      },
    ],
  },
});
