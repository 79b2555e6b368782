import type { Sound } from './Sound.ts';
import { glide, ring, swell } from './Sound.ts';
import type { Synth } from './Synth.ts';

export function buttonClick(synth: Synth): Sound {
  return synth
    .struck(0.08, [
      [560, 0.018, 0.5],
      [1080, 0.018, 1],
      [1930, 0.008, 0.5],
      [3050, 0.004, 0.25],
    ])
    .plus(synth.noise(0.01).lowpass(3600).shape(ring(0.002, 0.0005)).shape(0.35))
    .peakAt(3)
    .press(1);
}

/** A blow of the axe with a few splinters. */
export function treeCut(synth: Synth): Sound {
  const trunk = synth.random(0.88, 1.14);
  const chop = synth
    .struck(0.2, [
      [270 * trunk, 0.05, 0.6],
      [620 * trunk, 0.04, 0.6],
      [1090 * trunk * synth.random(0.96, 1.04), 0.036, 1],
      [1720 * trunk * synth.random(0.96, 1.04), 0.022, 0.7],
      [2800 * trunk, 0.008, 0.4],
    ])
    .plus(synth.noise(0.06).bandpass(2100, 0.5).shape(ring(0.008, 0.0006)).peakAt(0));
  for (let i = 0; i < 4; i++) {
    const splinter = synth.struck(0.03, [[synth.random(1800, 3600), 0.005, 1]]);
    chop.plus(splinter.shape(synth.random(0.1, 0.25)), synth.random(0.025, 0.11));
  }
  return chop.peakAt(5).press(1);
}

/** The wooden hatch falls shut and bounces once, and its latch clicks. */
export function doorClose(synth: Synth): Sound {
  return knock(synth, 0.4, 172)
    .plus(synth.noise(0.2).bandpass(1100, 0.5).shape(ring(0.022, 0.001)).peakAt(1))
    .plus(knock(synth, 0.2, 610).shape(0.7))
    .plus(knock(synth, 0.2, 235).shape(0.35), 0.085)
    .plus(latch(synth).shape(0.5), 0.15)
    .peakAt(4)
    .press(1)
    .room({ seconds: 0.35, wet: 0.35, damping: 1800 });
}

/** The latch lifts and the hatch creaks open. */
export function doorOpen(synth: Synth): Sound {
  // Creaking wood sticks and slips, faster while the hatch gains speed.
  const slips = glide([0, 62], [0.16, 118], [0.34, 84]);
  const creak = synth.voice(0.4, slips, [
    [560, 7, 0.8],
    [1080, 8, 1],
    [1840, 9, 0.6],
  ]);
  return synth
    .silence(0.5)
    .plus(latch(synth).shape(0.5))
    .plus(creak.shape(swell(0.16, 0.38)).lowpass(3200).shape(0.9), 0.035)
    .plus(knock(synth, 0.14, 165).shape(0.45), 0.36)
    .room({ seconds: 0.3, wet: 0.3, damping: 2000 });
}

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
