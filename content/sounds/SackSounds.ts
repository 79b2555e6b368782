import type { Sound } from './Sound.ts';
import { glide, ring } from './Sound.ts';
import type { Synth } from './Synth.ts';

/** A cloth sack flops down and rustles. */
export function bag(synth: Synth): Sound {
  const weight = synth.random(0.85, 1.2);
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
    .plus(rustle(synth, 0.22), 0.012);
}

/** Something round drops into the sack: the pitch falls with it and hops up as the cloth closes. */
export function cropEnterBag(synth: Synth): Sound {
  const size = synth.random(0.88, 1.14);
  return synth
    .tone(0.18, glide([0, 430 / size], [0.028, 175 / size], [0.075, 290 / size]), [1, 0.18, 0.05])
    .shape(ring(0.034, 0.003))
    .plus(
      synth
        .tone(0.12, 105 / size)
        .shape(ring(0.03, 0.004))
        .shape(0.5),
    )
    .plus(rustle(synth, 0.13).shape(0.3), 0.02);
}

/** Cloth over cloth: soft noise that comes in folds. */
function rustle(synth: Synth, seconds: number): Sound {
  const folds = synth.noise(seconds).lowpass(34, 0.6).peakAt(0);
  const cloth = synth
    .noise(seconds)
    .bandpass(synth.random(1700, 2600), 0.6)
    .lowpass(5200)
    .shape(ring(seconds / 4, 0.008));
  return cloth.shape((t) => 0.35 + Math.abs(folds.samples[Math.round(t * synth.rate)] ?? 0)).peakAt(-4);
}
