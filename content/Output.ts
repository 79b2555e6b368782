import { mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { replaceFile } from '../scripts/ReplaceFile.ts';

/** Holds what the steps write until all have ended well: pictures, their indexes and the layouts must fit together. */
export const NEW_OUTPUT = '.cache/new-content';

/** Paths that this process has written. The build uses them to notice changed output and to delete stale assets. */
export const writtenFiles: string[] = [];

export function writeOutput(path: string, content: Uint8Array | string): void {
  const file = join(NEW_OUTPUT, path);
  mkdirSync(dirname(file), { recursive: true });
  writeFileSync(file, content);
  writtenFiles.push(path);
}

/** A game that is running meanwhile always finds the old file or the new one. */
export function placeOutput(path: string): void {
  mkdirSync(dirname(path), { recursive: true });
  replaceFile(path, readFileSync(join(NEW_OUTPUT, path)));
}
