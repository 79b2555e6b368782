import { DEFAULT_WORLD_HEIGHT, DEFAULT_WORLD_WIDTH } from '../src/game/core/GameConstants.ts';
import type { WrittenLevel } from '../src/game/levels/LevelDefinition.ts';

/**
 * Returns the text of a level file, with one placed thing per line, so that a change to one thing changes one line. An
 * empty list and the default size are left out if the file's previous text, `before`, lacks them; `before` may be
 * invalid JSON.
 */
export function levelFileText(level: Readonly<WrittenLevel>, before?: string): string {
  const entries = Object.entries(level)
    .filter(([key, value]) => !isDefault(key, value) || (before?.includes(`"${key}":`) ?? true))
    .map(([key, value]) => `  "${key}": ${valueText(value)}`);
  return `{\n${entries.join(',\n')}\n}\n`;
}

function isDefault(key: string, value: unknown): boolean {
  if (key === 'worldWidth') return value === DEFAULT_WORLD_WIDTH;
  if (key === 'worldHeight') return value === DEFAULT_WORLD_HEIGHT;
  return Array.isArray(value) && value.length === 0;
}

function valueText(value: unknown): string {
  if (!Array.isArray(value) || value.length === 0) return oneLine(value);
  return `[\n${value.map((record) => `    ${oneLine(record)}`).join(',\n')}\n  ]`;
}

function oneLine(value: unknown): string {
  return JSON.stringify(value, null, 1).replaceAll(/\n */g, ' ');
}
