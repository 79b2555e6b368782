import type { TutorialContext } from './RunTutorial.ts';
import { RunTutorial } from './RunTutorial.ts';

/**
 * Marks the first run of the second level as played and shows nothing. During that run, enemies push the worker without
 * harming him.
 */
export class Level2RunTutorial extends RunTutorial {
  override readonly id = 'level-2-run';
  override readonly priority = 90;

  override shouldStart({ snapshot }: TutorialContext): boolean {
    return snapshot.level2TutorialEnabled;
  }

  override onStart(context: TutorialContext): void {
    context.completeTutorial(this.id);
  }
}
