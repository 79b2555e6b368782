import type { CropType, ItemType } from '../../../levels/CropCatalog.ts';

// Numbers of a run that several of its systems read. What only one system needs stands beside its code.

export const RUN_MAX_HEALTH = 5;

/** Here the exit stays shut until every goal is met. */
const GOAL_GATED_EXTRACTION_LEVELS: readonly string[] = ['level-1', 'level-2', 'level-3'];

export function isGoalGatedExtractionLevel(levelId: string): boolean {
  return GOAL_GATED_EXTRACTION_LEVELS.includes(levelId);
}

export const RARE_CROP_TYPE: CropType = 'Diamond';

export function isRareItem(item: Readonly<{ cropType: ItemType }>): boolean {
  return item.cropType === RARE_CROP_TYPE;
}
