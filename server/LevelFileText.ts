import type { WrittenLevel } from '../src/game/levels/LevelDefinition.ts';

/**
 * Returns the text of a level file, with one placed thing per line, so that a change to one thing changes one line. An
 * empty list is left out if the file's previous text, `before`, has no such list; `before` may be invalid JSON.
 */
export function levelFileText(level: Readonly<WrittenLevel>, before?: string): string {
  const entries = Object.entries(level)
    .filter(([key, value]) => !Array.isArray(value) || value.length > 0 || (before?.includes(`"${key}":`) ?? true))
    .map(([key, value]) => `  "${key}": ${valueText(value)}`);
  return `{\n${entries.join(',\n')}\n}\n`;
}

function valueText(value: unknown): string {
  if (!Array.isArray(value) || value.length === 0) return oneLine(value);
  return `[\n${value.map((record) => `    ${oneLine(record)}`).join(',\n')}\n  ]`;
}

function oneLine(value: unknown): string {
  return JSON.stringify(value, null, 1).replaceAll(/\n */g, ' ');
}
