import { wholeCount } from '../core/Numbers.ts';
import { isPlainObject } from '../levels/FieldChecks.ts';
import type { BoosterId, BoosterPouch } from './Boosters.ts';
import { BOOSTER_IDS, changeBoosterCount } from './Boosters.ts';

// Coins and boosters for a run are paid while it is in progress, but a phone may end the game at any moment. So the
// save records what each run has cost until the run is settled. The cost of a run that was cut off is refunded.

/** Cost so far of the run in one page of the game. */
export interface OpenRun {
  pageId: string;
  coins: number;
  boosters: Partial<Record<BoosterId, number>>;
}

interface RunPayer extends BoosterPouch {
  totalCurrency: number;
  openRuns: OpenRun[];
}

/** The caller must check that the player has enough coins. */
export function payRunCoins<Save extends RunPayer>(save: Save, pageId: string, coins: number): Save {
  const run = findOpenRun(save, pageId);
  return noteRun({ ...save, totalCurrency: save.totalCurrency - coins }, { ...run, coins: run.coins + coins });
}

/** The caller must check that the player has the booster. */
export function payRunBooster<Save extends RunPayer>(save: Save, pageId: string, id: BoosterId): Save {
  const run = findOpenRun(save, pageId);
  const boosters = { ...run.boosters, [id]: (run.boosters[id] ?? 0) + 1 };
  return noteRun(changeBoosterCount(save, id, -1), { ...run, boosters });
}

export function settleRun<Save extends RunPayer>(save: Save, pageId: string): Save {
  return { ...save, openRuns: save.openRuns.filter((run) => run.pageId !== pageId) };
}

/** Refunds the runs for which `isOver` returns true. Returns the same save if there are none. */
export function refundRuns<Save extends RunPayer>(save: Save, isOver: (run: OpenRun) => boolean): Save {
  let next = save;
  for (const { pageId, coins, boosters } of save.openRuns.filter(isOver)) {
    next = { ...settleRun(next, pageId), totalCurrency: next.totalCurrency + coins };
    for (const id of BOOSTER_IDS) next = changeBoosterCount(next, id, boosters[id] ?? 0);
  }
  return next;
}

export function normalizeOpenRuns(stored: unknown): OpenRun[] {
  const runs: unknown[] = Array.isArray(stored) ? stored : [];
  return runs.flatMap((run) => {
    if (!isPlainObject(run) || typeof run.pageId !== 'string') return [];
    const counts = isPlainObject(run.boosters) ? run.boosters : {};
    const boosters = BOOSTER_IDS.filter((id) => wholeCount(counts[id]) > 0).map((id) => [id, wholeCount(counts[id])]);
    return { pageId: run.pageId, coins: wholeCount(run.coins), boosters: Object.fromEntries(boosters) };
  });
}

function findOpenRun({ openRuns }: RunPayer, pageId: string): OpenRun {
  return openRuns.find((run) => run.pageId === pageId) ?? { pageId, coins: 0, boosters: {} };
}

function noteRun<Save extends RunPayer>(save: Save, run: OpenRun): Save {
  return { ...save, openRuns: [...save.openRuns.filter(({ pageId }) => pageId !== run.pageId), run] };
}
