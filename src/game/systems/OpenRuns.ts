import { isPlainObject } from '../core/FieldChecks.ts';
import { wholeCount } from '../core/Numbers.ts';
import type { BoosterId, BoosterPouch } from './Boosters.ts';
import { BOOSTER_IDS, changeBoosterCount } from './Boosters.ts';
import type { TimedEventFinds } from './timedEvents/TimedEventProgress.ts';
import { isFilledText } from './timedEvents/TimedEventProgress.ts';
import { isSlotNumber } from './timedEvents/TimedEventsConfig.ts';

// A run changes the save while it is in progress, but a phone may end the game at any moment. So the save records what
// each run has cost and brought until the run is settled. A run that was cut off is undone.

type BoosterCount = Partial<Record<BoosterId, number>>;

/** The run in one page of the game. */
export interface OpenRun {
  pageId: string;
  /** Coins paid so far. */
  coins: number;
  /** Boosters used so far. */
  boosters: BoosterCount;
  /** Boosters that a tutorial has given for the run. The player keeps them once it is settled. */
  lentBoosters?: BoosterCount;
  /** Pickups of timed events collected so far. */
  finds?: TimedEventFinds[];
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
  const boosters = addCount(run.boosters, id, 1);
  return noteRun(changeBoosterCount(save, id, -1), { ...run, boosters });
}

export function lendRunBooster<Save extends RunPayer>(save: Save, pageId: string, id: BoosterId, count: number): Save {
  const run = findOpenRun(save, pageId);
  const lentBoosters = addCount(run.lentBoosters, id, count);
  return noteRun(changeBoosterCount(save, id, count), { ...run, lentBoosters });
}

/** Called when a pickup of a timed event was counted. */
export function noteRunFind<Save extends RunPayer>(save: Save, pageId: string, find: TimedEventFinds): Save {
  const run = findOpenRun(save, pageId);
  return noteRun(save, { ...run, finds: [...(run.finds ?? []), find] });
}

export function settleRun<Save extends RunPayer>(save: Save, pageId: string): Save {
  return { ...save, openRuns: save.openRuns.filter((run) => run.pageId !== pageId) };
}

/**
 * Refunds the runs for which `isOver` returns true. Returns the same save if there are none. Their finds have to be
 * discarded before.
 */
export function refundRuns<Save extends RunPayer>(save: Save, isOver: (run: OpenRun) => boolean): Save {
  let next = save;
  for (const { pageId, coins, boosters, lentBoosters } of save.openRuns.filter(isOver)) {
    next = { ...settleRun(next, pageId), totalCurrency: next.totalCurrency + coins };
    for (const id of BOOSTER_IDS) {
      next = changeBoosterCount(next, id, (boosters[id] ?? 0) - (lentBoosters?.[id] ?? 0));
    }
  }
  return next;
}

export function normalizeOpenRuns(stored: unknown): OpenRun[] {
  const runs: unknown[] = Array.isArray(stored) ? stored : [];
  return runs.flatMap((run) => {
    if (!isPlainObject(run) || typeof run.pageId !== 'string') return [];
    const lentBoosters = normalizeCounts(run.lentBoosters);
    const finds = normalizeFinds(run.finds);
    return {
      pageId: run.pageId,
      coins: wholeCount(run.coins),
      boosters: normalizeCounts(run.boosters),
      ...(Object.keys(lentBoosters).length > 0 ? { lentBoosters } : {}),
      ...(finds.length > 0 ? { finds } : {}),
    };
  });
}

function normalizeCounts(stored: unknown): BoosterCount {
  const counts = isPlainObject(stored) ? stored : {};
  return Object.fromEntries(BOOSTER_IDS.map((id) => [id, wholeCount(counts[id])]).filter(([, count]) => count));
}

function normalizeFinds(stored: unknown): TimedEventFinds[] {
  const finds: unknown[] = Array.isArray(stored) ? stored : [];
  return finds.flatMap((find) => {
    if (!isPlainObject(find)) return [];
    const { spawnableId, levelId, collectedSlotIndices } = find;
    if (!isFilledText(spawnableId) || !isFilledText(levelId) || !Array.isArray(collectedSlotIndices)) return [];
    return { spawnableId, levelId, collectedSlotIndices: collectedSlotIndices.filter(isSlotNumber) };
  });
}

function addCount(counts: BoosterCount = {}, id: BoosterId, change: number): BoosterCount {
  return { ...counts, [id]: (counts[id] ?? 0) + change };
}

function findOpenRun({ openRuns }: RunPayer, pageId: string): OpenRun {
  return openRuns.find((run) => run.pageId === pageId) ?? { pageId, coins: 0, boosters: {} };
}

function noteRun<Save extends RunPayer>(save: Save, run: OpenRun): Save {
  return { ...save, openRuns: [...save.openRuns.filter(({ pageId }) => pageId !== run.pageId), run] };
}
