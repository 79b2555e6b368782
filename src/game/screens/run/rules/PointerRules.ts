import { isFlourType, isWheatCropType } from '../../../levels/CropCatalog.ts';
import type { GoalProgressRow } from '../../../ui/hud/GameplayHudState.ts';

const WINDMILL_TUTORIAL_LEVEL_ID = 'level-7';

/** Where the windmill is new, a pointer leads to it from the first wheat until there is flour enough. */
export class WindmillPointerRules {
  private hasCollectedWheat = false;

  recordCollectedItem({ name, cropType }: Readonly<{ name: string; cropType?: string }>): void {
    this.hasCollectedWheat ||= isWheatCropType(cropType ?? name);
  }

  shouldShow(levelId: string, isEnabled: boolean, goalProgress: readonly Readonly<GoalProgressRow>[]): boolean {
    if (levelId !== WINDMILL_TUTORIAL_LEVEL_ID || !isEnabled) return false;
    const flour = goalProgress.find((row) => isFlourType(row.cropType));
    if (!flour) throw new Error(`Windmill tutorial level "${levelId}" must have a Flour goal.`);
    return this.hasCollectedWheat && !flour.met;
  }
}
