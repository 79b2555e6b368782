import type { RunResult } from '../screens/run/RunResult.ts';

/** An ad that was shown, as far as its network tells. */
export interface AdImpression {
  /** US dollars. */
  revenue?: number;
  networkName?: string;
  adUnitId?: string;
  placement?: string;
}

/** Never rejects: without an ad the answer is no. */
export interface GameAds {
  isRewardedReady(): Promise<boolean>;
  showRewarded(placement: string): Promise<{ rewarded: boolean }>;
  loadInterstitial(): Promise<boolean>;
  isInterstitialReady(): Promise<boolean>;
  showInterstitial(placement: string): Promise<{ shown: boolean; ad?: AdImpression }>;
}

/** Paid, and still to be given to the player. */
export interface CompletedPurchase {
  productId: string;
  /** Each is rewarded once, whatever path it comes by. */
  transactionId: string;
  price?: number;
  currency?: string;
  isTest?: boolean;
}

export interface GameStore {
  /** Why nothing can be bought on this device, in words for the player; null where something can. */
  readonly unavailableReason: string | null;
  /** As the store names it to this player; null before it is known. */
  getPriceLabel(productId: string): string | null;
  /** Null when the player changed his mind. Rejects when the store failed. */
  purchase(productId: string): Promise<CompletedPurchase | null>;
  /** Those of earlier visits that were never confirmed. */
  findUnfinished(productIds: readonly string[]): Promise<readonly CompletedPurchase[]>;
  /** Tells the store that the player has got what he paid for. */
  confirm(purchase: Readonly<CompletedPurchase>): Promise<void>;
}

export type LeaderboardPeriod = 'total' | 'weekly';

/** Nothing uses `playerId`, `updatedAtMs` and the colours of the avatar yet. */
export interface LeaderboardEntry {
  rank: number;
  playerId: string;
  displayName: string;
  avatar: { backgroundColor: number; faceColor: number; accentColor: number; profileAvatarId: string };
  levelsPassed: number;
  updatedAtMs: number;
  isCurrentPlayer: boolean;
}

/** Nothing uses `period`, `periodKey`, `startsAtMs`, `generatedAtMs` and `limit` yet. */
export interface LeaderboardView {
  period: LeaderboardPeriod;
  periodKey: string;
  startsAtMs: number;
  endsAtMs: number | null;
  generatedAtMs: number;
  limit: number;
  entries: LeaderboardEntry[];
  currentPlayer: LeaderboardEntry | null;
}

/** Both reject without an answer of the backend. */
export interface GameLeaderboard {
  reportProgress(progress: { levelsPassed: number }): Promise<void>;
  getMainLeaderboard(request: { period: LeaderboardPeriod }): Promise<LeaderboardView>;
}

export interface SignInState {
  enabled: boolean;
  initialized: boolean;
  uid: string | null;
  isAnonymous: boolean;
}

export interface GameSignIn {
  getState(): SignInState;
  /** Resolves once `getState` tells who is signed in, or that nobody can be. */
  initialize(): Promise<unknown>;
  /** Null where nobody can sign in. Rejects when it failed. */
  signInOrLinkWithGoogle(): Promise<{ linked: boolean } | null>;
}

/** Where a change of coins or energy comes from. */
export interface CurrencyOrigin {
  originType: string;
  origin: string;
}

/** What the game tells of itself. Nothing waits for it, and nothing comes back. */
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
 * The world outside, as far as the game itself asks it. Flows reach it through `GameContext`, so that tests can bring a
 * world of their own.
 */
export interface GameServices {
  readonly ads: GameAds;
  readonly store: GameStore;
  /** Milliseconds that no clock of the device can move. Rejects when nobody answers. */
  readonly trustedTime: { getNowMs(): Promise<number> };
  readonly leaderboard: GameLeaderboard;
  readonly signIn: GameSignIn;
  readonly reports: GameReports;
}
