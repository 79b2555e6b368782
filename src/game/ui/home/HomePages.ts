import type { Container, PointData } from 'pixi.js';
import type { SafeAreaRect } from '../../engine/SafeArea.ts';
import type { MainMenuScreenOptions } from '../../screens/MainMenuScreen.ts';
import type { EnergyView } from '../../systems/Energy.ts';
import type { HomeTabId } from './HomeBottomTabBar.ts';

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

/** What opens behind a tab. It covers everything but the tab bar. */
export interface HomePage extends Container {
  /** On each tap on its tab. */
  open(): void;
  tick(now: number, dt: number): void;
  setSafeArea(safeArea?: Readonly<SafeAreaRect>): void;
  /** Its own coins and energy, where it shows them. */
  readonly balance?: BalanceDisplay;
}

export type HomePageTable = Partial<Record<HomeTabId, (options: MainMenuScreenOptions) => HomePage>>;

/** What makes the page of each tab, one line a page. A tab without one stays locked. */
export const HOME_PAGES: HomePageTable = {};
