import { Text } from 'pixi.js';
import { afterAll, beforeAll, expect, it } from 'vitest';
import type { Point } from '../../../src/game/core/Geometry.ts';
import { rectCenter } from '../../../src/game/core/Geometry.ts';
import type { RunParts, RunScreen } from '../../../src/game/screens/RunScreen.ts';
import { NO_BOOSTER_CONTROLLER } from '../../../src/game/screens/run/RunOptions.ts';
import { preloadGameAssets } from '../../../src/game/startup/AssetPreload.ts';
import type { RunResult } from '../../../src/game/systems/RunResult.ts';
import { createPlainRun } from './PlainField.ts';

const results: RunResult[] = [];
let screen: RunScreen;
let run: RunParts;

beforeAll(() => preloadGameAssets());
afterAll(() => screen.destroy({ children: true }));

/** Returns what the banner tells the player. */
function read(): string {
  const words = run.banner.children.find((child) => child instanceof Text);
  return run.banner.visible && run.banner.parent && words ? words.text.replaceAll('\n', ' ') : '';
}

/** Keeps the worker at the place until the banner tells something else. */
function stay(place: () => Readonly<Point> | undefined): string {
  const before = read();
  for (let frame = 0; frame < 900 && read() === before; frame++) {
    run.worker.position.copyFrom(place() ?? run.worker);
    screen.update(1 / 60);
  }
  expect(read()).not.toBe(before);
  return read();
}

it('leads from the first carrot to the exit, although the player has not unlocked the scarecrow', () => {
  let scarecrows = 0;
  const boosterController = {
    ...NO_BOOSTER_CONTROLLER,
    getCount: () => scarecrows,
    grant: () => void scarecrows++,
    isLocked: () => true,
  };
  const ownCrop = { id: 'own', cropType: 'Corn', x: 600, y: 1200 } as const;
  const enemy = { id: 'foe', kind: 'cactus', x: 100, y: 100, awakeningTier: 0 } as const;
  const level = { isTutorial: true, cropPlacements: [ownCrop], enemies: [enemy] };
  screen = createPlainRun(level, { boosterController, onRunComplete: (result) => results.push(result) });
  run = screen.parts;
  const harvest = () => stay(() => run.crops.list[0]);
  const listCrops = () => run.crops.list.map(({ spawn }) => spawn.id.replace(/^ftue-/, ''));

  for (let frame = 0; frame < 180; frame++) screen.update(1 / 60);
  expect(listCrops()).toEqual(['firstCarrot-0']);
  harvest();
  expect(listCrops()).toEqual(['extraCarrots-0', 'extraCarrots-1']);
  harvest();
  expect(listCrops()).toEqual(['pumpkin-0']);
  harvest();
  expect(listCrops()).toEqual(['glass-0']);
  expect(run.awakening.getPoints()).toBe(25);
  harvest();
  run.boosts.useBoost('tool-scarecrow-seed');
  expect(listCrops()).toEqual(['bonus-0']);
  harvest();
  stay(() => rectCenter(run.level.gate));
  expect(stay(() => rectCenter(run.level.gate))).toMatch(/\$\d+\D+6\D/);
  for (let frame = 0; frame < 300; frame++) screen.update(1 / 60);
  expect(results).toMatchObject([{ escaped: true, rareCropFound: true, cropsHarvested: 6 }]);
  // The result screen would not cover all of the banner.
  expect(read()).toBe('');
});
