import type { Sound } from './Sound.ts';
import { ring, swell } from './Sound.ts';
import type { Mode, Synth } from './Synth.ts';

interface StringOptions {
  /** Seconds until the fundamental has faded to a third. */
  decay: number;
  /** Position at which the string is plucked, as a fraction of its length. */
  position: number;
  /** 0 sounds like a fingernail, 1 like the flesh of the thumb. */
  softness: number;
}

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

export function bass(synth: Synth, pitch: number): Sound {
  return nylonString(synth, 0.9, pitch, { decay: 0.3, position: 0.17, softness: 0 })
    .plus(synth.noise(0.03).bandpass(900, 0.7).shape(ring(0.008, 0.001)).shape(0.3))
    .shape((t) => Math.min(1, t / 0.003));
}

export function shaker(synth: Synth): Sound {
  return synth.noise(0.09).bandpass(synth.random(5200, 6200), 0.9).shape(swell(0.022, 0.085)).peakAt(0);
}

/** A plucked string. High partials are softer and fade sooner, and each partial is doubled slightly out of tune. */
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
