import type { OuterBoosterId } from './Boosters.ts';
import type { InfiniteBoosterKind } from './InfiniteBoosters.ts';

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
  /** Fewer than he has while some of them still fly to him. */
  readonly shownCount?: number;
  /** What is left of the window in which it is free; 0 while none runs. */
  readonly endlessMs: number;
}
