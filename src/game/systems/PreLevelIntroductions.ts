import { keysOf } from '../core/Tables.ts';
import type { BoosterId } from './Boosters.ts';
import { BOOSTERS, changeBoosterCount, OUTER_BOOSTERS } from './Boosters.ts';
import type { ChoosableBoosterId } from './OuterBoosterChoice.ts';
import { CHOOSABLE_BOOSTER_IDS } from './OuterBoosterChoice.ts';
import { WIN_STREAK_UNLOCK_LEVEL } from './PreLevelFeatureUnlocks.ts';
import type { SaveData } from './SaveData.ts';

// The dialog before a level introduces new features: a booster with a gift and a lesson, the win streak with a lesson.
// An introduction that the player missed is shown before the next level that they play.

const LESSONS = {
  backpack: { level: OUTER_BOOSTERS.backpack.unlockLevel, flag: 'hasCompletedLevel7BackpackTutorial' },
  time: { level: OUTER_BOOSTERS.time.unlockLevel, flag: 'hasCompletedLevel8TimeTutorial' },
  streak: { level: WIN_STREAK_UNLOCK_LEVEL, flag: 'hasCompletedWinStreakTutorial' },
} as const satisfies Record<string, { level: number; flag: keyof SaveData }>;

export type PreLevelLesson = keyof typeof LESSONS;

export const PRE_LEVEL_GIFT_QUANTITY = 3;

/** Returns the lessons not yet completed, by unlock level. */
export function findPreLevelLessons(save: SaveData, levelNumber: number): PreLevelLesson[] {
  return keysOf(LESSONS).filter((lesson) => levelNumber >= LESSONS[lesson].level && !save[LESSONS[lesson].flag]);
}

export function completePreLevelLesson(save: SaveData, lesson: PreLevelLesson): SaveData {
  return { ...save, [LESSONS[lesson].flag]: true };
}

/** Returns the boosters whose gift the player has not received yet. */
export function findPreLevelGifts(save: SaveData, levelNumber: number): ChoosableBoosterId[] {
  return CHOOSABLE_BOOSTER_IDS.filter((id) => {
    const { unlockLevel, claimedFlag } = OUTER_BOOSTERS[id];
    return levelNumber >= unlockLevel && !save[claimedFlag];
  });
}

/** Returns the same save if the player has received this gift before. */
export function givePreLevelGift(save: SaveData, id: BoosterId): SaveData {
  const { claimedFlag } = BOOSTERS[id];
  if (save[claimedFlag]) return save;
  return { ...changeBoosterCount(save, id, PRE_LEVEL_GIFT_QUANTITY), [claimedFlag]: true };
}

/** Boosters whose first pack can also be claimed before a level. */
export const LEVEL_4_CLAIM_IDS = ['freeze', 'speed', 'rope', 'mobileExtraction'] as const;

export type Level4ClaimId = (typeof LEVEL_4_CLAIM_IDS)[number];
