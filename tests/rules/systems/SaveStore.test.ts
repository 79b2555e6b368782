import { isDeepStrictEqual } from 'node:util';
import { afterEach, beforeAll, beforeEach, describe, expect, test, vi } from 'vitest';
import type { NumberedText } from '../../../src/game/core/DurableText.ts';
import { DurableText } from '../../../src/game/core/DurableText.ts';
import { hashString32, hashToUnit } from '../../../src/game/core/Hashing.ts';
import type { SafeStorage } from '../../../src/game/core/SafeStorage.ts';
import { changeBoosterCount } from '../../../src/game/systems/Boosters.ts';
import { applyEnergyRegen, ENERGY_REGEN_INTERVAL_MS, spendRunEnergy } from '../../../src/game/systems/Energy.ts';
import { InfiniteBoosterService } from '../../../src/game/systems/InfiniteBoosterService.ts';
import { LiveSave } from '../../../src/game/systems/LiveSave.ts';
import type { SaveData } from '../../../src/game/systems/SaveData.ts';
import { createDefaultSaveData } from '../../../src/game/systems/SaveData.ts';
import { repairStoredSave } from '../../../src/game/systems/SaveRepair.ts';
import {
  loadSaveData,
  SAVE_NUMBER_STORAGE_KEY,
  SAVE_STORAGE_KEY,
  UNREADABLE_SAVE_STORAGE_KEY,
} from '../../../src/game/systems/SaveStore.ts';
import { TimedEventService } from '../../../src/game/systems/timedEvents/TimedEventService.ts';
import { getRunModifiers } from '../../../src/game/systems/Upgrades.ts';
import { ownedBoosters } from '../../OwnedBoosters.ts';

const NOW = new Date(2026, 5, 20, 12).getTime();

function storageOf(texts: Record<string, string>): SafeStorage & { texts: Record<string, string> } {
  return {
    texts,
    get: (key) => texts[key] ?? null,
    set: (key, text) => {
      texts[key] = text;
      return true;
    },
    remove: (key) => {
      delete texts[key];
    },
  };
}

function openPage(storage: SafeStorage, copy = new MemoryCopy()) {
  const onTakenOver = vi.fn();
  const onRefused = vi.fn();
  return { live: new LiveSave({ storage, copy, onTakenOver, onRefused }), onTakenOver, onRefused };
}

/** Keeps the copy like the browser's database. */
class MemoryCopy {
  constructor(private held: NumberedText | null = null) {}

  read = async () => this.held;

  write = async (next: NumberedText) => {
    if (!this.held || this.held.number <= next.number) this.held = next;
    return true;
  };
}

function load(stored: unknown): SaveData {
  const text = typeof stored === 'string' ? stored : JSON.stringify(stored);
  return loadSaveData({ storage: storageOf({ [SAVE_STORAGE_KEY]: text }), now: NOW });
}

beforeEach(() => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
});
afterEach(() => vi.restoreAllMocks());

test('without a stored save a new game begins, and it survives being stored', () => {
  const storage = storageOf({});
  const fresh = loadSaveData({ storage, now: NOW });
  expect(fresh).toEqual(createDefaultSaveData(NOW));
  openPage(storage).live.current = fresh;
  expect(Object.keys(JSON.parse(storage.texts[SAVE_STORAGE_KEY] ?? ''))).not.toContain('timedEvents');
  expect(loadSaveData({ storage, now: NOW })).toEqual(fresh);
});

