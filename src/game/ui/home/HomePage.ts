import type { Container, PointData } from 'pixi.js';
import type { SafeAreaRect } from '../../engine/SafeArea.ts';
import type { EnergyView } from '../../systems/Energy.ts';
import type { RankSource } from '../../systems/LeaderboardSource.ts';
import type { ShopCounter } from '../shop/ShopCounter.ts';

/** Shows the player's coins and energy. Rewards fly to it. */
export interface BalanceDisplay {
  setCurrency(amount: number): void;
  setEnergyView(view: EnergyView, now?: number): void;
  getCurrencyIconGlobalCenter(): PointData;
  getEnergyCounterGlobalCenter(): PointData;
  /** Something has landed on it. */
  playCurrencyRewardImpact(): void;
  playEnergyRewardImpact(): void;
}

/** What the home screen hands to its pages. */
export interface HomePageOptions {
  /** May be less than the player owns, while the rest is still to fly in. */
  totalCurrency: number;
  energy: EnergyView;
  shop: ShopCounter;
  leaderboard: RankSource;
  onOpenEnergyPopup: () => void;
}

/** What opens behind a tab. It covers everything but the tab bar. */
export interface HomePage extends Container {
  /** On each tap on its tab. */
  open(): void;
  tick(now: number, dt: number): void;
  /** What neither a notch nor the risen tabs take from it. */
  setSafeArea(safeArea: Readonly<SafeAreaRect>): void;
  /** What it shows may have changed. */
  refresh?(): void;
  /** Its own coins and energy, where it shows them. */
  readonly balance?: BalanceDisplay;
}
