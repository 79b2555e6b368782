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
  return nylonString(synth, 1.8, pitch, { decay, position: synth.random(0.13, 0.19), softness: 0.05 })
    .plus(
      synth.struck(0.2, [
        [455, 0.02, 0.1],
        [910, 0.012, 0.08],
      ]),
    )
    .plus(synth.noise(0.012).bandpass(2200, 0.7).shape(ring(0.003, 0.001)).shape(0.2))
    .shape((t) => Math.min(1, t / 0.0012));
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

/** A small steel tongue under a thumb nail. */
export function kalimba(synth: Synth, pitch: number): Sound {
  const decay = 0.35 * (1000 / pitch) ** 0.5;
  return synth
    .struck(1.2, [
      [pitch, decay, 1],
      [pitch * 2.01, decay / 3, 0.12],
      [pitch * 5.4, 0.02, 0.12],
    ])
    .shape((t) => Math.min(1, t / 0.002));
}

/** A thick string under a thumb, damped by the hand. */
export function bass(synth: Synth, pitch: number): Sound {
  return nylonString(synth, 0.9, pitch, { decay: 0.3, position: 0.17, softness: 0 })
    .plus(synth.noise(0.03).bandpass(900, 0.7).shape(ring(0.008, 0.001)).shape(0.3))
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
