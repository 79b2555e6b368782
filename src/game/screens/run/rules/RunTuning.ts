import { COMPASS_BOOSTER_SECONDS, FREEZE_BOOSTER_SECONDS, SPEED_BOOSTER_SECONDS } from '../../../core/GameConstants.ts';
import type { InGameBoosterId } from '../../../systems/Boosters.ts';

// Numbers of a run that several of its systems read. What only one system needs stands beside its code.

export const RUN_MAX_HEALTH = 5;

/** How long each booster lasts. */
export const BOOSTER_SECONDS: Readonly<Record<InGameBoosterId, number>> = {
  compass: COMPASS_BOOSTER_SECONDS,
  scarecrow: 8,
  freeze: FREEZE_BOOSTER_SECONDS,
  speed: SPEED_BOOSTER_SECONDS,
};

/** What the boosters bought before the run bring. */
export const BACKPACK_BOOSTER_CELLS = 4;
export const TIME_BOOSTER_SECONDS = 30;

/** Here the exit stays shut until every goal is met. */
const GOAL_GATED_EXTRACTION_LEVELS: readonly string[] = ['level-1', 'level-2', 'level-3'];

export function isGoalGatedExtractionLevel(levelId: string): boolean {
  return GOAL_GATED_EXTRACTION_LEVELS.includes(levelId);
}

export const RARE_CROP_TYPE = 'Diamond';

export function isRareItem(item: Readonly<{ name: string }>): boolean {
  return item.name === RARE_CROP_TYPE;
}
