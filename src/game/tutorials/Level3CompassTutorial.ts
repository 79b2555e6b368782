import { BoosterGateTutorial } from './BoosterGateTutorial.ts';

const COMPASS_TUTORIAL_START_DELAY_SECONDS = 1.5;

/** The compass leads to what the goals still want. */
export class Level3CompassTutorial extends BoosterGateTutorial {
  constructor() {
    super({
      id: 'level-3-compass',
      boosterId: 'compass',
      message: 'Use compass to see goal crops.',
      delaySeconds: COMPASS_TUTORIAL_START_DELAY_SECONDS,
    });
  }
}
