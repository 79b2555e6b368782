import type { NumberedText } from '../core/DurableText.ts';
import { wholeCount } from '../core/Numbers.ts';
import type { SafeStorage } from '../core/SafeStorage.ts';
import { createSafeLocalStorage } from '../core/SafeStorage.ts';
import { keysOf } from '../core/Tables.ts';
import type { PlainObject } from '../levels/FieldChecks.ts';
import { isPlainObject } from '../levels/FieldChecks.ts';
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
 * Holds how many times the game has written the save. It stands beside the save and not in it: a save that a developer
 * puts there by hand keeps the number of the one that it replaces, and is taken for as new.
 */
export const SAVE_NUMBER_STORAGE_KEY = 'burrowlark-save-number-v1';
/** Keeps a save that could not be read, so that the next write does not destroy it. Further ones get a number. */
export const UNREADABLE_SAVE_STORAGE_KEY = 'burrowlark-save-unreadable-v1';

export interface SaveStoreOptions {
  storage?: SafeStorage;
  now?: number;
}

/** A flag counts by its truth, whatever was stored. All other fields have their own way to be read. */
type FlagName = { [Name in keyof SaveData]: SaveData[Name] extends boolean ? Name : never }[keyof SaveData];
type OtherFieldName = Exclude<keyof SaveData, FlagName | keyof EnergyState> | 'noAds';

interface StoredSave {
  fields: PlainObject;
  /** A newer version of the game has written it. */
  isNewer: boolean;
  now: number;
  // Other fields depend on these two.
  level: number;
  noAds: boolean;
}

/** Each makes something sound of whatever was stored under its name, so that no fault costs more than its own field. */
const FIELD_READERS: { [Name in OtherFieldName]: (value: unknown, save: StoredSave) => SaveData[Name] } = {
  progressionVersion: (version) => Math.max(SAVE_PROGRESSION_VERSION, wholeCount(version)),
  totalCurrency: wholeCount,
  purchasedUpgrades: (ids, { isNewer }) => readList(ids).filter(isNewer ? isText : isUpgradeId),
  bestExtractedValue: wholeCount,
  totalSuccessfulExtractions: wholeCount,
  totalFailedRuns: wholeCount,
  // Older saves only know how often the player has escaped. He cannot have won more levels than he has passed.
  firstTryWins: (wins, { fields, level }) => Math.min(wholeCount(wins ?? fields.totalSuccessfulExtractions), level - 1),
  winStreak: (stored, { level }) => loadWinStreak(stored, level),
  currentLevelUnlocked: (_, { level }) => level,
  noAds: (_, { noAds }) => noAds,
  levelFinishInterstitialOptOut: (answer, { noAds }) => normalizeInterstitialOptOut(answer, noAds),
  validatedPurchaseTransactions: (ids) => [...new Set(readList(ids).map((id) => trimmedOr(id, '')))].filter(Boolean),
  purchasedLimitedShopOfferIds: normalizeLimitedOfferIds,
  inGameBoosters: (counts) => normalizeBoosterCounts(IN_GAME_BOOSTER_IDS, counts),
  outerBoosters: (counts) => normalizeBoosterCounts(OUTER_BOOSTER_IDS, counts),
  dailyLoginRewards: normalizeDailyLoginRewardsState,
  profile: readProfile,
  infiniteBoosters: (windows, { now }) => normalizeInfiniteBoosterWindows(windows, now),
  openRuns: normalizeOpenRuns,
  timedEvents: (events, { level }) =>
    isTreasureHuntUnlocked(level) ? normalizeTimedEventsState(events, DEFAULT_TIMED_EVENTS_CONFIG) : undefined,
};

export function readSaveNumber(storage: SafeStorage): number | null {
  const number = storage.get(SAVE_NUMBER_STORAGE_KEY);
  return number === null ? null : wholeCount(Number(number));
}

/** False when the device did not take it. The number comes last: it must never be ahead of its text. */
export function storeSaveText({ text, number }: NumberedText, storage: SafeStorage): boolean {
  return storage.set(SAVE_STORAGE_KEY, text) && storage.set(SAVE_NUMBER_STORAGE_KEY, String(number));
}

/** The stored save, mended and brought up to date. Never throws: without a readable save a new game begins. */
export function loadSaveData({
  storage = createSafeLocalStorage(),
  now = Date.now(),
}: SaveStoreOptions = {}): SaveData {
  const text = storage.get(SAVE_STORAGE_KEY);
  return (text && tryReadSaveText(text, storage, now)) || createDefaultSaveData(now);
}

/** Null for what is no save at all, which is then kept aside. */
export function tryReadSaveText(text: string, storage: SafeStorage, now = Date.now()): SaveData | null {
  try {
    return readSaveText(text, now);
  } catch (error) {
    setAside(text, storage, error);
    return null;
  }
}

/** Throws only at what is no save at all. */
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

/** Adds the fields, however deep, that a newer version of the game has stored: the player may go back to it. */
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

/** In the first version, which may not name itself, a finished tutorial did not yet raise the unlocked level. */
function readUnlockedLevel({ currentLevelUnlocked, progressionVersion, hasCompletedFTUE }: PlainObject): number {
  const level = Math.max(1, wholeCount(currentLevelUnlocked));
  const isFirstVersion = progressionVersion === undefined || progressionVersion === 1;
  return isFirstVersion && hasCompletedFTUE === true ? level + 1 : level;
}

function readList(stored: unknown): unknown[] {
  return Array.isArray(stored) ? stored : [];
}

function isText(value: unknown): value is string {
  return typeof value === 'string';
}

function isUpgradeId(id: unknown): id is string {
  return UPGRADES.some((upgrade) => upgrade.id === id);
}

/** Older saves call it `adsRemoved`. */
function readNoAdsFlag(stored: PlainObject): boolean {
  return stored.noAds === true || stored.adsRemoved === true;
}

function readProfile(stored: unknown): PlayerProfile {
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
