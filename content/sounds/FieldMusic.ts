/*
 * Arranges a 16-bar loop of about 34 seconds. Chords, read as one entry per eighth note, drive the
 * bass, ukulele, shaker and marimba roots, while the written melodies feed marimba and whistle.
 * Each instrument plays into its own `Part`, and the parts are mixed at the end. All share one
 * synth that draws its random values in sequence, so reordering calls changes the take.
 */
import { readChords } from './Chords.ts';
import { bass, marimba, shaker, ukulele } from './Instruments.ts';
import type { Tempo } from './Score.ts';
import { Part, readMelody, STEPS_PER_BAR } from './Score.ts';
import type { Sound } from './Sound.ts';
import type { Synth } from './Synth.ts';
import { whistle } from './Whistle.ts';

const TEMPO: Tempo = { bars: 16, beatsPerMinute: 112, swing: 0.12 };
/** Decay time of the damped ukulele strings. */
const TOUCH_SECONDS = 0.2;

const CHORDS = `
  D   | A/C# | Bm7 | G | D | A/C# | G A     | D |
  Bm7 | G    | D   | A | D | A/C# | G G G A | D`;

/** A livelier variation of the melody in `EveningMusic.ts`. */
const MELODY = `
  F#5 A5 B5 - A5 - F#5 - | F#5 A5 E5 - - . D5 E5 | F#5 A5 B5 - A5 - F#5 - | A5 B5 D6 - - . D5 E5 |
  F#5 A5 B5 - D6 - B5 -  | A5 - - F#5 E5 - . .   | F#5 E5 D5 - E5 - F#5 - | D5 - - . . . . .     |
  . . . . . . . .        | . . . . . . . .       | . . . . . . . .        | . . . . . . D5 E5    |
  F#5 A5 B5 - A5 - F#5 - | F#5 A5 E5 - - . D5 E5 | F#5 A5 B5 - D6 - E6 -  | D6 - - . . . D5 E5`;

/** Bar in which whistling takes over the melody from the marimba. */
const ANSWER_BAR = 8;
/**
 * Fills bars 8 to 11, counted from 0, where `MELODY` rests. Its last note stops after five
 * eighths, before the marimba's pickup D5 E5 at the end of bar 11.
 */
const ANSWER = `
  B5 - - - - - A5 - | B5 - D6 - - - B5 - | A5 - - - - - F#5 - | E5 - - - - . . .`;

/** Music of the field: marimba, ukulele, bass, whistling and shaker. */
export function fieldMusic(synth: Synth): Sound {
  const low = new Part(synth, TEMPO);
  const strings = new Part(synth, TEMPO);
  const mallets = new Part(synth, TEMPO);
  const breath = new Part(synth, TEMPO);
  const seeds = new Part(synth, TEMPO);

  readChords(CHORDS).forEach((chord, step) => {
    const eighth = step % STEPS_PER_BAR;
    if (eighth === 0 || eighth === 3) low.play(step, bass(synth, chord.root), eighth === 0 ? 1 : 0.6);
    if (eighth === 4) low.play(step, bass(synth, chord.fifth), 0.8);
    if (eighth % 4 === 0) mallets.play(step, marimba(synth, 4 * chord.root), 0.5);
    if (eighth % 2 === 1)
      chord.strings.forEach((pitch, i) => {
        const touch = ukulele(synth, pitch).shape((t) => Math.exp(-t / TOUCH_SECONDS));
        // Strums the chord: strings start 6 ms apart, so the one at index 3 comes 18 ms late, give
        // or take the random shift that `play` adds.
        strings.play(step, touch, eighth === 3 ? 0.6 : 0.45, i * 0.006);
      });
    seeds.play(step, shaker(synth), eighth % 2 === 1 ? 0.9 : 0.4);
  });
  const melody = readMelody(MELODY);
  for (const { step, length, pitch } of melody)
    mallets.play(step, marimba(synth, pitch), length > 1 || step % 2 === 0 ? 1 : 0.82);
  breath.sing(melody, (notes) => whistle(synth, notes), 0.4);
  breath.sing(readMelody(ANSWER, ANSWER_BAR), (notes) => whistle(synth, notes), 0.8);

  // The mix grows in the marimba's own buffer, so its gain must be applied before the others are
  // added. `steady` carries the room's tail across the seam. The peak of 3 dB, or 1.41, is then
  // pressed to tanh(1.41), about 0.89.
  return mallets.sound
    .shape(0.5)
    .plus(strings.sound.shape(0.62))
    .plus(low.sound.shape(0.42))
    .plus(breath.sound.shape(0.25))
    .plus(seeds.sound.shape(0.12))
    .steady((sound) => sound.room({ seconds: 0.7, wet: 0.22, damping: 2800 }).brighten(1500, 0.7))
    .peakAt(3)
    .press(1);
}
