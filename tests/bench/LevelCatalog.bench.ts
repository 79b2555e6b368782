/*
 * Offers `getLevelCatalog` to the benchmark runner with a 60 ms limit.
 */
import { getLevelCatalog } from '../../src/game/levels/LevelCatalog.ts';
import type { Benchmark } from './run.ts';

const benchmark: Benchmark = { name: 'read, check and copy all levels', budgetMs: 60, run: getLevelCatalog };
export default benchmark;
