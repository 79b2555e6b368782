import { readChords } from './Chords.ts';
import { bass, kalimba, ukulele } from './Instruments.ts';
import type { Tempo } from './Score.ts';
import { Part, readMelody, STEPS_PER_BAR } from './Score.ts';
import type { Sound } from './Sound.ts';
import type { Synth } from './Synth.ts';
import { whistle } from './Whistle.ts';

// The home screen plays this at 0.9 of its speed, which is also almost two semitones lower.
const TEMPO: Tempo = { bars: 16, beatsPerMinute: 100, swing: 0.1 };

const CHORDS = `
  D | F#m  | G   | A  | D | F#m | G A7  | D |
  G | D/F# | Em7 | A7 | D | F#m | G Gm6 | D A7`;

/** Starts with the game's three-note motif, which the music of the field uses as well. */
const MELODY = `
  F#5 A5 B5 - - - A5 - | F#5 A5 E5 - - - . .   | F#5 A5 B5 - D6 - B5 -  | A5 - - - - . . . |
  F#5 A5 B5 - - - A5 - | F#5 A5 E5 - - - . .   | F#5 E5 D5 - E5 - F#5 - | D5 - - - - . . . |
  . . . . . . . .      | . . . . . . . .       | . . . . . . . .        | . . . . . . . .  |
  F#5 A5 B5 - - - A5 - | F#5 A5 E5 - - - . .   | F#5 E5 D5 - E5 - - -   | D5 - - - . . . .`;

/** Bar in which a second, lower voice joins the melody. */
const HARMONY_BAR = 12;
const HARMONY = `
  D5 F#5 F#5 - - - F#5 - | C#5 F#5 C#5 - - - . . | D5 C#5 B4 - A#4 - - - | A4 - - - . . . .`;

/** Kalimba notes that fill the pauses of the melody. */
const SPARKS = `
  . . . . . . . .    | . . . . . . B5 C#6  | D6 . . . . . . .   | . . . . . E6 C#6 A5   |
  . . . . . . . .    | . . . . . . B5 C#6  | D6 . . . . . . .   | . . . . . F#6 D6 A5   |
  D6 - - B5 - - A5 - | B5 - - A5 - - F#5 - | G5 - - A5 - - B5 - | A5 - - - - E6 G6 E6   |
  . . . . . . . .    | . . . . . . B5 C#6  | D6 . . . . . . .   | . . . . . F#6 E6 C#6`;

/** String and loudness of each eighth note in picked bars. */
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
/** Bars that are strummed instead of picked. `STRUMMING` lists the strings in their order, and the loudness. */
const [STRUMMED_FROM, STRUMMED_UNTIL] = [8, 12];
const DOWN = [0, 1, 2, 3];
const UP = [3, 2, 1];
const STRUMMING: Readonly<Record<number, readonly [strings: readonly number[], loudness: number]>> = {
  0: [DOWN, 0.45],
  2: [DOWN, 0.3],
  3: [UP, 0.3],
  5: [UP, 0.35],
  6: [DOWN, 0.3],
  7: [UP, 0.25],
};
const STRUM_SECONDS = 0.016;

/** Music of the home screen: ukulele, bass, whistling and kalimba. */
export function eveningMusic(synth: Synth): Sound {
  const strings = new Part(synth, TEMPO);
  const low = new Part(synth, TEMPO);
  const song = new Part(synth, TEMPO);
  const sparks = new Part(synth, TEMPO);

  readChords(CHORDS).forEach((chord, step) => {
    const eighth = step % STEPS_PER_BAR;
    const bar = (step - eighth) / STEPS_PER_BAR;
    const pluck = (string: number, loudness: number, late = 0): void =>
      strings.play(step, ukulele(synth, chord.strings[string] ?? 0), loudness, late);

    if (bar >= STRUMMED_FROM && bar < STRUMMED_UNTIL) {
      const [order, loudness] = STRUMMING[eighth] ?? [[], 0];
      order.forEach((string, i) => {
        pluck(string, loudness, i * STRUM_SECONDS);
      });
    } else pluck(...(PICKING[eighth] ?? [0, 0]));
    if (eighth % 4 === 0) low.play(step, bass(synth, chord.root), eighth === 0 ? 1 : 0.6);
  });
  const sing = (text: string, loudness: number, firstBar = 0): void =>
    song.sing(readMelody(text, firstBar), (notes) => whistle(synth, notes), loudness);
  sing(MELODY, 1);
  sing(HARMONY, 0.4, HARMONY_BAR);
  for (const { step, length, pitch } of readMelody(SPARKS))
    sparks.play(step, kalimba(synth, pitch), length > 1 ? 1 : 0.35);

  return strings.sound
    .shape(0.42)
    .plus(low.sound.shape(0.4))
    .plus(song.sound.shape(0.25))
    .plus(sparks.sound.shape(0.33))
    .steady((sound) => sound.room({ seconds: 0.9, wet: 0.28, damping: 2600 }).brighten(1500, 0.7))
    .peakAt(3)
    .press(1);
}
