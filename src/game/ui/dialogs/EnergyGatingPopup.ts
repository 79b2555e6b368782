import type { Container, PointData } from 'pixi.js';
import { createLogger } from '../../core/Logger.ts';
import { formatMinutesSeconds } from '../../core/TimeTexts.ts';
import type { EnergyView } from '../../systems/Energy.ts';
import { FULL_REFILL_COIN_PRICE, isInfiniteEnergyActive } from '../../systems/Energy.ts';
import { BackdropOverlay } from '../layout/BackdropOverlay.ts';
import { createLayout } from '../layout/Layouts.ts';
import { setTextFittedToWidth } from '../layout/TextFit.ts';
import { onBackdropPress } from '../widgets/ButtonPress.ts';
import { onClosePress } from '../widgets/CloseButton.ts';
import { getGlobalCenter } from '../widgets/HitAreas.ts';
import { createWatchAdBadge, RefillEnergyButton } from './RefillEnergyButton.ts';

const log = createLogger('EnergyGatingPopup');

const AD_CHECK_INTERVAL_MS = 1000;
const TIME_MAX_WIDTH = 290;

/** Position of the tapped button, from which the energy flies. */
export interface EnergySource {
  sourceGlobal: PointData;
}

export interface EnergyGatingPopupOptions {
  getEnergyView: () => EnergyView;
  /** Whether the player has bought the removal of ads. They get the energy without watching one. */
  hasNoAds: () => boolean;
  getAdRewardButtonLabel: () => string;
  isAdRewardAvailable: () => boolean | Promise<boolean>;
  /** `onPurchaseRefill` and `onAdReward` return whether the player got the energy. */
  onPurchaseRefill: (source: EnergySource) => boolean | Promise<boolean>;
  onAdReward: (source: EnergySource) => Promise<boolean>;
  /** Called with the reason when the player taps a disabled button. */
  onRefused: (reason: string) => void;
  /** Called when the player closes the popup. */
  onClose?: () => void;
}

/** Offers energy for coins or for watching an ad. Its owner takes the coins and grants the energy. */
export class EnergyGatingPopup extends BackdropOverlay {
  private readonly screen = this.addChild(createLayout('refill-energy'));
  private readonly paidButton: RefillEnergyButton;
  private readonly freeButton: RefillEnergyButton;
  private readonly adBadge: Container;
  private isBuying = false;
  private isAdReady = false;
  private isAdRunning = false;
  private isAskingForAd = false;
  private nextAdCheckMs = 0;
  private shownTime = '';
  /** Changes when the popup forgets its ad requests, so that late answers to them are ignored. */
  private opening = 0;

  constructor(private readonly options: EnergyGatingPopupOptions) {
    super({ label: 'energy-gating-popup', zIndex: 150 });
    const { screen } = this;
    const onShutTap = options.onRefused;
    this.paidButton = new RefillEnergyButton(screen, 'green-button', { onTap: () => void this.buyRefill(), onShutTap });
    this.freeButton = new RefillEnergyButton(screen, 'blue-button', { onTap: () => void this.watchAd(), onShutTap });
    // The panel takes taps itself, so that they do not reach the backdrop.
    screen.get('dialog').eventMode = 'static';
    this.paidButton.setEnergyPopupButtonLabel('Refill');
    screen.get('coin-amount').text = String(FULL_REFILL_COIN_PRICE);
    this.adBadge = this.freeButton.node.addChild(createWatchAdBadge());
    onClosePress(screen.get('close-button'), () => this.close());
    onBackdropPress(this.backdrop, () => this.close());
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

  getPaidButtonGlobalCenter(): PointData {
    return getGlobalCenter(this.paidButton.node);
  }

  getFreeButtonGlobalCenter(): PointData {
    return getGlobalCenter(this.freeButton.node);
  }

  /** Called every frame, because energy and available ads can change while the popup is open. */
  update(now = Date.now()): void {
    if (!this.visible) return;
    const energy = this.options.getEnergyView();
    const noNeed = findNoNeed(energy, now);
    const hasAdsLeft = energy.adsRemainingToday > 0;
    this.paidButton.setShutReason(noNeed);
    this.freeButton.setShutReason(noNeed ?? this.findNoAd(hasAdsLeft));
    this.freeButton.setEnergyPopupButtonLabel(this.options.getAdRewardButtonLabel());
    this.adBadge.visible = !this.options.hasNoAds();
    this.showTimeLeft(energy, now);
    if (noNeed === null && hasAdsLeft) void this.checkAd(now);
  }

  private findNoAd(hasAdsLeft: boolean): string | null {
    if (!hasAdsLeft) return this.options.hasNoAds() ? 'No more hearts to claim today' : 'No more ads today';
    if (this.isAdRunning) return 'The ad is on its way';
    return this.isAdReady ? null : 'There is no ad right now';
  }

  private showTimeLeft(energy: EnergyView, now: number): void {
    const isInfinite = isInfiniteEnergyActive(energy, now);
    const end = isInfinite ? energy.infiniteEndsAt : energy.nextRegenAt;
    this.screen.get('next-heart').visible = end !== null;
    if (end === null) return;
    const text = `${isInfinite ? 'Endless for' : 'Next in'} ${formatMinutesSeconds(end - now)}`;
    if (text === this.shownTime) return;
    this.shownTime = text;
    setTextFittedToWidth(this.screen.get('time-left'), text, TIME_MAX_WIDTH);
  }

  /** Ignores further taps until the answer comes, so that nobody pays twice. */
  private async buyRefill(): Promise<void> {
    if (this.isBuying) return;
    this.isBuying = true;
    try {
      if (await this.options.onPurchaseRefill({ sourceGlobal: this.getPaidButtonGlobalCenter() })) this.hide();
    } catch (error) {
      log.error('The refill could not be bought.', error);
    } finally {
      this.isBuying = false;
    }
  }

  /** An ad that never ends blocks the button only until the popup is closed. */
  private async watchAd(): Promise<void> {
    const { opening } = this;
    this.isAdRunning = true;
    let isRewarded = false;
    try {
      isRewarded = await this.options.onAdReward({ sourceGlobal: this.getFreeButtonGlobalCenter() });
    } catch (error) {
      log.error('Rewarded ad flow failed.', error);
    }
    if (opening !== this.opening) return;
    if (isRewarded) this.hide();
    // The popup must ask again whether there is another ad.
    else this.forgetAd();
  }

  /** Asks whether there is an ad: one request at a time, and not every frame. */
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
    this.isAdRunning = false;
    this.isAskingForAd = false;
    this.isAdReady = false;
    this.nextAdCheckMs = 0;
  }
}

/** Returns why the player needs no energy now, or null if they do. */
function findNoNeed(energy: EnergyView, now: number): string | null {
  if (isInfiniteEnergyActive(energy, now)) return 'Your energy is endless right now';
  return energy.count < energy.cap ? null : 'Your hearts are full';
}
