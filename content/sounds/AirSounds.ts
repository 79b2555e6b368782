/*
 * Builds sounds of flight, diving and rain from filtered noise, tones and short struck drops. Each
 * function layers its parts on a base sound and returns the mix. Random values come from the synth
 * that is passed in.
 */
import type { Sound } from './Sound.ts';
import { glide, ring, swell } from './Sound.ts';
import type { Synth } from './Synth.ts';

/** Two wing beats and a light swish. */
export function fly(synth: Synth): Sound {
  // One factor scales the swish and both wing beats, so they stay in tune: at 1.2, the sweep peaks
  // at 2520 Hz and the first beat lies at 3000 Hz.
  const height = synth.random(0.85, 1.2);
  const peak = synth.random(0.05, 0.11);
  return synth
    .noise(0.3)
    .bandpass(glide([0, 700 * height], [peak, 2100 * height], [0.28, 1100 * height]), 1.6)
    .lowpass(5000)
    .shape(swell(peak, 0.28))
    .peakAt(-16)
    .plus(wingBeat(synth, 2500 * height))
    .plus(wingBeat(synth, 2150 * height).shape(0.8), synth.random(0.03, 0.045));
}

function wingBeat(synth: Synth, pitch: number): Sound {
  return synth.noise(0.04).bandpass(pitch, 3).shape(ring(0.006, 0.001)).peakAt(0);
}

/** A falling whoosh with an echo, for a dive into the burrow. */
export function enterCave(synth: Synth): Sound {
  const fall = synth
    .noise(0.45)
    .bandpass(glide([0, 1900], [0.4, 240]), 1.5)
    .shape(swell(0.08, 0.43))
    .plus(
      synth
        .tone(0.42, glide([0, 520], [0.4, 105]), [1, 0.2])
        .shape(swell(0.07, 0.41))
        .shape(0.35),
    );
  // The echo starts at 0.16 s and the fall lasts 0.45 s, so both end by 0.61 s, within the silence
  // laid down first.
  return synth
    .silence(0.7)
    .plus(fall)
    .plus(fall.copy().lowpass(900).shape(0.4), 0.16)
    .room({ seconds: 0.9, wet: 0.8, damping: 1500 });
}

/** Steady rain on leaves: distant noise, and thousands of single drops near by. */
export function rain(synth: Synth): Sound {
  const seconds = 6;
  const hush = synth
    .noise(seconds)
    .steady((sound) => sound.bandpass(1500, 0.35).lowpass(3800))
    .peakAt(-12);
  for (let drop = 0; drop < 2600; drop++) {
    const isHeavy = synth.random() < 0.12;
    const pitch = isHeavy ? synth.random(600, 1300) : synth.random(1400, 4200);
    const leaf = synth.struck(0.04, [[pitch, isHeavy ? 0.007 : 0.003, synth.random(0.02, 0.11)]]);
    // A drop of 0.04 s may start at 5.99 s and run past the end, hence `plusAround`. It changes
    // `hush` itself, so the result isn't needed.
    hush.plusAround(leaf, synth.random(0, seconds));
  }
  return hush;
}
