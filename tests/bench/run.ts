/*
 * Runs the benchmarks one after another and prints their results. Files ending in `.bench.ts` are
 * loaded through Vite and timed here. The reports that follow measure in pages which the same Vite
 * server delivers, and only the start report does without it.
 */
import { readdirSync } from 'node:fs';
import { createServer } from 'vite';
import { reportDrawCosts } from './DrawCost.ts';
import { reportEditorCosts } from './EditorCost.ts';
import { reportHomeCosts } from './HomeCost.ts';
import { reportProfilerCost } from './ProfilerCost.ts';
import { reportRunCosts } from './RunCost.ts';
import { reportStartCosts } from './StartCost.ts';

/** Default export of each `<Subject>.bench.ts` file in this folder. */
export interface Benchmark {
  name: string;
  /** Limit for the median time. */
  budgetMs: number;
  run: () => void;
}

const RUNS = 15;

// Vite loads the benchmarks like the game, so that they can import all of the game's modules.
const vite = await createServer({ server: { port: 0, host: '127.0.0.1', hmr: false }, logLevel: 'error' });
try {
  for (const file of readdirSync(import.meta.dirname).filter((name) => name.endsWith('.bench.ts'))) {
    const module = await vite.ssrLoadModule(`/tests/bench/${file}`);
    report(module.default);
  }
  // Loading modules needs no open port, but a browser page does.
  await vite.listen();
  await reportDrawCosts(vite);
  await reportRunCosts(vite);
  await reportHomeCosts(vite);
  await reportProfilerCost(vite);
  await reportEditorCosts(vite);
} finally {
  await vite.close();
}
// This report builds and serves the game itself, so the Vite server can already be closed.
await reportStartCosts();

function report({ name, budgetMs, run }: Benchmark): void {
  const times = Array.from({ length: RUNS }, () => {
    const start = performance.now();
    run();
    return performance.now() - start;
  });
  const [first = 0] = times;
  // Index 7 of 15 sorted times, so a slow first run shows only in the remark behind it.
  const median = times.toSorted((a, b) => a - b)[Math.floor(RUNS / 2)] ?? 0;
  const verdict = median < budgetMs ? 'ok  ' : 'SLOW';
  console.log(`${verdict} ${name}: ${median.toFixed(1)} of ${budgetMs} ms (first run ${first.toFixed(1)} ms)`);
}
