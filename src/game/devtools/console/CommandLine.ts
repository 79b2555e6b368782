import { clamp } from '../../core/Numbers.ts';

const WORD = /(?:[^\s"']|"[^"]*"?|'[^']*'?)+/g;
const QUOTED = /"([^"]*)"?|'([^']*)'?/g;

/** Splits the line at blanks outside quotes. An unclosed quote extends to the end of the line. */
export function tokenizeCommandLine(line: string): string[] {
  const words = line.match(WORD) ?? [];
  return words.map((word) => word.replace(QUOTED, '$1$2')).filter(Boolean);
}

export interface NumberRange {
  byDefault: number;
  min: number;
  max: number;
}

/** Returns the integer with which the word begins, clamped to the range. */
export function parseInteger(word = '', { byDefault, min, max }: NumberRange): number {
  if (!word.trim()) return byDefault;
  const number = Number.parseInt(word, 10);
  if (Number.isNaN(number)) throw new Error(`Expected a number, got "${word}".`);
  return clamp(number, min, max);
}

export interface WordChoice<Meaning> {
  /** Describes the allowed words in the error message. */
  expected: string;
  /** The allowed words and their meanings. The first is the default. */
  words: Readonly<Record<string, Meaning>>;
}

export function parseChoice<Meaning>(word: string | undefined, { expected, words }: WordChoice<Meaning>): Meaning {
  const typed = word?.trim().toLowerCase();
  const found = Object.entries(words).find(([known]) => !typed || known === typed);
  if (!found) throw new Error(`Expected ${expected}; got "${word}".`);
  return found[1];
}
