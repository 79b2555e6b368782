/*
 * Makes the worker's two cries by sending a gliding pitch through vowel formants and adding a
 * shared bump. Both mix their layers first, then dull them with a lowpass, and only then raise and
 * press the peaks, since filtering changes the peak level.
 */
import type { Sound } from './Sound.ts';
import { glide, ring, swell } from './Sound.ts';
import type { Formant, Synth } from './Synth.ts';
import { knock } from './WoodSounds.ts';

/** Formants of the worker's vowels. They are high, because he is small. */
const UH: readonly Formant[] = [
  [720, 6, 1],
  [1340, 8, 0.5],
  [2750, 9, 0.12],
];
const OH: readonly Formant[] = [
  [540, 6, 1],
  [980, 8, 0.45],
  [2600, 9, 0.07],
];

/** A short, surprised "uh" and a dull bump. */
export function grunt(synth: Synth): Sound {
  const pitch = synth.random(195, 285);
  const end = synth.random(0.66, 0.95);
  // A pitch of 200 starts at 184 Hz, jumps to 224 and sinks to between 132 and 190. The swell is
  // silent from 0.17 s, before the voice's buffer ends.
  const uh = synth
    .voice(0.2, glide([0, pitch * 0.92], [synth.random(0.02, 0.06), pitch * 1.12], [0.16, pitch * end]), UH)
    .shape(swell(0.035, 0.17));
  // The bump comes first because its 0.25 s buffer has room for the 0.2 s voice; the other way
  // round, `plus` would cut off the bump's end.
  return bump(synth, 0.25, 0.6).plus(uh.peakAt(-2), 0.004).lowpass(4200).peakAt(3).press(1);
}

/** A comic groan, a tumble and a thud. */
export function death(synth: Synth): Sound {
  const pitch = synth.random(215, 300);
  const slide = glide([0, pitch], [0.07, pitch * synth.random(1.15, 1.45)], [0.42, pitch * synth.random(0.45, 0.6)]);
  const shake = synth.random(7, 9);
  const groan = synth
    .voice(0.46, (t) => slide(t) * (1 + 0.05 * Math.sin(2 * Math.PI * shake * t)), OH)
    .shape(swell(0.05, 0.45));
  // The length is set by the final bump, which starts at 0.62 s and lasts 0.28 s. A later or
  // longer thud needs more silence here.
  const fall = synth.silence(0.9).plus(groan.peakAt(-3));
  for (const [at, loudness] of [
    [0.4, 0.35],
    [0.5, 0.25],
  ] as const)
    fall.plus(knock(synth, 0.12, synth.random(170, 240)).shape(loudness), at + synth.random(-0.04, 0.04));
  return fall
    .plus(bump(synth, 0.28, 1), 0.62)
    .plus(synth.noise(0.25).bandpass(900, 0.6).shape(ring(0.06, 0.02)).shape(0.25), 0.63)
    .lowpass(4200)
    .peakAt(3)
    .press(1);
}

/**
 * The peak is set to full scale before `loudness` is applied, so `loudness` is the exact peak of
 * the result.
 */
function bump(synth: Synth, seconds: number, loudness: number): Sound {
  return synth
    .tone(seconds, glide([0, 210], [0.06, 105]))
    .shape(ring(0.04, 0.003))
    .shape(0.5)
    .plus(synth.noise(seconds).bandpass(480, 0.7).shape(ring(0.028, 0.002)).peakAt(-1))
    .peakAt(0)
    .shape(loudness);
}
