import type { NumberedText } from '../core/DurableText.ts';
import { DurableText } from '../core/DurableText.ts';
import type { PlainObject } from '../core/FieldChecks.ts';
import { isPlainObject } from '../core/FieldChecks.ts';
import { wholeCount } from '../core/Numbers.ts';
import type { SafeStorage } from '../core/SafeStorage.ts';
import { createSafeLocalStorage } from '../core/SafeStorage.ts';
import { keysOf, tableOf } from '../core/Tables.ts';
import { IN_GAME_BOOSTER_IDS, normalizeBoosterCounts, OUTER_BOOSTER_IDS } from './Boosters.ts';
import { normalizeDailyLoginRewardsState } from './dailyRewards/DailyLoginRewards.ts';
import type { EnergyState } from './Energy.ts';
import { normalizeEnergyState } from './Energy.ts';
import { normalizeInfiniteBoosterWindows } from './InfiniteBoosters.ts';
import { normalizeInterstitialOptOut } from './InterstitialOptOut.ts';
import { normalizeOpenRuns } from './OpenRuns.ts';
import { isTreasureHuntUnlocked } from './PreLevelFeatureUnlocks.ts';
import type { PlayerProfile, SaveData } from './SaveData.ts';
import { createDefaultSaveData, DEFAULT_PROFILE, SAVE_PROGRESSION_VERSION } from './SaveData.ts';
import { normalizeLimitedOfferIds } from './shop/ShopOffers.ts';
import { normalizeTimedEventsState } from './timedEvents/TimedEventProgress.ts';
import { DEFAULT_TIMED_EVENTS_CONFIG } from './timedEvents/TimedEventsConfig.ts';
import { UPGRADES } from './Upgrades.ts';
import { loadWinStreak } from './WinStreak.ts';

export const SAVE_STORAGE_KEY = 'burrowlark-save-v1';
/**
 * Storage key of a number that grows whenever the save is written. It is kept outside the save, so that a save which a
 * developer puts there by hand keeps the current number and is not taken for an old one.
 */
export const SAVE_NUMBER_STORAGE_KEY = 'burrowlark-save-number-v1';
/** Storage key of an unreadable save, kept so that the next write does not destroy it. Further ones get a number. */
export const UNREADABLE_SAVE_STORAGE_KEY = 'burrowlark-save-unreadable-v1';

export interface SaveStoreOptions {
  storage?: SafeStorage;
  now?: number;
}

/** Flags are read by their truthiness. All other fields, and `noAds`, have their own reader. */
type FlagName = { [Name in keyof SaveData]: SaveData[Name] extends boolean ? Name : never }[keyof SaveData];
type OtherFieldName = Exclude<keyof SaveData, FlagName | keyof EnergyState> | 'noAds';

interface StoredSave {
  fields: PlainObject;
  /** Whether a newer version of the game has written the save. */
  isNewer: boolean;
  now: number;
  // The readers of some other fields need these two values.
  level: number;
  noAds: boolean;
}

/** Each reader turns any stored value into a valid one, so that a fault costs the player no more than that field. */
const FIELD_READERS: { [Name in OtherFieldName]: (value: unknown, save: StoredSave) => SaveData[Name] } = {
  progressionVersion: (version) => Math.max(SAVE_PROGRESSION_VERSION, wholeCount(version)),
  totalCurrency: wholeCount,
  purchasedUpgrades: (ids, { isNewer }) => readList(ids).filter(isNewer ? isText : isUpgradeId),
  bestExtractedValue: wholeCount,
  totalSuccessfulExtractions: wholeCount,
  totalFailedRuns: wholeCount,
  // Older saves lack this count, so the number of escapes replaces it, limited to the levels passed.
  firstTryWins: (wins, { fields, level }) => Math.min(wholeCount(wins ?? fields.totalSuccessfulExtractions), level - 1),
  winStreak: (stored, { level }) => loadWinStreak(stored, level),
  currentLevelUnlocked: (_, { level }) => level,
  noAds: (_, { noAds }) => noAds,
  levelFinishInterstitialOptOut: (answer, { noAds }) => normalizeInterstitialOptOut(answer, noAds),
  validatedPurchaseTransactions: normalizeTransactionIds,
  purchasedLimitedShopOfferIds: normalizeLimitedOfferIds,
  inGameBoosters: (counts) => normalizeBoosterCounts(IN_GAME_BOOSTER_IDS, counts),
  outerBoosters: (counts) => normalizeBoosterCounts(OUTER_BOOSTER_IDS, counts),
  dailyLoginRewards: normalizeDailyLoginRewardsState,
  profile: normalizeProfile,
  infiniteBoosters: (windows, { now }) => normalizeInfiniteBoosterWindows(windows, now),
  openRuns: normalizeOpenRuns,
  timedEvents: (events, { level }) =>
    isTreasureHuntUnlocked(level) ? normalizeTimedEventsState(events, DEFAULT_TIMED_EVENTS_CONFIG) : undefined,
};

export function readSaveNumber(storage: SafeStorage): number | null {
  const number = storage.get(SAVE_NUMBER_STORAGE_KEY);
  return number === null ? null : wholeCount(Number(number));
}

