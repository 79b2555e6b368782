import { LeaderboardPage } from '../leaderboard/LeaderboardPage.ts';
import { ShopPage } from '../shop/ShopPage.ts';
import type { HomeTabId } from './HomeBottomTabBar.ts';
import type { HomePage, HomePageOptions } from './HomePage.ts';

export type HomePageTable = Partial<Record<HomeTabId, (options: HomePageOptions) => HomePage>>;

/** What makes the page of each tab, one line a page. A tab without one stays locked. */
export const HOME_PAGES: HomePageTable = {
  rank: ({ leaderboard }) => new LeaderboardPage(leaderboard),
  shop: (options) => new ShopPage(options),
};
