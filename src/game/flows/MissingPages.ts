import type { InGameBoosterId } from '../systems/Boosters.ts';
import { BOOSTER_DISPLAY_NAMES } from '../systems/Boosters.ts';
import type { GameContext } from './GameContext.ts';

/** What players ask for whose page is still to be built: they are told so. A page that comes takes over its line. */
export class MissingPages {
  constructor(private readonly game: GameContext) {}

  /** For players who lack the coins for something. */
  openShopModal(): void {
    this.game.stage.say('Need more coins');
  }

  openInGameBoosterBuyDialog(id: InGameBoosterId): void {
    this.game.stage.say(`No ${BOOSTER_DISPLAY_NAMES[id]} left`);
  }
}
