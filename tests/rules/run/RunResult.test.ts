/*
 * Checks how the end of a run turns into a result: what is kept, what is rewarded, which level it
 * was, and which input is refused. Each case changes a few fields of one valid input and reads the
 * result.
 */
import { describe, expect, it } from 'vitest';
import { DEFAULT_STAR_THRESHOLDS } from '../../../src/game/levels/StarThresholds.ts';
import type { RunResultInput } from '../../../src/game/screens/run/rules/RunOutcome.ts';
import { createRunResult } from '../../../src/game/screens/run/rules/RunOutcome.ts';
import type { RunEndReason } from '../../../src/game/systems/RunResult.ts';

const INPUT: RunResultInput = {
  level: {
    id: 'level-4',
    name: 'Field',
    isTutorial: false,
    durationSeconds: 100,
    starThresholds: DEFAULT_STAR_THRESHOLDS,
    groundColor: 0,
    gate: { x: 0, y: 0, width: 1, height: 1 },
    obstacles: [],
    cropPlacements: [],
    goal: [],
  },
  reason: 'extracted',
  carriedValue: 39,
  cropsHarvested: 4,
  runElapsedSeconds: 71.9,
  secondsRemaining: 28.1,
  rareCropFound: false,
  goalMet: true,
  goalProgress: [],
  awakening: { points: 99, progress: 0.99, message: '' },
  timedEventCollections: [],
};
/**
 * The spread is shallow, so a case that changes a nested object has to pass it whole, as those for
 * the level and the points do.
 */
const endWith = (input: Partial<RunResultInput>) => createRunResult({ ...INPUT, ...input });

describe('the result of a run', () => {
  // Of 39 coins, 9 are left after the timer or the guardian and none after quitting. Only an
  // escape earns the reward for the awakening.
  it.each<{ reason: RunEndReason; escaped: boolean; stored: number; reward: number }>([
    { reason: 'extracted', escaped: true, stored: 39, reward: 19 },
    { reason: 'timer', escaped: false, stored: 9, reward: 0 },
    { reason: 'guardian', escaped: false, stored: 9, reward: 0 },
    { reason: 'quit', escaped: false, stored: 0, reward: 0 },
  ])('keeps $stored of 39 coins when it ended by "$reason"', ({ reason, escaped, stored, reward }) => {
    // 71.9 seconds count as 71: the time is cut, not rounded.
    const expected = { escaped, storedValue: stored, awakeningRewardValue: reward, completionTimeSeconds: 71 };
    expect(endWith({ reason })).toMatchObject(expected);
  });

  it('knows the level by its number, and has a gift for those who escape a tutorial', () => {
    // This id holds no number, so the level falls back to 2, or to 1 for a tutorial.
    const named = { ...INPUT.level, id: 'pond' };
    const tutorial = { ...named, isTutorial: true };
    expect(endWith({})).toMatchObject({ level: 4, freeUpgradeName: undefined });
    expect(endWith({ level: named })).toMatchObject({ level: 2, freeUpgradeName: undefined });
    expect(endWith({ level: tutorial })).toMatchObject({ level: 1, freeUpgradeName: 'Backpack Patch: +2 slots' });
    expect(endWith({ level: tutorial, reason: 'timer' }).freeUpgradeName).toBeUndefined();
  });

  it('refuses impossible times and points', () => {
    expect(() => endWith({ runElapsedSeconds: -1 })).toThrow('finite non-negative elapsed time');
    expect(() => endWith({ secondsRemaining: Number.NaN })).toThrow('finite non-negative remaining time');
    // 101 is the first whole number past the range.
    expect(() => endWith({ awakening: { ...INPUT.awakening, points: 101 } })).toThrow('points from 0 to 100');
  });
});
