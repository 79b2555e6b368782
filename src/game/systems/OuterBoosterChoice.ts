import type { OuterBoosterId } from './Boosters.ts';
import { changeBoosterCount } from './Boosters.ts';
import type { InfiniteBoosterKind } from './InfiniteBoosters.ts';
import type { SaveData } from './SaveData.ts';

/** The boosters that a player may take along into a run, in the order of their slots. */
export const CHOOSABLE_BOOSTER_IDS = ['backpack', 'time'] as const satisfies readonly (OuterBoosterId &
  InfiniteBoosterKind)[];

export type ChoosableBoosterId = (typeof CHOOSABLE_BOOSTER_IDS)[number];

/** Which of them he takes. */
export interface OuterBoosterChoice {
  backpackActive: boolean;
  timeActive: boolean;
}

/** What he has of one of them, at this very moment. */
export interface BoosterStock {
  readonly isUnlocked: boolean;
  readonly count: number;
  /** What is left of the window in which it is free; 0 while none runs. */
  readonly endlessMs: number;
}

/** Takes one of each chosen booster, unless it is endless just now. */
export function spendChosenBoosters(
  save: SaveData,
  { backpackActive, timeActive }: Readonly<OuterBoosterChoice>,
  isEndless: (id: ChoosableBoosterId) => boolean,
): SaveData {
  let next = save;
  if (backpackActive && !isEndless('backpack')) next = changeBoosterCount(next, 'backpack', -1);
  if (timeActive && !isEndless('time')) next = changeBoosterCount(next, 'time', -1);
  return next;
}
