/*
 * Makes a pop and bell sounds tuned to multiples of one base pitch. `bell` supplies the single
 * note; the chime and the harvest loop place several of them in time.
 */
import type { Sound } from './Sound.ts';
import { glide, ring } from './Sound.ts';
import type { Synth } from './Synth.ts';

/** Key of the music, which continues while these sounds play. */
const D5 = 587.33;

export function pop(synth: Synth): Sound {
  return synth
    .tone(0.12, glide([0, 480], [0.05, 1250], [0.1, 1500]), [1, 0.15])
    .shape(ring(0.024, 0.004))
    .plus(synth.noise(0.01).bandpass(1800, 1).shape(ring(0.002, 0.0006)).shape(0.3));
}

export function readyChime(synth: Synth): Sound {
  // The last bell starts at 0.27 s and ends at 1.07 s, just within this silence. Its factor 2.52
  // is a major third above the octave.
  return synth
    .silence(1.1)
    .plus(bell(synth, 1, D5 * 1.5).shape(0.8))
    .plus(bell(synth, 0.9, D5 * 2).shape(0.85), 0.13)
    .plus(bell(synth, 0.8, D5 * 2.52), 0.27)
    .room({ seconds: 0.8, wet: 0.3, damping: 4500 });
}

/** Four even beats that loop for as long as the worker harvests. */
export function collect(synth: Synth): Sound {
  const seconds = 0.8;
  const beats = synth.silence(seconds);
  [1, 1.25, 1.5, 1.25].forEach((step, beat) => {
    const at = (beat * seconds) / 4;
    // The last beat starts at 0.6 s and its bell lasts 0.5 s, longer than the loop of 0.8 s, hence
    // `plusAround`.
    beats.plusAround(bell(synth, 0.5, D5 * step).shape(beat % 2 === 0 ? 0.9 : 0.7), at);
    beats.plusAround(bell(synth, 0.3, D5 * step * 2.006).shape(0.2), at + 0.05);
  });
  return beats.steady((sound) => sound.lowpass(5000).room({ seconds: 0.5, wet: 0.25 }));
}

/**
 * The second partial is slightly sharp, so it beats against the first: at 880 Hz they differ by
 * 2.64 Hz.
 */
export function bell(synth: Synth, seconds: number, pitch: number): Sound {
  return synth
    .struck(seconds, [
      [pitch, 0.26, 1],
      [pitch * 1.003, 0.2, 0.3],
      [pitch * 2.01, 0.12, 0.28],
      [pitch * 3.02, 0.06, 0.14],
      [pitch * 5.4, 0.02, 0.08],
    ])
    .shape(ring(10, 0.002));
}
