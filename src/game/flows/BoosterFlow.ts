import type { Container, PointData } from 'pixi.js';
import type { RunBoosterController } from '../screens/run/RunOptions.ts';
import { getBoosterShopEntry, purchaseBooster } from '../systems/BoosterShop.ts';
import type { BoosterId, InGameBoosterId, OuterBoosterId } from '../systems/Boosters.ts';
import { BOOSTERS, IN_GAME_BOOSTERS, OUTER_BOOSTERS } from '../systems/Boosters.ts';
import {
  findInfiniteBoosterOffer,
  infiniteBoosterIconKey,
  infiniteOfferIconBoosterId,
  purchaseInfiniteBooster,
} from '../systems/InfiniteBoosterOffers.ts';
import { lendRunBooster, payRunBooster } from '../systems/OpenRuns.ts';
import type { BoosterStock, ChoosableBoosterId, OuterBoosterChoice } from '../systems/OuterBoosterChoice.ts';
import { CHOOSABLE_BOOSTER_IDS } from '../systems/OuterBoosterChoice.ts';
import type { SaveData } from '../systems/SaveData.ts';
import type { SavedRunTutorialId } from '../systems/SavedRunTutorials.ts';
import { BoosterActionDialog } from '../ui/dialogs/BoosterActionDialog.ts';
import type { GetBoosterDialogOptions } from '../ui/dialogs/GetBoosterDialog.ts';
import { GetBoosterDialog } from '../ui/dialogs/GetBoosterDialog.ts';
import type { GameContext } from './GameContext.ts';
import { getTimedEventRewardFlyouts, MAX_BUNDLE_BOOSTER_FLYOUTS } from './RewardFeedback.ts';

export interface BoosterWish {
  /** Where the player asked for the booster. Bought boosters fly there. */
  targetGlobal: PointData;
  /** The dialog that asks for the booster. It is hidden while the sale is open. */
  askedBy?: Container;
  onClosed?: () => void;
}

interface Sale {
  createDialog: (options: Omit<GetBoosterDialogOptions, 'boosterId'>) => BoosterActionDialog;
  /** Pays, and lets what was bought fly from `sourceGlobal`. */
  buy: (sourceGlobal: PointData) => void;
  onClosed?: () => void;
}

/** Tells runs and dialogs which boosters the player has, and sells more of them for coins. */
export class BoosterFlow {
  /** Stocks of the boosters that the player can select before a run. */
  readonly stocks: Readonly<Record<ChoosableBoosterId, BoosterStock>>;
  /** What the slots count. New boosters that are still flying are not included. */
  private readonly shownCounts = { backpack: Number.POSITIVE_INFINITY, time: Number.POSITIVE_INFINITY };
  private activeBoosterBuyDialog: BoosterActionDialog | null = null;

  constructor(
    private readonly game: Pick<
      GameContext,
      'home' | 'infiniteBoosters' | 'pages' | 'rewards' | 'saveData' | 'services' | 'shop' | 'stage'
    >,
  ) {
    this.stocks = { backpack: this.createStock('backpack'), time: this.createStock('time') };
  }

  /** Takes one of each selected booster from the save, except infinite ones. Returns those that the player has. */
  take(choice: OuterBoosterChoice): OuterBoosterChoice {
    const { game } = this;
    const taken = { backpackActive: false, timeActive: false };
    for (const id of CHOOSABLE_BOOSTER_IDS) {
      const isInfinite = game.infiniteBoosters.isKindActive(id);
      if (!choice[`${id}Active`] || (!isInfinite && game.saveData.outerBoosters[id] === 0)) continue;
      if (!isInfinite) game.saveData = payRunBooster(game.saveData, game.pages.ownId, id);
      taken[`${id}Active`] = true;
    }
    return taken;
  }

  /** Called when a new booster lands in its slot while others are still flying. */
  showOneMore(id: ChoosableBoosterId): void {
    this.shownCounts[id]++;
  }

  createRunBoosterController(pendingTutorials: readonly SavedRunTutorialId[]): RunBoosterController {
    const { game } = this;
    return {
      getCount: (id) => game.saveData.inGameBoosters[id],
      consume: (id) => {
        game.saveData = payRunBooster(game.saveData, game.pages.ownId, id);
      },
      grant: (id, count) => {
        if (count > 0) game.saveData = lendRunBooster(game.saveData, game.pages.ownId, id, count);
      },
      requestBuy: (id) => this.openInGameBoosterBuyDialog(id),
      // A booster can be used before it is claimed in the run whose tutorial teaches it.
      isLocked: (id) => {
        const { claimedFlag, tutorialId } = IN_GAME_BOOSTERS[id];
        return !game.saveData[claimedFlag] && !pendingTutorials.includes(tutorialId);
      },
    };
  }

