// Skins and animations are found by words, so that a skeleton drawn by somebody else works under its own names.

const DEFAULT_SKIN = 'default';

/** Returns the name in lower case, with a single dash in place of blanks, dashes and underscores. */
export function normalizeSpineName(name: string): string {
  return name.toLowerCase().replace(/[-_\s]+/g, '-');
}

/** Returns the first name, in the skeleton's own order, that contains one of the words. */
export function findSpineName(names: readonly string[], words: readonly string[]): string | null {
  return names.find((name) => hasWord(name, words)) ?? null;
}

/**
 * Returns one of the skins that contain one of the words, or of all skins if none does. `share` runs from 0 to 1 and
 * selects among them.
 */
export function pickSkin(skins: readonly string[], words: readonly string[], share: number): string | null {
  const drawn = skins.filter((name) => name !== DEFAULT_SKIN);
  const fitting = drawn.filter((name) => hasWord(name, words));
  const choice = fitting.length > 0 ? fitting : drawn;
  return choice[Math.floor(share * choice.length)] ?? skins[0] ?? null;
}

function hasWord(name: string, words: readonly string[]): boolean {
  const normalized = normalizeSpineName(name);
  return words.some((word) => normalized.includes(normalizeSpineName(word)));
}
