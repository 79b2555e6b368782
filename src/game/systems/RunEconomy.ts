import { parseLevelNumber } from '../levels/LevelIds.ts';
import { getCurrentLevelSelection, isLevelUnlocked } from './LevelSelection.ts';
import type { SaveData } from './SaveData.ts';
import { winStreakAfterRun } from './WinStreak.ts';

export const PLAY_ON_COIN_PRICE = 900;

/** What the economy reads of a run that has ended for good. */
export interface FinishedRun {
  levelId: string;
  isTutorial: boolean;
  escaped: boolean;
  goalMet: boolean;
  /** Worth of the backpack at the end. */
  carriedValue: number;
  /** The part of it that is banked. */
  storedValue: number;
  /** Coins for the awakening reached; only an escape earns them. */
  awakeningRewardValue: number;
}

interface CatalogLevel {
  readonly id: string;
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

/** Only an escape with its goal met is free. */
export function shouldConsumeHeartOnRunEnd(run: Pick<FinishedRun, 'escaped' | 'goalMet'>): boolean {
  return !run.escaped || !run.goalMet;
}

/** Leaving early loses the gnomes too, as the player was told before confirming. */
export function shouldDiscardTimedEventCollectionsOnRunEnd(run: Pick<FinishedRun, 'escaped'>): boolean {
  return !run.escaped;
}

/** The next level that exists, never past the last one. An old level changes nothing, nor does one still to come. */
export function getCurrentLevelUnlockedAfterRun(
  save: SaveData,
  run: Pick<FinishedRun, 'escaped' | 'goalMet' | 'levelId'>,
  levels: readonly CatalogLevel[],
): number {
  const { currentLevelUnlocked } = save;
  const completed = findLevelNumber(run.levelId, levels);
  const isWon = run.escaped && run.goalMet && isLevelUnlocked(levels, run.levelId, currentLevelUnlocked);
  if (!isWon || completed === null) return currentLevelUnlocked;
  return Math.max(currentLevelUnlocked, getCurrentLevelSelection(levels, completed + 1).levelNumber);
}

/** False for old levels, and for the last one there is. */
export function isNextLevelUnlockedBy(levelId: string, save: SaveData, levels: readonly CatalogLevel[]): boolean {
  const success = { levelId, escaped: true, goalMet: true };
  return getCurrentLevelUnlockedAfterRun(save, success, levels) > save.currentLevelUnlocked;
}

/** The save after a run: coins, counters, streak and unlocked level. Energy and gnomes are settled before. */
export function applyRunToSave(save: SaveData, run: FinishedRun, levels: readonly CatalogLevel[]): SaveData {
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
    hasFailedCurrentLevel: !isNextUnlocked && (save.hasFailedCurrentLevel || isCurrentLevel),
    winStreak: winStreakAfterRun({
      current: save.winStreak,
      escaped: run.escaped,
      currentLevelUnlockedBefore: save.currentLevelUnlocked,
      currentLevelUnlockedAfter: currentLevelUnlocked,
    }),
    hasCompletedFTUE: save.hasCompletedFTUE || isTutorialEscape || isNextUnlocked,
    currentLevelUnlocked,
    hasBackpackPatch: save.hasBackpackPatch || isTutorialEscape,
  };
}

function findLevelNumber(levelId: string, levels: readonly CatalogLevel[]): number | null {
  return levels.some((level) => level.id === levelId) ? parseLevelNumber(levelId) : null;
}
