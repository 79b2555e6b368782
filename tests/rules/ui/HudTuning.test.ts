/*
 * Checks how HUD settings survive between visits and what becomes of stored text that does not
 * fit. A map stands in for the device's storage and lasts for one test, while each visit loads the
 * modules afresh. Whatever a later visit sees must therefore have passed through the stored text.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';

const KEY = 'burrowlark-gameplay-hud-tuning-v2';
const device = new Map<string, string>();

beforeEach(() => {
  device.clear();
  const localStorage = {
    getItem: (key: string) => device.get(key) ?? null,
    setItem: (key: string, text: string) => device.set(key, text),
  };
  vi.stubGlobal('window', { localStorage });
});
afterEach(() => vi.unstubAllGlobals());

/** Starts the game anew, which then reads what the device has stored. */
async function visit() {
  // Without this the import would return the cached module, with the settings of the visit before
  // still in memory.
  vi.resetModules();
  const { HUD_LAYOUT } = await import('../../../src/game/ui/hud/HudLayout.ts');
  return { HUD_LAYOUT, ...(await import('../../../src/game/ui/hud/HudTuning.ts')) };
}

// Numbers are rounded and held within a range: 9 cards become 5, 2.5 become 3, and 0 hearts become
// 1. A field that is missing or null keeps its default, but a text in place of a number ends at 1
// card.
test.each([
  { name: 'nothing', stored: '', cards: 3, hearts: 5, titleSize: 0 },
  { name: 'a text that is cut off', stored: '{"tasks":{"maxCards":5', cards: 3, hearts: 5, titleSize: 0 },
  { name: 'a record of other fields', stored: '{"Tasks Gap":7,"tasks":null}', cards: 3, hearts: 5, titleSize: 8 },
  { name: 'too large a number', stored: '{"tasks":{"maxCards":9}}', cards: 5, hearts: 5, titleSize: 8 },
  { name: 'a fraction', stored: '{"tasks":{"maxCards":2.5},"hearts":{"max":0}}', cards: 3, hearts: 1, titleSize: 8 },
  { name: 'a text', stored: '{"tasks":{"maxCards":"3"}}', cards: 1, hearts: 5, titleSize: 8 },
])('the HUD takes $name from the device', async ({ stored, cards, hearts, titleSize }) => {
  device.set(KEY, stored);
  const { tasks, hearts: bar, awakening } = (await visit()).getGameplayHudTuning();
  expect([tasks.maxCards, bar.max, awakening.titleFontSize]).toEqual([cards, hearts, titleSize]);
});

test('a timer from the layout in which it stood at the right edge returns to its place', async () => {
  device.set(KEY, '{"timer":{"x":240,"y":50}}');
  const { getGameplayHudTuning, HUD_LAYOUT } = await visit();
  // Only x falls back to the layout; the stored y of 50 is kept.
  expect(getGameplayHudTuning().timer).toEqual({ ...HUD_LAYOUT.timer, y: 50 });
});

test('changes stay within their ranges and on the device, until the reset', async () => {
  const { updateGameplayHudTuning, subscribeGameplayHudTuning } = await visit();
  const onChange = vi.fn();
  subscribeGameplayHudTuning(onChange);
  updateGameplayHudTuning((tuning) => {
    tuning.timer.x = -500;
    return tuning;
  });
  // One call in total means that subscribing alone does not notify.
  expect(onChange).toHaveBeenCalledTimes(1);

  const later = await visit();
  // The -500 was cut to the lower limit of -40 before it was stored, as this visit has only the
  // stored text to go by.
  expect(later.getGameplayHudTuning().timer.x).toBe(-40);
  later.resetGameplayHudTuning();
  expect((await visit()).getGameplayHudTuning().timer).toEqual(later.HUD_LAYOUT.timer);
});
