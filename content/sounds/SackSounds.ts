/*
 * Builds two sack effects from a gliding tone, a brief impact and a shared rustle. A random weight
 * or size divides the pitches of tone and impact, so larger values sound lower.
 */
import type { Sound } from './Sound.ts';
import { glide, ring } from './Sound.ts';
import type { Synth } from './Synth.ts';

/** A cloth sack that lands and rustles. */
export function bag(synth: Synth): Sound {
  const weight = synth.random(0.75, 1.3);
  // A weight of 1.25 slides from 184 to 100 Hz. The rustle starts at most 0.03 s in and lasts 0.22
  // s, which just fits the tone's 0.25 s; `plus` would cut off more.
  return synth
    .tone(0.25, glide([0, 230 / weight], [0.05, 125 / weight]))
    .shape(ring(0.032, 0.003))
    .shape(0.5)
    .plus(
      synth
        .noise(0.25)
        .bandpass(560 / weight, 0.7)
        .shape(ring(0.03, 0.006))
        .peakAt(-1),
    )
    .plus(rustle(synth, 0.22), synth.random(0.005, 0.03))
    .peakAt(2)
    .press(1);
}

/** A crop that drops into the sack: a plop and a rustle. */
export function cropEnterBag(synth: Synth): Sound {
  const size = synth.random(0.84, 1.18);
  const depth = synth.random(0.6, 0.8);
  // Must stay above 0.016, the time of the dip before it, because `glide` expects its points in
  // ascending order.
  const hop = synth.random(0.06, 0.1);
  return synth
    .tone(0.18, glide([0, 900 / size], [0.016, (900 * depth) / size], [hop, 1080 / size]), [
      1,
      0.25,
      synth.random(0, 0.15),
    ])
    .shape(ring(0.042, 0.002))
    .plus(
      synth
        .tone(0.15, glide([0, 330 / size], [0.04, 150 / size]))
        .shape(ring(0.03, 0.003))
        .shape(0.5),
    )
    .plus(synth.struck(0.02, [[2400 / size, 0.003, 0.5]]))
    .plus(rustle(synth, 0.13).shape(synth.random(0.2, 0.45)), synth.random(0.01, 0.04));
}

function rustle(synth: Synth, seconds: number): Sound {
  const folds = synth.drift(seconds, 34);
  const cloth = synth
    .noise(seconds)
    .bandpass(synth.random(1500, 2900), 0.6)
    .lowpass(5200)
    .shape(ring(seconds / 4, 0.008));
  // The gain wanders between 0.35 and 1.35, so it never reaches zero. Setting the peak last gives
  // callers the same level for any random band.
  return cloth.shape((t) => 0.35 + Math.abs(folds(t))).peakAt(-4);
}
