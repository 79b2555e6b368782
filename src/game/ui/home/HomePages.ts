import { LeaderboardPage } from '../leaderboard/LeaderboardPage.ts';
import { ShopPage } from '../shop/ShopPage.ts';
import type { HomeTabId } from './HomeBottomTabBar.ts';
import type { HomePage, HomePageOptions } from './HomePage.ts';

export type HomePageTable = Partial<Record<HomeTabId, (options: HomePageOptions) => HomePage>>;

/** Functions that create the page of each tab. A tab without one stays locked, except for "home". */
export const HOME_PAGES: HomePageTable = {
  rank: ({ leaderboard }) => new LeaderboardPage({ leaderboard }),
  shop: (options) => new ShopPage(options),
};
