import type { ItemType } from '../../../levels/CropCatalog.ts';
import type { GoalProgressRow } from '../../../ui/hud/GameplayHudState.ts';

const WINDMILL_TUTORIAL_LEVEL_ID = 'level-7';

/**
 * Decides when a pointer leads to the windmill: in its first level, from the first wheat until the flour goal is met.
 */
export class WindmillPointerRules {
  private hasCollectedWheat = false;

  recordCollectedItem({ cropType }: Readonly<{ cropType: ItemType }>): void {
    this.hasCollectedWheat ||= cropType === 'Wheat';
  }

  shouldShow(levelId: string, enabled: boolean, goalProgress: readonly Readonly<GoalProgressRow>[]): boolean {
    if (levelId !== WINDMILL_TUTORIAL_LEVEL_ID || !enabled) return false;
    const flour = goalProgress.find((row) => row.cropType === 'Flour');
    if (!flour) throw new Error(`Windmill tutorial level "${levelId}" must have a Flour goal.`);
    return this.hasCollectedWheat && !flour.met;
  }
}
