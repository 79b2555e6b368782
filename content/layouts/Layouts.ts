import type { LayoutExport } from '../../src/game/ui/layout/LayoutExport.ts';
import { adsDialog, noAdsOfferDialog } from './screens/AdsDialogs.ts';
import { backpackDialog } from './screens/BackpackDialog.ts';
import { dailyRewardsDialog } from './screens/DailyRewardsDialog.ts';
import { getBoosterDialog } from './screens/GetBoosterDialog.ts';
import { leaderboard } from './screens/Leaderboard.ts';
import { mainMenu } from './screens/MainMenu.ts';
import { pauseDialog } from './screens/PauseDialog.ts';
import { account, accountEdit } from './screens/ProfileDialogs.ts';
import { refillEnergyDialog } from './screens/RefillEnergyDialog.ts';
import { runCompleteDialog } from './screens/RunCompleteDialog.ts';
import {
  knockedOutDialog,
  lossesDialog,
  runFailedDialog,
  streakLossDialog,
  timeIsUpDialog,
} from './screens/RunFailureDialogs.ts';
import { settingsDialog } from './screens/SettingsDialog.ts';
import { shopPage } from './screens/ShopPage.ts';
import { startLevelDialogs } from './screens/StartLevelDialogs.ts';
import { streakInfoDialog } from './screens/StreakInfoDialog.ts';
import { tooltip } from './screens/Tooltip.ts';
import { treasureHuntBar, treasureHuntDialog } from './screens/TreasureHunt.ts';

/** Every screen, panel and dialog that the game loads by name. */
export const LAYOUTS: readonly LayoutExport[] = [
  mainMenu,
  tooltip,
  shopPage,
  treasureHuntBar,
  treasureHuntDialog,
  account,
  accountEdit,
  leaderboard,
  settingsDialog,
  ...startLevelDialogs,
  pauseDialog,
  streakInfoDialog,
  getBoosterDialog,
  refillEnergyDialog,
  dailyRewardsDialog,
  adsDialog,
  noAdsOfferDialog,
  backpackDialog,
  runCompleteDialog,
  knockedOutDialog,
  timeIsUpDialog,
  streakLossDialog,
  lossesDialog,
  runFailedDialog,
];
