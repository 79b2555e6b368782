import type { PointData } from 'pixi.js';
import { createLogger } from '../../core/Logger.ts';
import type { EnergyView } from '../../systems/Energy.ts';
import { FULL_REFILL_COIN_PRICE, isInfiniteEnergyActive } from '../../systems/Energy.ts';
import { LayoutOverlay } from '../layout/LayoutOverlay.ts';
import { createLayout } from '../layout/Layouts.ts';
import { onPress, playClick } from '../widgets/ButtonPress.ts';
import { RefillEnergyButton } from './RefillEnergyButton.ts';

const log = createLogger('EnergyGatingPopup');

const AD_CHECK_INTERVAL_MS = 1000;

/** Where a button stands, for energy to fly from. */
export interface EnergySource {
  sourceGlobal: PointData;
}

export interface EnergyGatingPopupOptions {
  getEnergyView: () => EnergyView;
  getCurrency: () => number;
  getAdRewardButtonLabel: () => string;
  isAdRewardAvailable: () => boolean | Promise<boolean>;
  /** Both tell whether the player got his energy. */
  onPurchaseRefill: (source: EnergySource) => boolean | Promise<boolean>;
  onAdReward: (source: EnergySource) => Promise<boolean>;
  onClose?: () => void;
}

/** Offers energy for coins or for watching an ad. It only asks: the owner takes the coins and grants the energy. */
export class EnergyGatingPopup extends LayoutOverlay {
  private readonly screen = this.addChild(createLayout('refill-energy'));
  private readonly paidButton = new RefillEnergyButton(this.screen, 'green-button', () => void this.buyRefill());
  private readonly freeButton = new RefillEnergyButton(this.screen, 'blue-button', () => void this.watchAd());
  private isAdReady = false;
  private isAdRunning = false;
  private isAskingForAd = false;
  private nextAdCheckMs = 0;
  /** Counts the openings, so that an answer that comes after its own is ignored. */
  private opening = 0;

  constructor(private readonly options: EnergyGatingPopupOptions) {
    super({ label: 'energy-gating-popup', zIndex: 150 });
    const { screen, paidButton, freeButton } = this;
    // Taps on the panel do not reach the backdrop.
    screen.get('dialog').eventMode = 'static';
    paidButton.setLabel('Refill');
    screen.get('coin-amount').text = String(FULL_REFILL_COIN_PRICE);
    freeButton.addWatchAdBadge();
    onPress(screen.get('close-button'), () => this.close(), { peakScale: 1.05 });
  }

  show(): void {
    this.forgetAd();
    this.appear();
    this.screen.show();
    this.update();
  }

  override hide(): void {
    this.forgetAd();
    super.hide();
  }

  close(): void {
    this.hide();
    this.options.onClose?.();
  }

  /** Each frame, for energy and coins may change while it is open. */
  update(now = Date.now()): void {
    if (!this.visible) return;
    const energy = this.options.getEnergyView();
    const canRefill = !isInfiniteEnergyActive(energy, now) && energy.count < energy.cap;
    const canWatchAd = canRefill && energy.adsRemainingToday > 0;
    this.paidButton.setEnabled(canRefill && this.options.getCurrency() >= FULL_REFILL_COIN_PRICE);
    this.freeButton.setEnabled(canWatchAd && this.isAdReady && !this.isAdRunning);
    this.freeButton.setLabel(this.options.getAdRewardButtonLabel());
    if (canWatchAd) void this.checkAd(now);
  }

  protected override onBackdropTap(): void {
    playClick();
    this.close();
  }

  private async buyRefill(): Promise<void> {
    if (await this.options.onPurchaseRefill({ sourceGlobal: this.paidButton.getGlobalCenter() })) this.hide();
  }

  private async watchAd(): Promise<void> {
    this.isAdRunning = true;
    try {
      if (await this.options.onAdReward({ sourceGlobal: this.freeButton.getGlobalCenter() })) this.hide();
    } catch (error) {
      log.error('Rewarded ad flow failed.', error);
    }
    this.isAdRunning = false;
    // The next one has to be asked for again.
    this.forgetAd();
  }

  /** The ad service is asked one question at a time, and not in every frame. */
  private async checkAd(now: number): Promise<void> {
    if (this.isAskingForAd || now < this.nextAdCheckMs) return;
    this.isAskingForAd = true;
    this.nextAdCheckMs = now + AD_CHECK_INTERVAL_MS;
    const { opening } = this;
    let isReady = false;
    try {
      isReady = await this.options.isAdRewardAvailable();
    } catch (error) {
      log.error('Failed to check rewarded ad readiness.', error);
    }
    if (opening !== this.opening) return;
    this.isAskingForAd = false;
    this.isAdReady = isReady;
  }

  private forgetAd(): void {
    this.opening += 1;
    this.isAskingForAd = false;
    this.isAdReady = false;
    this.nextAdCheckMs = 0;
  }
}
