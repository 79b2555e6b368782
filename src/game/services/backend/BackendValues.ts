import { stringHash31 } from '../../core/Hashing.ts';
import { countLevelsPassed } from '../../systems/LeaderboardSource.ts';
import type { PlayerProfile, SaveData } from '../../systems/SaveData.ts';
import { levelsPassedToStage } from '../../systems/Stages.ts';

// Conversions between the game's values and those of the backend.

export interface BackendProgress {
  progressionValue: number;
  maxStage: number;
  maxWave: number;
  level: number;
}

const MAX_FRAME_ID_LENGTH = 120;

const DEFAULT_AVATAR_KEY = 'avatar_cyan_smile';
/** Backend ids by the game's avatar ids. The order matters: `toLocalAvatarId` picks replacements by index. */
export const BACKEND_AVATAR_IDS: Readonly<Record<string, string>> = {
  'avatar-icon-1': DEFAULT_AVATAR_KEY,
  'avatar-icon-2': 'avatar_blue_laugh',
  'avatar-icon-3': 'avatar_green_wink',
  'avatar-icon-4': 'avatar_pink_shy',
  'avatar-icon-5': 'avatar_panda',
  'avatar-icon-6': 'avatar_frog',
  'avatar-icon-7': 'avatar_bear',
};

export function toBackendProgress(save: SaveData): BackendProgress {
  return backendProgressForLevelsPassed(countLevelsPassed(save));
}

export function backendProgressForLevelsPassed(levelsPassed: number): BackendProgress {
  const stage = levelsPassedToStage(levelsPassed);
  return { progressionValue: stage, maxStage: stage, maxWave: 1, level: stage };
}

export function toBackendProfile({ username, avatarId, frameId }: PlayerProfile) {
  return {
    username: requireText(username, 'username'),
    avatarId: toBackendAvatarId(avatarId),
    frameId: toBackendFrameId(frameId),
  };
}

/** Returns the default avatar for an unknown id, as the game itself does. */
export function toBackendAvatarId(localId: string): string {
  return BACKEND_AVATAR_IDS[localId] ?? DEFAULT_AVATAR_KEY;
}

/** Replaces an avatar that this version of the game lacks, always by the same one. */
export function toLocalAvatarId(key: string): string {
  const localIds = Object.keys(BACKEND_AVATAR_IDS);
  const known = localIds.find((localId) => BACKEND_AVATAR_IDS[localId] === key);
  return known ?? localIds[stringHash31(key) % localIds.length] ?? 'avatar-icon-1';
}

export function toBackendFrameId(frameId: string): string {
  return requireText(frameId, 'frame id').slice(0, MAX_FRAME_ID_LENGTH);
}

function requireText(text: string, what: string): string {
  const trimmed = text.trim();
  if (!trimmed) throw new Error(`Backend profile sync requires a non-empty ${what}.`);
  return trimmed;
}