test.each<[string, object, Partial<SaveData>]>([
  ['level of the first version', { hasCompletedFTUE: true, currentLevelUnlocked: 6 }, { currentLevelUnlocked: 7 }],
  [
    'level of a version 0, which counts as the first',
    { progressionVersion: 0, hasCompletedFTUE: true, currentLevelUnlocked: 6 },
    { currentLevelUnlocked: 7 },
  ],
  ['level before the first escape', { currentLevelUnlocked: 6 }, { currentLevelUnlocked: 6 }],
  [
    'level of today',
    { progressionVersion: 2, hasCompletedFTUE: true, currentLevelUnlocked: 6.9 },
    { currentLevelUnlocked: 6 },
  ],
  [
    'impossible numbers',
    { currentLevelUnlocked: -3, totalCurrency: -50 },
    { currentLevelUnlocked: 1, totalCurrency: 0 },
  ],
  [
    'a version that is none',
    { progressionVersion: 'two', hasCompletedFTUE: true, currentLevelUnlocked: 6 },
    { currentLevelUnlocked: 6 },
  ],
  [
    'upgrades that are no list',
    { purchasedUpgrades: 'all', totalCurrency: 900 },
    { purchasedUpgrades: [], totalCurrency: 900 },
  ],
  [
    'upgrades',
    { purchasedUpgrades: ['fieldScanner1', 'wings', 'fieldScanner1'] },
    { purchasedUpgrades: ['fieldScanner1', 'fieldScanner1'] },
  ],
  [
    'the old name of no-ads',
    { adsRemoved: true },
    { noAds: true, levelFinishInterstitialOptOut: { promptCompleted: true, choice: 'no-ads-purchased' } },
  ],
  [
    'an answer without its flag',
    { levelFinishInterstitialOptOut: { choice: 'offer-dismissed' } },
    { levelFinishInterstitialOptOut: { promptCompleted: true, choice: 'offer-dismissed' } },
  ],
  [
    'an unknown answer',
    { levelFinishInterstitialOptOut: { promptCompleted: true, choice: 'maybe' } },
    { levelFinishInterstitialOptOut: { promptCompleted: true, choice: 'play-with-ads' } },
  ],
  [
    'transactions',
    { validatedPurchaseTransactions: [' T1 ', 'T1', '', 7, 'T2'] },
    { validatedPurchaseTransactions: ['T1', 'T2'] },
  ],
  ['a streak', { winStreak: 3, currentLevelUnlocked: 9 }, { winStreak: 3 }],
  ['a lost streak', { winStreak: 0, currentLevelUnlocked: 9 }, { winStreak: 0 }],
  ['a streak out of bounds', { winStreak: '7', currentLevelUnlocked: 9 }, { winStreak: 3 }],
  ['no streak yet, where there should be one', { currentLevelUnlocked: 9 }, { winStreak: 1 }],
  [
    'events below their level',
    { currentLevelUnlocked: 7, timedEvents: { activeEvents: [] } },
    { timedEvents: undefined },
  ],
  [
    'energy above the cap',
    { energy: 12, adsWatchedCount: -1, adDate: '' },
    { energy: 12, adsWatchedCount: 0, adDate: '2026-06-20' },
  ],
])('loads %s', (_what, stored, expected) => {
  expect(load(stored)).toMatchObject(expected);
});

test('a profile keeps what it has and fills the rest', () => {
  expect(load({ profile: { username: '  Ada ', title: ' ' } }).profile).toMatchObject({
    username: 'Ada',
    title: 'Title',
  });
});

test('a save of a newer version keeps what only that version knows', () => {
  const inGameBoosters = { compass: 1, scarecrow: 0, freeze: 0, speed: 0, magnet: 5 };
  const newer = { progressionVersion: 3, purchasedUpgrades: ['wings'], pets: ['mole'], inGameBoosters };
  const storage = storageOf({ [SAVE_STORAGE_KEY]: JSON.stringify(newer) });
  const { live } = openPage(storage);
  live.current = changeBoosterCount(live.current, 'compass', 1);
  const written = { ...newer, inGameBoosters: { ...inGameBoosters, compass: 2 } };
  expect(JSON.parse(storage.texts[SAVE_STORAGE_KEY] ?? '')).toMatchObject(written);
  expect(load({ ...newer, progressionVersion: 2 })).not.toHaveProperty('pets');
});

test('every save that cannot be read is kept, also when there are several', () => {
  const storage = storageOf({});
  const texts = ['{', '{"totalCurrency": 9', '{'];
  for (const text of texts) {
    storage.set(SAVE_STORAGE_KEY, text);
    loadSaveData({ storage, now: NOW });
  }
  const kept = Object.entries(storage.texts).filter(([key]) => key.startsWith(UNREADABLE_SAVE_STORAGE_KEY));
  expect(kept.map(([, text]) => text)).toEqual(texts.slice(0, 2));
});

test.each(['{', 'null', '[1]'])('the unreadable save %s is put aside before the new game overwrites it', (text) => {
  const storage = storageOf({ [SAVE_STORAGE_KEY]: text });
  const fresh = loadSaveData({ storage, now: NOW });
  loadSaveData({ storage, now: NOW });
  expect(fresh).toEqual(createDefaultSaveData(NOW));
  expect(console.warn).toHaveBeenCalledTimes(1);
  openPage(storage).live.current = fresh;
  expect(storage.texts[UNREADABLE_SAVE_STORAGE_KEY]).toBe(text);
});

test('blocked storage lets the game play on and is told once', async () => {
  const { live, onRefused } = openPage({ get: () => null, set: () => false, remove: () => {} });
  live.current = { ...live.current, totalCurrency: 5 };
  live.current = { ...live.current, totalCurrency: live.current.totalCurrency + 5 };
  expect(live.current).toMatchObject({ energy: 5, totalCurrency: 10 });
  await Promise.resolve();
  expect(onRefused).toHaveBeenCalledTimes(1);
});

