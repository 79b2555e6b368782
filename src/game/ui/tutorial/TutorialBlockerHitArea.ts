import { DESIGN_HEIGHT, DESIGN_WIDTH } from '../../core/GameConstants.ts';
import type { TutorialTargetShape } from './TutorialTargetShape.ts';
import { isOnShape } from './TutorialTargetShape.ts';

/**
 * Covers the whole screen but the target, on which taps reach the real control. The ring around it is only for the eye:
 * other controls may lie under it.
 */
export class TutorialBlockerHitArea {
  target: TutorialTargetShape | null = null;

  contains(x: number, y: number): boolean {
    if (x < 0 || y < 0 || x > DESIGN_WIDTH || y > DESIGN_HEIGHT) return false;
    return !this.target || !isOnShape(this.target, x, y);
  }
}
