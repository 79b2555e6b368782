import type { BoosterPouch } from './Boosters.ts';
import { IN_GAME_BOOSTER_IDS, normalizeBoosterCounts, OUTER_BOOSTER_IDS } from './Boosters.ts';
import type { DailyLoginRewardsState } from './dailyRewards/DailyLoginRewards.ts';
import { createDefaultDailyLoginRewardsState } from './dailyRewards/DailyLoginRewards.ts';
import type { EnergyState } from './Energy.ts';
import { createInitialEnergyState } from './Energy.ts';
import type { InfiniteBoostersState } from './InfiniteBoosters.ts';
import type { InterstitialOptOutState } from './InterstitialOptOut.ts';
import { createDefaultInterstitialOptOut } from './InterstitialOptOut.ts';
import type { OpenRun } from './OpenRuns.ts';
import type { TimedEventsSaveState } from './timedEvents/TimedEventProgress.ts';

/** 2: the unlocked level counts the level to play next, no longer the last one finished. */
export const SAVE_PROGRESSION_VERSION = 2;

export interface PlayerProfile {
  username: string;
  title: string;
  playedSince: string;
  avatarId: string;
  frameId: string;
}

/**
 * All that the player owns and has done. A record is never changed in place: every change makes a new one, which is
 * stored at once. All counters are whole numbers of at least 0.
 */
export interface SaveData extends EnergyState, BoosterPouch {
  progressionVersion: number;
  /** Coins. */
  totalCurrency: number;
  purchasedUpgrades: string[];
  bestExtractedValue: number;
  totalSuccessfulExtractions: number;
  totalFailedRuns: number;
  /** Levels that were won at the first attempt. */
  firstTryWins: number;
  /** Whether the highest unlocked level was lost, given up or left without its goal before. */
  hasFailedCurrentLevel: boolean;
  winStreak: number;
  /** Until the first tutorial level is escaped, the game starts right in it. */
  hasCompletedFTUE: boolean;
  /** The highest level that may be played, from 1 on. */
  currentLevelUnlocked: number;
  hasBackpackPatch: boolean;
  hasClaimedTutorialScarecrows: boolean;
  hasCompletedLevel2Tutorial: boolean;
  hasClaimedTutorialCompasses: boolean;
  hasCompletedLevel3Tutorial: boolean;
  hasClaimedTutorialFreeze: boolean;
  hasCompletedLevel4Tutorial: boolean;
  hasClaimedTutorialSpeed: boolean;
  hasCompletedLevel5Tutorial: boolean;
  hasCompletedLevel6Tutorial: boolean;
  hasClaimedTutorialRope: boolean;
  hasClaimedTutorialMobileExtraction: boolean;
  hasClaimedTutorialBackpacks: boolean;
  hasCompletedLevel7BackpackTutorial: boolean;
  hasCompletedBackpackDroppingTutorial: boolean;
  hasClaimedTutorialTimeBoosters: boolean;
  hasCompletedLevel8TimeTutorial: boolean;
  hasCompletedLevel8TreasureHuntTutorial: boolean;
  hasCompletedWinStreakTutorial: boolean;
  hasOpenedDailyLoginRewards: boolean;
  /** The no-ads purchase; never taken back. */
  noAds: boolean;
  levelFinishInterstitialOptOut: InterstitialOptOutState;
  /** Purchases whose reward was given. */
  validatedPurchaseTransactions: string[];
  purchasedLimitedShopOfferIds: string[];
  dailyLoginRewards: DailyLoginRewardsState;
  profile: PlayerProfile;
  infiniteBoosters: InfiniteBoostersState;
  /** What runs have cost that are still on, or were cut off. */
  openRuns: OpenRun[];
  /** Only from the level on that unlocks the treasure hunt. */
  timedEvents?: TimedEventsSaveState;
}

/** How services reach the live save. Setting it stores it as well. */
export interface SaveAccess {
  getSaveData(): SaveData;
  setSaveData(save: SaveData): void;
}

export const DEFAULT_PROFILE: Readonly<PlayerProfile> = {
  username: 'Username',
  title: 'Title',
  playedSince: '06 / 2026',
  avatarId: 'avatar-icon-1',
  frameId: 'classic',
};

/** The order of the fields is the order in which they are stored. */
export function createDefaultSaveData(now: number = Date.now()): SaveData {
  return {
    progressionVersion: SAVE_PROGRESSION_VERSION,
    totalCurrency: 0,
    purchasedUpgrades: [],
    bestExtractedValue: 0,
    totalSuccessfulExtractions: 0,
    totalFailedRuns: 0,
    firstTryWins: 0,
    hasFailedCurrentLevel: false,
    winStreak: 0,
    hasCompletedFTUE: false,
    currentLevelUnlocked: 1,
    hasBackpackPatch: false,
    hasClaimedTutorialScarecrows: false,
    hasCompletedLevel2Tutorial: false,
    hasClaimedTutorialCompasses: false,
    hasCompletedLevel3Tutorial: false,
    hasClaimedTutorialFreeze: false,
    hasCompletedLevel4Tutorial: false,
    hasClaimedTutorialSpeed: false,
    hasCompletedLevel5Tutorial: false,
    hasCompletedLevel6Tutorial: false,
    hasClaimedTutorialRope: false,
    hasClaimedTutorialMobileExtraction: false,
    hasClaimedTutorialBackpacks: false,
    hasCompletedLevel7BackpackTutorial: false,
    hasCompletedBackpackDroppingTutorial: false,
    hasClaimedTutorialTimeBoosters: false,
    hasCompletedLevel8TimeTutorial: false,
    hasCompletedLevel8TreasureHuntTutorial: false,
    hasCompletedWinStreakTutorial: false,
    hasOpenedDailyLoginRewards: false,
    noAds: false,
    levelFinishInterstitialOptOut: createDefaultInterstitialOptOut(),
    validatedPurchaseTransactions: [],
    purchasedLimitedShopOfferIds: [],
    inGameBoosters: normalizeBoosterCounts(IN_GAME_BOOSTER_IDS, null),
    outerBoosters: normalizeBoosterCounts(OUTER_BOOSTER_IDS, null),
    ...createInitialEnergyState(now),
    dailyLoginRewards: createDefaultDailyLoginRewardsState(),
    profile: { ...DEFAULT_PROFILE },
    infiniteBoosters: { activeWindows: [] },
    openRuns: [],
  };
}
