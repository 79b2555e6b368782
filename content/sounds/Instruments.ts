import type { Sound } from './Sound.ts';
import { ring, swell } from './Sound.ts';
import type { Mode, Synth } from './Synth.ts';

interface StringOptions {
  /** Seconds until a third of the ground tone is left. */
  decay: number;
  /** Where the string is plucked, in parts of its length. */
  position: number;
  /** 0 for a finger nail, 1 for the flesh of the thumb. */
  softness: number;
}

/** One nylon string over a small wooden body. */
export function ukulele(synth: Synth, pitch: number): Sound {
  const decay = 0.62 * (400 / pitch) ** 0.5;
  return nylonString(synth, 1.8, pitch, { decay, position: synth.random(0.19, 0.27), softness: 0.35 })
    .plus(
      synth.struck(0.2, [
        [285, 0.03, 0.14],
        [455, 0.02, 0.1],
      ]),
    )
    .plus(synth.noise(0.012).lowpass(1800).shape(ring(0.003, 0.001)).shape(0.12))
    .shape((t) => Math.min(1, t / 0.0012));
}

/** Breath over an edge; long notes begin to sway. */
export function flute(synth: Synth, pitch: number, seconds: number): Sound {
  const release = 0.14;
  const length = seconds + release;
  const sway = synth.random(4.7, 5.3);
  const bend = (t: number): number =>
    0.0045 * Math.min(1, Math.max(0, t - 0.25) / 0.4) * Math.sin(2 * Math.PI * sway * t);
  const breath = synth
    .noise(length)
    .bandpass(pitch * 1.02, 5)
    .shape((t) => 0.05 + 0.16 * Math.exp(-t / 0.035));
  return synth
    .tone(length, (t) => pitch * (1 - 0.012 * Math.exp(-t / 0.03) + bend(t)), [1, 0.2, 0.09, 0.025])
    .plus(breath)
    .shape((t) => Math.min(1, t / 0.055) ** 1.5 * Math.min(1, (length - t) / release) * (0.85 + 0.15 * Math.exp(-t)));
}

/** A rosewood bar under a soft mallet. */
export function marimba(synth: Synth, pitch: number): Sound {
  const decay = 0.3 * (400 / pitch) ** 0.6;
  return synth
    .struck(1.4, [
      [pitch, decay, 1],
      [pitch * 3.95, decay / 5, 0.16],
      [pitch * 9.7, decay / 16, 0.05],
    ])
    .plus(synth.noise(0.02).lowpass(1400).shape(ring(0.004, 0.001)).shape(0.25))
    .shape((t) => Math.min(1, t / 0.0015));
}

/** A thick string under a thumb, damped by the hand. */
export function bass(synth: Synth, pitch: number): Sound {
  return nylonString(synth, 0.9, pitch, { decay: 0.3, position: 0.3, softness: 0.2 })
    .plus(synth.noise(0.02).lowpass(600).shape(ring(0.005, 0.001)).shape(0.2))
    .shape((t) => Math.min(1, t / 0.003));
}

/** A handful of seeds in a gourd. */
export function shaker(synth: Synth): Sound {
  return synth.noise(0.09).bandpass(synth.random(5200, 6200), 0.9).shape(swell(0.022, 0.085)).peakAt(0);
}

/** High partials are softer and die sooner, and the string sways in two directions that are not quite in tune. */
function nylonString(
  synth: Synth,
  seconds: number,
  pitch: number,
  { decay, position, softness }: StringOptions,
): Sound {
  const modes = Array.from({ length: 12 }, (_, index): Mode[] => {
    const k = index + 1;
    const loudness = Math.sin(k * Math.PI * position) / k ** (1 + softness);
    const hz = k * pitch * (1 + 0.00006 * k * k);
    const fade = decay / (1 + 0.09 * (k * k - 1));
    return [
      [hz, fade, 0.7 * loudness],
      [hz * 1.0012, fade * 1.5, 0.3 * loudness],
    ];
  });
  return synth.struck(seconds, modes.flat());
}
