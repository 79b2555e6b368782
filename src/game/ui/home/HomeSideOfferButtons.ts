import { Container, Rectangle, Sprite } from 'pixi.js';
import { DESIGN_WIDTH } from '../../core/GameConstants.ts';
import { audioManager } from '../../engine/AudioManager.ts';
import { DAILY_REWARDS_UNLOCK_LEVEL, featureUnlockMessage } from '../../systems/PreLevelFeatureUnlocks.ts';
import { fitSpriteScale } from '../layout/SpriteFit.ts';
import { fitTextToWidth } from '../layout/TextFit.ts';
import { createGameText } from '../widgets/GameText.ts';
import { attachPressFeedback } from '../widgets/PressFeedback.ts';
import type { UiTextureKey } from '../widgets/UiTextures.ts';
import { requireUiTexture } from '../widgets/UiTextures.ts';
import type { GameMarkerBadge } from './GameMarkerBadge.ts';
import { createMarkerDot } from './GameMarkerBadge.ts';
import type { MarkerFlagSnapshot } from './MarkerFlagSnapshot.ts';

const BUTTON_SIZE = 50;
const CENTER = { x: BUTTON_SIZE / 2, y: BUTTON_SIZE / 2 };
const CAPTION_MAX_WIDTH = BUTTON_SIZE + 24;

const COLUMN_X = DESIGN_WIDTH - 18 - BUTTON_SIZE;
const FIRST_Y = 222;
const STEP_Y = BUTTON_SIZE + 30;

const OUTLINE_COLOR = 0x3b2216;
const OPEN_LOOK = { tint: 0xffffff, size: 18, fill: 0xffffff, outlineWidth: 6 };
const LOCKED_LOOK = { tint: 0x8b929a, size: 13, fill: 0xffdfa0, outlineWidth: 5 };

export interface HomeSideOfferOptions {
  dailyRewardsUnlocked: boolean;
  noAdsOfferUnlocked: boolean;
  /** Without these, the rewards are only announced and the no-ads offer does not show. */
  onOpenDailyRewards?: () => void;
  onOpenNoAds?: () => void;
  onLockedOfferPressed: (message: string, button: Container) => void;
}

/** The column of offers at the right edge of the home screen. */
export class HomeSideOfferButtons extends Container {
  private readonly rewardsDot = createMarkerDot();
  private readonly noAdsDot = createMarkerDot();

  constructor(options: HomeSideOfferOptions) {
    super({ label: 'main-menu-side-offer-buttons' });
    const { noAdsOfferUnlocked, onOpenDailyRewards, onOpenNoAds, onLockedOfferPressed } = options;
    const lock = findRewardsLock(options);
    const rewards = createSideOfferButton({
      label: 'Rewards',
      icon: 'home_offer_daily_rewards_icon',
      markerDot: this.rewardsDot,
      lockedCaption: lock?.caption,
      onPress: () => (lock ? onLockedOfferPressed(lock.message, rewards) : onOpenDailyRewards?.()),
    });
    this.addOffer(rewards);
    if (noAdsOfferUnlocked && onOpenNoAds) {
      const icon = 'home_offer_no_ads_icon';
      this.addOffer(createSideOfferButton({ label: 'No Ads', icon, markerDot: this.noAdsDot, onPress: onOpenNoAds }));
    }
  }

  setMarkers(flags: MarkerFlagSnapshot): void {
    this.rewardsDot.setCount(flags.count('home:daily-rewards'));
    this.noAdsDot.setCount(flags.count('home:no-ads-offer'));
  }

  private addOffer(button: Container): void {
    button.position.set(COLUMN_X, FIRST_Y + this.children.length * STEP_Y);
    this.addChild(button);
  }
}

function findRewardsLock({ dailyRewardsUnlocked, onOpenDailyRewards }: HomeSideOfferOptions) {
  if (!dailyRewardsUnlocked) {
    return { caption: `Unlock\nLevel ${DAILY_REWARDS_UNLOCK_LEVEL}`, message: featureUnlockMessage('dailyRewards') };
  }
  return onOpenDailyRewards ? null : { caption: 'Coming\nSoon', message: 'Rewards coming soon' };
}

interface SideOfferButtonOptions {
  label: string;
  icon: UiTextureKey;
  markerDot: GameMarkerBadge;
  /** Stands in for the label while the offer is locked. */
  lockedCaption?: string;
  onPress: () => void;
}

export function createSideOfferButton(options: SideOfferButtonOptions): Container {
  const { label, icon, markerDot, lockedCaption, onPress } = options;
  const look = lockedCaption ? LOCKED_LOOK : OPEN_LOOK;
  const picture = new Sprite({ texture: requireUiTexture(icon), anchor: 0.5, position: CENTER, tint: look.tint });
  fitSpriteScale(picture, BUTTON_SIZE, BUTTON_SIZE);
  const caption = createGameText(lockedCaption ?? label, {
    size: look.size,
    fill: look.fill,
    outline: { color: OUTLINE_COLOR, width: look.outlineWidth },
    align: 'center',
    anchor: { x: 0.5, y: 0 },
  });
  caption.position.set(CENTER.x, BUTTON_SIZE - 2);
  fitTextToWidth(caption, CAPTION_MAX_WIDTH);
  markerDot.position.set(46, 7);

  const name = label.toLowerCase().replaceAll(' ', '-');
  const button = new Container({ label: `main-menu-side-offer-${name}`, eventMode: 'static', cursor: 'pointer' });
  button.hitArea = new Rectangle(0, 0, BUTTON_SIZE, BUTTON_SIZE + caption.height);
  button.addChild(picture, caption, markerDot);
  attachPressFeedback(button, { peakScale: 1.04, center: CENTER });
  button.on('pointertap', (event) => {
    event.stopPropagation();
    audioManager.play('button-click');
    onPress();
  });
  return button;
}