describe('two pages of the game', () => {
  const pay = ({ live }: ReturnType<typeof openPage>, coins: number) => {
    live.current = { ...live.current, totalCurrency: live.current.totalCurrency + coins };
  };

  test('build on what the other has done, however long they slept', async () => {
    const storage = storageOf({});
    const [forgotten, played] = [openPage(storage), openPage(storage)];
    pay(forgotten, 10);
    await Promise.resolve();
    pay(played, 100);
    played.live.current = { ...played.live.current, currentLevelUnlocked: 4 };
    await Promise.resolve();
    pay(forgotten, 1);
    await Promise.resolve();
    for (const { live } of [forgotten, played]) {
      expect(live.current).toMatchObject({ totalCurrency: 111, currentLevelUnlocked: 4 });
    }
    await Promise.resolve();
    expect([forgotten, played].map(({ onTakenOver }) => onTakenOver.mock.calls.length)).toEqual([1, 2]);
  });

  test('keep their own save when the stored one is gone or nonsense', async () => {
    const storage = storageOf({});
    const page = openPage(storage);
    pay(page, 10);
    for (const text of ['', '{"totalCurrency":']) {
      await Promise.resolve();
      storage.texts[SAVE_STORAGE_KEY] = text;
      pay(page, 1);
    }
    expect(load(storage.texts[SAVE_STORAGE_KEY]).totalCurrency).toBe(12);
    expect(page.onTakenOver).not.toHaveBeenCalled();
  });
});

