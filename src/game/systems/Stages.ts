import { countLevelsPassed } from './LeaderboardSource.ts';
import type { SaveData } from './SaveData.ts';

// The backend counts stages instead of passed levels. The stage is the number of the next level to play, from 1 on.

export function levelsPassedToStage(levelsPassed: number): number {
  if (!Number.isFinite(levelsPassed)) throw new Error('Backend progress sync requires a finite levelsPassed value.');
  return Math.max(1, Math.floor(levelsPassed) + 1);
}

export function stageToLevelsPassed(stage: number): number {
  if (!Number.isFinite(stage)) throw new Error('Backend leaderboard entry requires a finite stage value.');
  return Math.max(0, Math.floor(stage) - 1);
}

export function eventValueForSave(save: SaveData): number {
  return levelsPassedToStage(countLevelsPassed(save));
}
