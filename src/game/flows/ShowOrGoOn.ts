import { createLogger } from '../core/Logger.ts';

/** Shows something that the player must answer. If that fails, `goOn` makes sure that they are not stuck. */
export function showOrGoOn(show: () => void, goOn: () => void): void {
  try {
    show();
  } catch (error) {
    createLogger('Game').error('Something could not be shown. The game goes on without it.', error);
    goOn();
  }
}
