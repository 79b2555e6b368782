import type { SungNote } from './Score.ts';
import type { Sound } from './Sound.ts';
import { glide } from './Sound.ts';
import type { Synth } from './Synth.ts';

const RELEASE_SECONDS = 0.12;
/** Duration of the slide from one note to the next. */
const SLIDE_SECONDS = 0.05;
/** Vibrato starts this long after a note, and then takes `RIPENING_SECONDS` to reach its full strength. */
const STEADY_SECONDS = 0.3;
const RIPENING_SECONDS = 0.5;
/** Strength of the vibrato and of random detuning, as fractions of the pitch. */
const SWAY = 0.007;
const STRAY = 0.003;

/** Whistles a phrase in one breath, sliding from note to note. */
export function whistle(synth: Synth, notes: readonly SungNote[]): Sound {
  const [first, last] = [notes[0], notes.at(-1)];
  if (!first || !last) return synth.silence(0);
  const seconds = last.until + RELEASE_SECONDS;
  const noteAt = (t: number): SungNote => notes.find(({ until }) => t < until) ?? last;
  const melody = glide(
    [0, first.pitch * 0.95],
    ...notes.flatMap(({ from, until, pitch }): [number, number][] => [
      [from + SLIDE_SECONDS / 2, pitch],
      [until - SLIDE_SECONDS / 2, pitch],
    ]),
  );
  const swaysPerSecond = synth.random(5, 5.6);
  const mood = synth.drift(seconds, 4);
  const pitch = (t: number): number => {
    const ripeness = Math.min(1, Math.max(0, t - noteAt(t).from - STEADY_SECONDS) / RIPENING_SECONDS);
    return melody(t) * (1 + SWAY * ripeness * Math.sin(2 * Math.PI * swaysPerSecond * t) + STRAY * mood(t));
  };
  return synth
    .tone(seconds, pitch, [1, 0.1, 0.04])
    .plus(synth.noise(seconds).bandpass(melody, 4).shape(0.09))
    .shape((t) => 1 - 0.45 * Math.exp(-(((t - noteAt(t).from - 0.012) / 0.016) ** 2)))
    .shape((t) => (1 + 0.12 * mood(t)) * Math.min(1, t / 0.05) * Math.min(1, (seconds - t) / RELEASE_SECONDS) ** 1.5);
}
