import { mkdirSync, writeFileSync } from 'node:fs';
import { dirname } from 'node:path';

/** What this process has written. The builder knows by it what belongs to the game, and what is missing or old. */
export const writtenFiles: string[] = [];

export function writeOutput(path: string, content: Uint8Array | string): void {
  mkdirSync(dirname(path), { recursive: true });
  writeFileSync(path, content);
  writtenFiles.push(path);
}