/** Returns false if the device refused the save. The number is written last: it must never be ahead of its text. */
export function storeSaveText({ text, number }: NumberedText, storage: SafeStorage): boolean {
  return storage.set(SAVE_STORAGE_KEY, text) && storage.set(SAVE_NUMBER_STORAGE_KEY, String(number));
}

/** Returns the stored save, repaired and migrated, or a new one if there is none that can be read. Never throws. */
export function loadSaveData({
  storage = createSafeLocalStorage(),
  now = Date.now(),
}: SaveStoreOptions = {}): SaveData {
  const text = storage.get(SAVE_STORAGE_KEY);
  return (text && tryReadSaveText(text, storage, now)) || createDefaultSaveData(now);
}

/** Removes the stored save, its number and its copy. Returns a new save, which the caller has to store. */
export function clearSaveData(): SaveData {
  void new DurableText(SAVE_STORAGE_KEY).clear();
  const storage = createSafeLocalStorage();
  for (const key of [SAVE_STORAGE_KEY, SAVE_NUMBER_STORAGE_KEY]) storage.remove(key);
  return createDefaultSaveData();
}

/** Returns null if the text is no save at all. The text is then kept under another key. */
export function tryReadSaveText(text: string, storage: SafeStorage, now = Date.now()): SaveData | null {
  try {
    return readSaveText(text, now);
  } catch (error) {
    setAside(text, storage, error);
    return null;
  }
}

/** Throws only if the text is no save at all; invalid fields are repaired. */
export function readSaveText(text: string, now = Date.now()): SaveData {
  const fields: unknown = JSON.parse(text);
  if (!isPlainObject(fields)) throw new Error('The stored save is no record.');
  const fresh = createDefaultSaveData(now);
  const isNewer = wholeCount(fields.progressionVersion) > SAVE_PROGRESSION_VERSION;
  const stored = { fields, isNewer, now, level: readUnlockedLevel(fields), noAds: readNoAdsFlag(fields) };
  const others: Partial<SaveData> = Object.fromEntries(
    keysOf(FIELD_READERS).map((name) => [name, FIELD_READERS[name](fields[name], stored)]),
  );
  const save = { ...fresh, ...readFlags(fresh, fields), ...others, ...normalizeEnergyState(fields, now) };
  return isNewer ? keepUnknownFields(save, fields) : save;
}

/** Keeps the fields that a newer version of the game has stored, at any depth, because the player may return to it. */
function keepUnknownFields<Known extends object>(known: Known, stored: PlainObject): Known {
  const merged = Object.entries(known).map(([name, value]) => {
    const old = stored[name];
    return [name, isPlainObject(value) && isPlainObject(old) ? keepUnknownFields(value, old) : value];
  });
  return { ...stored, ...Object.fromEntries(merged) };
}

function setAside(text: string, storage: SafeStorage, error: unknown): void {
  let key = UNREADABLE_SAVE_STORAGE_KEY;
  for (let number = 2; storage.get(key) !== null; number++) {
    if (storage.get(key) === text) return;
    key = `${UNREADABLE_SAVE_STORAGE_KEY}-${number}`;
  }
  const fate = storage.set(key, text) ? `The old text is kept under "${key}".` : 'The old text cannot be kept.';
  console.warn(`The save cannot be read. ${fate}`, error);
}

function readFlags(fresh: SaveData, stored: PlainObject): Partial<SaveData> {
  const names = Object.entries(fresh).flatMap(([name, value]) => (typeof value === 'boolean' ? name : []));
  return Object.fromEntries(names.map((name) => [name, Boolean(stored[name])]));
}

/** In version 1, which some saves do not name, finishing the tutorial did not yet raise the unlocked level. */
function readUnlockedLevel({ currentLevelUnlocked, progressionVersion, hasCompletedFTUE }: PlainObject): number {
  const level = Math.max(1, wholeCount(currentLevelUnlocked));
  const isFirstVersion = Number(progressionVersion ?? 1) < 2;
  return isFirstVersion && hasCompletedFTUE === true ? level + 1 : level;
}

function readList(stored: unknown): unknown[] {
  return Array.isArray(stored) ? stored : [];
}

export function normalizeTransactionIds(stored: unknown): string[] {
  return [...new Set(readList(stored).map((id) => trimmedOr(id, '')))].filter(Boolean);
}

function isText(value: unknown): value is string {
  return typeof value === 'string';
}

function isUpgradeId(id: unknown): id is string {
  return UPGRADES.some((upgrade) => upgrade.id === id);
}

/** Older saves call this field `adsRemoved`. */
export function readNoAdsFlag(stored: PlainObject): boolean {
  return stored.noAds === true || stored.adsRemoved === true;
}

export function normalizeProfile(stored: unknown): PlayerProfile {
  const profile = isPlainObject(stored) ? stored : {};
  return tableOf(keysOf(DEFAULT_PROFILE), (field) => trimmedOr(profile[field], DEFAULT_PROFILE[field]));
}

export function trimmedOr(value: unknown, fallback: string): string {
  return (typeof value === 'string' && value.trim()) || fallback;
}
