import type { TutorialPresentation } from '../ui/tutorial/TutorialOverlay.ts';
import { BoosterGateTutorial } from './BoosterGateTutorial.ts';
import type { TutorialContext } from './RunTutorial.ts';

const SCARECROW_TUTORIAL_NOTICE_SECONDS = 2.5;
const SCARECROW_TUTORIAL_VISIBLE_SECONDS = 1;

const NOTICE: TutorialPresentation = {
  message: 'Enemies appear as the forest gets dangerous.',
  messagePlacement: 'belowGoals',
};

/** The first enemy is announced; once the player has had a good look at one, the scarecrow draws it off. */
export class Level6ScarecrowTutorial extends BoosterGateTutorial {
  private noticeSeconds = 0;
  private visibleSeconds = 0;

  constructor() {
    super({
      id: 'level-6-scarecrow',
      boosterId: 'scarecrow',
      message: 'Use Scarecrow to distract enemies.',
      priority: 85,
    });
  }

  override onStop({ effects }: TutorialContext): void {
    effects.setScarecrowHighlighted(false);
  }

  protected override isReady(dt: number, context: TutorialContext): boolean {
    const { snapshot, effects } = context;
    if (!snapshot.enemySpawned) return false;
    if (this.noticeSeconds < SCARECROW_TUTORIAL_NOTICE_SECONDS) {
      this.noticeSeconds += Math.max(0, dt);
      const isRead = this.noticeSeconds >= SCARECROW_TUTORIAL_NOTICE_SECONDS;
      effects.setRunPaused(!isRead);
      context.show(isRead ? null : NOTICE);
      return false;
    }
    this.visibleSeconds = snapshot.enemyInVisibleZone ? this.visibleSeconds + Math.max(0, dt) : 0;
    return this.visibleSeconds >= SCARECROW_TUTORIAL_VISIBLE_SECONDS;
  }

  protected override openGate(context: TutorialContext): void {
    super.openGate(context);
    context.effects.setScarecrowHighlighted(true);
  }
}
