/*
 * Remembers whether wheat has been collected and combines that with the level and the flour goal
 * to decide on the windmill pointer. Collected items must be recorded before the pointer can show.
 */
import type { NamedItem } from '../../../entities/backpack/BackpackItem.ts';
import { getItemType } from '../../../entities/backpack/BackpackItem.ts';
import type { GoalProgressRow } from '../../../systems/RunResult.ts';

export const WINDMILL_TUTORIAL_LEVEL_ID = 'level-7';

/**
 * Decides when a pointer leads to the windmill: in its first level, from the first wheat until the flour goal is met.
 */
export class WindmillPointerRules {
  /**
   * Once true it stays true, even if the wheat later leaves the backpack, so a new run needs a new
   * instance.
   */
  private hasCollectedWheat = false;

  recordCollectedItem(item: NamedItem): void {
    this.hasCollectedWheat ||= getItemType(item) === 'Wheat';
  }

  shouldShow(levelId: string, enabled: boolean, goalProgress: readonly Readonly<GoalProgressRow>[]): boolean {
    return shouldShowWindmillPointer(levelId, enabled, this.hasCollectedWheat, goalProgress);
  }
}

export function shouldShowWindmillPointer(
  levelId: string,
  enabled: boolean,
  hasCollectedWheat: boolean,
  goalProgress: readonly Readonly<GoalProgressRow>[],
): boolean {
  if (levelId !== WINDMILL_TUTORIAL_LEVEL_ID || !enabled) return false;
  // Looked up only after the level check, so other levels may lack a Flour goal without an error.
  const flour = goalProgress.find((row) => row.cropType === 'Flour');
  if (!flour) throw new Error(`Windmill tutorial level "${levelId}" must have a Flour goal.`);
  return hasCollectedWheat && !flour.met;
}
