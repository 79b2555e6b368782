import { Application } from 'pixi.js';
import { expect, it, vi } from 'vitest';
import { startSectionTimer } from '../../../src/game/core/ProfilerHooks.ts';
import { Game } from '../../../src/game/Game.ts';
import { LevelLibrary } from '../../../src/game/levels/LevelLibrary.ts';
import { preloadGameAssets } from '../../../src/game/startup/AssetPreload.ts';

const isProfiled = (): boolean => startSectionTimer() > 0;
const countPanels = (): number => document.querySelectorAll('.tuner').length;

it('leaves nothing of the game on the page when it ends', async () => {
  vi.spyOn(console, 'info').mockImplementation(() => {});
  history.replaceState(null, '', '?perf=on&hud_tune=1&heart_tune=1');
  const application = new Application();
  await application.init({ width: 390, height: 844, preference: 'webgl' });
  await preloadGameAssets();
  const game = new Game(application, { levels: new LevelLibrary(), firstLevelId: null, saveRepair: Promise.resolve() });
  await vi.waitFor(() => expect([isProfiled(), countPanels()]).toEqual([true, 2]), 30_000);

  game.destroy();
  expect([isProfiled(), countPanels(), window.burrowlark]).toEqual([false, 0, undefined]);
  expect([application.ticker.count, application.stage.children.length]).toEqual([0, 0]);
});
