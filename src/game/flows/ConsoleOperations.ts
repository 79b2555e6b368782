import type { DevConsoleContext, ProfilerControls } from '../devtools/console/DevConsoleCommand.ts';
import type { FeatureDialogKind, FeatureDialogMode } from '../devtools/features/FeatureDialogManager.ts';
import { FeatureDialogManager } from '../devtools/features/FeatureDialogManager.ts';
import { FIRST_LEVEL_ID, formatLevelId, parseLevelNumber } from '../levels/LevelIds.ts';
import type { RunLossReason } from '../screens/run/RunEnding.ts';
import { appServices } from '../services/AppServices.ts';
import type { EventResult } from '../services/events/LiveEventsClient.ts';
import { BUNDLE_BOOSTER_IDS, changeBoosterCount } from '../systems/Boosters.ts';
import type { DailyLoginRewardsState } from '../systems/dailyRewards/DailyLoginRewards.ts';
import { isRewardDay } from '../systems/dailyRewards/DailyLoginRewardsConfig.ts';
import { getMaxAvailableLevelNumber } from '../systems/LevelSelection.ts';
import type { BackendEventKind } from '../systems/LiveEventProgress.ts';
import type { SaveData } from '../systems/SaveData.ts';
import { clearSaveData } from '../systems/SaveStore.ts';
import { normalizeTreasureHuntStateForLevel } from '../systems/timedEvents/TimedEventProgress.ts';
import { DailyRewardsDialog } from '../ui/dailyRewards/DailyRewardsDialog.ts';
import type { GameContext } from './GameContext.ts';

const DEBUG_DAILY_REWARD_DAY_START = 4;
/** Flight of the console's test coins over a run: from where the home screen has its level title to its coin counter. */
const DEBUG_COIN_FLIGHT = { sourceGlobal: { x: 195, y: 489.52 }, targetGlobal: { x: 36, y: 39 } };

/** What the console can touch. */
export type ConsoleNeeds = Pick<
  GameContext,
  | 'backendSync'
  | 'dailyRewards'
  | 'home'
  | 'infiniteBoosters'
  | 'input'
  | 'levels'
  | 'noAds'
  | 'rewards'
  | 'run'
  | 'saveData'
  | 'services'
  | 'stage'
>;

/** The game's operations for the commands of the developer console. */
export class ConsoleOperations implements DevConsoleContext {
  /** The reward day that was set last, and the days that then counted as claimed. */
  debugDailyRewardDay = DEBUG_DAILY_REWARD_DAY_START;
  debugClaimedDailyRewardDays: readonly number[] = [];
  private readonly features: FeatureDialogManager;
  private readonly listeners = new AbortController();

  constructor(
    private readonly game: ConsoleNeeds,
    readonly profiler: ProfilerControls,
  ) {
    this.features = new FeatureDialogManager({
      layer: game.stage.ui,
      services: appServices.backend,
      getSaveData: () => game.saveData,
      onEventStarted: () => game.backendSync.syncBackendEventReminders(),
      onClaimEventReward: (kind, result) => this.claimBackendEventReward(kind, result),
    });
    document.addEventListener('pointerdown', () => this.keepFromSteering(), { signal: this.listeners.signal });
  }

  get save(): SaveData {
    return this.game.saveData;
  }

  set save(save: SaveData) {
    const { stage, home } = this.game;
    this.game.saveData = normalizeTreasureHuntStateForLevel(save);
    if (stage.home) home.showBaseScreen({ skipUnlockRewards: true });
  }

  get highestCatalogueLevelNumber(): number {
    const { numbered } = this.game.levels;
    if (numbered.length === 0) throw new Error('No bundled numeric levels are available to unlock.');
    return getMaxAvailableLevelNumber(numbered);
  }

  async resetSaveData(): Promise<void> {
    const { game } = this;
    await game.levels.read(FIRST_LEVEL_ID);
    game.saveData = clearSaveData();
    game.run.showRunScreen(FIRST_LEVEL_ID);
  }

  setCurrentLevel(levelNumber: number): boolean {
    const { game } = this;
    if (!this.hasNumberedLevel(formatLevelId(levelNumber))) return false;
    const isPastFirst = levelNumber >= 2 && { hasCompletedFTUE: true, hasBackpackPatch: true };
    const save = { ...game.saveData, currentLevelUnlocked: levelNumber, ...isPastFirst };
    game.saveData = normalizeTreasureHuntStateForLevel(save);
    game.home.showBaseScreen({ skipUnlockRewards: true });
    return true;
  }

