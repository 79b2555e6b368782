import { basename } from 'node:path';
import { expect, it } from 'vitest';
import { renderSound } from '../../../content/sounds/Recipes.ts';
import { SFX_FILES, sfxIdFromUrl } from '../../../src/game/engine/SfxCatalog.ts';

const LOOPS = ['collect', 'rain'];
const effects = SFX_FILES.filter((url) => !url.includes('music'));
const step = (samples: Float32Array, i: number): number => Math.abs((samples[i] ?? 0) - (samples.at(i - 1) ?? 0));

it('has 43 sounds, and knows no others', () => {
  expect(SFX_FILES).toHaveLength(43);
  expect(SFX_FILES).toEqual([...SFX_FILES].sort());
  expect(() => sfxIdFromUrl('/assets/sfx/bang-2.wav')).toThrow('Unknown SFX id for url: /assets/sfx/bang-2.wav');
});

it.each(effects)('%s answers at once and ends without a click', (url) => {
  const id = sfxIdFromUrl(url);
  const { samples, rate } = renderSound(id, basename(url, '.wav'));
  const peak = samples.reduce((loudest, sample) => Math.max(loudest, Math.abs(sample)), 0);
  expect(20 * Math.log10(peak)).toBeCloseTo(id === 'rain' ? -14 : -3, 3);
  expect(samples.findIndex((sample) => Math.abs(sample) > peak / 10) / rate).toBeLessThan(0.025);
  // A loop runs on from its end into its start, so the seam is a step like any other.
  const usual = samples.reduce((sum, _, i) => sum + step(samples, i), 0) / samples.length;
  if (LOOPS.includes(id)) expect(step(samples, 0)).toBeLessThan(3 * usual);
  else expect(Math.abs(samples.at(-1) ?? 1)).toBeLessThan(0.001);
});
