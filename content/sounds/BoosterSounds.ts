/*
 * Builds one sound for each booster by placing short noises, knocks and notes on a stretch of
 * silence. The bright notes are multiples of a single pitch, and a room effect comes last, so it
 * covers all layers together. Calls of `plus` in loops change the sound in place, which is why
 * their results are dropped.
 */
import { bell } from './BellSounds.ts';
import type { Sound } from './Sound.ts';
import { glide, ring, swell } from './Sound.ts';
import type { Synth } from './Synth.ts';
import { knock } from './WoodSounds.ts';

const A5 = 880;

/** Two ticks of a compass needle and a bright bell. */
export function boosterCompass(synth: Synth): Sound {
  const tick = synth.struck(0.05, [
    [1750, 0.012, 1],
    [3100, 0.006, 0.6],
  ]);
  return synth
    .silence(0.8)
    .plus(tick.copy())
    .plus(tick.shape(0.7), 0.075)
    .plus(bell(synth, 0.5, A5).shape(0.6), 0.15)
    .plus(bell(synth, 0.5, A5 * 1.5), 0.26)
    .room({ seconds: 0.6, wet: 0.25, damping: 5000 });
}

/** Crackling ice, followed by ringing glass. */
export function boosterFreeze(synth: Synth): Sound {
  const ice = synth.silence(1);
  for (let i = 0; i < 26; i++) {
    const crack = synth.struck(0.04, [
      [synth.random(1900, 4600), synth.random(0.002, 0.007), 1],
      [synth.random(900, 1500), 0.004, 0.4],
    ]);
    // The exponent crowds the cracks towards the start: a random 0.5 gives 0.14 s instead of 0.21
    // s.
    ice.plus(crack.shape(synth.random(0.1, 0.4)), 0.42 * synth.random() ** 1.6);
  }
  [1.5, 2, 2.25, 3].forEach((step, i) => {
    const glass = synth.struck(0.85, [
      [A5 * step, 0.24, 1],
      [A5 * step * 1.004, 0.2, 0.6],
      [A5 * step * 2.76, 0.05, 0.12],
    ]);
    // Each glass note enters 0.07 s after the one before and is quieter: the factors fall from
    // 0.42 to about 0.2.
    ice.plus(glass.shape(ring(10, 0.012)).shape(0.42 / (1 + i * 0.35)), 0.05 + i * 0.07);
  });
  return ice.lowpass(7500).room({ seconds: 1, wet: 0.4, damping: 5500 });
}

/** A pole knocked into the ground, rustling straw and a squeak. */
export function boosterScarecrow(synth: Synth): Sound {
  const straw = synth.silence(0.3);
  for (let i = 0; i < 40; i++) {
    const stalk = synth.noise(0.012).bandpass(synth.random(1800, 4200), 1.5).shape(ring(0.003, 0.001));
    // Stalks start before 0.26 s and last 0.012 s, so they fit into the 0.3 s of straw.
    straw.plus(stalk.shape(synth.random(0.2, 0.7)), 0.26 * synth.random());
  }
  const squeak = synth
    .tone(0.2, glide([0, 640], [0.07, 1080], [0.12, 900], [0.18, 1240]), [1, 0.35, 0.12, 0.05])
    .shape(swell(0.05, 0.19));
  // Both knocks start together, the straw follows at 0.07 s, and the squeak enters at 0.36 s, just
  // as the straw runs out.
  return synth
    .silence(0.7)
    .plus(knock(synth, 0.3, 128))
    .plus(knock(synth, 0.2, 520).shape(0.8))
    .plus(synth.noise(0.1).lowpass(500).shape(ring(0.02, 0.001)).shape(0.8))
    .plus(straw.shape(1.2), 0.07)
    .plus(squeak.shape(0.9), 0.36)
    .peakAt(2)
    .press(1)
    .room({ seconds: 0.3, wet: 0.2 });
}

/** A quick, rising whoosh followed by light bells. */
export function boosterSpeedup(synth: Synth): Sound {
  const whoosh = synth
    .noise(0.5)
    .bandpass(glide([0, 380], [0.34, 3000]), 1.6)
    .shape(swell(0.26, 0.48))
    .plus(
      synth
        .tone(0.4, glide([0, 190], [0.36, 760]), [1, 0.3, 0.1])
        .shape(swell(0.2, 0.38))
        .shape(0.35),
    );
  const sound = synth
    .silence(0.8)
    .plus(whoosh)
    .plus(synth.noise(0.06).bandpass(1400, 0.6).shape(ring(0.014, 0.002)).peakAt(-4));
  // Notes of a major chord, 880, 1100, 1320 and 1760 Hz, enter from 0.24 s on, while the whoosh is
  // still rising.
  [1, 1.25, 1.5, 2].forEach((step, i) => {
    sound.plus(bell(synth, 0.45, A5 * step).shape(0.32), 0.24 + i * 0.055);
  });
  return sound.room({ seconds: 0.5, wet: 0.25, damping: 5000 });
}
