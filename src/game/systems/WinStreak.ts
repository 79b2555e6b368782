import { clampOrMin } from '../core/Numbers.ts';
import { isWinStreakUnlocked } from './PreLevelFeatureUnlocks.ts';

export const MAX_WIN_STREAK = 3;

/** Nothing uses `playOn`, `quit` and `retry` yet. */
export type WinStreakOutcome = 'win' | 'playOn' | 'commitFail' | 'quit' | 'retry';

export interface WinStreakRun {
  /** The streak before the run. */
  current: number;
  escaped: boolean;
  currentLevelUnlockedBefore: number;
  currentLevelUnlockedAfter: number;
}

export function clampWinStreak(streak: number): number {
  return Math.floor(clampOrMin(streak, 0, MAX_WIN_STREAK));
}

/** Reads a stored streak; a number written as text counts too. */
export function parseWinStreak(stored: unknown): number {
  return clampWinStreak(typeof stored === 'string' ? Number(stored) : typeof stored === 'number' ? stored : 0);
}

/** A save from before there were streaks begins with the one win that unlocked them. */
export function loadWinStreak(stored: unknown, unlockedLevel: number): number {
  if (!isWinStreakUnlocked(unlockedLevel)) return 0;
  return stored === undefined ? 1 : parseWinStreak(stored);
}

export function stepWinStreak(current: number, outcome: WinStreakOutcome): number {
  if (outcome === 'win') return clampWinStreak(clampWinStreak(current) + 1);
  return outcome === 'playOn' ? clampWinStreak(current) : 0;
}

/** Once unlocked, every escape counts as a win, whether or not it met the goal. The run that unlocks it is one too. */
export function winStreakAfterRun(run: WinStreakRun): number {
  if (isWinStreakUnlocked(run.currentLevelUnlockedBefore)) {
    return stepWinStreak(run.current, run.escaped ? 'win' : 'commitFail');
  }
  return isWinStreakUnlocked(run.currentLevelUnlockedAfter) ? 1 : 0;
}
