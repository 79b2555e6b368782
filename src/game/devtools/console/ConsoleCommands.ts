/*
 * Gathers the command objects of the level, save and tool modules into one list for the console.
 * Each call makes a new array, but the command objects in it are shared.
 */
import type { DevConsoleCommand } from './DevConsoleCommand.ts';
import { loadGardenLevel, loadWaterLevel, loss, setLevel, skipTutorial, win } from './LevelCommands.ts';
import {
  boosters,
  cash,
  energy,
  finishFirstLevel,
  infinite,
  loadSample,
  resetSave,
  unlock,
  unlockAll,
  upgrade,
} from './SaveCommands.ts';
import {
  adsDialog,
  coinFlyout,
  featurePanels,
  fps,
  passDailyRewardDay,
  perf,
  setDailyRewardDay,
} from './ToolCommands.ts';

/** All commands, in the order of the help and the buttons. */
export function createDevConsoleCommands(): DevConsoleCommand[] {
  // `DevConsole` keys these by name, so a repeated name would replace the earlier command and keep
  // its place.
  return [
    fps,
    cash,
    energy,
    boosters,
    coinFlyout,
    adsDialog,
    ...featurePanels,
    finishFirstLevel,
    unlock,
    unlockAll,
    setLevel,
    setDailyRewardDay,
    passDailyRewardDay,
    upgrade,
    infinite,
    skipTutorial,
    loadSample,
    loadGardenLevel,
    loadWaterLevel,
    loss,
    win,
    perf,
    resetSave,
  ];
}
