/*
 * Turns the facts gathered during a run into its final result. It checks both times first, then
 * copies the input and adds what follows from the end reason and the level, such as the value kept
 * and the rewards. Only an extracted run counts as an escape.
 */
import { awakeningExtractionReward } from '../../../entities/mechanics/AwakeningMeter.ts';
import type { LevelDefinition } from '../../../levels/LevelDefinition.ts';
import { parseLevelNumber } from '../../../levels/LevelIds.ts';
import { copyStarThresholds } from '../../../levels/StarThresholds.ts';
import type { RunEndReason, RunResult } from '../../../systems/RunResult.ts';

export interface RunResultInput
  extends Pick<
    RunResult,
    | 'reason'
    | 'carriedValue'
    | 'cropsHarvested'
    | 'secondsRemaining'
    | 'rareCropFound'
    | 'tutorialContinueLevelId'
    | 'goalMet'
    | 'goalProgress'
    | 'awakening'
    | 'timedEventCollections'
  > {
  /**
   * Only its id, number, star thresholds and tutorial flag shape the result.
   */
  level: Readonly<LevelDefinition>;
  runElapsedSeconds: number;
}

/** Share of the harvest's value that the player keeps. */
const STORED_SHARE: Readonly<Record<RunEndReason, number>> = {
  extracted: 1,
  timer: 0.25,
  health: 0.25,
  guardian: 0.25,
  quit: 0,
};
const TUTORIAL_UPGRADE_NAME = 'Backpack Patch: +2 slots';

/**
 * `level` and `runElapsedSeconds` are taken out of the input so that the spread below does not
 * copy them into the result as they are.
 */
export function createRunResult({ level, runElapsedSeconds, ...input }: Readonly<RunResultInput>): RunResult {
  requireTime(runElapsedSeconds, 'elapsed');
  requireTime(input.secondsRemaining, 'remaining');
  const escaped = input.reason === 'extracted';
  // Shares are rounded down: 10 carried when the timer runs out gives 2.5, stored as 2. If the id
  // yields no level number, a tutorial counts as 1 and other levels as 2.
  return {
    ...input,
    escaped,
    storedValue: Math.floor(input.carriedValue * STORED_SHARE[input.reason]),
    completionTimeSeconds: Math.floor(runElapsedSeconds),
    starThresholds: copyStarThresholds(level.starThresholds),
    level: parseLevelNumber(level.id) ?? (level.isTutorial ? 1 : 2),
    levelId: level.id,
    freeUpgradeName: escaped && level.isTutorial ? TUTORIAL_UPGRADE_NAME : undefined,
    awakeningRewardValue: escaped ? awakeningExtractionReward(input.awakening) : 0,
  };
}

function requireTime(seconds: number, name: string): void {
  if (Number.isFinite(seconds) && seconds >= 0) return;
  throw new Error(`Run result requires finite non-negative ${name} time.`);
}
