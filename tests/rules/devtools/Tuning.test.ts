import { afterEach, expect, test, vi } from 'vitest';
import { createTunerSliders } from '../../../src/game/devtools/tuners/TunerSliders.ts';
import { Tuning } from '../../../src/game/devtools/tuners/Tuning.ts';

const KEY = 'tuning';
const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
afterEach(() => {
  vi.unstubAllGlobals();
  warn.mockClear();
});

/** Simulates the visit of a developer on a device that has stored these texts. */
function visit(texts: Map<string, string>) {
  const localStorage = {
    getItem: (key: string) => texts.get(key) ?? null,
    setItem: (key: string, text: string) => texts.set(key, text),
  };
  vi.stubGlobal('window', { localStorage });
  const layout = { x: 20, y: 30, size: 8 };
  const sliders = createTunerSliders('Clock', layout, { x: ['X', -40, 280], size: ['Size', 8, 44, 0.5] });
  const onChange = vi.fn();
  return { layout, onChange, tuning: new Tuning({ groups: [sliders], storageKey: KEY, onChange }) };
}

test('changes a layout in place, holds it to its ranges, and remembers it until the reset', () => {
  const texts = new Map<string, string>();
  const { layout, onChange, tuning } = visit(texts);
  tuning.change({ 'Clock X': 500, 'Clock Size': Number.NaN });
  expect(layout).toEqual({ x: 280, y: 30, size: 8 });
  expect(onChange).toHaveBeenCalledTimes(2);

  const later = visit(texts);
  expect(later.layout).toEqual({ x: 280, y: 30, size: 8 });
  later.tuning.reset();
  expect(later.layout.x).toBe(20);
  expect(visit(texts).layout.x).toBe(20);
});

test.each([
  ['no JSON', '{"Clock X":', { x: 20, y: 30, size: 8 }],
  ['no record', '7', { x: 20, y: 30, size: 8 }],
  ['sliders that are gone, and texts', '{"Clock Z":3,"Clock X":"12","Clock Size":"big"}', { x: 12, y: 30, size: 8 }],
])('starts with %s', (_what, stored, expected) => {
  expect(visit(new Map([[KEY, stored]])).layout).toEqual(expected);
});
