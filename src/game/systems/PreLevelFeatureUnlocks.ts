/*
 * Decides from which level a feature is open and what a locked one says about itself. The same
 * level constants feed a table, which the label and message functions search by feature name, and
 * the predicates, which compare them with the player's unlocked level, so that text and gate agree
 * on the number. The booster levels come from the booster table; the others are set here. Nothing
 * here keeps state: callers pass in the level and any flag.
 */
import { OUTER_BOOSTERS } from './Boosters.ts';

// Levels at which features unlock. `unlockedLevel` is always the highest level that the player may start.

export const BACKPACK_BOOSTER_UNLOCK_LEVEL = OUTER_BOOSTERS.backpack.unlockLevel;
export const DAILY_REWARDS_UNLOCK_LEVEL = 7;
export const NO_ADS_OFFER_UNLOCK_LEVEL = 7;
export const TIME_BOOSTER_UNLOCK_LEVEL = OUTER_BOOSTERS.time.unlockLevel;
export const TREASURE_HUNT_UNLOCK_LEVEL = 8;
export const WIN_STREAK_UNLOCK_LEVEL = 9;
export const LEADERBOARD_UNLOCK_LEVEL = 10;

/**
 * The keys are plain strings, so the compiler does not notice a misspelt feature name. The lookup
 * then gives null and the feature counts as having no level.
 */
const FEATURE_UNLOCK_LEVELS: ReadonlyMap<string, number> = new Map([
  ['backpackBooster', BACKPACK_BOOSTER_UNLOCK_LEVEL],
  ['dailyRewards', DAILY_REWARDS_UNLOCK_LEVEL],
  ['leaderboard', LEADERBOARD_UNLOCK_LEVEL],
  ['noAdsOffer', NO_ADS_OFFER_UNLOCK_LEVEL],
  ['timeBooster', TIME_BOOSTER_UNLOCK_LEVEL],
  ['treasureHunt', TREASURE_HUNT_UNLOCK_LEVEL],
  ['winStreak', WIN_STREAK_UNLOCK_LEVEL],
]);

/**
 * Read only for features without an unlock level. An entry in both tables would show its level.
 */
const COMING_FEATURE_MESSAGES: ReadonlyMap<string, string> = new Map([
  ['packs', 'Packs coming soon'],
  ['team', 'Team coming soon'],
]);

export function getFeatureUnlockLevel(feature: string): number | null {
  return FEATURE_UNLOCK_LEVELS.get(feature) ?? null;
}

/**
 * For example, 'winStreak' gives "Level 9", 'team' gives "Coming Soon" and an unlisted name gives
 * "Unavailable".
 */
export function featureUnlockLevelLabel(feature: string): string {
  const level = getFeatureUnlockLevel(feature);
  if (level !== null) return `Level ${level}`;
  return COMING_FEATURE_MESSAGES.has(feature) ? 'Coming Soon' : 'Unavailable';
}

/** Returns the message shown when a locked feature is tapped. */
export function featureUnlockMessage(feature: string): string {
  const level = getFeatureUnlockLevel(feature);
  if (level !== null) return `Unlocks at level ${level}`;
  return COMING_FEATURE_MESSAGES.get(feature) ?? 'Unavailable';
}

export function isBackpackBoosterUnlocked(unlockedLevel: number): boolean {
  return unlockedLevel >= BACKPACK_BOOSTER_UNLOCK_LEVEL;
}

/**
 * The unlock level itself counts: 6 gives false, 7 gives true.
 */
export function isDailyRewardsUnlocked(unlockedLevel: number): boolean {
  return unlockedLevel >= DAILY_REWARDS_UNLOCK_LEVEL;
}

export function isNoAdsOfferUnlocked(unlockedLevel: number): boolean {
  return unlockedLevel >= NO_ADS_OFFER_UNLOCK_LEVEL;
}

/** @public */
export function isTimeBoosterUnlocked(unlockedLevel: number): boolean {
  return unlockedLevel >= TIME_BOOSTER_UNLOCK_LEVEL;
}

export function isTreasureHuntUnlocked(unlockedLevel: number): boolean {
  return unlockedLevel >= TREASURE_HUNT_UNLOCK_LEVEL;
}

export function isWinStreakUnlocked(unlockedLevel: number): boolean {
  return unlockedLevel >= WIN_STREAK_UNLOCK_LEVEL;
}

/** @public */
export function isLeaderboardUnlocked(unlockedLevel: number): boolean {
  return unlockedLevel >= LEADERBOARD_UNLOCK_LEVEL;
}

/** Whether the player has yet to discover the daily rewards. */
export function needsDailyRewardsAttention(unlockedLevel: number, hasOpenedThem: boolean): boolean {
  return isDailyRewardsUnlocked(unlockedLevel) && !hasOpenedThem;
}

/**
 * Stays false below the unlock level, even though the tutorial is not done then.
 */
export function isTreasureHuntTutorialPending(unlockedLevel: number, isDone: boolean): boolean {
  return isTreasureHuntUnlocked(unlockedLevel) && !isDone;
}
