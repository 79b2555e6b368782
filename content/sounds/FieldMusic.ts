import { bass, marimba, shaker } from './Instruments.ts';
import type { Tempo } from './Score.ts';
import { Part, pitchOf, readChords, readMelody, STEPS_PER_BAR } from './Score.ts';
import type { Sound } from './Sound.ts';
import type { Synth } from './Synth.ts';

const TEMPO: Tempo = { bars: 16, beatsPerMinute: 96, swing: 0.1 };

const CHORDS = `
  G  | C | Em | D | G | C | D     | G    |
  Em | C | G  | D | C | D | Bm Em | Am D`;

/** Hops that leave room: two bars ask, two answer. The third line listens, the last one leads back to the first. */
const MELODY = `
  B4 D5 . E5 D5 - B4 - | C5 E5 . G5 E5 - . .   | E5 G5 . E5 D5 - B4 -    | A4 B4 A4 F#4 A4 - . .   |
  B4 D5 . E5 D5 - B4 - | C5 E5 . G5 E5 - . .   | F#5 E5 . D5 E5 D5 A4 -  | B4 A4 G4 - . . . .      |
  . . G4 B4 E5 - . .   | . . G4 C5 E5 - . .    | . . B4 D5 G5 - F#5 D5   | E5 D5 A4 - . . . .      |
  E5 G5 . E5 C5 - E5 - | F#5 - . D5 A4 - D5 -  | D5 B4 . D5 E5 B4 G4 -   | C5 B4 A4 - . F#4 A4 C5`;

const VOICINGS: Readonly<Record<string, { root: string; fifth: string; chord: readonly string[] }>> = {
  G: { root: 'G2', fifth: 'D3', chord: ['G3', 'D4', 'B3'] },
  C: { root: 'C3', fifth: 'G2', chord: ['G3', 'E4', 'C4'] },
  Em: { root: 'E3', fifth: 'B2', chord: ['G3', 'E4', 'B3'] },
  D: { root: 'D3', fifth: 'A2', chord: ['F#3', 'D4', 'A3'] },
  Bm: { root: 'B2', fifth: 'F#3', chord: ['F#3', 'D4', 'B3'] },
  Am: { root: 'A2', fifth: 'E3', chord: ['A3', 'E4', 'C4'] },
};

/** Out in the field: everything moves in threes over a beat of two, so that it hurries nobody. */
export function fieldMusic(synth: Synth): Sound {
  const low = new Part(synth, TEMPO);
  const left = new Part(synth, TEMPO);
  const right = new Part(synth, TEMPO);
  const seeds = new Part(synth, TEMPO);

  readChords(CHORDS, VOICINGS).forEach(({ root, fifth, chord }, step) => {
    const eighth = step % STEPS_PER_BAR;
    const isQuiet = step >= 8 * STEPS_PER_BAR && step < 12 * STEPS_PER_BAR;
    const third = eighth % 3;

    if (third === 0) low.play(step, bass(synth, pitchOf(eighth === 6 ? fifth : root)), eighth === 0 ? 1 : 0.65);
    if (!isQuiet || third !== 1)
      left.play(step, marimba(synth, pitchOf(chord[third] ?? root)), third === 0 ? 0.8 : 0.5);
    seeds.play(step, shaker(synth), eighth % 2 === 1 ? 0.9 : 0.4);
    if (!isQuiet && eighth % 4 === 3) seeds.play(step + 0.5, shaker(synth), 0.35);
  });
  for (const { step, length, pitch } of readMelody(MELODY))
    right.play(step, marimba(synth, pitch), length > 1 || step % 2 === 0 ? 1 : 0.82);

  return right.sound
    .shape(0.6)
    .plus(left.sound.shape(0.32))
    .plus(low.sound.shape(0.42))
    .plus(seeds.sound.shape(0.12))
    .steady((sound) => sound.room({ seconds: 0.7, wet: 0.22, damping: 2800 }).lowpass(7000));
}
