import { DESIGN_HEIGHT, DESIGN_WIDTH } from '../../core/GameConstants.ts';
import type { TutorialTargetShape } from './TutorialTargetShape.ts';
import { isInsideTutorialCutout } from './TutorialTargetShape.ts';

/** Covers the whole screen but the spotlight's hole, through which taps reach the real control. */
export class TutorialBlockerHitArea {
  constructor(
    public target: TutorialTargetShape | null,
    public padding: number,
  ) {}

  contains(x: number, y: number): boolean {
    if (x < 0 || y < 0 || x > DESIGN_WIDTH || y > DESIGN_HEIGHT) return false;
    return !this.target || !isInsideTutorialCutout(this.target, this.padding, { x, y });
  }
}
