import { DESIGN_HEIGHT, DESIGN_WIDTH } from '../../core/GameConstants.ts';
import type { TutorialTargetShape } from './TutorialTargetShape.ts';
import { isOnShape } from './TutorialTargetShape.ts';

/**
 * Covers the whole screen except the target, where taps reach the real control. The padding between target and
 * highlight ring is covered too, because other controls may lie there.
 */
export class TutorialBlockerHitArea {
  target: TutorialTargetShape | null = null;

  contains(x: number, y: number): boolean {
    if (x < 0 || y < 0 || x > DESIGN_WIDTH || y > DESIGN_HEIGHT) return false;
    return !this.target || !isOnShape(this.target, x, y);
  }
}
