import type { Container, PointData } from 'pixi.js';
import type { SafeAreaRect } from '../../engine/page/SafeArea.ts';
import type { EnergyView } from '../../systems/Energy.ts';
import type { RankSource } from '../../systems/LeaderboardSource.ts';
import type { ShopAssortment, ShopCounter } from '../shop/ShopCounter.ts';

/** Shows the player's coins and energy. Rewards fly to it. */
export interface BalanceDisplay {
  setCurrency(amount: number): void;
  setEnergyView(view: EnergyView, now?: number): void;
  getCurrencyIconGlobalCenter(): PointData;
  getEnergyCounterGlobalCenter(): PointData;
  playCurrencyRewardImpact(): void;
  playEnergyRewardImpact(): void;
}

export interface HomePageOptions {
  /** Coins to show. Less than the player owns if some of them are still to fly in. */
  totalCurrency: number;
  energy: EnergyView;
  shop: ShopCounter;
  leaderboard: RankSource;
  onOpenEnergyPopup: () => void;
}

/** A page that opens with its tab. It covers everything except the tab bar. */
export interface HomePage extends Container {
  /** Called on each tap on the page's tab. */
  open(): void;
  tick(now: number, dt: number): void;
  /** The area excludes notches and the height by which the tab bar is raised, but not the tab bar itself. */
  setSafeArea(safeArea: Readonly<SafeAreaRect>): void;
  /** Called when the data that the page shows may have changed. */
  refresh?(): void;
  /** Replaces the offers of the shop page, which asks for the current ones whenever it opens. */
  setOffers?(offers: ShopAssortment): void;
  /** The page's own coin and energy counters, if it has any. */
  readonly balance?: BalanceDisplay;
  /** Whether the top panel of the home tab stays above the page. */
  readonly keepsTopPanel?: boolean;
}
