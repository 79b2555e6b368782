import type { PlayerProfile } from '../../systems/SaveData.ts';

export interface ProfileStats {
  firstTryWins: number;
  /** Players of this game cannot help each other, so both counts of help are 0. */
  helpsMade: number;
  helpsReceived: number;
}

/** The player as the profile shows them. */
export interface HomeProfileState extends PlayerProfile {
  level: number;
  stats: ProfileStats;
}

/** The part of the profile that the player can edit, now or later. */
export type EditedProfile = Pick<PlayerProfile, 'username' | 'title' | 'avatarId' | 'frameId'>;