  /** Also grants one energy, so that the boosters can be tried in a run. */
  grantDebugBoosters(count: number): void {
    const { save } = this;
    const stocked = BUNDLE_BOOSTER_IDS.reduce((next, id) => changeBoosterCount(next, id, count), save);
    this.save = { ...stocked, energy: save.energy + 1 };
  }

  grantInfiniteBooster(type: string): void {
    this.game.infiniteBoosters.claim(type);
    this.game.home.syncBalance();
  }

  setDailyRewardDay(day: number): boolean {
    if (!isRewardDay(day)) return false;
    const claimedDays = Array.from({ length: day - 1 }, (_, index) => index + 1);
    this.debugDailyRewardDay = day;
    this.debugClaimedDailyRewardDays = claimedDays;
    this.setDailyRewards({ claimedDays, nextDay: day, lastClaimedUtcDate: null });
    return true;
  }

  passDailyRewardDay(): boolean {
    const { dailyLoginRewards } = this.save;
    if (!dailyLoginRewards.lastClaimedUtcDate) return false;
    this.setDailyRewards({ ...dailyLoginRewards, lastClaimedUtcDate: null });
    return true;
  }

  async loadDebugLevel(levelId: string): Promise<boolean> {
    const { levels, run } = this.game;
    if (parseLevelNumber(levelId) !== null && !this.hasNumberedLevel(levelId)) return false;
    await levels.read(levelId);
    run.showRunScreen(levelId);
    return true;
  }

  simulateRunLoss(reason: RunLossReason): boolean {
    return this.freeRun()?.ending.simulateLossForCheat(reason) ?? false;
  }

  simulateRunWin(): boolean {
    return this.freeRun()?.ending.simulateWinForCheat() ?? false;
  }

  playDebugCoinFlyout(count: number): boolean {
    const { stage, rewards } = this.game;
    const flight = stage.home ? {} : DEBUG_COIN_FLIGHT;
    rewards.show({ icon: 'coin_currency', count, target: 'currency', ...flight });
    return stage.home !== null || rewards.isFlying;
  }

  showAdsDialog(): void {
    const { noAds } = this.game;
    noAds.dismissAll();
    noAds.openAdsDialog();
  }

  showFeatureDialog(kind: FeatureDialogKind, mode: FeatureDialogMode): void {
    this.features.show(kind, mode);
  }

  destroy(): void {
    this.listeners.abort();
    this.features.destroy();
  }

  /** The dialogs of the game hold a run, but a run goes on behind those that a developer has opened. */
  private keepFromSteering(): void {
    const { stage, input } = this.game;
    if (stage.isCovered || this.features.isOpen) input.setJoystickEnabled(false);
  }

  /** Returns false if there is nothing to pay out. */
  private claimBackendEventReward(kind: BackendEventKind, result: EventResult): boolean {
    const { eventKind, attemptId, status, reward } = result;
    if (eventKind !== kind) throw new Error(`Cannot claim ${eventKind} result from ${kind} dialog.`);
    if (status !== 'finished' || !reward || reward.amount <= 0) return false;
    if (reward.type !== 'gems') throw new Error(`Unsupported backend event reward type: ${reward.type}.`);
    const coins = Math.floor(reward.amount);
    if (coins < 1) return false;
    const { game } = this;
    const { totalCurrency } = game.saveData;
    const { reports } = game.services;
    game.saveData = { ...game.saveData, totalCurrency: totalCurrency + coins };
    reports.trackRewardClaim('backend_event', `${kind}:${attemptId}`, coins);
    reports.trackCoinDelta(totalCurrency, game.saveData.totalCurrency, { originType: 'backend_event', origin: kind });
    game.home.syncBalance();
    game.stage.home?.playCurrencyRewardImpact();
    game.backendSync.syncBackendEventReminders();
    return true;
  }

  private setDailyRewards(dailyLoginRewards: DailyLoginRewardsState): void {
    const { stage, dailyRewards } = this.game;
    const isOpen = stage.hasDialog(DailyRewardsDialog);
    this.save = { ...this.save, dailyLoginRewards };
    if (isOpen) dailyRewards.openDailyRewardsDialog();
  }

  private hasNumberedLevel(levelId: string): boolean {
    return this.game.levels.numbered.some(({ id }) => id === levelId);
  }

  /** Returns the parts of a run that has not ended. Closes dialogs and resumes the run, so that it can end at once. */
  private freeRun() {
    const { stage } = this.game;
    const { run } = stage;
    if (!run || run.parts.state.end) return null;
    stage.closeDialogs();
    run.setPaused(false);
    return run.parts;
  }
}
