import { designToolExport } from './DesignToolExport.ts';
import tooltip from './exports/tooltip.json' with { type: 'json' };
import type { UnnamedLayout } from './Layout.ts';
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

type LayoutTable = Readonly<Record<string, UnnamedLayout>>;

/** Exports of the design tool. One with the name of a layout below, or of a state of it, replaces that. */
const EXPORTS: LayoutTable = {
  tooltip: designToolExport(tooltip),
};

const OWN_LAYOUTS = {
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

const STATES: LayoutTable = { ...knockedOutStates, ...startLevelStates };

const exportsOf = ({ states }: { states: boolean }): LayoutTable =>
  Object.fromEntries(Object.entries(EXPORTS).filter(([name]) => name in STATES === states));

/** States of screens as exports of their own, for designers. The game shows all states of a screen with one layout. */
export const LAYOUT_STATES: LayoutTable = { ...STATES, ...exportsOf({ states: true }) };

const layouts = { ...OWN_LAYOUTS, ...exportsOf({ states: false }) };

const withChanged = (layout: UnnamedLayout, states: LayoutTable): UnnamedLayout =>
  Object.keys(states)
    .flatMap((name) => EXPORTS[name] ?? [])
    .reduce(withState, layout);

/** All screens, dialogs and parts of them, by the name with which code creates them. */
export const LAYOUTS: LayoutTable = {
  ...layouts,
  'knocked-out': withChanged(layouts['knocked-out'], knockedOutStates),
  'start-level': withChanged(layouts['start-level'], startLevelStates),
};
