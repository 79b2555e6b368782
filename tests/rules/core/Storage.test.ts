import { afterEach, expect, test, vi } from 'vitest';
import { loadOnce } from '../../../src/game/core/LoadOnce.ts';
import { createSafeLocalStorage, readStorageFlag, writeStorageFlag } from '../../../src/game/core/SafeStorage.ts';

/** Simulates a page whose storage is the given map, or refuses everything if there is none. */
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

test('callers share one load, and after a failure the next call tries again', async () => {
  const load = vi.fn().mockRejectedValueOnce(new Error('lost')).mockResolvedValue('again');
  const loadShared = loadOnce<string>(load);
  const outcomes = await Promise.allSettled([loadShared(), loadShared()]);
  expect(outcomes.map((outcome) => outcome.status)).toEqual(['rejected', 'rejected']);
  expect(load).toHaveBeenCalledTimes(1);
  expect(await loadShared()).toBe('again');
});
