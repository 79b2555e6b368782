import type { NamedItem } from '../../../entities/backpack/BackpackItem.ts';
import { getItemType } from '../../../entities/backpack/BackpackItem.ts';
import type { CropType } from '../../../levels/CropCatalog.ts';

// Values that several systems of a run share. Values for a single system are next to its code.

export const RUN_MAX_HEALTH = 5;

/** Levels in which the exit stays closed until every goal is met. */
export const GOAL_GATED_EXTRACTION_LEVELS: readonly string[] = ['level-1', 'level-2', 'level-3'];

export function isGoalGatedExtractionLevel(levelId: string): boolean {
  return GOAL_GATED_EXTRACTION_LEVELS.includes(levelId);
}

export const RARE_CROP_TYPE: CropType = 'Diamond';

export function isRareItem(item: NamedItem): boolean {
  return getItemType(item) === RARE_CROP_TYPE;
}
