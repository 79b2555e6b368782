import { Sound } from './Sound.ts';
import type { Synth } from './Synth.ts';

export interface Note {
  /** Start in eighth notes from the beginning of the loop. */
  step: number;
  /** Length in eighth notes. */
  length: number;
  pitch: number;
}

/** A note of a phrase in one breath. Times are in seconds from the start of the phrase. */
export interface SungNote {
  from: number;
  until: number;
  pitch: number;
}

export interface Tempo {
  bars: number;
  beatsPerMinute: number;
  /** Delay of the second eighth note of a beat, as a fraction of an eighth note. */
  swing: number;
}

export const STEPS_PER_BAR = 8;
const SEMITONES: Readonly<Record<string, number>> = { C: 0, D: 2, E: 4, F: 5, G: 7, A: 9, B: 11 };
/** Random variation of the timing in seconds, and of the loudness as a fraction. */
const LOOSE_TIME = 0.007;
const LOOSE_HAND = 0.1;

/** One instrument's part of a loop. Notes that last beyond its end continue at its start. */
export class Part {
  readonly sound: Sound;
  private readonly stepSeconds: number;

  constructor(
    private readonly synth: Synth,
    private readonly tempo: Tempo,
  ) {
    this.stepSeconds = 30 / tempo.beatsPerMinute;
    this.sound = Sound.silence(tempo.bars * STEPS_PER_BAR * this.stepSeconds, synth.rate);
  }

  play(step: number, note: Sound, loudness: number, late = 0): void {
    const loose = this.synth.random(-LOOSE_TIME, LOOSE_TIME);
    const hand = loudness * this.synth.random(1 - LOOSE_HAND, 1 + LOOSE_HAND);
    this.sound.plusAround(note.shape(hand), this.secondsAt(step) + loose + late);
  }

  /** Plays a melody on a wind instrument, which takes a new breath after each rest. */
  sing(melody: readonly Note[], blow: (notes: readonly SungNote[]) => Sound, loudness: number): void {
    for (const notes of splitBreaths(melody)) {
      const step = notes[0]?.step ?? 0;
      const start = this.secondsAt(step);
      const sung = notes.map((note) => ({
        from: this.secondsAt(note.step) - start,
        until: this.secondsAt(note.step + note.length) - start,
        pitch: note.pitch,
      }));
      this.play(step, blow(sung), loudness);
    }
  }

  private secondsAt(step: number): number {
    const swing = Math.floor(step) % 2 === 1 ? this.tempo.swing : 0;
    return (step + swing) * this.stepSeconds;
  }
}

/** Returns the frequency of a note such as "F#5", in Hz. */
export function pitchOf(name: string): number {
  const [, letter = '', sharp, octave] = /^([A-G])(#?)(\d)$/.exec(name) ?? [];
  const semitone = SEMITONES[letter];
  if (semitone === undefined) throw new Error(`"${name}" is no note.`);
  return 440 * 2 ** ((semitone + (sharp ? 1 : 0) - 9) / 12 + Number(octave) - 4);
}

/** Reads a melody with one word per eighth note: a note, "-" to hold it, or "." for a rest. "|" separates bars. */
export function readMelody(text: string, firstBar = 0): Note[] {
  const notes: Note[] = [];
  readBars(text).forEach((bar, index) => {
    if (bar.length !== STEPS_PER_BAR)
      throw new Error(`Bar ${index + 1} has ${bar.length} eighths: "${bar.join(' ')}".`);
    bar.forEach((word, eighth) => {
      const last = notes.at(-1);
      if (word === '-' && last) last.length++;
      else if (word !== '.')
        notes.push({ step: (firstBar + index) * STEPS_PER_BAR + eighth, length: 1, pitch: pitchOf(word) });
    });
  });
  return notes;
}

function splitBreaths(melody: readonly Note[]): Note[][] {
  const breaths: Note[][] = [];
  for (const note of melody) {
    const last = breaths.at(-1)?.at(-1);
    if (last && last.step + last.length === note.step) breaths.at(-1)?.push(note);
    else breaths.push([note]);
  }
  return breaths;
}

export function readBars(text: string): string[][] {
  return text.split('|').map((bar) => bar.trim().split(/\s+/));
}
