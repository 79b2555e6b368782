import { clampOrMin } from '../core/Numbers.ts';
import { isWinStreakUnlocked } from './PreLevelFeatureUnlocks.ts';

export const MAX_WIN_STREAK = 3;

export type WinStreakOutcome = 'win' | 'playOn' | 'commitFail' | 'quit' | 'retry';

export interface WinStreakRun {
  /** The streak before the run. */
  current: number;
  escaped: boolean;
  goalMet: boolean;
  currentLevelUnlockedBefore: number;
  currentLevelUnlockedAfter: number;
}

export function clampWinStreak(streak: number): number {
  return Math.floor(clampOrMin(streak, 0, MAX_WIN_STREAK));
}

/** Also accepts a number stored as text. */
export function parseWinStreak(stored: unknown): number {
  return clampWinStreak(typeof stored === 'string' ? Number(stored) : typeof stored === 'number' ? stored : 0);
}

/** Saves from before the win streak existed start with the one win that unlocked it. */
export function loadWinStreak(stored: unknown, unlockedLevel: number): number {
  if (!isWinStreakUnlocked(unlockedLevel)) return 0;
  return stored === undefined ? 1 : parseWinStreak(stored);
}

export function stepWinStreak(current: number, outcome: WinStreakOutcome): number {
  if (outcome === 'win') return clampWinStreak(clampWinStreak(current) + 1);
  return outcome === 'playOn' ? clampWinStreak(current) : 0;
}

/** Once the streak is unlocked, every escape is a win, even without the goal. The run that unlocks it counts too. */
export function winStreakAfterRun(run: WinStreakRun): number {
  if (isWinStreakUnlocked(run.currentLevelUnlockedBefore)) {
    return stepWinStreak(run.current, run.escaped ? 'win' : 'commitFail');
  }
  return isWinStreakUnlockRun(run) ? 1 : 0;
}

/** Whether winning this run has unlocked the win streak. */
export function isWinStreakUnlockRun(run: WinStreakRun): boolean {
  const { escaped, goalMet, currentLevelUnlockedBefore, currentLevelUnlockedAfter } = run;
  const isUnlockedNow =
    !isWinStreakUnlocked(currentLevelUnlockedBefore) && isWinStreakUnlocked(currentLevelUnlockedAfter);
  return escaped && goalMet && isUnlockedNow;
}
