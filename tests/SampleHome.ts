import type { MainMenuScreenOptions } from '../src/game/screens/MainMenuScreen.ts';
import type { EnergyView } from '../src/game/systems/Energy.ts';
import { INACTIVE_TIMED_EVENTS_STATE } from '../src/game/systems/timedEvents/TimedEventService.ts';

const ignore = () => {};

export const FULL_ENERGY: EnergyView = {
  count: 5,
  cap: 5,
  nextRegenAt: null,
  adsRemainingToday: 3,
  infiniteEndsAt: null,
  freeEnergyAvailableToday: false,
};

/** The home screen of a player at level 12, with an empty shop and buttons that do nothing. */
export const SAMPLE_HOME: MainMenuScreenOptions = {
  currentLevelNumber: 12,
  currentLevelUnlocked: 12,
  totalCurrency: 2450,
  energy: FULL_ENERGY,
  profile: { avatarId: 'avatar-icon-2', frameId: 'gnome' },
  dailyRewardsUnlocked: true,
  dailyRewardsNeedsAttention: false,
  noAdsOfferUnlocked: true,
  shop: {
    isBusy: false,
    listOffers: () => ({ bundleOffers: [], coinPackOffers: [] }),
    getPriceLabel: () => '',
    isSoldOut: () => false,
    buy: async () => false,
  },
  leaderboard: { getMainLeaderboard: () => Promise.reject(new Error('There are no ranks.')) },
  timedEvents: { getState: () => INACTIVE_TIMED_EVENTS_STATE, onClaimMilestone: () => false, showDialog: ignore },
  onStartRun: ignore,
  onOpenEnergyPopup: ignore,
  onOpenSettings: ignore,
  onOpenProfile: ignore,
  isProfileOpen: () => false,
  onOpenDailyRewards: ignore,
  onOpenNoAds: ignore,
  onShowLockedFeatureFeedback: ignore,
};
