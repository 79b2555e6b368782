import { pitchOf, readBars, STEPS_PER_BAR } from './Score.ts';

/** Pitches of a chord for ukulele and bass, in Hz. */
export interface Chord {
  /** Pitches in the order of `OPEN_STRINGS`. */
  strings: readonly number[];
  root: number;
  fifth: number;
}

const OPEN_STRINGS = ['G4', 'C4', 'E4', 'A4'].map(pitchOf);
/** Fret of each ukulele string, and the root and fifth of the bass. */
const FINGERINGS: Readonly<Record<string, readonly [frets: string, root: string, fifth: string]>> = {
  D: ['2220', 'D3', 'A2'],
  'D/F#': ['2220', 'F#2', 'A2'],
  Em7: ['0202', 'E3', 'B2'],
  'F#m': ['2120', 'F#2', 'C#3'],
  G: ['0232', 'G2', 'D3'],
  Gm6: ['0201', 'G2', 'D3'],
  A: ['2100', 'A2', 'E3'],
  A7: ['0100', 'A2', 'E3'],
  'A/C#': ['2100', 'C#3', 'A2'],
  Bm7: ['2222', 'B2', 'F#3'],
};

/** Returns the chord of every eighth note. A bar contains one chord, or two or four of equal length. */
export function readChords(text: string): Chord[] {
  return readBars(text).flatMap((bar) =>
    bar.flatMap((name) => {
      const [frets, root, fifth] = FINGERINGS[name] ?? [];
      if (!frets || !root || !fifth) throw new Error(`Nobody knows how to play the chord "${name}".`);
      const strings = OPEN_STRINGS.map((open, i) => open * 2 ** (Number(frets[i]) / 12));
      return Array<Chord>(STEPS_PER_BAR / bar.length).fill({ strings, root: pitchOf(root), fifth: pitchOf(fifth) });
    }),
  );
}
