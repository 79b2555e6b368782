/*
 * Replaces the base class's fixed delay with two waits: a notice once an enemy has spawned, then a
 * spell with an enemy continuously in view. Only then does the gate open, with the scarecrow
 * button highlighted until the tutorial stops.
 */
import { BoosterGateTutorial } from './BoosterGateTutorial.ts';
import type { TutorialContext, TutorialStep } from './RunTutorial.ts';

const SCARECROW_TUTORIAL_NOTICE_SECONDS = 2.5;
const SCARECROW_TUTORIAL_VISIBLE_SECONDS = 1;

const NOTICE: TutorialStep = { message: 'Enemies appear as the forest gets dangerous.', holdsRun: true };

/** Announces the first enemy, and teaches the scarecrow once the player has seen one for a moment. */
export class Level6ScarecrowTutorial extends BoosterGateTutorial {
  private noticeSeconds = 0;
  private visibleSeconds = 0;

  constructor() {
    super({
      id: 'level-6-scarecrow',
      boosterId: 'scarecrow',
      message: 'Use Scarecrow to distract enemies.',
      isDue: ({ level6TutorialEnabled }) => level6TutorialEnabled,
      priority: 85,
    });
  }

  override onStop({ effects }: TutorialContext): void {
    effects.setBoosterHighlighted('scarecrow', false);
  }

  protected override isReady(dt: number, { snapshot, show }: TutorialContext): boolean {
    if (!snapshot.enemySpawned) return false;
    if (this.noticeSeconds < SCARECROW_TUTORIAL_NOTICE_SECONDS) {
      this.noticeSeconds += Math.max(0, dt);
      // The update that reaches 2.5 seconds passes null, which removes the notice and releases the
      // run it was holding.
      show(this.noticeSeconds < SCARECROW_TUTORIAL_NOTICE_SECONDS ? NOTICE : null);
      return false;
    }
    // Starts again from zero when no enemy is in view, so 0.6 seconds, a gap and another 0.6 do
    // not add up to the required second.
    this.visibleSeconds = snapshot.enemyInVisibleZone ? this.visibleSeconds + Math.max(0, dt) : 0;
    return this.visibleSeconds >= SCARECROW_TUTORIAL_VISIBLE_SECONDS;
  }

  protected override openGate(context: TutorialContext): void {
    super.openGate(context);
    context.effects.setBoosterHighlighted('scarecrow', true);
  }
}
