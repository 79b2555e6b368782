import { clampOrMin } from '../core/Numbers.ts';
import { isPlainObject } from '../levels/FieldChecks.ts';
import type { SaveData } from './SaveData.ts';

/** Used during a run. */
export const IN_GAME_BOOSTER_IDS = ['compass', 'scarecrow', 'freeze', 'speed'] as const;
/** Chosen before a run. */
export const OUTER_BOOSTER_IDS = ['rope', 'mobileExtraction', 'backpack', 'time'] as const;

export type InGameBoosterId = (typeof IN_GAME_BOOSTER_IDS)[number];
export type OuterBoosterId = (typeof OUTER_BOOSTER_IDS)[number];
export type BoosterId = InGameBoosterId | OuterBoosterId;
export type BoosterCounts<Id extends BoosterId> = Record<Id, number>;

/** What a shop bundle holds, in the order of its slots. */
export const BUNDLE_BOOSTER_IDS = ['compass', 'scarecrow', 'freeze', 'speed', 'time', 'backpack'] as const;

export const BOOSTER_DISPLAY_NAMES: Readonly<Record<BoosterId, string>> = {
  compass: 'Compass',
  scarecrow: 'Scarecrow',
  freeze: 'Time Freeze',
  speed: 'Speed Up',
  rope: 'Rope',
  mobileExtraction: 'Mobile Extraction',
  backpack: 'Backpack',
  time: 'Timer',
};

export function isInGameBoosterId(id: unknown): id is InGameBoosterId {
  return IN_GAME_BOOSTER_IDS.some((known) => known === id);
}

export function isOuterBoosterId(id: unknown): id is OuterBoosterId {
  return OUTER_BOOSTER_IDS.some((known) => known === id);
}

/** Adds to the count of one booster, or takes from it; a count never falls below 0. */
export function changeBoosterCount(save: SaveData, id: BoosterId, change: number): SaveData {
  if (isInGameBoosterId(id)) {
    const count = Math.max(0, save.inGameBoosters[id] + change);
    return { ...save, inGameBoosters: { ...save.inGameBoosters, [id]: count } };
  }
  const count = Math.max(0, save.outerBoosters[id] + change);
  return { ...save, outerBoosters: { ...save.outerBoosters, [id]: count } };
}

/** Reads stored counts: exactly the given ids, each a whole number of at least 0. */
export function normalizeBoosterCounts<Id extends BoosterId>(ids: readonly Id[], stored: unknown): BoosterCounts<Id> {
  const counts = isPlainObject(stored) ? stored : {};
  const entries = ids.map((id) => [id, Math.floor(clampOrMin(counts[id], 0, Number.MAX_SAFE_INTEGER))]);
  return Object.fromEntries(entries);
}
