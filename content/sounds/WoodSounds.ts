import type { Sound } from './Sound.ts';
import { glide, ring, swell } from './Sound.ts';
import type { Synth } from './Synth.ts';

/** A soft wooden click under the finger. */
export function buttonClick(synth: Synth): Sound {
  return synth
    .struck(0.08, [
      [590, 0.016, 1],
      [1430, 0.008, 0.45],
      [2650, 0.004, 0.2],
    ])
    .plus(synth.noise(0.01).lowpass(3200).shape(ring(0.002, 0.0005)).shape(0.35));
}

/** The axe bites, and a splinter or two jump off. */
export function treeCut(synth: Synth): Sound {
  const trunk = synth.random(0.9, 1.12);
  const chop = knock(synth, 0.2, 290 * trunk).plus(
    synth.noise(0.06).bandpass(1500, 0.5).shape(ring(0.009, 0.0008)).peakAt(0),
  );
  for (let i = 0; i < 4; i++) {
    const splinter = synth.struck(0.03, [[synth.random(1500, 3000), 0.004, 1]]);
    chop.plus(splinter.shape(synth.random(0.08, 0.2)), synth.random(0.025, 0.11));
  }
  return chop;
}

/** The wooden hatch falls shut, hops once and its latch clicks. */
export function doorClose(synth: Synth): Sound {
  return knock(synth, 0.4, 172)
    .plus(synth.noise(0.2).bandpass(620, 0.6).shape(ring(0.028, 0.001)).peakAt(1))
    .plus(knock(synth, 0.2, 235).shape(0.35), 0.085)
    .plus(latch(synth).shape(0.22), 0.15)
    .room({ seconds: 0.35, wet: 0.35, damping: 1800 });
}

/** The latch lifts and the hatch creaks open. */
export function doorOpen(synth: Synth): Sound {
  // Wood that sticks and slips: the slips come faster while the hatch gains speed.
  const slips = glide([0, 62], [0.16, 118], [0.34, 84]);
  const creak = synth.voice(0.4, slips, [
    [520, 7, 1],
    [940, 8, 0.7],
    [1620, 9, 0.3],
  ]);
  return synth
    .silence(0.5)
    .plus(latch(synth).shape(0.5))
    .plus(creak.shape(swell(0.16, 0.38)).lowpass(2400).shape(0.9), 0.035)
    .plus(knock(synth, 0.14, 165).shape(0.45), 0.36)
    .room({ seconds: 0.3, wet: 0.3, damping: 2000 });
}

/** A board or a trunk that is hit: short, dull and a little hollow. */
export function knock(synth: Synth, seconds: number, pitch: number): Sound {
  return synth.struck(seconds, [
    [pitch, 0.05, 1],
    [pitch * 1.83 * synth.random(0.97, 1.03), 0.032, 0.6],
    [pitch * 2.9 * synth.random(0.97, 1.03), 0.02, 0.35],
    [pitch * 4.6 * synth.random(0.97, 1.03), 0.01, 0.2],
  ]);
}

function latch(synth: Synth): Sound {
  return synth.struck(0.06, [
    [1180, 0.008, 1],
    [2240, 0.005, 0.6],
  ]);
}
