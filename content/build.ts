import { fork } from 'node:child_process';
import { createHash } from 'node:crypto';
import { existsSync, mkdirSync, readdirSync, readFileSync, rmSync, statSync, writeFileSync } from 'node:fs';
import { availableParallelism } from 'node:os';
import { join } from 'node:path';
import { findMissingFiles } from './MissingFiles.ts';
import { findExceededBudgets } from './SizeBudget.ts';

/** Writes one kind of content; `report` says how far it is. An error names the piece that is wrong. */
export type ContentBuilder = (report: (progress: string) => void) => Promise<void>;

interface ContentStep {
  /** Also its folder, whose build.ts does the work. */
  name: string;
  /** What decides the result besides that folder. */
  sources?: readonly string[];
  /** Folders that this step alone writes; what it no longer makes is removed from them. */
  outputs: readonly string[];
}

const DRAWING = ['content/art', 'content/drawings', 'package-lock.json'];

const STEPS: readonly ContentStep[] = [
  { name: 'sounds', sources: ['src/game/engine/SfxCatalog.ts'], outputs: ['public/assets/sfx'] },
  {
    name: 'pictures',
    sources: [...DRAWING, 'src/game/world/terrain/TileChoice.ts'],
    outputs: [
      'public/assets/biome',
      'public/assets/effects',
      'public/assets/fonts',
      'public/assets/generated',
      'public/assets/ground',
      'public/assets/item-icons',
      'public/assets/items',
      'public/assets/obstacles',
      'public/assets/test-level-55',
      'public/assets/timed-events',
      'public/assets/ui',
      'public/assets/water',
    ],
  },
  { name: 'skeletons', sources: DRAWING, outputs: ['public/assets/spine'] },
  { name: 'layouts', sources: DRAWING, outputs: ['public/generated-ui'] },
];

const STAMPS = '.cache/content';

function hashSources(paths: readonly string[]): string {
  const hash = createHash('sha1');
  for (const path of paths) {
    const files = statSync(path).isDirectory()
      ? readdirSync(path, { recursive: true, encoding: 'utf8' })
          .sort()
          .map((file) => join(path, file))
      : [path];
    for (const file of files) if (statSync(file).isFile()) hash.update(file).update(readFileSync(file));
  }
  return hash.digest('hex');
}

async function runStep({ name, sources = [], outputs }: ContentStep): Promise<void> {
  const stamp = join(STAMPS, name);
  const hash = hashSources([join('content', name), ...sources]);
  const isCurrent =
    existsSync(stamp) && readFileSync(stamp, 'utf8') === hash && outputs.every((path) => existsSync(path));
  if (isCurrent) return;

  const started = Date.now();
  rmSync(stamp, { force: true });
  await runProcess(name);
  for (const path of outputs) removeOlderFiles(path, started);
  writeFileSync(stamp, hash);
  console.log(`${name}: done in ${((Date.now() - started) / 1000).toFixed(1)} s`);
}

/** Only after the build, so that a game that is open meanwhile still finds its files. */
function removeOlderFiles(folder: string, time: number): void {
  for (const entry of readdirSync(folder, { recursive: true, withFileTypes: true })) {
    const path = join(entry.parentPath, entry.name);
    if (entry.isFile() && statSync(path).mtimeMs < time) rmSync(path);
  }
}

/** Steps run side by side, each in a process of its own with a thread for every core: drawing is slow. */
function runProcess(step: string): Promise<void> {
  const env = { ...process.env, UV_THREADPOOL_SIZE: String(availableParallelism()) };
  const child = fork(join(import.meta.dirname, 'RunStep.ts'), [step], { env });
  return new Promise((resolve, reject) => {
    child.on('error', reject);
    child.on('exit', (code) => (code === 0 ? resolve() : reject(new Error(`The ${step} could not be built.`))));
  });
}

mkdirSync(STAMPS, { recursive: true });
const wanted = process.argv.slice(2);
const unknown = wanted.filter((name) => !STEPS.some((step) => step.name === name));
if (unknown.length > 0) throw new Error(`No content is called ${unknown.join(', ')}.`);

const steps = STEPS.filter(({ name }) => wanted.length === 0 || wanted.includes(name));
const results = await Promise.allSettled(steps.map(runStep));
const faults = results.flatMap((result) => (result.status === 'rejected' ? [String(result.reason)] : []));
if (faults.length === 0 && steps.length === STEPS.length) {
  faults.push(...findMissingFiles().map((path) => `The game asks for ${path}, which no content step makes.`));
  faults.push(...findExceededBudgets());
}
for (const fault of faults) console.error(fault);
if (faults.length > 0) process.exitCode = 1;
