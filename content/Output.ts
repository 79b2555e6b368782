import { mkdirSync, writeFileSync } from 'node:fs';
import { dirname } from 'node:path';

/** Paths that this process has written. The build uses them to notice changed output and to delete stale assets. */
export const writtenFiles: string[] = [];

export function writeOutput(path: string, content: Uint8Array | string): void {
  mkdirSync(dirname(path), { recursive: true });
  writeFileSync(path, content);
  writtenFiles.push(path);
}
