import type { SfxId } from '../../src/game/engine/SfxCatalog.ts';
import { SFX_VOLUMES } from '../../src/game/engine/SfxCatalog.ts';
import { Sound } from './Sound.ts';

/** A phone's speaker gives nothing below this pitch, in Hz. */
export const PHONE_FLOOR = 500;
/** From here on the ear hears better, by about 4 dB. */
const KEEN_PITCH = 1500;
const KEEN_GAIN = 0.6;
/** The ear takes in so much at a time. */
const GLANCE_SECONDS = 0.1;
const STEP_SECONDS = 0.01;
const SILENCE = -100;

/** A sound and what the game does to it. */
export interface PlayedSound {
  id: SfxId;
  volumeMultiplier?: number;
  playbackRate?: number;
}

/** What leaves the speaker when the game plays a file. */
export function playSound(
  { samples, rate }: Sound,
  { id, volumeMultiplier = 1, playbackRate = 1 }: Readonly<PlayedSound>,
): Sound {
  return new Sound(samples.slice(), rate * playbackRate).shape(Math.min(1, SFX_VOLUMES[id] * volumeMultiplier));
}

/** How loud somebody hears it who holds a phone, in dB: a short sound at its height, a long one where it is full. */
export function phoneLoudness(sound: Sound): number {
  const levels = phoneLevels(sound).sort((a, b) => a - b);
  return levels[Math.floor(levels.length * 0.95)] ?? SILENCE;
}

/** The same for every hundredth of a second. */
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
