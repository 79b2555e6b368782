import { clamp01 } from '../../core/Numbers.ts';
import { rateRunStars } from '../../levels/StarThresholds.ts';
import type { RunResult } from '../../systems/RunResult.ts';
import { countCollectedGnomes } from './LossRows.ts';

/** What the results show of a run. All numbers are whole and at least 0. */
export interface RunCompleteDialogData {
  title: string;
  starCount: number;
  completionTimeSeconds: number;
  /** Sum over all goals. A surplus of one goal does not count for another. */
  objectiveHeld: number;
  objectiveRequired: number;
  objectiveComplete: boolean;
  /** Energy that an escape without the goal has cost; 0 while energy is unlimited. */
  lostEnergy: number;
  backpackRewardValue: number;
  awakeningPercent: number;
  awakeningRewardValue: number;
  treasureHuntGnomeCount: number;
}

export function prepareRunCompleteDialogData(result: Readonly<RunResult>, lostEnergy = 0): RunCompleteDialogData {
  const { completionTimeSeconds, awakening, goalMet, goalProgress } = result;
  if (!Number.isFinite(completionTimeSeconds) || completionTimeSeconds < 0) {
    throw new Error('Run complete dialog requires a finite non-negative completion time.');
  }
  if (!Number.isFinite(awakening.progress)) {
    throw new Error('Run complete dialog requires finite awakening progress.');
  }
  return {
    ...rateResult(result),
    completionTimeSeconds: Math.floor(completionTimeSeconds),
    objectiveHeld: sumOf(goalProgress, ({ held, required }) => Math.min(held, required)),
    objectiveRequired: sumOf(goalProgress, ({ required }) => required),
    objectiveComplete: goalMet,
    lostEnergy,
    backpackRewardValue: wholeNumber(result.storedValue),
    awakeningPercent: Math.round(clamp01(awakening.progress) * 100),
    awakeningRewardValue: wholeNumber(result.awakeningRewardValue),
    treasureHuntGnomeCount: countCollectedGnomes(result),
  };
}

/** Only an escape with its goal met is rated by the time left. */
function rateResult(result: Readonly<RunResult>): Pick<RunCompleteDialogData, 'title' | 'starCount'> {
  const { escaped, goalMet, secondsRemaining, starThresholds } = result;
  if (!escaped) return { title: 'Run Ended', starCount: 1 };
  if (!goalMet) return { title: 'Level Incomplete', starCount: 0 };
  return { title: 'Run Complete!', starCount: rateRunStars(secondsRemaining, starThresholds) };
}

function sumOf<T>(rows: readonly T[], countOf: (row: T) => number): number {
  return rows.reduce((sum, row) => sum + Math.max(0, countOf(row)), 0);
}

function wholeNumber(value: number): number {
  return Math.max(0, Math.floor(value));
}
