import { afterEach, beforeAll, expect, it, vi } from 'vitest';
import { AWAKENING_MAX_POINTS } from '../../../src/game/core/GameConstants.ts';
import { MovementInput } from '../../../src/game/engine/MovementInput.ts';
import { getLevelCatalog } from '../../../src/game/levels/LevelCatalog.ts';
import { RunScreen } from '../../../src/game/screens/RunScreen.ts';
import { preloadGameAssets } from '../../../src/game/startup/AssetPreload.ts';
import { createDefaultSaveData } from '../../../src/game/systems/SaveData.ts';
import { getRunModifiers } from '../../../src/game/systems/Upgrades.ts';

const FRAME_SECONDS = 1 / 20;
const FRAMES = 25;
const input = new MovementInput();

beforeAll(() => preloadGameAssets());
afterEach(() => vi.restoreAllMocks());

it.each(getLevelCatalog())('$id plays without a complaint, asleep and fully awake', (level) => {
  const complaints = [vi.spyOn(console, 'warn'), vi.spyOn(console, 'error')];
  const modifiers = { ...getRunModifiers(createDefaultSaveData()), streakBonusCount: 3 };
  const introOptions = { cameraOffsetY: 90, durationSeconds: 1.02, keepEntranceAligned: true };
  const run = new RunScreen({ input, level, modifiers, introOptions, onRunComplete: () => {} });
  run.parts.driver.start();
  for (let frame = 0; frame < 2 * FRAMES; frame++) {
    if (frame === FRAMES) run.parts.awakening.add(AWAKENING_MAX_POINTS);
    run.update(FRAME_SECONDS);
  }
  run.destroy({ children: true });
  expect(complaints.flatMap(({ mock }) => mock.calls)).toEqual([]);
});
