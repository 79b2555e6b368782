import type { SfxId } from '../../src/game/engine/sound/SfxCatalog.ts';
import { SFX_VOLUMES } from '../../src/game/engine/sound/SfxCatalog.ts';
import { Sound } from './Sound.ts';

/** Lowest frequency that a phone's speaker plays, in Hz. */
export const PHONE_FLOOR = 500;
/** Frequency in Hz from which the ear is more sensitive, by about 4 dB. */
const KEEN_PITCH = 1500;
const KEEN_GAIN = 0.6;
/** Time over which the ear averages loudness. */
const GLANCE_SECONDS = 0.1;
const STEP_SECONDS = 0.01;
const SILENCE = -100;

/** A sound with the options with which the game plays it. */
export interface PlayedSound {
  id: SfxId;
  volumeMultiplier?: number;
  playbackRate?: number;
}

/** Returns a sound as the game plays it, with its volume and speed applied. */
export function playSound(
  { samples, rate }: Sound,
  { id, volumeMultiplier = 1, playbackRate = 1 }: Readonly<PlayedSound>,
): Sound {
  return new Sound(samples.slice(), rate * playbackRate).shape(Math.min(1, SFX_VOLUMES[id] * volumeMultiplier));
}

/** Returns how loud a sound seems on a phone, in dB. Only its loudest moments count. */
export function phoneLoudness(sound: Sound): number {
  const levels = phoneLevels(sound).sort((a, b) => a - b);
  return levels[Math.floor(levels.length * 0.95)] ?? SILENCE;
}

/** Returns how loud each hundredth of a second seems on a phone, in dB. */
export function phoneLevels(sound: Sound): number[] {
  const { rate, samples } = sound
    .copy()
    .highpass(PHONE_FLOOR, 0.54)
    .highpass(PHONE_FLOOR, 1.31)
    .brighten(KEEN_PITCH, KEEN_GAIN);
  let sum = 0;
  const energy = Array.from(samples, (sample) => {
    sum += sample * sample;
    return sum;
  });
  const energyUntil = (seconds: number): number => energy[Math.min(energy.length, Math.round(seconds * rate)) - 1] ?? 0;
  return Array.from({ length: Math.ceil((sound.seconds + GLANCE_SECONDS) / STEP_SECONDS) }, (_, i) => {
    const now = i * STEP_SECONDS;
    const heard = energyUntil(now) - energyUntil(now - GLANCE_SECONDS);
    return 10 * Math.log10(heard / (GLANCE_SECONDS * rate) + 10 ** (SILENCE / 10));
  });
}
