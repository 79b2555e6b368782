import { Container } from 'pixi.js';
import { DESIGN_WIDTH } from '../../core/GameConstants.ts';
import { DAILY_REWARDS_UNLOCK_LEVEL, featureUnlockMessage } from '../../systems/PreLevelFeatureUnlocks.ts';
import type { MarkerFlagSnapshot } from './MarkerFlagSnapshot.ts';
import { SIDE_OFFER_BUTTON_SIZE, SideOfferButton } from './SideOfferButton.ts';

const COLUMN_X = DESIGN_WIDTH - 18 - SIDE_OFFER_BUTTON_SIZE;
const SIDE_OFFER_FIRST_Y = 222;
const STEP_Y = SIDE_OFFER_BUTTON_SIZE + 30;

export interface HomeSideOfferOptions {
  dailyRewardsUnlocked: boolean;
  noAdsOfferUnlocked: boolean;
  onOpenDailyRewards: () => void;
  onOpenNoAds: () => void;
  onShowLockedFeatureFeedback: (message: string) => void;
}

/** The column of offers at the right edge of the home screen. */
export class HomeSideOfferButtons extends Container {
  private readonly rewards: SideOfferButton;
  private readonly noAds: SideOfferButton | null = null;

  constructor(options: HomeSideOfferOptions) {
    super({ label: 'main-menu-side-offer-buttons' });
    const { dailyRewardsUnlocked, noAdsOfferUnlocked, onOpenDailyRewards, onOpenNoAds, onShowLockedFeatureFeedback } =
      options;
    this.rewards = new SideOfferButton({
      label: 'Rewards',
      tile: 'home_offer_tile_plum',
      assetKey: 'home_offer_daily_rewards_icon',
      lockedLabel: dailyRewardsUnlocked ? undefined : `Unlock\nLevel ${DAILY_REWARDS_UNLOCK_LEVEL}`,
      onTap: () => {
        if (dailyRewardsUnlocked) onOpenDailyRewards();
        else onShowLockedFeatureFeedback(featureUnlockMessage('dailyRewards'));
      },
    });
    this.addOffer(this.rewards);
    if (!noAdsOfferUnlocked) return;
    this.noAds = new SideOfferButton({
      label: 'No Ads',
      tile: 'home_offer_tile_pearl',
      assetKey: 'home_offer_no_ads_icon',
      onTap: onOpenNoAds,
    });
    this.addOffer(this.noAds);
  }

  setMarkers(flags: MarkerFlagSnapshot): void {
    this.rewards.setMarkerCount(flags.count('home:daily-rewards'));
    this.noAds?.setMarkerCount(flags.count('home:no-ads-offer'));
  }

  removeNoAds(): void {
    if (this.noAds) this.noAds.visible = false;
  }

  private addOffer(button: SideOfferButton): void {
    button.position.set(COLUMN_X, SIDE_OFFER_FIRST_Y + this.children.length * STEP_Y);
    this.addChild(button);
  }
}
