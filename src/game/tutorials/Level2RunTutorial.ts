import type { TutorialContext } from './RunTutorial.ts';
import { RunTutorial } from './RunTutorial.ts';

/**
 * Marks the first run of the second level, and has nothing to say. As long as it was still to come when the run began,
 * enemies only push the worker there.
 */
export class Level2RunTutorial extends RunTutorial {
  override readonly id = 'level-2-run';
  override readonly priority = 90;

  override onStart(context: TutorialContext): void {
    context.completeTutorial(this.id);
  }
}
