import type { ChildProcess } from 'node:child_process';
import { fork } from 'node:child_process';
import { rmSync } from 'node:fs';
import { availableParallelism } from 'node:os';
import { join } from 'node:path';
import { deleteFile, retryWhileInUse } from '../scripts/ReplaceFile.ts';
import { findMissingFiles } from './MissingFiles.ts';
import { NEW_OUTPUT, placeOutput } from './Output.ts';
import { findExceededBudgets } from './SizeBudget.ts';
import { findSources, hashFiles, isCurrent, listFiles, outputsOf, writeStamp } from './Stamp.ts';

/** Writes one kind of content and reports its progress. Its errors name the faulty item. */
export type ContentBuilder = (report: (progress: string) => void) => Promise<void>;

/** Each step is a folder with a `build.ts`. */
const STEPS = ['sounds', 'pictures', 'skeletons', 'layouts'] as const;

/** These contain build output only: any other file in them is deleted. */
const OUTPUT_FOLDERS = ['public/assets', 'public/generated-ui'];

const processes: ChildProcess[] = [];

/** Returns a function that puts the step's files in place, for when all steps have ended well. */
async function runStep(step: string): Promise<() => void> {
  const files = findSources(`content/${step}/build.ts`);
  if (isCurrent(step, files)) return () => {};
  const started = Date.now();
  const sources = hashFiles(files);
  const written = await runProcess(step);
  console.log(`${step}: done in ${((Date.now() - started) / 1000).toFixed(1)} s`);
  return () => {
    written.forEach(placeOutput);
    writeStamp(step, { sources, outputs: hashFiles(written) });
  };
}

/** Drawing is slow, so the steps run in parallel processes, each with one worker thread per core. */
function runProcess(step: string): Promise<string[]> {
  const env = { ...process.env, UV_THREADPOOL_SIZE: String(availableParallelism()) };
  const child = fork(join(import.meta.dirname, 'RunStep.ts'), [step], { env });
  processes.push(child);
  return new Promise((resolve, reject) => {
    let written: string[] = [];
    child.on('message', (files: string[]) => {
      written = files;
    });
    child.on('error', reject);
    child.on('exit', (code) => (code === 0 ? resolve(written) : reject(new Error(`The ${step} could not be built.`))));
  });
}

/** Called after the build, so that a game running meanwhile still finds its files. */
function removeOldFiles(): void {
  const written = new Set(STEPS.flatMap(outputsOf));
  for (const path of OUTPUT_FOLDERS.flatMap(listFiles)) if (!written.has(path)) deleteFile(path);
}

retryWhileInUse(() => rmSync(NEW_OUTPUT, { recursive: true, force: true }));
try {
  const finishers = await Promise.all(STEPS.map(runStep));
  for (const finish of finishers) finish();
} catch (error) {
  console.error(String(error));
  for (const child of processes) child.kill();
  process.exit(1);
}
removeOldFiles();
// The build goes on, so that content which is too large can still be tried out. A test fails because of it.
for (const message of findExceededBudgets()) console.warn(message);
for (const path of findMissingFiles()) {
  console.error(`The game asks for ${path}, which no content step makes.`);
  process.exitCode = 1;
}
