import type { GameLeaderboard } from '../systems/LeaderboardSource.ts';
import type { RunResult } from '../systems/RunResult.ts';

export interface AdImpression {
  /** In US dollars. */
  revenue?: number;
  networkName?: string;
  adUnitId?: string;
  placement?: string;
}

/** These calls never reject; without an ad they return false. */
export interface GameAds {
  isRewardedReady(): Promise<boolean>;
  showRewarded(placement: string): Promise<{ rewarded: boolean }>;
  loadInterstitial(): Promise<boolean>;
  isInterstitialReady(): Promise<boolean>;
  showInterstitial(placement: string): Promise<{ shown: boolean; ad?: AdImpression }>;
}

/** A purchase that is paid but not yet delivered to the player. */
export interface CompletedPurchase {
  productId: string;
  /** Each transaction is rewarded once, however it reaches the game. */
  transactionId: string;
  price?: number;
  currency?: string;
  isTest?: boolean;
}

export interface GameStore {
  /** Tells the player why nothing can be bought on this device; null if the store is available. */
  readonly unavailableReason: string | null;
  /** Asks the store for its prices, which `getPriceLabel` then returns. Never rejects. */
  loadPriceLabels(productIds: readonly string[]): Promise<void>;
  /** Returns the price as the store shows it to this player; null until it is known. */
  getPriceLabel(productId: string): string | null;
  /** Returns null if the player cancelled. Rejects if the store failed. */
  purchase(productId: string): Promise<CompletedPurchase | null>;
  /** Returns purchases of earlier sessions that were never confirmed. */
  findUnfinished(productIds: readonly string[]): Promise<readonly CompletedPurchase[]>;
  /** Tells the store that the player has received the purchase. */
  confirm(purchase: Readonly<CompletedPurchase>): Promise<void>;
}

export interface SignInState {
  enabled: boolean;
  initialized: boolean;
  uid: string | null;
  isAnonymous: boolean;
}

export interface GameSignIn {
  getState(): SignInState;
  /** Resolves once `getState` returns the final state. */
  initialize(): Promise<unknown>;
  /** Returns null where sign-in is not available. Rejects if it failed. */
  signInOrLinkWithGoogle(): Promise<{ linked: boolean } | null>;
}

export interface CurrencyOrigin {
  originType: string;
  origin: string;
}

/** Analytics events of the game, which never waits for them. */
export interface GameReports {
  updateActiveTime(seconds: number, now: number): void;
  trackRunStart(levelId: string): void;
  trackRunResult(result: Readonly<RunResult>): void;
  trackTutorialStep(step: number, name: string): void;
  trackAdWatch(placement: string, revenue?: number): void;
  trackPurchase(sku: string, purchase: Readonly<CompletedPurchase>): void;
  trackRewardClaim(type: string, name: string, value: number | null): void;
  trackCoinDelta(before: number, after: number, origin: CurrencyOrigin): void;
  trackEnergyDelta(before: number, after: number, origin: CurrencyOrigin): void;
}

/**
 * The external services as the game uses them. Flows reach them through `GameContext`, so that tests can replace them.
 */
export interface GameServices {
  readonly ads: GameAds;
  readonly store: GameStore;
  /** Returns the time in milliseconds, independent of the device's clock. Rejects if no server answers. */
  readonly trustedTime: { getNowMs(): Promise<number> };
  readonly leaderboard: GameLeaderboard;
  /** Returns the player's id at the backend. Rejects if the backend does not answer. */
  getPlayerId(): Promise<string>;
  readonly signIn: GameSignIn;
  readonly reports: GameReports;
}
