import { clampOrMin, finiteOr } from '../core/Numbers.ts';
import type { SafeStorage } from '../core/SafeStorage.ts';
import { createSafeLocalStorage } from '../core/SafeStorage.ts';
import type { PlainObject } from '../levels/FieldChecks.ts';
import { isPlainObject } from '../levels/FieldChecks.ts';
import { IN_GAME_BOOSTER_IDS, normalizeBoosterCounts, OUTER_BOOSTER_IDS } from './Boosters.ts';
import { normalizeDailyLoginRewardsState } from './dailyRewards/DailyLoginRewards.ts';
import { normalizeEnergyState } from './Energy.ts';
import { normalizeInfiniteBoosterWindows } from './InfiniteBoosters.ts';
import { normalizeInterstitialOptOut } from './InterstitialOptOut.ts';
import { isTreasureHuntUnlocked } from './PreLevelFeatureUnlocks.ts';
import type { PlayerProfile, SaveData } from './SaveData.ts';
import { createDefaultSaveData, DEFAULT_PROFILE, SAVE_PROGRESSION_VERSION } from './SaveData.ts';
import { normalizeLimitedOfferIds } from './shop/ShopOffers.ts';
import { normalizeTimedEventsState } from './timedEvents/TimedEventProgress.ts';
import { DEFAULT_TIMED_EVENTS_CONFIG } from './timedEvents/TimedEventsConfig.ts';
import { UPGRADES } from './Upgrades.ts';
import { loadWinStreak } from './WinStreak.ts';

export const SAVE_STORAGE_KEY = 'burrowlark-save-v1';
/** Where a save that could not be read is kept, so that the new game's first write does not destroy it. */
export const UNREADABLE_SAVE_STORAGE_KEY = 'burrowlark-save-unreadable-v1';

export interface SaveStoreOptions {
  storage?: SafeStorage;
  now?: number;
}

let hasWarnedOfLostWrites = false;

/** The stored save, mended and brought up to date. Never throws: without a readable save a new game begins. */
export function loadSaveData({
  storage = createSafeLocalStorage(),
  now = Date.now(),
}: SaveStoreOptions = {}): SaveData {
  const text = storage.get(SAVE_STORAGE_KEY);
  if (!text) return createDefaultSaveData(now);
  try {
    return readSaveData(JSON.parse(text), now);
  } catch (error) {
    setAside(text, storage, error);
    return createDefaultSaveData(now);
  }
}

/** Never throws. While nothing can be stored the game goes on with the live record, and says so once. */
export function persistSaveData(save: SaveData, storage: SafeStorage = createSafeLocalStorage()): void {
  if (storage.set(SAVE_STORAGE_KEY, JSON.stringify(save)) || hasWarnedOfLostWrites) return;
  hasWarnedOfLostWrites = true;
  console.warn('Progress cannot be kept on this device: its storage is full or blocked.');
}

/** Removes the stored save and gives a new one, which is stored with its first change. */
export function clearSaveData({ storage = createSafeLocalStorage(), now }: SaveStoreOptions = {}): SaveData {
  storage.remove(SAVE_STORAGE_KEY);
  return createDefaultSaveData(now);
}

