import { createLogger } from '../core/Logger.ts';

/** Shows something that the player has to answer. Where that fails, `goOn` does what opens his way all the same. */
export function showOrGoOn(show: () => void, goOn: () => void): void {
  try {
    show();
  } catch (error) {
    createLogger('Game').error('Something could not be shown. The game goes on without it.', error);
    goOn();
  }
}
