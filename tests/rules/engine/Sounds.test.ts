import { readFileSync } from 'node:fs';
import { describe, expect, it } from 'vitest';
import type { PlayedSound } from '../../../content/sounds/PhoneEar.ts';
import { phoneLoudness, playSound } from '../../../content/sounds/PhoneEar.ts';
import type { Sound } from '../../../content/sounds/Sound.ts';
import { decodeWav } from '../../../content/sounds/Wav.ts';
import { SFX_FILES, sfxIdFromUrl } from '../../../src/game/engine/sound/SfxCatalog.ts';

const LOOPS = ['collect', 'music', 'music-menu', 'rain'];
/** Sounds that may swell at their start. All other effects answer a touch or a hit. */
const SWELLING = ['death', 'enter-cave'];

/**
 * Order of loudness on a phone, from the front to the back, at the volume at which the game plays the sounds. Each
 * sound must be louder than all of the next row by at least `LEAD` dB.
 */
const LEAD = 1.5;
const ORDER: readonly (readonly [what: string, sounds: readonly PlayedSound[]])[] = [
  [
    'what turns the run',
    [
      { id: 'ready-chime' },
      { id: 'death' },
      { id: 'grunt' },
      { id: 'booster-compass' },
      { id: 'booster-freeze' },
      { id: 'booster-scarecrow' },
      { id: 'booster-speedup' },
    ],
  ],
  [
    'the harvest',
    [{ id: 'crop-enter-bag' }, { id: 'tree-cut', volumeMultiplier: 0.88 }, { id: 'pop' }, { id: 'enter-cave' }],
  ],
  [
    'what hands do',
    [
      { id: 'bag' },
      { id: 'button-click' },
      { id: 'collect', volumeMultiplier: 0.72 },
      { id: 'door-close' },
      { id: 'door-open' },
    ],
  ],
  ['what comes every second', [{ id: 'tree-cut', volumeMultiplier: 0.44 }, { id: 'fly' }]],
  ['the music', [{ id: 'music' }, { id: 'music-menu', playbackRate: 0.9 }]],
  ['the rain', [{ id: 'rain' }]],
];

const readSound = (url: string): Sound => decodeWav(readFileSync(`public${url}`));
const step = (samples: Float32Array, i: number): number => Math.abs((samples[i] ?? 0) - (samples.at(i - 1) ?? 0));

it('lists its sounds by name, and knows no others', () => {
  expect(SFX_FILES).toEqual([...SFX_FILES].sort());
  expect(() => sfxIdFromUrl('/assets/sfx/bang-2.wav')).toThrow('Unknown SFX id for url: /assets/sfx/bang-2.wav');
});

it.each(SFX_FILES)('%s answers at once, leaves headroom and ends without a click', (url) => {
  const id = sfxIdFromUrl(url);
  const { samples, rate } = readSound(url);
  const peak = samples.reduce((loudest, sample) => Math.max(loudest, Math.abs(sample)), 0);
  expect(20 * Math.log10(peak)).toBeLessThan(-0.5);
  if (LOOPS.includes(id)) {
    // A loop continues from its end to its start, so this step must be no larger than the others.
    const usual = samples.reduce((sum, _, i) => sum + step(samples, i), 0) / samples.length;
    expect(step(samples, 0)).toBeLessThan(3 * usual);
    return;
  }
  const start = samples.findIndex((sample) => Math.abs(sample) > peak / 10) / rate;
  expect(start).toBeLessThan(SWELLING.includes(id) ? 0.025 : 0.01);
  expect(Math.abs(samples.at(-1) ?? 1)).toBeLessThan(0.001);
});

describe('on a phone', () => {
  const loudness = ORDER.map(([what, sounds]) => {
    const levels = sounds.flatMap((played) =>
      SFX_FILES.filter((url) => sfxIdFromUrl(url) === played.id).map((url) =>
        phoneLoudness(playSound(readSound(url), played)),
      ),
    );
    return { what, softest: Math.min(...levels), loudest: Math.max(...levels) };
  });

  it.each(loudness.slice(1).map((behind, i) => ({ front: loudness[i], behind })))(
    '$front.what is heard over $behind.what',
    ({ front, behind }) => {
      expect(front?.softest).toBeGreaterThan(behind.loudest + LEAD);
    },
  );
});