describe('the copy of the save', () => {
  const textOf = (totalCurrency: number) => JSON.stringify({ progressionVersion: 2, totalCurrency });
  const openedTab = storageOf({});
  beforeAll(() => repairStoredSave({ storage: storageOf({}), copy: new MemoryCopy(), tab: openedTab }));
  const coinsIn = (storage: SafeStorage) => loadSaveData({ storage, now: NOW }).totalCurrency;

  test.each<[what: string, text: string | null, number: number | null, coins: number, tab?: SafeStorage]>([
    ['is newer than local storage after a sudden end', textOf(1), 7, 50],
    ['is newer than a save whose number never got as far as the disk', textOf(1), null, 50],
    ['is all there is', null, null, 50],
    ['is beside a text that is no save', '{', 8, 50],
    ['was followed by a save', textOf(60), 9, 60],
    ['stands for a save that was replaced by hand', textOf(3), 8, 3],
    ['stands for one that was replaced after all had been cleared', textOf(3), null, 3, openedTab],
  ])('that %s', async (_what, text, number, coins, tab = storageOf({})) => {
    const storage = storageOf({});
    if (text !== null) storage.set(SAVE_STORAGE_KEY, text);
    if (number !== null) storage.set(SAVE_NUMBER_STORAGE_KEY, String(number));
    const copy = new MemoryCopy({ text: textOf(50), number: 8 });
    await repairStoredSave({ storage, copy, tab });
    expect(coinsIn(storage)).toBe(coins);

    // Whichever save was loaded, the game continues from it, and the next sudden end loses nothing of it.
    const disk = storageOf({ ...storage.texts });
    const { live } = openPage(storage, copy);
    live.current = { ...live.current, totalCurrency: coins + 1000 };
    expect(await live.isSafe()).toBe(true);
    await repairStoredSave({ storage: disk, copy, tab: storageOf({}) });
    expect(coinsIn(disk)).toBe(coins + 1000);
  });

  test.each([
    ['wins over what the game writes', 8, 50],
    ['is replaced by what the game writes, unless it is newer,', 7, 1001],
  ])('%s while a slow repair is still reading it', async (_what, number, coins) => {
    const storage = storageOf({ [SAVE_STORAGE_KEY]: textOf(1), [SAVE_NUMBER_STORAGE_KEY]: '7' });
    const disk = storageOf({ ...storage.texts });
    const copy = new MemoryCopy({ text: textOf(50), number });
    const slowCopy = { read: () => new Promise((resolve) => setTimeout(resolve)).then(copy.read) };
    const repair = repairStoredSave({ storage, copy: slowCopy, tab: storageOf({}) });
    const live = new LiveSave({ storage, copy, repair, onTakenOver: vi.fn(), onRefused: vi.fn() });
    live.current = { ...live.current, totalCurrency: 1001 };
    expect(await live.isSafe()).toBe(false);
    await repair;
    expect(await live.isSafe()).toBe(true);
    expect(live.current.totalCurrency).toBe(coins);

    // The app ends before the disk has anything of this.
    await repairStoredSave({ storage: disk, copy, tab: storageOf({}) });
    expect(coinsIn(disk)).toBe(coins);
  });

  test('that is cut off leaves a good save alone', async () => {
    const storage = storageOf({ [SAVE_STORAGE_KEY]: textOf(60), [SAVE_NUMBER_STORAGE_KEY]: '7' });
    await repairStoredSave({ storage, copy: new MemoryCopy({ text: '{"totalCurr', number: 8 }), tab: storageOf({}) });
    expect(coinsIn(storage)).toBe(60);
  });

  const silence = () => new Promise<never>(() => {});
  test.each([
    { what: 'is refused', write: async () => false, isLasting: true },
    { what: 'never ends', write: silence, isLasting: true },
    { what: 'finds no IndexedDB', write: (text: NumberedText) => new DurableText('text').write(text), isLasting: true },
    { what: 'cannot begin, as the old one cannot be read,', write: silence, repair: silence(), isLasting: true },
    { what: 'may hold more than a new save', write: silence, repair: silence(), texts: {}, isLasting: false },
    { what: 'is written when the save itself is refused', write: async () => true, isFull: true, isLasting: false },
  ])('that $what leaves a lasting save: $isLasting', async ({ write, repair, texts, isFull, isLasting }) => {
    vi.useFakeTimers();
    const storage = storageOf(texts ?? { [SAVE_STORAGE_KEY]: textOf(60) });
    if (isFull) storage.set = () => false;
    const options = { storage, copy: { write }, onTakenOver: vi.fn(), onRefused: vi.fn() };
    const live = new LiveSave(repair ? { ...options, repair } : options);
    live.current = { ...live.current, totalCurrency: 160 };
    const answer = vi.fn();
    void live.isLasting().then(answer);
    await vi.advanceTimersByTimeAsync(59_000);
    expect(answer).not.toHaveBeenCalled();
    await vi.advanceTimersByTimeAsync(1_000);
    vi.useRealTimers();
    expect(answer).toHaveBeenCalledWith(isLasting);
  });

  test('does not come back if it is from a session that local storage never knew of', async () => {
    const storage = storageOf({ [SAVE_STORAGE_KEY]: textOf(1), [SAVE_NUMBER_STORAGE_KEY]: '7' });
    const copy = new MemoryCopy({ text: textOf(50), number: 100 });
    const { live } = openPage(storage, copy);
    live.current = { ...live.current, totalCurrency: 9000 };
    await repairStoredSave({ storage, copy, tab: storageOf({}) });
    expect(coinsIn(storage)).toBe(9000);
  });

  test('gets what was put into local storage by hand while the game runs', async () => {
    const [storage, copy] = [storageOf({}), new MemoryCopy()];
    const { live } = openPage(storage, copy);
    live.current = { ...live.current, totalCurrency: 10 };
    await Promise.resolve();
    storage.set(SAVE_STORAGE_KEY, textOf(77));
    expect(live.current.totalCurrency).toBe(77);
    expect((await copy.read())?.text).toBe(textOf(77));
  });
});

