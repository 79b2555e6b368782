import { parseLevelNumber } from '../levels/LevelIds.ts';
import type { LevelEntry } from './LevelSelection.ts';
import { getCurrentLevelSelection, isLevelUnlocked } from './LevelSelection.ts';
import type { RunResult } from './RunResult.ts';
import type { SaveData } from './SaveData.ts';
import { winStreakAfterRun } from './WinStreak.ts';

export const PLAY_ON_COIN_PRICE = 900;

/** The part of a run's result that the economy needs. */
export interface FinishedRun
  extends Pick<RunResult, 'levelId' | 'escaped' | 'goalMet' | 'carriedValue' | 'storedValue' | 'awakeningRewardValue'> {
  isTutorial: boolean;
}

export function computeRunCoinReward({ escaped, storedValue, awakeningRewardValue }: FinishedRun): number {
  if (!Number.isFinite(storedValue) || storedValue < 0) {
    throw new Error('Run coin reward requires a finite non-negative stored value.');
  }
  if (!Number.isFinite(awakeningRewardValue) || awakeningRewardValue < 0) {
    throw new Error('Run coin reward requires a finite non-negative awakening reward.');
  }
  if (awakeningRewardValue > 0 && !escaped) {
    throw new Error('Awakening coins can only be granted for extracted runs.');
  }
  return storedValue + awakeningRewardValue;
}

/** Escaping is not enough: the goal has to be met too. */
export function isRunWon({ escaped, goalMet }: Pick<FinishedRun, 'escaped' | 'goalMet'>): boolean {
  return escaped && goalMet;
}

export function shouldConsumeHeartOnRunEnd(run: Pick<FinishedRun, 'escaped' | 'goalMet'>): boolean {
  return !isRunWon(run);
}

/** Leaving a run early also loses its gnomes; the dialog that confirms it says so. */
export function shouldDiscardTimedEventCollectionsOnRunEnd(run: Pick<FinishedRun, 'escaped'>): boolean {
  return !run.escaped;
}

/** Returns the next existing level after a win. Replaying an old level or winning a locked one changes nothing. */
export function getCurrentLevelUnlockedAfterRun(
  save: SaveData,
  run: Pick<FinishedRun, 'escaped' | 'goalMet' | 'levelId'>,
  levels: readonly LevelEntry[],
): number {
  const { currentLevelUnlocked } = save;
  const completed = findLevelNumber(run.levelId, levels);
  const isCounted = isRunWon(run) && isLevelUnlocked(levels, run.levelId, currentLevelUnlocked);
  if (!isCounted || completed === null) return currentLevelUnlocked;
  return Math.max(currentLevelUnlocked, getCurrentLevelSelection(levels, completed + 1).levelNumber);
}

/** Returns false for levels that were won before, and for the last level. */
export function isNextLevelUnlockedBy(levelId: string, save: SaveData, levels: readonly LevelEntry[]): boolean {
  const success = { levelId, escaped: true, goalMet: true };
  return getCurrentLevelUnlockedAfterRun(save, success, levels) > save.currentLevelUnlocked;
}

/** Updates coins, counters, win streak and unlocked level. Energy and gnomes are settled separately. */
export function applyRunToSave(save: SaveData, run: FinishedRun, levels: readonly LevelEntry[]): SaveData {
  const isTutorialEscape = run.escaped && run.isTutorial;
  const currentLevelUnlocked = getCurrentLevelUnlockedAfterRun(save, run, levels);
  const isNextUnlocked = currentLevelUnlocked > save.currentLevelUnlocked;
  const isCurrentLevel = findLevelNumber(run.levelId, levels) === save.currentLevelUnlocked;
  return {
    ...save,
    totalCurrency: save.totalCurrency + computeRunCoinReward(run),
    bestExtractedValue: run.escaped ? Math.max(save.bestExtractedValue, run.carriedValue) : save.bestExtractedValue,
    totalSuccessfulExtractions: save.totalSuccessfulExtractions + (run.escaped ? 1 : 0),
    totalFailedRuns: save.totalFailedRuns + (run.escaped ? 0 : 1),
    firstTryWins: save.firstTryWins + (isNextUnlocked && !save.hasFailedCurrentLevel ? 1 : 0),
    hasFailedCurrentLevel: !isNextUnlocked && (save.hasFailedCurrentLevel || (isCurrentLevel && !isRunWon(run))),
    winStreak: winStreakAfterRun({
      current: save.winStreak,
      escaped: run.escaped,
      goalMet: run.goalMet,
      currentLevelUnlockedBefore: save.currentLevelUnlocked,
      currentLevelUnlockedAfter: currentLevelUnlocked,
    }),
    hasCompletedFTUE: save.hasCompletedFTUE || isTutorialEscape || isNextUnlocked,
    currentLevelUnlocked,
    hasBackpackPatch: save.hasBackpackPatch || isTutorialEscape,
  };
}

function findLevelNumber(levelId: string, levels: readonly LevelEntry[]): number | null {
  return levels.some((level) => level.id === levelId) ? parseLevelNumber(levelId) : null;
}
