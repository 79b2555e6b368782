import type { Container, PointData } from 'pixi.js';
import type { RunBoosterController } from '../screens/run/RunOptions.ts';
import { getBoosterShopEntry, purchaseBooster } from '../systems/BoosterShop.ts';
import type { BoosterId, InGameBoosterId } from '../systems/Boosters.ts';
import { BOOSTERS, changeBoosterCount, IN_GAME_BOOSTERS, OUTER_BOOSTERS } from '../systems/Boosters.ts';
import type { InfiniteBoosterOffer } from '../systems/InfiniteBoosterOffers.ts';
import { infiniteBoosterIcon, purchaseInfiniteBooster } from '../systems/InfiniteBoosterOffers.ts';
import type { BoosterStock, ChoosableBoosterId, OuterBoosterChoice } from '../systems/OuterBoosterChoice.ts';
import { spendChosenBoosters } from '../systems/OuterBoosterChoice.ts';
import type { SaveData } from '../systems/SaveData.ts';
import type { SavedRunTutorialId } from '../systems/SavedRunTutorials.ts';
import type { BoosterSale } from '../ui/dialogs/BoosterActionDialog.ts';
import { BoosterActionDialog } from '../ui/dialogs/BoosterActionDialog.ts';
import { GetBoosterDialog } from '../ui/dialogs/GetBoosterDialog.ts';
import type { GameContext } from './GameContext.ts';
import { MAX_BOOSTER_ICONS } from './RewardFeedback.ts';

export interface BoosterWish {
  /** Where the player asked for it: there it flies when it is bought. */
  targetGlobal: PointData;
  /** A dialog that steps aside meanwhile. */
  askedBy?: Container;
  onClosed?: () => void;
}

/** Tells runs and dialogs what boosters the player has, and sells him more of them for coins. */
export class BoosterFlow {
  /** Of those that may be taken along into a run. */
  readonly stocks: Readonly<Record<ChoosableBoosterId, BoosterStock>>;

  constructor(private readonly game: GameContext) {
    this.stocks = { backpack: this.createStock('backpack'), time: this.createStock('time') };
  }

  /** For a run that has begun with them. */
  spend(choice: OuterBoosterChoice): void {
    const { game } = this;
    game.save = spendChosenBoosters(game.save, choice, (id) => game.infiniteBoosters.isKindActive(id));
  }

  createRunBoosterController(pendingTutorials: readonly SavedRunTutorialId[]): RunBoosterController {
    const { game } = this;
    const changeCount = (id: InGameBoosterId, change: number) => {
      game.save = changeBoosterCount(game.save, id, change);
    };
    return {
      getCount: (id) => game.save.inGameBoosters[id],
      consume: (id) => changeCount(id, -1),
      grant: (id, count) => {
        if (count > 0) changeCount(id, count);
      },
      requestBuy: (id) => this.openInGameBoosterBuyDialog(id),
      // In the run that teaches it, a booster may be used before it was claimed.
      isLocked: (id) => {
        const { claimedFlag, tutorialId } = IN_GAME_BOOSTERS[id];
        return !game.save[claimedFlag] && !pendingTutorials.includes(tutorialId);
      },
    };
  }

  openBuyDialog(boosterId: BoosterId, { targetGlobal, askedBy, onClosed }: BoosterWish): void {
    const { game } = this;
    const onBuy = (sourceGlobal: PointData) => {
      const { icon } = BOOSTERS[boosterId];
      const count = Math.min(getBoosterShopEntry(boosterId).packSize, MAX_BOOSTER_ICONS);
      this.pay(purchaseBooster(game.save, boosterId), `booster:${boosterId}`);
      game.rewards.show({ icon, count, target: 'start', sourceGlobal, targetGlobal });
    };
    if (askedBy) askedBy.visible = false;
    this.openSale(
      (sale) => new GetBoosterDialog({ ...sale, boosterId, isFollowing: askedBy !== undefined, onBuy }),
      () => {
        if (askedBy) askedBy.visible = true;
        onClosed?.();
      },
    );
  }

  openEndlessBoosterDialog(offer: InfiniteBoosterOffer): void {
    const { game } = this;
    const { id, kind, displayName, description, price } = offer;
    this.openSale(
      (sale) =>
        new BoosterActionDialog({
          title: 'Buy Booster',
          actionLabel: 'Buy',
          icon: infiniteBoosterIcon(kind),
          name: displayName,
          description,
          isEndless: true,
          sale: { ...sale, price },
          onAction: () => this.pay(purchaseInfiniteBooster(game.save, offer, Date.now()), id),
        }),
    );
  }

  /** The run waits for the player. */
  private openInGameBoosterBuyDialog(id: InGameBoosterId): void {
    const { run } = this.game.stage;
    if (!run) return;
    run.setPaused(true);
    this.openBuyDialog(id, { targetGlobal: run.getBoosterButtonCenter(id), onClosed: () => run.setPaused(false) });
  }

  /** Closes after the purchase. Who lacks coins may fetch some and come back to it. */
  private openSale(
    createDialog: (sale: Omit<BoosterSale, 'price'>) => BoosterActionDialog,
    onClosed = (): void => {},
  ): void {
    const { game } = this;
    const dialog = game.stage.openDialog(
      createDialog({
        getCurrency: () => game.save.totalCurrency,
        onInsufficientCurrency: () => game.shop.openShopModal('limited'),
        onClose: () => {
          dialog.destroy();
          onClosed();
        },
      }),
    );
  }

  private pay(bought: SaveData | null, origin: string): void {
    const { game } = this;
    if (!bought) return;
    const { totalCurrency } = game.save;
    game.save = bought;
    game.services.reports.trackCoinDelta(totalCurrency, bought.totalCurrency, { originType: 'shop', origin });
    game.home.syncBalance();
  }

  private createStock(id: ChoosableBoosterId): BoosterStock {
    const { game } = this;
    let shownCount: number | null = null;
    return {
      get isUnlocked() {
        return game.save.currentLevelUnlocked >= OUTER_BOOSTERS[id].unlockLevel;
      },
      /** As all counters, it stands still while rewards are on their way. */
      get count() {
        if (shownCount === null || !game.rewards.isShowing) shownCount = game.save.outerBoosters[id];
        return shownCount;
      },
      get endlessMs() {
        return game.infiniteBoosters.getRemainingMsForKind(id);
      },
    };
  }
}
