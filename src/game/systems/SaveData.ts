import { tableOf } from '../core/Tables.ts';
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

/** Since version 2, `currentLevelUnlocked` is the next level to play; before, it was the last one finished. */
export const SAVE_PROGRESSION_VERSION = 2;

export interface PlayerProfile {
  username: string;
  title: string;
  playedSince: string;
  avatarId: string;
  frameId: string;
}

/** What the player gets, learns or discovers only once. */
const ONCE_FLAGS = [
  'hasClaimedTutorialScarecrows',
  'hasCompletedLevel2Tutorial',
  'hasClaimedTutorialCompasses',
  'hasCompletedLevel3Tutorial',
  'hasClaimedTutorialFreeze',
  'hasCompletedLevel4Tutorial',
  'hasClaimedTutorialSpeed',
  'hasCompletedLevel5Tutorial',
  'hasCompletedLevel6Tutorial',
  'hasClaimedTutorialRope',
  'hasClaimedTutorialMobileExtraction',
  'hasClaimedTutorialBackpacks',
  'hasCompletedLevel7BackpackTutorial',
  'hasCompletedBackpackDroppingTutorial',
  'hasClaimedTutorialTimeBoosters',
  'hasCompletedLevel8TimeTutorial',
  'hasCompletedLevel8TreasureHuntTutorial',
  'hasCompletedWinStreakTutorial',
  'hasOpenedDailyLoginRewards',
] as const;

/**
 * Everything that the player owns and has achieved. A record is never changed in place: each change creates a new one,
 * which is stored at once. All counters are whole numbers of at least 0.
 */
export interface SaveData extends EnergyState, BoosterPouch, Record<(typeof ONCE_FLAGS)[number], boolean> {
  progressionVersion: number;
  /** In coins. */
  totalCurrency: number;
  purchasedUpgrades: string[];
  bestExtractedValue: number;
  totalSuccessfulExtractions: number;
  totalFailedRuns: number;
  firstTryWins: number;
  /** Whether the player has already lost, given up or left without the goal on the highest unlocked level. */
  hasFailedCurrentLevel: boolean;
  winStreak: number;
  /** While false, the game opens with the first level instead of the home screen. */
  hasCompletedFTUE: boolean;
  /** Highest level that the player may start, from 1 on. */
  currentLevelUnlocked: number;
  hasBackpackPatch: boolean;
  /** Set by the no-ads purchase and never reset. */
  noAds: boolean;
  levelFinishInterstitialOptOut: InterstitialOptOutState;
  /** Ids of the transactions whose reward was granted. */
  validatedPurchaseTransactions: string[];
  purchasedLimitedShopOfferIds: string[];
  dailyLoginRewards: DailyLoginRewardsState;
  profile: PlayerProfile;
  infiniteBoosters: InfiniteBoostersState;
  /** Runs that are in progress or were cut off, with what they have cost and brought. */
  openRuns: OpenRun[];
  /** Undefined until the treasure hunt is unlocked. */
  timedEvents?: TimedEventsSaveState;
}

/** Gives services access to the live save. `setSaveData` also stores it on the device. */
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

/** Fields are stored in the order in which they appear here. */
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
    ...tableOf(ONCE_FLAGS, () => false),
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
