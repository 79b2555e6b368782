import { readDesignToolExports } from './DesignToolExport.ts';
import type { LayoutTable, UnnamedLayout } from './Layout.ts';
import { withState } from './LayoutState.ts';
import { adsDialog, noAdsOfferDialog } from './screens/AdsDialogs.ts';
import { backpackDialog } from './screens/BackpackDialog.ts';
import { dailyRewardsDialog } from './screens/DailyRewardsDialog.ts';
import { getBoosterDialog } from './screens/GetBoosterDialog.ts';
import { leaderboard, leaderboardRow } from './screens/Leaderboard.ts';
import { balance, mainMenu } from './screens/MainMenu.ts';
import { pauseDialog } from './screens/PauseDialog.ts';
import { account, accountEdit, profileChoice } from './screens/ProfileDialogs.ts';
import { refillEnergyDialog } from './screens/RefillEnergyDialog.ts';
import { runCompleteDialog } from './screens/RunCompleteDialog.ts';
import { knockedOutDialog, knockedOutStates, quitDialog, runFailedDialog } from './screens/RunFailureDialogs.ts';
import { settingsDialog } from './screens/SettingsDialog.ts';
import { shopBundle, shopCoins, shopFoot, shopPage } from './screens/ShopPage.ts';
import { boosterSlot, startLevelDialog, startLevelStates } from './screens/StartLevelDialog.ts';
import { streakInfoDialog } from './screens/StreakInfoDialog.ts';
import { treasureHuntBar, treasureHuntDialog } from './screens/TreasureHunt.ts';

/** The game's own screens, dialogs and parts of them, by the name with which code creates them. */
export const OWN_LAYOUTS = {
  account,
  'account-edit': accountEdit,
  'ads-dialog': adsDialog,
  'backpack-dialog': backpackDialog,
  balance,
  'booster-slot': boosterSlot,
  'daily-rewards': dailyRewardsDialog,
  'get-booster-dialog': getBoosterDialog,
  'knocked-out': knockedOutDialog,
  leaderboard,
  'leaderboard-row': leaderboardRow,
  'main-menu': mainMenu,
  'no-ads-offer-dialog': noAdsOfferDialog,
  'pause-dialog': pauseDialog,
  'profile-choice': profileChoice,
  quit: quitDialog,
  'refill-energy': refillEnergyDialog,
  'run-complete': runCompleteDialog,
  'run-failed': runFailedDialog,
  'settings-dialog': settingsDialog,
  'shop-bundle': shopBundle,
  'shop-coins': shopCoins,
  'shop-foot': shopFoot,
  shoppage: shopPage,
  'start-level': startLevelDialog,
  'streak-info': streakInfoDialog,
  'treasure-hunt': treasureHuntDialog,
  'treasure-hunt-event': treasureHuntBar,
} satisfies LayoutTable;

/** An export with the name of an own layout, or of a state of it, replaces that. */
const exports = readDesignToolExports();
const layouts = { ...OWN_LAYOUTS, ...exports };

const withStates = (dialog: UnnamedLayout, listStates: (dialog: UnnamedLayout) => LayoutTable): UnnamedLayout =>
  Object.keys(listStates(dialog))
    .flatMap((name) => exports[name] ?? [])
    .reduce(withState, dialog);

const knockedOut = withStates(layouts['knocked-out'], knockedOutStates);
const startLevel = withStates(layouts['start-level'], startLevelStates);

const states: Readonly<Record<string, LayoutTable>> = {
  'knocked-out': knockedOutStates(knockedOut),
  'start-level': startLevelStates(startLevel),
};

/** States of dialogs as exports of their own, for designers. The game shows all states of a dialog with one layout. */
export const LAYOUT_STATES: LayoutTable = { ...states['knocked-out'], ...states['start-level'] };

/** Returns the names of the design tool's exports that a layout is made of. */
export const exportsOf = (layout: string): string[] =>
  [layout, ...Object.keys(states[layout] ?? {})].filter((name) => name in exports);

export const LAYOUTS: LayoutTable = Object.fromEntries(
  Object.entries({ ...layouts, 'knocked-out': knockedOut, 'start-level': startLevel }).filter(
    ([name]) => !(name in LAYOUT_STATES),
  ),
);
