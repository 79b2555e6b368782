import { BoosterGateTutorial } from './BoosterGateTutorial.ts';

const COMPASS_TUTORIAL_START_DELAY_SECONDS = 1.5;

/** Teaches the compass, which points to the crops that the goals still need. */
export class Level3CompassTutorial extends BoosterGateTutorial {
  constructor() {
    super({
      id: 'level-3-compass',
      boosterId: 'compass',
      message: 'Use compass to see goal crops.',
      isDue: ({ level3TutorialEnabled }) => level3TutorialEnabled,
      delaySeconds: COMPASS_TUTORIAL_START_DELAY_SECONDS,
    });
  }
}