  openOuterBoosterBuyDialog(boosterId: OuterBoosterId, wish: BoosterWish): void {
    if (!this.isSelling) this.openBuyDialog(boosterId, wish);
  }

  openInfiniteBoosterBuyDialog(offerId: string): void {
    const { game } = this;
    const offer = findInfiniteBoosterOffer(offerId);
    if (!offer || this.isSelling) return;
    const { id, kind, displayName, description, price } = offer;
    this.openSale({
      createDialog: (sale) =>
        new BoosterActionDialog({
          ...sale,
          boosterId: infiniteOfferIconBoosterId(kind),
          title: 'Buy Booster',
          actionLabel: 'Buy',
          price,
          nameOverride: displayName,
          descriptionOverride: description,
          iconOverride: infiniteBoosterIconKey(id),
          infinityOverlay: true,
          onAction: sale.onBuy,
        }),
      buy: (sourceGlobal) => {
        if (!this.pay(purchaseInfiniteBooster(game.saveData, offer, Date.now()), id)) return;
        game.rewards.showAtOnce(
          ...getTimedEventRewardFlyouts({ type: 'infiniteBooster', boosterType: id }, sourceGlobal),
        );
      },
    });
  }

  /** Only one dialog sells boosters at a time. */
  private get isSelling(): boolean {
    return this.activeBoosterBuyDialog?.destroyed === false;
  }

  private openBuyDialog(boosterId: BoosterId, { targetGlobal, askedBy, onClosed }: BoosterWish): void {
    const { game } = this;
    // Prices may change while the dialog is open. The player pays the price that it shows.
    const entry = getBoosterShopEntry(boosterId);
    if (askedBy) askedBy.visible = false;
    this.openSale({
      createDialog: (sale) => new GetBoosterDialog({ ...sale, boosterId, isFollowing: askedBy !== undefined }),
      buy: (sourceGlobal) => {
        if (!this.pay(purchaseBooster(game.saveData, boosterId, entry), `booster:${boosterId}`)) return;
        const { icon } = BOOSTERS[boosterId];
        const count = Math.min(entry.packSize, MAX_BUNDLE_BOOSTER_FLYOUTS);
        game.rewards.showAtOnce({ icon, count, target: 'start', sourceGlobal, targetGlobal });
      },
      onClosed: () => {
        if (askedBy) askedBy.visible = true;
        onClosed?.();
      },
    });
  }

  private openInGameBoosterBuyDialog(id: InGameBoosterId): void {
    const { run } = this.game.stage;
    if (!run || this.isSelling) return;
    run.setPaused(true);
    this.openBuyDialog(id, {
      targetGlobal: run.getBoosterButtonCenter(id),
      onClosed: () => run.setPaused(false),
    });
  }

  /** The dialog closes after the purchase, but stays open while the player buys missing coins. */
  private openSale({ createDialog, buy, onClosed }: Sale): void {
    const { game } = this;
    const close = () => {
      dialog.destroy();
      onClosed?.();
    };
    const dialog = game.stage.openDialog(
      createDialog({
        getCurrency: () => game.saveData.totalCurrency,
        onInsufficientCurrency: () => game.shop.openShopModal('limited'),
        onBuy: (_, sourceGlobal) => {
          buy(sourceGlobal);
          close();
        },
        onClose: close,
      }),
    );
    this.activeBoosterBuyDialog = dialog;
  }

  /** Stores the save after a purchase. Returns false if nothing could be bought. */
  private pay(bought: SaveData | null, origin: string): boolean {
    const { game } = this;
    if (!bought) return false;
    const { totalCurrency } = game.saveData;
    game.saveData = bought;
    game.services.reports.trackCoinDelta(totalCurrency, bought.totalCurrency, { originType: 'shop', origin });
    game.home.syncBalance();
    return true;
  }

  private createStock(id: ChoosableBoosterId): BoosterStock {
    const { game, shownCounts } = this;
    return {
      get isUnlocked() {
        return game.saveData.currentLevelUnlocked >= OUTER_BOOSTERS[id].unlockLevel;
      },
      get count() {
        return game.saveData.outerBoosters[id];
      },
      get shownCount() {
        if (this.count < shownCounts[id] || !game.rewards.isShowing) shownCounts[id] = this.count;
        return shownCounts[id];
      },
      get infiniteMs() {
        return game.infiniteBoosters.getRemainingMsForKind(id);
      },
    };
  }
}
