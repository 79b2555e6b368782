import type { OuterBoosterId } from './Boosters.ts';
import type { InfiniteBoosterKind } from './InfiniteBoosters.ts';

/** Boosters that the player may take into a run, in the order of their slots. */
export const CHOOSABLE_BOOSTER_IDS = ['backpack', 'time'] as const satisfies readonly (OuterBoosterId &
  InfiniteBoosterKind)[];

export type ChoosableBoosterId = (typeof CHOOSABLE_BOOSTER_IDS)[number];

export interface OuterBoosterChoice {
  backpackActive: boolean;
  timeActive: boolean;
}

export interface BoosterStock {
  readonly isUnlocked: boolean;
  readonly count: number;
  /** Lower than `count` while new boosters are still flying to the player. */
  readonly shownCount?: number;
  /** Remaining time in which the booster is free; 0 if it is not. */
  readonly infiniteMs: number;
}
