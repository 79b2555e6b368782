import type { Container, PointData } from 'pixi.js';
import { createLogger } from '../../core/Logger.ts';
import { formatMinutesSeconds } from '../../core/TimeTexts.ts';
import type { EnergyView } from '../../systems/Energy.ts';
import { FULL_REFILL_COIN_PRICE, isInfiniteEnergyActive } from '../../systems/Energy.ts';
import { LayoutOverlay } from '../layout/LayoutOverlay.ts';
import { createLayout } from '../layout/Layouts.ts';
import { setTextFittedToWidth } from '../layout/TextFit.ts';
import { onPress, playClick } from '../widgets/ButtonPress.ts';
import { RefillEnergyButton } from './RefillEnergyButton.ts';

const log = createLogger('EnergyGatingPopup');

const AD_CHECK_INTERVAL_MS = 1000;
const TIME_MAX_WIDTH = 290;

/** Where a button stands, for energy to fly from. */
export interface EnergySource {
  sourceGlobal: PointData;
}

export interface EnergyGatingPopupOptions {
  getEnergyView: () => EnergyView;
  /** Who bought the ads away gets the energy without one. */
  hasNoAds: () => boolean;
  isAdRewardAvailable: () => boolean | Promise<boolean>;
  /** Both tell whether the player got his energy. */
  onPurchaseRefill: (source: EnergySource) => boolean;
  onAdReward: (source: EnergySource) => Promise<boolean>;
  /** A button was tapped that cannot help now. */
  onRefused: (reason: string) => void;
}

/** Offers energy for coins or for watching an ad. It only asks: the owner takes the coins and grants the energy. */
export class EnergyGatingPopup extends LayoutOverlay {
  private readonly screen = this.addChild(createLayout('refill-energy'));
  private readonly paidButton: RefillEnergyButton;
  private readonly freeButton: RefillEnergyButton;
  private readonly adBadge: Container;
  private isAdReady = false;
  private isAdRunning = false;
  private isAskingForAd = false;
  private nextAdCheckMs = 0;
  private shownTime = '';
  /** Counts the openings, so that an answer that comes after its own is ignored. */
  private opening = 0;

  constructor(private readonly options: EnergyGatingPopupOptions) {
    super({ label: 'energy-gating-popup', zIndex: 150 });
    const { screen } = this;
    const onShutTap = options.onRefused;
    this.paidButton = new RefillEnergyButton(screen, 'green-button', { onTap: () => this.buyRefill(), onShutTap });
    this.freeButton = new RefillEnergyButton(screen, 'blue-button', { onTap: () => void this.watchAd(), onShutTap });
    // Taps on the panel do not reach the backdrop.
    screen.get('dialog').eventMode = 'static';
    this.paidButton.setLabel('Refill');
    screen.get('coin-amount').text = String(FULL_REFILL_COIN_PRICE);
    this.adBadge = this.freeButton.addWatchAdBadge();
    onPress(screen.get('close-button'), () => this.hide(), { peakScale: 1.05 });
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

  /** Each frame, for energy and coins may change while it is open. */
  update(now = Date.now()): void {
    if (!this.visible) return;
    const energy = this.options.getEnergyView();
    const noNeed = findNoNeed(energy, now);
    const hasAdsLeft = energy.adsRemainingToday > 0;
    this.paidButton.setShutReason(noNeed);
    this.freeButton.setShutReason(noNeed ?? this.findNoAd(hasAdsLeft));
    const hasNoAds = this.options.hasNoAds();
    this.freeButton.setLabel(hasNoAds ? 'Claim' : 'Watch AD');
    this.adBadge.visible = !hasNoAds;
    this.showTimeLeft(energy, now);
    if (noNeed === null && hasAdsLeft) void this.checkAd(now);
  }

  protected override onBackdropTap(): void {
    playClick();
    this.hide();
  }

  private findNoAd(hasAdsLeft: boolean): string | null {
    if (!hasAdsLeft) return this.options.hasNoAds() ? 'No more hearts to claim today' : 'No more ads today';
    if (this.isAdRunning) return 'The ad is on its way';
    return this.isAdReady ? null : 'There is no ad right now';
  }

  private showTimeLeft({ infiniteEndsAt, nextRegenAt }: EnergyView, now: number): void {
    const isInfinite = infiniteEndsAt !== null && infiniteEndsAt > now;
    const end = isInfinite ? infiniteEndsAt : nextRegenAt;
    this.screen.get('next-heart').visible = end !== null;
    if (end === null) return;
    const text = `${isInfinite ? 'Endless for' : 'Next in'} ${formatMinutesSeconds(end - now)}`;
    if (text === this.shownTime) return;
    this.shownTime = text;
    setTextFittedToWidth(this.screen.get('time-left'), text, TIME_MAX_WIDTH);
  }

  private buyRefill(): void {
    if (this.options.onPurchaseRefill({ sourceGlobal: this.paidButton.getGlobalCenter() })) this.hide();
  }

  /** An ad that never ends holds up this opening at most. */
  private async watchAd(): Promise<void> {
    const { opening } = this;
    this.isAdRunning = true;
    let isRewarded = false;
    try {
      isRewarded = await this.options.onAdReward({ sourceGlobal: this.freeButton.getGlobalCenter() });
    } catch (error) {
      log.error('Rewarded ad flow failed.', error);
    }
    if (opening !== this.opening) return;
    if (isRewarded) this.hide();
    // The next one has to be asked for again.
    else this.forgetAd();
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
    this.isAdRunning = false;
    this.isAskingForAd = false;
    this.isAdReady = false;
    this.nextAdCheckMs = 0;
  }
}

/** Why nobody needs a refill now; null when somebody does. */
function findNoNeed(energy: EnergyView, now: number): string | null {
  if (isInfiniteEnergyActive(energy, now)) return 'Your energy is endless right now';
  return energy.count < energy.cap ? null : 'Your hearts are full';
}