/** Builds a sound record from whatever was stored. Only what is no save at all makes it throw. */
function readSaveData(stored: unknown, now: number): SaveData {
  if (!isPlainObject(stored)) throw new Error('The stored save is no record.');
  const fresh = createDefaultSaveData(now);
  const noAds = readNoAdsFlag(stored);
  const currentLevelUnlocked = readUnlockedLevel(stored);
  return {
    ...fresh,
    ...readFlags(fresh, stored),
    totalCurrency: readCount(stored.totalCurrency),
    purchasedUpgrades: readUpgrades(stored.purchasedUpgrades),
    bestExtractedValue: readCount(stored.bestExtractedValue),
    totalSuccessfulExtractions: readCount(stored.totalSuccessfulExtractions),
    totalFailedRuns: readCount(stored.totalFailedRuns),
    winStreak: loadWinStreak({
      stored: stored.winStreak,
      unlockedLevel: currentLevelUnlocked,
      hasCompletedTutorial: Boolean(stored.hasCompletedWinStreakTutorial),
    }),
    currentLevelUnlocked,
    noAds,
    levelFinishInterstitialOptOut: normalizeInterstitialOptOut(stored.levelFinishInterstitialOptOut, noAds),
    validatedPurchaseTransactions: normalizeTransactionIds(stored.validatedPurchaseTransactions),
    purchasedLimitedShopOfferIds: normalizeLimitedOfferIds(stored.purchasedLimitedShopOfferIds),
    inGameBoosters: normalizeBoosterCounts(IN_GAME_BOOSTER_IDS, stored.inGameBoosters),
    outerBoosters: normalizeBoosterCounts(OUTER_BOOSTER_IDS, stored.outerBoosters),
    ...normalizeEnergyState(stored, now),
    dailyLoginRewards: normalizeDailyLoginRewardsState(stored.dailyLoginRewards),
    profile: normalizeProfile(stored.profile),
    infiniteBoosters: normalizeInfiniteBoosterWindows(stored.infiniteBoosters),
    timedEvents: isTreasureHuntUnlocked(currentLevelUnlocked)
      ? normalizeTimedEventsState(stored.timedEvents, DEFAULT_TIMED_EVENTS_CONFIG)
      : undefined,
  };
}

function setAside(text: string, storage: SafeStorage, error: unknown): void {
  if (storage.get(UNREADABLE_SAVE_STORAGE_KEY) === text) return;
  const isKept = storage.set(UNREADABLE_SAVE_STORAGE_KEY, text);
  const fate = isKept ? `The old text is kept under "${UNREADABLE_SAVE_STORAGE_KEY}".` : 'The old text cannot be kept.';
  console.warn(`The save cannot be read and a new game begins. ${fate}`, error);
}

/** Every field that is a flag by default; whatever was stored there counts by its truth. */
function readFlags(fresh: SaveData, stored: PlainObject): Partial<SaveData> {
  const names = Object.entries(fresh).flatMap(([name, value]) => (typeof value === 'boolean' ? name : []));
  return Object.fromEntries(names.map((name) => [name, Boolean(stored[name])]));
}

/** In the first version a finished tutorial did not yet raise the unlocked level. */
function readUnlockedLevel(stored: PlainObject): number {
  const level = Math.max(1, readCount(stored.currentLevelUnlocked));
  const version = Math.floor(finiteOr(stored.progressionVersion, 1));
  return version < SAVE_PROGRESSION_VERSION && stored.hasCompletedFTUE === true ? level + 1 : level;
}

function readCount(value: unknown): number {
  return Math.floor(clampOrMin(value, 0, Number.MAX_SAFE_INTEGER));
}

function readUpgrades(stored: unknown): string[] {
  if (stored === undefined || stored === null) return [];
  if (!Array.isArray(stored)) throw new Error('The stored upgrades are no list.');
  return stored.filter((id) => UPGRADES.some((upgrade) => upgrade.id === id));
}

/** Older saves call it `adsRemoved`. */
function readNoAdsFlag(stored: PlainObject): boolean {
  return stored.noAds === true || stored.adsRemoved === true;
}

function normalizeTransactionIds(stored: unknown): string[] {
  if (!Array.isArray(stored)) return [];
  return [...new Set(stored.map((id) => trimmedOr(id, '')).filter(Boolean))];
}

function normalizeProfile(stored: unknown): PlayerProfile {
  const profile = isPlainObject(stored) ? stored : {};
  return {
    username: trimmedOr(profile.username, DEFAULT_PROFILE.username),
    title: trimmedOr(profile.title, DEFAULT_PROFILE.title),
    playedSince: trimmedOr(profile.playedSince, DEFAULT_PROFILE.playedSince),
    avatarId: trimmedOr(profile.avatarId, DEFAULT_PROFILE.avatarId),
    frameId: trimmedOr(profile.frameId, DEFAULT_PROFILE.frameId),
  };
}

function trimmedOr(value: unknown, fallback: string): string {
  return (typeof value === 'string' && value.trim()) || fallback;
}
