import { fork } from 'node:child_process';
import { readdirSync, rmSync } from 'node:fs';
import { availableParallelism } from 'node:os';
import { join } from 'node:path';
import { findMissingFiles } from './MissingFiles.ts';
import { findExceededBudgets } from './SizeBudget.ts';
import { findSources, hashFiles, isCurrent, outputsOf, removeStamp, writeStamp } from './Stamp.ts';

/** Writes one kind of content and reports its progress. Its errors name the faulty item. */
export type ContentBuilder = (report: (progress: string) => void) => Promise<void>;

/** Each step is a folder with a `build.ts`. */
const STEPS = ['sounds', 'pictures', 'skeletons', 'layouts'] as const;

/** These contain build output only: any other file in them is deleted. */
const OUTPUT_FOLDERS = ['public/assets', 'public/generated-ui'];

async function runStep(step: string): Promise<void> {
  const files = findSources(`content/${step}/build.ts`);
  if (isCurrent(step, files)) return;
  const started = Date.now();
  const sources = hashFiles(files);
  removeStamp(step);
  writeStamp(step, { sources, outputs: hashFiles(await runProcess(step)) });
  console.log(`${step}: done in ${((Date.now() - started) / 1000).toFixed(1)} s`);
}

/** Drawing is slow, so the steps run in parallel processes, each with one worker thread per core. */
function runProcess(step: string): Promise<string[]> {
  const env = { ...process.env, UV_THREADPOOL_SIZE: String(availableParallelism()) };
  const child = fork(join(import.meta.dirname, 'RunStep.ts'), [step], { env });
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
  for (const folder of OUTPUT_FOLDERS) {
    for (const entry of readdirSync(folder, { recursive: true, withFileTypes: true })) {
      const path = join(entry.parentPath, entry.name);
      if (entry.isFile() && !written.has(path)) rmSync(path);
    }
  }
}

const results = await Promise.allSettled(STEPS.map(runStep));
const faults = results.flatMap((result) => (result.status === 'rejected' ? [String(result.reason)] : []));
if (faults.length === 0) {
  removeOldFiles();
  faults.push(...findMissingFiles().map((path) => `The game asks for ${path}, which no content step makes.`));
  // The build goes on, so that content which is too large can still be tried out. A test fails because of it.
  for (const message of findExceededBudgets()) console.warn(message);
}
for (const fault of faults) console.error(fault);
if (faults.length > 0) process.exitCode = 1;
