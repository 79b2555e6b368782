/*
 * Answers service calls locally, so that callers need no special case for a missing service. Ads,
 * price labels and sign-in resolve with a negative or empty result, while purchases, time and the
 * leaderboard reject with an error that names the service.
 */
import type { GameServices } from './GameServices.ts';

/**
 * Returns a function, so that the rejected promise is created only on a call; one created on load
 * would count as an unhandled rejection.
 */
const nobodyAnswers = (what: string) => (): Promise<never> => Promise.reject(new Error(`${what} cannot be reached.`));
const NOBODY_LISTENS = (): void => {};

/** Used where no external service can be reached: the game stays playable, but no ad or purchase succeeds. */
export const NO_SERVICES: GameServices = {
  ads: {
    isRewardedReady: async () => false,
    showRewarded: async () => ({ rewarded: false }),
    loadInterstitial: async () => false,
    isInterstitialReady: async () => false,
    showInterstitial: async () => ({ shown: false }),
  },
  store: {
    unavailableReason: 'There is no store on this device',
    loadPriceLabels: async () => {},
    getPriceLabel: () => null,
    purchase: nobodyAnswers('The store'),
    // Resolves instead of rejecting, so a search for unfinished purchases ends normally with
    // nothing to deliver.
    findUnfinished: async () => [],
    confirm: nobodyAnswers('The store'),
  },
  trustedTime: { getNowMs: nobodyAnswers('Trusted time') },
  leaderboard: {
    reportProgress: nobodyAnswers('The leaderboard'),
    getMainLeaderboard: nobodyAnswers('The leaderboard'),
  },
  getPlayerId: nobodyAnswers('The leaderboard'),
  signIn: {
    getState: () => ({ enabled: false, initialized: false, uid: null, isAnonymous: false }),
    initialize: async () => null,
    signInOrLinkWithGoogle: async () => null,
  },
  reports: {
    updateActiveTime: NOBODY_LISTENS,
    trackRunStart: NOBODY_LISTENS,
    trackRunResult: NOBODY_LISTENS,
    trackTutorialStep: NOBODY_LISTENS,
    trackAdWatch: NOBODY_LISTENS,
    trackPurchase: NOBODY_LISTENS,
    trackRewardClaim: NOBODY_LISTENS,
    trackCoinDelta: NOBODY_LISTENS,
    trackEnergyDelta: NOBODY_LISTENS,
  },
};
