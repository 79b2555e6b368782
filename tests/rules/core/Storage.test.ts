import { afterEach, describe, expect, test, vi } from 'vitest';
import { loadOnce } from '../../../src/game/core/LoadOnce.ts';
import { createSafeLocalStorage, readStorageFlag, writeStorageFlag } from '../../../src/game/core/SafeStorage.ts';
import { createTuningStore } from '../../../src/game/core/TuningStore.ts';

/** A page whose storage is the given map, or refuses everything. */
function openPage(texts: Map<string, string> | null): void {
  const refuse = () => {
    throw new Error('storage is blocked');
  };
  vi.stubGlobal('window', {
    localStorage: {
      getItem: texts ? (key: string) => texts.get(key) ?? null : refuse,
      setItem: texts ? (key: string, text: string) => texts.set(key, text) : refuse,
      removeItem: texts ? (key: string) => texts.delete(key) : refuse,
    },
  });
}

afterEach(() => vi.unstubAllGlobals());

test('storage that is blocked or missing keeps nothing and throws nothing', () => {
  for (const open of [() => openPage(null), () => vi.unstubAllGlobals()]) {
    open();
    const storage = createSafeLocalStorage();
    expect(storage.set('key', 'text')).toBe(false);
    expect(storage.get('key')).toBeNull();
    storage.remove('key');
    expect(readStorageFlag('switch')).toBe(true);
  }
});

test('a switch is off only after it was turned off', () => {
  const texts = new Map([['odd', 'no']]);
  openPage(texts);
  writeStorageFlag('sound', false);
  expect([readStorageFlag('sound'), readStorageFlag('odd'), readStorageFlag('new')]).toEqual([false, true, true]);
  writeStorageFlag('sound', true);
  expect(readStorageFlag('sound')).toBe(true);
});

describe('tuning store', () => {
  const table = {
    gap: { default: 12, min: 0, max: 80 },
    title: { size: { default: 0, min: 8, max: 44 }, x: { default: 20, min: -40, max: 280 } },
    cards: { max: { default: 3, min: 1, max: 5, whole: true } },
  };
  const bareDefaults = { gap: 12, title: { size: 0, x: 20 }, cards: { max: 3 } };

  function open(stored?: string) {
    const texts = new Map(stored === undefined ? [] : [['tuning', stored]]);
    openPage(texts);
    const store = createTuningStore({
      table,
      storageKey: 'tuning',
      migrate: (record) => {
        if (record.gap === 'old') delete record.gap;
      },
    });
    return { store, texts };
  }

  test.each([
    ['nothing', undefined, bareDefaults],
    ['no JSON', '{"gap":', bareDefaults],
    ['null', 'null', bareDefaults],
    ['a number', '7', { gap: 12, title: { size: 8, x: 20 }, cards: { max: 3 } }],
    ['a part', '{"title":{"x":500,"y":1},"cards":null}', { gap: 12, title: { size: 8, x: 280 }, cards: { max: 3 } }],
    ['wrong kinds', '{"gap":"3","cards":{"max":2.5}}', { gap: 0, title: { size: 8, x: 20 }, cards: { max: 3 } }],
    ['an older form', '{"gap":"old","cards":{"max":9}}', { gap: 12, title: { size: 8, x: 20 }, cards: { max: 5 } }],
  ])('loads from %s', (_what, stored, expected) => {
    expect(open(stored).store.get()).toEqual(expected);
  });

  test('an update clamps, stores and then tells; a reset brings back the bare defaults', () => {
    const { store, texts } = open();
    const before = store.get();
    const seen: string[] = [];
    const stop = store.subscribe(() => seen.push(texts.get('tuning') ?? ''));
    store.update((copy) => {
      copy.title.x = Number.NaN;
      return copy;
    });
    const updated = { gap: 12, title: { size: 8, x: -40 }, cards: { max: 3 } };
    expect(store.get()).toEqual(updated);
    expect(before).toEqual(bareDefaults);
    store.reset();
    stop();
    store.update((copy) => ({ ...copy, gap: 1 }));
    expect(seen.map((text) => JSON.parse(text))).toEqual([updated, bareDefaults]);
  });

  test('goes on in memory when nothing can be kept', () => {
    openPage(null);
    const store = createTuningStore({ table, storageKey: 'tuning' });
    store.update((copy) => ({ ...copy, gap: 40 }));
    expect(store.get().gap).toBe(40);
  });
});

test('callers share one load, and after a failure the next call tries again', async () => {
  const load = vi.fn().mockRejectedValueOnce(new Error('lost')).mockResolvedValue('again');
  const loadShared = loadOnce<string>(load);
  const outcomes = await Promise.allSettled([loadShared(), loadShared()]);
  expect(outcomes.map((outcome) => outcome.status)).toEqual(['rejected', 'rejected']);
  expect(load).toHaveBeenCalledTimes(1);
  expect(await loadShared()).toBe('again');
});
