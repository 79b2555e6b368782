import { countLevelsPassed } from './LeaderboardSource.ts';
import type { SaveData } from './SaveData.ts';

// The backend does not count passed levels but stages: the level to play next, from 1 on.

export function levelsPassedToStage(levelsPassed: number): number {
  return Math.max(1, Math.floor(levelsPassed) + 1);
}

export function stageToLevelsPassed(stage: number): number {
  return Math.max(0, Math.floor(stage) - 1);
}

export function stageOfSave(save: SaveData): number {
  return levelsPassedToStage(countLevelsPassed(save));
}
