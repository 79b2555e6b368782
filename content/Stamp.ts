import { createHash } from 'node:crypto';
import { existsSync, mkdirSync, readdirSync, readFileSync } from 'node:fs';
import { dirname, join, relative } from 'node:path/posix';
import { replaceFile } from '../scripts/ReplaceFile.ts';

const FOLDER = '.cache/content';
/** Leaves out imports of types, which cannot change what a step writes. */
const IMPORT = /^(?:import|export) (?!type\b)[^;]*? from '(\.[^']+)'/gm;

/** A folder whose files a module reads. */
const FOLDER_NAME = /'(content\/[^']+)'/g;

/** Content hashes by file path. */
type Hashes = Readonly<Record<string, string>>;

/** Hashes of a step's source and output files. The step runs again when any of them changes. */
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

/** Whether a step's output is up to date with its sources. */
export function isCurrent(step: string, sources: readonly string[]): boolean {
  const stamp = readStamp(step);
  if (!stamp || sources.some((path) => !(path in stamp.sources))) return false;
  // A step may import files that it writes itself, such as the picture names. For those the output's hash counts.
  return areUnchanged({ ...stamp.sources, ...stamp.outputs });
}

export const outputsOf = (step: string): string[] => Object.keys(readStamp(step)?.outputs ?? {});

export function writeStamp(step: string, stamp: Stamp): void {
  mkdirSync(FOLDER, { recursive: true });
  replaceFile(stampFile(step), JSON.stringify(stamp, null, 1));
}

/** Returns a module and all its imports from this project, plus the lock file, which fixes the drawing packages. */
export function findSources(entry: string): string[] {
  const found = new Set([entry]);
  // Files added during the loop are visited too.
  for (const file of found) {
    const text = readFileSync(file, 'utf8');
    const besides = (target: string): string => relative('.', join(dirname(file), target));
    for (const [, target = ''] of text.matchAll(IMPORT)) found.add(besides(target));
    for (const [, folder = ''] of text.matchAll(FOLDER_NAME)) for (const name of listFiles(folder)) found.add(name);
  }
  return [...found, 'package-lock.json'];
}

/** Returns the paths of all files in a folder. They have forward slashes on Windows too, as in code. */
export function listFiles(folder: string): string[] {
  const entries = readdirSync(folder, { recursive: true, withFileTypes: true });
  const files = entries.filter((entry) => entry.isFile());
  return files.map(({ parentPath, name }) => join(parentPath.replaceAll('\\', '/'), name));
}
