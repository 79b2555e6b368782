import type { PointData } from 'pixi.js';
import type { EnergyRefillAdProvider } from '../services/platform/EnergyRefillAdProvider.ts';
import { createEnergyRefillAdProvider } from '../services/platform/EnergyRefillAdProvider.ts';
import type { EnergyView } from '../systems/Energy.ts';
import {
  applyEnergyRegen,
  claimAdEnergy,
  ENERGY_CAP,
  FULL_REFILL_COIN_PRICE,
  isInfiniteEnergyActive,
  refillEnergy,
  resetDailyAdCounter,
  setEnergyState,
  spendRunEnergy,
  toEnergyView,
} from '../systems/Energy.ts';
import type { EnergySource } from '../ui/dialogs/EnergyGatingPopup.ts';
import { EnergyGatingPopup } from '../ui/dialogs/EnergyGatingPopup.ts';
import type { GameContext } from './GameContext.ts';

/** Why the player gets no energy for an ad that they have watched. */
const AD_REFUSALS = {
  'cap-reached': 'Your hearts filled up meanwhile',
  'ads-exhausted': 'No more hearts to claim today',
};

/** Regenerates energy, spends it on lost runs, and sells it. */
export class EnergyFlow {
  private readonly popup: EnergyGatingPopup;
  /** Whether the popup comes back when the shop closes. */
  private isPopupWaiting = false;
  private second = 0;

  constructor(
    private readonly game: Pick<
      GameContext,
      'home' | 'infiniteBoosters' | 'rewards' | 'saveData' | 'services' | 'shop' | 'stage'
    >,
  ) {
    this.popup = game.stage.addOverlay(
      new EnergyGatingPopup({
        getEnergyView: () => this.getEnergyView(),
        hasNoAds: () => game.saveData.noAds,
        getAdRewardButtonLabel: () => (game.saveData.noAds ? 'Claim' : 'Watch AD'),
        isAdRewardAvailable: () => game.saveData.noAds || this.adProvider.isRewardedAdReady(),
        onPurchaseRefill: (source) => this.purchaseFullRefillWithCoins(source),
        onAdReward: (source) => this.tryWatchAd(source),
        onRefused: (reason) => game.stage.say(reason),
      }),
    );
  }

  private get adProvider(): EnergyRefillAdProvider {
    return createEnergyRefillAdProvider(this.game.services.ads);
  }

  update(_deltaMs: number, now: number): void {
    const second = Math.floor(now / 1000);
    if (second !== this.second) {
      this.second = second;
      this.recomputeRegen(now);
      this.game.infiniteBoosters.watch();
      this.game.home.syncBalance(now);
    }
    this.popup.update(now);
  }

  getEnergyView(now = Date.now()): EnergyView {
    const { saveData, infiniteBoosters } = this.game;
    return {
      ...toEnergyView(saveData, now),
      infiniteEndsAt: infiniteBoosters.getEndsAtTimestampForKind('energy', now),
    };
  }

  canStartLevel(now = Date.now()): boolean {
    const view = this.getEnergyView(now);
    return view.count > 0 || isInfiniteEnergyActive(view, now);
  }

  showEnergyGatingPopup(): void {
    this.isPopupWaiting = false;
    this.popup.show();
  }

  /**
   * Returns whether the save has changed. At the cap only the timestamp changes, every second. That is not stored,
   * unless the clock was set back.
   */
  recomputeRegen(now = Date.now()): boolean {
    const { game } = this;
    const { energy, adDate, lastRegenTimestamp } = game.saveData;
    const next = applyEnergyRegen(resetDailyAdCounter(game.saveData, now), now);
    if (next.energy === energy && next.adDate === adDate && next.lastRegenTimestamp >= lastRegenTimestamp) return false;
    game.saveData = setEnergyState(game.saveData, next);
    return true;
  }

  /** Returns the energy that a run costs if it is lost now. */
  getRunCost(now = Date.now()): number {
    const { saveData, infiniteBoosters } = this.game;
    return infiniteBoosters.isKindActive('energy', now) ? 0 : saveData.energy - spendRunEnergy(saveData, now).energy;
  }

  /** Returns false if the run cost nothing. */
  decrementEnergyOnLoss(now = Date.now()): boolean {
    const { game } = this;
    if (this.getRunCost(now) === 0) return false;
    const { energy } = game.saveData;
    game.saveData = setEnergyState(game.saveData, spendRunEnergy(game.saveData, now));
    const origin = { originType: 'progression', origin: 'run_end' };
    game.services.reports.trackEnergyDelta(energy, game.saveData.energy, origin);
    return true;
  }

  private purchaseFullRefillWithCoins({ sourceGlobal }: EnergySource): boolean {
    const { game } = this;
    const { energy, totalCurrency } = game.saveData;
    if (energy >= ENERGY_CAP) return false;
    if (totalCurrency < FULL_REFILL_COIN_PRICE) {
      // The popup would cover the shop. Setting `visible` shows it again later without another fade-in.
      this.popup.visible = false;
      this.isPopupWaiting = true;
      game.shop.openShopModal('limited', () => {
        if (this.isPopupWaiting) this.popup.visible = true;
      });
      return false;
    }
    const refilled = setEnergyState(game.saveData, refillEnergy(game.saveData, Date.now()));
    game.saveData = { ...refilled, totalCurrency: totalCurrency - FULL_REFILL_COIN_PRICE };
    const { reports } = game.services;
    const origin = { originType: 'energy', origin: 'coin_refill' };
    reports.trackCoinDelta(totalCurrency, game.saveData.totalCurrency, origin);
    reports.trackEnergyDelta(energy, game.saveData.energy, origin);
    // Coins that the player has just bought may still be flying.
    if (!game.rewards.isShowing) game.stage.home?.setCurrency(game.saveData.totalCurrency);
    this.showGain(ENERGY_CAP - energy, sourceGlobal);
    return true;
  }

  private async tryWatchAd({ sourceGlobal }: EnergySource): Promise<boolean> {
    const { game } = this;
    const { reports } = game.services;
    const { noAds } = game.saveData;
    if (!noAds) {
      const { rewarded } = await this.adProvider.showRewardedAd();
      if (!rewarded) return false;
      reports.trackAdWatch('energy_refill');
    }
    const { energy } = game.saveData;
    const claim = claimAdEnergy(game.saveData, Date.now());
    game.saveData = setEnergyState(game.saveData, claim.state);
    const origin = { originType: 'ad_reward', origin: noAds ? 'no_ads_entitlement' : 'energy_refill' };
    reports.trackEnergyDelta(energy, game.saveData.energy, origin);
    if (!claim.ok) {
      game.stage.say(AD_REFUSALS[claim.reason]);
      return false;
    }
    // The popup has done its work, also if the player is in the shop by now.
    this.isPopupWaiting = false;
    this.showGain(1, sourceGlobal);
    return true;
  }

  private showGain(count: number, sourceGlobal: PointData): void {
    this.game.rewards.show({ icon: 'home_currency_energy_icon', count, target: 'energy', sourceGlobal });
  }
}
