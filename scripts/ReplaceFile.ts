import { renameSync, rmSync, writeFileSync } from 'node:fs';
import { basename, dirname, join } from 'node:path';

/** Windows refuses to replace or delete a file while another program reads it, such as a virus scanner. */
const TRIES = process.platform === 'win32' ? 40 : 1;
const PAUSE_MS = 50;

/** Writes a draft and renames it, so that the file is never half-written. A failed draft is deleted. */
export function replaceFile(path: string, content: string | Uint8Array): void {
  // Several processes may write the same file at once.
  const draft = join(dirname(path), `.${basename(path)}.${process.pid}.new`);
  try {
    writeFileSync(draft, content);
    retryWhileInUse(() => renameSync(draft, path));
  } catch (error) {
    rmSync(draft, { force: true });
    throw error;
  }
}

/** Does nothing if there is no such file. */
export function deleteFile(path: string): void {
  retryWhileInUse(() => rmSync(path, { force: true }));
}

/** For anything that Windows refuses while a file is read, such as renaming its folder. Gives up after two seconds. */
export function retryWhileInUse(change: () => void, triesLeft = TRIES): void {
  try {
    change();
  } catch (error) {
    if (triesLeft <= 1) throw error;
    Atomics.wait(new Int32Array(new SharedArrayBuffer(4)), 0, 0, PAUSE_MS);
    retryWhileInUse(change, triesLeft - 1);
  }
}
