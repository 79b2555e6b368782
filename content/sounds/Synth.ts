import { hashString32, hashToUnit } from '../../src/game/core/Hashing.ts';
import type { Course, Curve } from './Sound.ts';
import { Sound, valueAt } from './Sound.ts';

/** One partial of a struck body: pitch in Hz, seconds until it has faded to a third, loudness. */
export type Mode = readonly [pitch: number, decay: number, loudness: number];

/** One resonance of a mouth: pitch in Hz, sharpness, loudness. */
export type Formant = readonly [pitch: number, resonance: number, loudness: number];

/** Generates raw sounds. Its random values depend on the name alone, so every build writes the same files. */
export class Synth {
  private readonly seed: number;
  private draws = 0;

  constructor(
    readonly rate: number,
    name: string,
  ) {
    this.seed = hashString32(name);
  }

  random(min = 0, max = 1): number {
    return min + (max - min) * hashToUnit(this.seed, this.draws++);
  }

  silence(seconds: number): Sound {
    return Sound.silence(seconds, this.rate);
  }

  noise(seconds: number): Sound {
    const sound = this.silence(seconds);
    for (let i = 0; i < sound.samples.length; i++) sound.samples[i] = this.random(-1, 1);
    return sound;
  }

  /** Returns a value that wanders between -1 and 1 and changes direction about `turns` times per second. */
  drift(seconds: number, turns: number): Course {
    const { samples, rate } = this.noise(seconds).lowpass(turns).peakAt(0);
    return (t) => samples[Math.round(t * rate)] ?? 0;
  }

  /** Returns a steady tone, whose pitch may change. `harmonics` are the loudnesses of 1, 2, 3 ... times that pitch. */
  tone(seconds: number, pitch: Curve, harmonics: readonly number[] = [1]): Sound {
    const sound = this.silence(seconds);
    let phase = 0;
    for (let i = 0; i < sound.samples.length; i++) {
      const hz = valueAt(pitch, i / this.rate);
      phase += (2 * Math.PI * hz) / this.rate;
      let sample = 0;
      for (let k = 1; k <= harmonics.length && k * hz < this.rate / 2; k++)
        sample += (harmonics[k - 1] ?? 0) * Math.sin(k * phase);
      sound.samples[i] = sample;
    }
    return sound;
  }

  /** Returns the sound of a body that is hit once, such as wood, a bell or a string. */
  struck(seconds: number, modes: readonly Mode[]): Sound {
    const sound = this.silence(seconds);
    for (const [pitch, decay, loudness] of modes) {
      if (pitch >= this.rate / 2) continue;
      // Each sample is computed from the two before it, which is much faster than a sine per sample.
      const angle = (2 * Math.PI * pitch) / this.rate;
      const fade = Math.exp(-1 / (decay * this.rate));
      const turn = 2 * fade * Math.cos(angle);
      const loss = fade * fade;
      let before = (-loudness * Math.sin(angle)) / fade;
      let now = 0;
      for (let i = 0; i < sound.samples.length; i++) {
        sound.samples[i] = (sound.samples[i] ?? 0) + now;
        const next = turn * now - loss * before;
        before = now;
        now = next;
      }
    }
    return sound.fadeOut();
  }

  /** Returns a voice at `pitch`, whose vowel is defined by the formants. */
  voice(seconds: number, pitch: Curve, formants: readonly Formant[]): Sound {
    const throat = this.tone(
      seconds,
      pitch,
      Array.from({ length: 24 }, (_, k) => 1 / (k + 1)),
    ).plus(this.noise(seconds).shape(0.08));
    const sound = this.silence(seconds);
    for (const [center, resonance, loudness] of formants)
      sound.plus(throat.copy().bandpass(center, resonance).shape(loudness));
    return sound;
  }
}