describe('damaged saves', () => {
  const rich: SaveData = {
    ...createDefaultSaveData(NOW),
    totalCurrency: 4200,
    purchasedUpgrades: ['betterBoots1'],
    hasCompletedFTUE: true,
    currentLevelUnlocked: 14,
    noAds: true,
    hasCompletedWinStreakTutorial: true,
    winStreak: 2,
    energy: 3,
    validatedPurchaseTransactions: ['T1'],
    purchasedLimitedShopOfferIds: ['starter_pack'],
    ...ownedBoosters({ compass: 2, scarecrow: 1, speed: 4 }),
    dailyLoginRewards: { claimedDays: [1, 2], nextDay: 3, lastClaimedUtcDate: '2026-06-19' },
    infiniteBoosters: {
      activeWindows: [
        { type: 'infinite_energy_1h', endsAtTimestamp: NOW + 1000, unwatchedMs: 1000, watchedAtTimestamp: NOW },
      ],
    },
    openRuns: [{ pageId: 'page', coins: 900, boosters: { backpack: 1, compass: 2 } }],
    timedEvents: {
      activeEvents: [
        {
          eventId: 'treasure-hunt-gnome',
          spawnableId: 'gnome',
          endsAtTimestamp: NOW + 1000,
          collectedCount: 3,
          unlockedMilestoneIndices: [0],
          claimedMilestoneIndices: [],
          levelProgress: [{ levelId: 'level-12', collectedSlotIndices: [0, 2] }],
          pendingEndScreen: null,
        },
      ],
    },
  };
  /** Fields that must not be lost because of a fault in another field. */
  const PRECIOUS = [
    'totalCurrency',
    'currentLevelUnlocked',
    'purchasedUpgrades',
    'noAds',
    'validatedPurchaseTransactions',
    'purchasedLimitedShopOfferIds',
    'inGameBoosters',
    'outerBoosters',
    'infiniteBoosters',
    'openRuns',
    'energy',
  ] as const;
  const WRONG_VALUES = [null, true, 'x', -7, -1e300, 1e300, 0.5, [null, -1, 'x'], {}, 'endless'];

  /** Lists all fields at any depth, each as the object that contains it and its name there. */
  function fieldsOf(value: unknown): [object, string][] {
    if (typeof value !== 'object' || value === null) return [];
    return Object.entries(value).flatMap(([key, inner]) => [[value, key], ...fieldsOf(inner)]);
  }

  /**
   * Returns the same damage for the same index. Over all indices, every field gets every wrong value and is removed
   * once. Up to three random faults are added, and sometimes the text is cut short.
   */
  function damage(index: number): { text: string; soundFields: ReadonlySet<string> } {
    const seed = hashString32(`damage:${index}`);
    let draws = 0;
    const pick = (count: number) => Math.floor(hashToUnit(seed, draws++) * count);
    const save = structuredClone(rich);
    const breakField = (field: number, fault: number) => {
      const fields = fieldsOf(save);
      const [holder, key] = fields[field % fields.length] ?? [save, 'energy'];
      if (fault === WRONG_VALUES.length) Reflect.deleteProperty(holder, key);
      else Reflect.set(holder, key, structuredClone(WRONG_VALUES[fault]));
    };
    breakField(index, Math.floor(index / fieldsOf(rich).length) % (WRONG_VALUES.length + 1));
    for (let more = pick(4); more > 0; more--) breakField(pick(1000), pick(WRONG_VALUES.length + 1));
    const text = JSON.stringify(save).replaceAll('"endless"', '1e999');
    if (pick(20) === 0) return { text: text.slice(0, pick(text.length)), soundFields: new Set() };
    const sound = Object.entries(rich).filter(([name, value]) => isDeepStrictEqual(Reflect.get(save, name), value));
    return { text, soundFields: new Set(sound.map(([name]) => name)) };
  }

  /** Returns the paths of all numbers that no valid save contains. Only timestamps may be negative. */
  function badNumbers(value: unknown, path = ''): string[] {
    if (typeof value === 'number') {
      const isSound = Number.isFinite(value) && (value >= 0 || path.endsWith('Timestamp'));
      return isSound ? [] : [`${path}: ${value}`];
    }
    if (typeof value !== 'object' || value === null) return [];
    return Object.entries(value).flatMap(([key, entry]) => badNumbers(entry, `${path}.${key}`));
  }

  test('a thousand of them all load into a game that plays', () => {
    for (let index = 0; index < 1000; index++) {
      const { text, soundFields } = damage(index);
      let save = load(text);
      // The level may even rise, because a save without a version is treated as an old one.
      const isLost = (name: keyof SaveData) =>
        name === 'currentLevelUnlocked' ? save[name] < rich[name] : !isDeepStrictEqual(save[name], rich[name]);
      expect(
        PRECIOUS.filter((name) => soundFields.has(name) && isLost(name)),
        text,
      ).toEqual([]);
      let writes = 0;
      const access = {
        now: () => NOW,
        getSaveData: () => save,
        setSaveData: (next: SaveData) => {
          writes++;
          save = next;
        },
      };
      new InfiniteBoosterService(access).watch();
      const { events } = new TimedEventService(access).getState();
      const writesOnce = writes;
      new TimedEventService(access).getState();
      const spent = spendRunEnergy(applyEnergyRegen(save, NOW), NOW);
      const later = applyEnergyRegen(spent, NOW + 3 * ENERGY_REGEN_INTERVAL_MS);

      const faults = badNumbers([save, getRunModifiers(save), events, later]);
      expect(faults, text).toEqual([]);
      expect(writes, text).toBe(writesOnce);
      expect(later.energy, text).toBeGreaterThanOrEqual(Math.min(5, spent.energy + 2));
      for (const event of events) {
        expect(event.timeRemainingMs, text).toBeGreaterThan(0);
        expect(event.timeRemainingMs, text).toBeLessThanOrEqual(event.durationSeconds * 1000);
      }
    }
  });
});
