import { clamp } from '../../core/Numbers.ts';

const WORD = /(?:[^\s"']|"[^"]*"?|'[^']*'?)+/g;
const QUOTED = /"([^"]*)"?|'([^']*)'?/g;

/** Blanks part the words, but not within quotes. A quote that is never closed runs to the end of the line. */
export function tokenizeCommandLine(line: string): string[] {
  const words = line.match(WORD) ?? [];
  return words.map((word) => word.replace(QUOTED, '$1$2')).filter(Boolean);
}

export interface NumberRange {
  /** What counts when nothing was typed. */
  byDefault: number;
  min: number;
  max: number;
}

/** The whole number with which the word begins, held to its range. */
export function parseInteger(word = '', { byDefault, min, max }: NumberRange): number {
  if (!word.trim()) return byDefault;
  const number = Number.parseInt(word, 10);
  if (Number.isNaN(number)) throw new Error(`Expected a number, got "${word}".`);
  return clamp(number, min, max);
}

export interface WordChoice<Meaning> {
  /** What the words are, as an error tells it. */
  expected: string;
  /** All that may be typed. The first is what counts when nothing was. */
  words: Readonly<Record<string, Meaning>>;
}

export function parseChoice<Meaning>(word: string | undefined, { expected, words }: WordChoice<Meaning>): Meaning {
  const typed = word?.trim().toLowerCase();
  const found = Object.entries(words).find(([known]) => !typed || known === typed);
  if (!found) throw new Error(`Expected ${expected}; got "${word}".`);
  return found[1];
}
