import { LeaderboardPage } from '../leaderboard/LeaderboardPage.ts';
import { ShopPage } from '../shop/ShopPage.ts';
import { EmptyHomePage } from './EmptyHomePage.ts';
import type { HomeTabId } from './HomeBottomTabBar.ts';
import type { HomePage, HomePageOptions } from './HomePage.ts';

export type HomePageTable = Partial<Record<HomeTabId, (options: HomePageOptions) => HomePage>>;

/** Functions that create the pages, from bottom to top. The home tab shows the screen itself. */
export const HOME_PAGES: HomePageTable = {
  shop: (options) => new ShopPage(options),
  packs: () => new EmptyHomePage('packs'),
  team: () => new EmptyHomePage('team'),
  rank: ({ leaderboard }) => new LeaderboardPage({ leaderboard }),
};
