import { readdirSync, statSync } from 'node:fs';
import { join, relative } from 'node:path';

const PUBLIC = 'public';
const MEGABYTE = 1e6;
const KILOBYTES_PER_MEGABYTE = 1e3;
const NAMED_PIECES = 3;

/** Layouts in files of their own, which only the layout preview reads. */
const PREVIEWED = /^generated-ui.[\w-]+\.json$/;

/** Sounds load after the first screen has appeared; everything else that players need loads before it. */
const BUDGETS = [
  {
    name: 'What the first screen needs',
    megabytes: 2.5,
    isCounted: (path: string) => !path.endsWith('.wav') && !PREVIEWED.test(path),
  },
  { name: 'All content', megabytes: 10, isCounted: () => true },
];

/** Returns a message for each exceeded budget, with its largest files. */
export function findExceededBudgets(): string[] {
  const files = readdirSync(PUBLIC, { recursive: true, withFileTypes: true })
    .filter((entry) => entry.isFile())
    .map(({ parentPath, name }) => join(parentPath, name))
    .map((path) => ({ path: relative(PUBLIC, path), megabytes: statSync(path).size / MEGABYTE }))
    .sort((a, b) => b.megabytes - a.megabytes);
  return BUDGETS.flatMap(({ name, megabytes, isCounted }) => {
    const counted = files.filter(({ path }) => isCounted(path));
    const total = counted.reduce((sum, file) => sum + file.megabytes, 0);
    if (total <= megabytes) return [];
    const largest = counted.slice(0, NAMED_PIECES).map((file) => `${file.path} (${file.megabytes.toFixed(1)})`);
    const excess = Math.ceil((total - megabytes) * KILOBYTES_PER_MEGABYTE);
    const limit = `the ${megabytes} MB in content/SizeBudget.ts`;
    return `${name} is ${excess} kB larger than ${limit}. The largest files are ${largest.join(', ')}.`;
  });
}
