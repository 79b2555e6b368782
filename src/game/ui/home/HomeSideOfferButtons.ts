/*
 * Stacks the offer buttons in a column and routes their taps to the callbacks in the options. What
 * is unlocked is read once, in the constructor: it decides whether the rewards button opens or
 * explains its lock, and whether the second button exists at all. Later calls only update marker
 * counts or hide the second button, so a new unlock needs a new column.
 */
import { Container } from 'pixi.js';
import { DESIGN_WIDTH } from '../../core/GameConstants.ts';
import { DAILY_REWARDS_UNLOCK_LEVEL, featureUnlockMessage } from '../../systems/PreLevelFeatureUnlocks.ts';
import type { GameMarkerBadge } from './GameMarkerBadge.ts';
import type { MarkerFlagSnapshot } from './MarkerFlagSnapshot.ts';
import { SIDE_OFFER_BUTTON_SIZE, SideOfferButton } from './SideOfferButton.ts';

const SIDE_OFFER_RIGHT_MARGIN = 18;
const COLUMN_X = DESIGN_WIDTH - SIDE_OFFER_RIGHT_MARGIN - SIDE_OFFER_BUTTON_SIZE;
const SIDE_OFFER_FIRST_Y = 222;
const SIDE_OFFER_GAP = 30;

export interface HomeSideOfferOptions {
  dailyRewardsUnlocked: boolean;
  noAdsOfferUnlocked: boolean;
  onOpenDailyRewards: () => void;
  onOpenNoAds: () => void;
  /** Called with the message and the tapped button. */
  onShowLockedFeatureFeedback: (message: string, node: Container) => void;
  /** For a button for events, which this column does not have. */
  timedEventsUnlocked?: boolean;
  timedEventsMarkerCount?: number;
  onOpenBackendEvents?: () => void;
  onTimedEventsMarkerBadgeCreated?: (badge: GameMarkerBadge) => void;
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
      // A locked button still answers taps, but with the unlock message. `this.rewards` is read at
      // the tap, when the constructor has long assigned it.
      onPress: () => {
        if (dailyRewardsUnlocked) onOpenDailyRewards();
        else onShowLockedFeatureFeedback(featureUnlockMessage('dailyRewards'), this.rewards);
      },
    });
    this.addOffer(this.rewards);
    // Leaves `noAds` null, which the methods below allow for.
    if (!noAdsOfferUnlocked) return;
    this.noAds = new SideOfferButton({
      label: 'No Ads',
      tile: 'home_offer_tile_pearl',
      assetKey: 'home_offer_no_ads_icon',
      onPress: onOpenNoAds,
    });
    this.addOffer(this.noAds);
  }

  setMarkers(flags: MarkerFlagSnapshot): void {
    this.rewards.setMarkerCount(flags.count('home:daily-rewards'));
    this.noAds?.setMarkerCount(flags.count('home:no-ads-offer'));
  }

  removeNoAds(): void {
    // The button is only hidden, so it stays a child and `setMarkers` can go on updating it.
    if (this.noAds) this.noAds.visible = false;
  }

  private addOffer(button: SideOfferButton): void {
    // The number of children before adding is the new button's index: 0 for the first, 1 for the
    // second. Adding the button first would shift the column down by one place.
    button.position.set(COLUMN_X, sideOfferButtonY(this.children.length));
    this.addChild(button);
  }
}

function sideOfferButtonY(index: number): number {
  // `Number.isFinite` turns away NaN and infinity, which would otherwise end up in the button's
  // position.
  if (!(Number.isFinite(index) && index >= 0)) {
    throw new Error('Side offer button index must be a non-negative number.');
  }
  return SIDE_OFFER_FIRST_Y + Math.floor(index) * (SIDE_OFFER_BUTTON_SIZE + SIDE_OFFER_GAP);
}
