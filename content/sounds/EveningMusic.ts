import { bass, flute, ukulele } from './Instruments.ts';
import type { Note, Tempo } from './Score.ts';
import { Part, pitchOf, readChords, readMelody, STEPS_PER_BAR } from './Score.ts';
import type { Sound } from './Sound.ts';
import type { Synth } from './Synth.ts';

// The home screen plays this at 0.9 of its speed, a good tone lower and calmer than it stands here.
const TEMPO: Tempo = { bars: 16, beatsPerMinute: 90, swing: 0.08 };

const CHORDS = `
  D | Bm7 | G   | A      | D | Bm7 | Em7 A7 | D   |
  G | F#m | Em7 | A7     | D | Bm7 | Em7 A7 | D A7`;

/** A call and its answer, then a figure that climbs down three steps, then the call comes home. */
const MELODY = `
  A5 - - F#5 E5 - F#5 - | D5 - - - - - . .      | B5 - - A5 F#5 - A5 - | E5 - - - - - . .  |
  A5 - - F#5 E5 - F#5 - | D5 - E5 - F#5 - A5 -  | G5 - - F#5 E5 - C#5 - | D5 - - - - - . . |
  . . B5 D6 - B5 A5 -   | . . A5 C#6 - A5 F#5 - | . . G5 B5 - G5 E5 -  | A5 - - G5 - E5 . . |
  A5 - - F#5 E5 - F#5 - | D5 - - - . D5 E5 F#5  | G5 - - E5 F#5 - E5 - | D5 - - - . . . .`;

/** When the call comes home, a second flute joins in below. */
const HARMONY_BAR = 12;
const HARMONY = `
  F#5 - - D5 C#5 - D5 - | B4 - - - . . . . | E5 - - B4 C#5 - A4 - | F#4 - - - . . . .`;

const STRINGS = ['G4', 'C4', 'E4', 'A4'].map(pitchOf);
/** The fret under each finger, string by string, and the bass below. */
const SHAPES: Readonly<Record<string, readonly [frets: string, bass: string]>> = {
  D: ['2220', 'D3'],
  Bm7: ['2222', 'B2'],
  G: ['0232', 'G2'],
  A: ['2100', 'A2'],
  A7: ['0100', 'A2'],
  Em7: ['0202', 'E3'],
  'F#m': ['2120', 'F#3'],
};

/** Which string the picking hand takes on each eighth, and how firmly. */
const PICKING: readonly (readonly [string: number, loudness: number])[] = [
  [1, 1],
  [2, 0.6],
  [3, 0.8],
  [2, 0.55],
  [0, 0.85],
  [2, 0.6],
  [3, 0.75],
  [2, 0.5],
];
/** Where the hand strums instead: the order of the strings, thumb down or finger up, and how firmly. */
const DOWN = [0, 1, 2, 3];
const UP = [3, 2, 1];
const STRUMMING: Readonly<Record<number, readonly [strings: readonly number[], loudness: number]>> = {
  0: [DOWN, 0.7],
  3: [UP, 0.35],
  4: [DOWN, 0.5],
  7: [UP, 0.35],
};
const STRUM_SECONDS = 0.016;

/** Evening on the farm: a ukulele on the porch, a soft flute, nothing to do. */
export function eveningMusic(synth: Synth): Sound {
  const strings = new Part(synth, TEMPO);
  const low = new Part(synth, TEMPO);
  const song = new Part(synth, TEMPO);

  readChords(CHORDS, SHAPES).forEach(([frets, root], step) => {
    const eighth = step % STEPS_PER_BAR;
    const bar = (step - eighth) / STEPS_PER_BAR;
    const pluck = (string: number, loudness: number, late = 0): void => {
      const pitch = (STRINGS[string] ?? 0) * 2 ** (Number(frets[string]) / 12);
      strings.play(step, ukulele(synth, pitch), loudness, late);
    };

    if (bar >= 8 && bar < 12) {
      const [order, loudness] = STRUMMING[eighth] ?? [[], 0];
      order.forEach((string, i) => {
        pluck(string, loudness, i * STRUM_SECONDS);
      });
    } else pluck(...(PICKING[eighth] ?? [0, 0]));
    if (eighth % 4 === 0) low.play(step, bass(synth, pitchOf(root)), eighth === 0 ? 1 : 0.6);
  });
  const sing = (notes: readonly Note[], loudness: number): void => {
    for (const { step, length, pitch } of notes)
      song.play(step, flute(synth, pitch, length * song.stepSeconds), loudness);
  };
  sing(readMelody(MELODY), 1);
  sing(readMelody(HARMONY, HARMONY_BAR), 0.5);

  return strings.sound
    .shape(0.42)
    .plus(low.sound.shape(0.3))
    .plus(song.sound.shape(0.23))
    .steady((sound) => sound.room({ seconds: 0.9, wet: 0.28, damping: 2600 }).lowpass(6500));
}
