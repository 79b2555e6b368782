/*
 * Configures a booster gate for speed that opens 1.5 seconds after the tutorial starts; waiting,
 * granting and completion all come from the base class.
 */
import { BoosterGateTutorial } from './BoosterGateTutorial.ts';

const SPEED_TUTORIAL_START_DELAY_SECONDS = 1.5;

/** Teaches the speed booster. */
export class Level5SpeedTutorial extends BoosterGateTutorial {
  constructor() {
    super({
      id: 'level-5-speed',
      boosterId: 'speed',
      message: 'Use Speed Up to move faster.',
      isDue: ({ level5TutorialEnabled }) => level5TutorialEnabled,
      delaySeconds: SPEED_TUTORIAL_START_DELAY_SECONDS,
    });
  }
}
