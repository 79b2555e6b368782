/*
 * Opens a freeze booster gate once the remaining time falls to a configured threshold, with the
 * base class's default priority and no delay.
 */
import { BoosterGateTutorial } from './BoosterGateTutorial.ts';
import type { TutorialSnapshot } from './RunTutorial.ts';
import { RUN_TUTORIAL_CONFIG } from './RunTutorialConfig.ts';

const { startWhenSecondsRemaining, message } = RUN_TUTORIAL_CONFIG.level4Freeze;

/** Teaches the freeze booster when time runs short. */
export class Level4FreezeTutorial extends BoosterGateTutorial {
  constructor() {
    super({ id: 'level-4-freeze', boosterId: 'freeze', message, isDue });
  }
}

function isDue({ level4TutorialEnabled, secondsRemaining }: TutorialSnapshot): boolean {
  // Checked before the level flag, so a bad setting throws on any level. A NaN threshold would
  // otherwise just keep the tutorial from starting.
  if (!(Number.isFinite(startWhenSecondsRemaining) && startWhenSecondsRemaining >= 0)) {
    throw new Error('Level 4 freeze tutorial startWhenSecondsRemaining must be a finite non-negative number.');
  }
  return level4TutorialEnabled && secondsRemaining <= startWhenSecondsRemaining;
}
