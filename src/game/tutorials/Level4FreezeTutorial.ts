import { BoosterGateTutorial } from './BoosterGateTutorial.ts';
import type { TutorialContext } from './RunTutorial.ts';
import { RUN_TUTORIAL_CONFIG } from './RunTutorialConfig.ts';

const { startWhenSecondsRemaining, message } = RUN_TUTORIAL_CONFIG.level4Freeze;

/** Teaches the freeze booster when time runs short. */
export class Level4FreezeTutorial extends BoosterGateTutorial {
  constructor() {
    super({ id: 'level-4-freeze', boosterId: 'freeze', message });
  }

  override shouldStart({ snapshot }: TutorialContext): boolean {
    return snapshot.secondsRemaining <= startWhenSecondsRemaining;
  }
}
