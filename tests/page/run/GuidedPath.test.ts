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

  expect(read()).toBe('Tap the glowing carrot.');
  for (let frame = 0; frame < 180; frame++) screen.update(1 / 60);
  expect(run.crops.list.map(({ spawn }) => spawn.id)).toEqual(['ftue-firstCarrot-0']);
  expect(harvest()).toBe('Crops go into your backpack. Harvest two more carrots.');
  expect(harvest()).toBe('Big crops are worth more, but take more space.');
  expect(harvest()).toBe('The field is waking up... Rare crop spotted!');
  expect(run.awakening.getPoints()).toBe(25);
  expect(harvest()).toBe('Rare crop secured! Tap Scarecrow to practice the booster.');
  run.boosts.useBoost('tool-scarecrow-seed');
  expect(read()).toBe('Good! The pest is distracted. Extract now, or grab one more?');
  expect(harvest()).toBe('Greedy bonus! Return to the gate.');
  expect(stay(() => rectCenter(run.level.gate))).toBe('Extract to keep your loot.');
  expect(stay(() => rectCenter(run.level.gate))).toMatch(/^Escaped! Extracted \$\d+ {2}Crops 6 Rare crop found/);
  for (let frame = 0; frame < 300; frame++) screen.update(1 / 60);
  expect(results).toMatchObject([{ escaped: true, rareCropFound: true, cropsHarvested: 6 }]);
  // The result screen would not cover all of the banner.
  expect(read()).toBe('');
});
