import { createHash } from 'node:crypto';
import { existsSync, mkdirSync, readFileSync, renameSync, rmSync, writeFileSync } from 'node:fs';
import { dirname, join, relative } from 'node:path';

const FOLDER = '.cache/content';
const IMPORT = /^(?:import|export)\b[^;]*? from '(\.[^']+)'/gm;

/** Files by path, each with a hash of what is in it. */
type Hashes = Readonly<Record<string, string>>;

/** What a step was built from, and what it made of that. Whoever touches any of these files makes it run again. */
interface Stamp {
  sources: Hashes;
  outputs: Hashes;
}

const stampFile = (step: string): string => join(FOLDER, `${step}.json`);

const hashFile = (path: string): string => createHash('sha1').update(readFileSync(path)).digest('hex');

export const hashFiles = (paths: readonly string[]): Hashes =>
  Object.fromEntries(paths.map((path) => [path, hashFile(path)]));

const areUnchanged = (files: Hashes): boolean =>
  Object.entries(files).every(([path, hash]) => existsSync(path) && hashFile(path) === hash);

function readStamp(step: string): Stamp | null {
  return existsSync(stampFile(step)) ? JSON.parse(readFileSync(stampFile(step), 'utf8')) : null;
}

/** A new source is never overlooked: some file that was there before has to import it. */
export function isCurrent(step: string): boolean {
  const stamp = readStamp(step);
  // Among its sources a step may find what it wrote itself, such as the names of the pictures.
  return stamp !== null && areUnchanged({ ...stamp.sources, ...stamp.outputs });
}

export const outputsOf = (step: string): string[] => Object.keys(readStamp(step)?.outputs ?? {});

/** Whole or not at all: half a stamp would stop every build from then on. */
export function writeStamp(step: string, stamp: Stamp): void {
  mkdirSync(FOLDER, { recursive: true });
  writeFileSync(`${stampFile(step)}.new`, JSON.stringify(stamp, null, 1));
  renameSync(`${stampFile(step)}.new`, stampFile(step));
}

export const removeStamp = (step: string): void => rmSync(stampFile(step), { force: true });

/** A module with all that it imports from this project, and the versions of the packages that draw and pack. */
export function findSources(entry: string): string[] {
  const found = new Set([entry]);
  // The set grows while it is walked.
  for (const file of found) {
    for (const [, target = ''] of readFileSync(file, 'utf8').matchAll(IMPORT)) {
      found.add(relative('.', join(dirname(file), target)));
    }
  }
  return [...found, 'package-lock.json'];
}
