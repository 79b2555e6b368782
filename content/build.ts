import { createHash } from 'node:crypto';
import { existsSync, mkdirSync, readdirSync, readFileSync, rmSync, statSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';

/** Writes one kind of content; `report` says how far it is. An error names the piece that is wrong. */
export type ContentBuilder = (report: (progress: string) => void) => Promise<void>;

interface ContentStep {
  name: string;
  /** Files and folders that decide the result. */
  sources: readonly string[];
  /** Folders and files that it writes; emptied before it runs. */
  outputs: readonly string[];
  /** Loaded only when there is work, because the drawing tools take their time to start. */
  load(): Promise<{ build: ContentBuilder }>;
}

const DRAWING_SOURCES = ['content/art', 'content/drawings', 'package-lock.json'];

const STEPS: readonly ContentStep[] = [
  {
    name: 'sounds',
    sources: ['content/sounds'],
    outputs: ['public/assets/sfx'],
    load: () => import('./sounds/build.ts'),
  },
  {
    name: 'pictures',
    sources: ['content/pictures', ...DRAWING_SOURCES],
    outputs: ['public/assets/generated', 'public/assets/pictures.json', 'public/assets/fonts'],
    load: () => import('./pictures/build.ts'),
  },
  {
    name: 'skeletons',
    sources: ['content/skeletons', ...DRAWING_SOURCES],
    outputs: ['public/assets/spine'],
    load: () => import('./skeletons/build.ts'),
  },
  {
    name: 'layouts',
    sources: ['content/layouts', ...DRAWING_SOURCES],
    outputs: ['public/generated-ui'],
    load: () => import('./layouts/build.ts'),
  },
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

async function runStep({ name, sources, outputs, load }: ContentStep): Promise<void> {
  const stamp = join(STAMPS, name);
  const hash = hashSources(sources);
  const current =
    existsSync(stamp) && readFileSync(stamp, 'utf8') === hash && outputs.every((path) => existsSync(path));
  if (current) return;
  const started = performance.now();
  const report = (progress: string): void => console.log(`${name}: ${progress}`);
  report('building');
  rmSync(stamp, { force: true });
  for (const path of outputs) rmSync(path, { recursive: true, force: true });
  const { build } = await load();
  await build(report);
  writeFileSync(stamp, hash);
  report(`done in ${((performance.now() - started) / 1000).toFixed(1)} s`);
}

mkdirSync(STAMPS, { recursive: true });
const wanted = process.argv.slice(2);
const results = await Promise.allSettled(
  STEPS.filter(({ name }) => wanted.length === 0 || wanted.includes(name)).map(runStep),
);
for (const result of results) {
  if (result.status === 'fulfilled') continue;
  console.error(result.reason);
  process.exitCode = 1;
}
