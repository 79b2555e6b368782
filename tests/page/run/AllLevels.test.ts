import { afterEach, beforeAll, expect, it, vi } from 'vitest';
import { MovementInput } from '../../../src/game/engine/input/MovementInput.ts';
import { getPicture } from '../../../src/game/engine/pictures/Pictures.ts';
import { AWAKENING_MAX_POINTS } from '../../../src/game/entities/mechanics/AwakeningMeter.ts';
import { getLevelCatalog } from '../../../src/game/levels/LevelCatalog.ts';
import type { LevelDefinition } from '../../../src/game/levels/LevelDefinition.ts';
import { isFreePosition } from '../../../src/game/levels/MovementBlockers.ts';
import { RunScreen } from '../../../src/game/screens/RunScreen.ts';
import { preloadGameAssets } from '../../../src/game/startup/AssetPreload.ts';
import { createDefaultSaveData } from '../../../src/game/systems/SaveData.ts';
import { getRunModifiers } from '../../../src/game/systems/Upgrades.ts';
import { findLevel } from '../../FindLevel.ts';

const FRAME_SECONDS = 1 / 20;
const FRAMES = 25;
/** Enemies may overlap an obstacle by this many pixels. */
const SLACK = 2;
const input = new MovementInput();

beforeAll(() => preloadGameAssets());
afterEach(() => vi.restoreAllMocks());

/** Returns the kinds of all enemies that stand in an obstacle at the end. */
function play(level: LevelDefinition): string[] {
  const modifiers = { ...getRunModifiers(createDefaultSaveData()), streakBonusCount: 3 };
  const introOptions = { cameraOffsetY: 90, durationSeconds: 1.02, keepEntranceAligned: true };
  const run = new RunScreen({ input, level, modifiers, introOptions, onRunComplete: () => {} });
  run.parts.driver.startPerformanceCollectionDriver();
  for (let frame = 0; frame < 2 * FRAMES; frame++) {
    if (frame === FRAMES) run.parts.awakening.add(AWAKENING_MAX_POINTS);
    run.update(FRAME_SECONDS);
  }
  const { hazards, movement } = run.parts;
  const trapped = hazards.list.filter(({ x, y, radius, isRooted }) => {
    return !isRooted && !isFreePosition(x, y, radius - SLACK, movement.blockers);
  });
  run.destroy({ children: true });
  return trapped.map(({ kind }) => kind);
}

it.each(getLevelCatalog())('$id plays without a complaint, asleep and fully awake', (level) => {
  const complaints = [vi.spyOn(console, 'warn'), vi.spyOn(console, 'error')];
  expect(play(level)).toEqual([]);
  expect(complaints.flatMap(({ mock }) => mock.calls)).toEqual([]);
});

it('cuts nothing anew out of the page of pictures when a level is played again', () => {
  const level = findLevel('level-8');
  // The second fence hangs from the first one.
  level.obstacles.push(
    { id: 'beam', kind: 'fence', x: 300, y: 300, width: 180, height: 20 },
    { id: 'hanging', kind: 'fence', x: 305, y: 320, width: 20, height: 160 },
  );
  const { source: page } = getPicture('ground/cover/clover');
  // Every picture that is cut out of a page adds a listener to it, which is never removed.
  const countPictures = () => page.listenerCount('resize');
  play(level);
  const before = countPictures();
  play(level);
  expect(countPictures()).toBe(before);
});
