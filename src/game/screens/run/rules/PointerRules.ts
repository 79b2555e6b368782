import { isFlourType, isWheatCropType } from '../../../levels/CropCatalog.ts';
import type { GoalProgressRow } from '../../../ui/hud/GameplayHudState.ts';

export const WINDMILL_TUTORIAL_LEVEL_ID = 'level-7';

export interface GateArrowInput {
  goalsMet: boolean;
  gateOnScreen: boolean;
  /** The way home is shown even while the gate can be seen. */
  forceGateArrow: boolean;
  playerInGate: boolean;
}

export interface GateArrowVisibility {
  showArrow: boolean;
  /** Over the gate itself. */
  showTimer: boolean;
  shouldLayoutArrow: boolean;
}

/** Once the goals are met, an arrow leads to the gate, or the time left stands over it. */
export function gateArrowVisibility(input: Readonly<GateArrowInput>): GateArrowVisibility {
  const { goalsMet, gateOnScreen, forceGateArrow, playerInGate } = input;
  const isPointing = !gateOnScreen || (forceGateArrow && !playerInGate);
  return {
    showArrow: goalsMet && isPointing,
    showTimer: goalsMet && !isPointing,
    shouldLayoutArrow: goalsMet && (!gateOnScreen || forceGateArrow),
  };
}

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
