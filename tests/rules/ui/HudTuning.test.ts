import { afterEach, beforeEach, expect, it, vi } from 'vitest';

const KEY = 'burrowlark-gameplay-hud-tuning-v2';

/** The store reads the device when the program loads: each case loads it anew. */
async function loadWith(stored: object) {
  const values = new Map([[KEY, JSON.stringify(stored)]]);
  const localStorage = {
    getItem: (key: string) => values.get(key) ?? null,
    setItem: (key: string, value: string) => values.set(key, value),
  };
  vi.stubGlobal('window', { localStorage });
  vi.stubGlobal('localStorage', localStorage);
  return import('../../../src/game/ui/hud/HudTuning.ts');
}

beforeEach(() => vi.resetModules());
afterEach(() => vi.unstubAllGlobals());

it('brings a timer of the old layout back from the right edge, and nothing else', async () => {
  const { getGameplayHudTuning } = await loadWith({ timer: { x: 240, y: 50 }, tasks: { maxCards: 9 } });
  expect(getGameplayHudTuning().timer.x).toBeCloseTo(154.69);
  expect(getGameplayHudTuning().timer.y).toBe(50);
  expect(getGameplayHudTuning().tasks.maxCards).toBe(5);
  expect(getGameplayHudTuning().awakening.titleFontSize).toBe(8);
});

it('tells those who draw the HUD when a developer drags it', async () => {
  const { setHudDragMode, subscribeHudDragMode, isHudDragMode } = await loadWith({});
  const listener = vi.fn();
  const unsubscribe = subscribeHudDragMode(listener);
  setHudDragMode(true);
  unsubscribe();
  setHudDragMode(false);
  expect(listener.mock.calls).toEqual([[true]]);
  expect(isHudDragMode()).toBe(false);
});
