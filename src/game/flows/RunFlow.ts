import { createLogger } from '../core/Logger.ts';
import { reloadOutdatedPage } from '../engine/page/OutdatedPage.ts';
import { parseLevelNumber } from '../levels/LevelIds.ts';
import { RunScreen } from '../screens/RunScreen.ts';
import type { RunScreenOptions } from '../screens/run/RunOptions.ts';
import type { LevelSelection } from '../systems/LevelSelection.ts';
import { getCurrentLevelSelection, isLastLevel, isLevelUnlocked } from '../systems/LevelSelection.ts';
import type { OpenRun } from '../systems/OpenRuns.ts';
import { refundRuns } from '../systems/OpenRuns.ts';
import type { OuterBoosterChoice } from '../systems/OuterBoosterChoice.ts';
import { isBackpackBoosterUnlocked } from '../systems/PreLevelFeatureUnlocks.ts';
import { isNextLevelUnlockedBy } from '../systems/RunEconomy.ts';
import type { RunResult } from '../systems/RunResult.ts';
import { getRunModifiers } from '../systems/Upgrades.ts';
import { COIN_FLYOUT_COUNT } from '../ui/feedback/RewardIcons.ts';
import { RunCompleteResultsOverlay } from '../ui/overlays/RunCompleteResultsOverlay.ts';
import type { GameContext } from './GameContext.ts';
import { showOrGoOn } from './ShowOrGoOn.ts';

const log = createLogger('RunFlow');
/** Messages fade, so one that is still true has to be repeated. */
const LOADING_REMINDER_MS = 1500;
const LOADING_FAILED = 'The field did not load. Try again.';
const BUILDING_FAILED = 'The field did not open.\nTry again, or reload the game.';
const RUN_BROKE_DOWN = 'Something went wrong out there.\nIt cost you nothing.';
const TRIAL_IS_OVER = 'You are not that far yet,\nso this level did not count.';
const LAST_LEVEL_IS_WON = 'You have won the last level!\nPlay it again as often as you like.';

interface RunStart extends Pick<RunScreenOptions, 'introOptions'> {
  /** Boosters for the run, which are already taken from the save. */
  outerBoosters?: OuterBoosterChoice;
}

/** Starts runs, and leads the player on after an escape. */
export class RunFlow {
  /** Result of the last run that was won or lost. Runs that the player quits are not included. */
  lastResult: RunResult | null = null;
  /** The escape whose results are shown. It is already in the save. */
  private settledEscape: RunResult | null = null;
  /** Energy that the settled escape has cost, because its goal was not met. */
  private lostEnergy = 0;
  /** Coins from the last run that the player has not seen on the home screen yet. */
  private unseenCoins = 0;
  private isWaitingForLevel = false;
  private readonly results: RunCompleteResultsOverlay;
  private readonly continueFromRunCompleteResults = (): void => void this.continueFromRunCompleteResultsAsync();

  constructor(
    private readonly game: Pick<
      GameContext,
      | 'boosters'
      | 'energy'
      | 'home'
      | 'input'
      | 'interstitials'
      | 'levels'
      | 'mayReload'
      | 'pages'
      | 'pauseSettings'
      | 'preLevel'
      | 'rewards'
      | 'runFailure'
      | 'runResult'
      | 'saveData'
      | 'services'
      | 'stage'
      | 'timedEvents'
      | 'treasureHunt'
      | 'tutorials'
    >,
  ) {
    const onContinue = this.continueFromRunCompleteResults;
    this.results = game.stage.addOverlay(new RunCompleteResultsOverlay({ onContinue }));
  }

  update(deltaMs: number): void {
    try {
      this.results.update(deltaMs);
    } catch (error) {
      log.error('The results cannot go on.', error);
      this.results.hide();
      this.continueFromRunCompleteResults();
    }
  }

  /** Called by the start button of the home screen. A run needs energy to start, but does not spend it yet. */
  tryStartRunFromBase(selection: LevelSelection): void {
    const { energy, preLevel } = this.game;
    const { levelId, levelNumber } = selection;
    if (!energy.canStartLevel()) {
      energy.showEnergyGatingPopup();
      return;
    }
    void this.whenRead(levelId, () => {
      if (isBackpackBoosterUnlocked(levelNumber)) preLevel.showPreLevelBoosterDialog(selection);
      else this.startRunWithMenuTransition(levelId);
    });
  }

  startRunWithMenuTransition(levelId: string, choice?: OuterBoosterChoice): void {
    const { stage, boosters, levels } = this.game;
    const { home } = stage;
    const outerBoosters = choice && boosters.take(choice);
    const isOnItsWay = home?.startRunTransition(levels.loadRequiredLevel(levelId), (introOptions) =>
      this.showRunScreen(levelId, { introOptions, outerBoosters }),
    );
    if (!isOnItsWay) this.showRunScreen(levelId, { outerBoosters });
  }

  /** The level must be loaded. */
  showRunScreen(levelId: string, start: RunStart = {}): void {
    const { stage, levels, rewards, runFailure, services } = this.game;
    try {
      stage.setScreen(this.createRunScreen(levelId, start));
    } catch (error) {
      log.error(`The run through "${levelId}" could not be built.`, error);
      this.returnHome();
      stage.say(BUILDING_FAILED);
      return;
    }
    rewards.clear();
    runFailure.dismissRunFailureOverlay();
    this.unseenCoins = 0;
    if (!this.isTrial(levelId)) services.reports.trackRunStart(levelId);
    // Loads the next level ahead, because a tutorial leads straight into it.
    const levelNumber = parseLevelNumber(levelId);
    if (levelNumber) levels.readAhead(getCurrentLevelSelection(levels.numbered, levelNumber + 1).levelId);
  }

  /** Whether the level is still locked. Links can open such levels, but their runs are neither saved nor reported. */
  isTrial(levelId: string): boolean {
    const { levels, saveData } = this.game;
    return !isLevelUnlocked(levels.numbered, levelId, saveData.currentLevelUnlocked);
  }

  /** Refunds what the last run in this page has cost, unless its result is in the save. */
  refund(): void {
    const { pages } = this.game;
    this.refundRuns(({ pageId }) => pageId === pages.ownId);
  }

  /** Refunds runs that were interrupted, because the phone closed the game or the player reloaded the page. */
  async refundLostRuns(): Promise<void> {
    const openPages = await this.game.pages.list();
    this.refundRuns(({ pageId }) => !openPages.has(pageId));
    this.game.home.syncBalance();
  }

  private refundRuns(isOver: (run: OpenRun) => boolean): void {
    const { game } = this;
    const finds = game.saveData.openRuns.filter(isOver).flatMap((run) => run.finds ?? []);
    game.timedEvents.discardRunCollections(finds);
    const before = game.saveData;
    const after = refundRuns(before, isOver);
    if (after === before) return;
    game.saveData = after;
    const origin = { originType: 'continue', origin: 'run_refund' };
    game.services.reports.trackCoinDelta(before.totalCurrency, after.totalCurrency, origin);
  }

  private createRunScreen(levelId: string, start: RunStart): RunScreen {
    const { input, levels, saveData, timedEvents, tutorials, boosters, pauseSettings } = this.game;
    const pendingTutorials = tutorials.getPendingRunTutorials(levelId);
    return new RunScreen({
      ...start,
      input,
      level: structuredClone(levels.loadRequiredLevel(levelId)),
      modifiers: getRunModifiers(saveData),
      unlocksNextLevel: isNextLevelUnlockedBy(levelId, saveData, levels.numbered),
      onEscape: (result) => this.settleEscape(result),
      onRunComplete: (result) => this.showRunCompleteResults(result),
      onBreakdown: () => {
        this.returnHome();
        this.game.stage.say(RUN_BROKE_DOWN);
      },
      onPauseRequest: () => pauseSettings.openPauseDialog(),
      boosterController: boosters.createRunBoosterController(pendingTutorials),
      timedEventService: timedEvents,
      pendingTutorials,
      onTutorialComplete: (id) => {
        if (!this.isTrial(levelId)) tutorials.markRunTutorialComplete(id);
      },
    });
  }

  /** Calls `goOn` when the level is loaded. That is usually at once, because levels are loaded ahead. */
  private async whenRead(levelId: string, goOn: () => void): Promise<void> {
    const { levels, stage } = this.game;
    if (levels.has(levelId)) return goOn();
    const sayLoading = () => stage.say('Loading the field ...', 'info');
    sayLoading();
    if (this.isWaitingForLevel) return;
    const { home, run, isCovered } = stage;
    // The player may have opened or started something else while the level was loading.
    const isAwaited = () => stage.home === home && stage.run === run && stage.isCovered === isCovered;
    this.isWaitingForLevel = true;
    const reminder = setInterval(() => isAwaited() && sayLoading(), LOADING_REMINDER_MS);
    try {
      await levels.read(levelId);
    } catch (error) {
      log.warn(`Level "${levelId}" could not be read.`, error);
      if (!isAwaited()) return;
      if (!stage.home) this.returnHome();
      stage.say(LOADING_FAILED);
      void reloadOutdatedPage(() => this.game.mayReload);
      return;
    } finally {
      clearInterval(reminder);
      this.isWaitingForLevel = false;
    }
    if (isAwaited()) goOn();
  }

  /** After an escape, the home screen first shows what the run has brought: a treasure hunt reward, then the coins. */
  private returnHome(escaped?: RunResult): void {
    const { home, rewards, treasureHunt, saveData } = this.game;
    const coins = this.unseenCoins;
    this.unseenCoins = 0;
    const displayCurrency = coins > 0 ? saveData.totalCurrency - coins : undefined;
    home.showBaseScreen({ displayCurrency, skipUnlockRewards: true });
    if (escaped) treasureHunt.claimAfterRun(escaped);
    if (coins > 0) rewards.show({ icon: 'coin_currency', count: COIN_FLYOUT_COUNT, target: 'currency' });
    home.offerUnlockRewards();
  }

  /** Applies an escape to the save, once and before its celebration, because the page may be closed meanwhile. */
  private settleEscape(result: RunResult): void {
    const { game } = this;
    if (result === this.settledEscape) return;
    this.settledEscape = result;
    const { totalCurrency, energy } = game.saveData;
    game.runResult.applyRunResult(result);
    this.unseenCoins = game.saveData.totalCurrency - totalCurrency;
    this.lostEnergy = energy - game.saveData.energy;
  }

  /** Shows the results of an escape, or the ways out of a lost run. */
  private showRunCompleteResults(result: RunResult): void {
    this.lastResult = result;
    if (!result.escaped) {
      this.game.runFailure.showRunFailureIncident(result);
      return;
    }
    this.settleEscape(result);
    const reward = this.isTrial(result.levelId) && { storedValue: 0, awakeningRewardValue: 0 };
    showOrGoOn(() => this.results.show({ ...result, ...reward }, this.lostEnergy), this.continueFromRunCompleteResults);
  }

  /** Runs once for each result, however often the player taps while an ad is loading. */
  private async continueFromRunCompleteResultsAsync(): Promise<void> {
    const { game, settledEscape } = this;
    if (!settledEscape) return;
    const { tutorialContinueLevelId } = settledEscape;
    if (tutorialContinueLevelId) {
      const nextNumber = parseLevelNumber(tutorialContinueLevelId);
      const { levelId } = nextNumber
        ? getCurrentLevelSelection(game.levels.numbered, nextNumber)
        : { levelId: tutorialContinueLevelId };
      // The results stay visible until the next level is loaded.
      return this.whenRead(levelId, () => this.showRunScreen(levelId));
    }
    this.settledEscape = null;
    this.results.hide();
    const isTrial = this.isTrial(settledEscape.levelId);
    const { totalCurrency } = game.saveData;
    if (!isTrial) await game.interstitials.maybeShowLevelFinishInterstitial(settledEscape);
    // If the player bought the offer that replaced an ad, its coins fly in with those of the run.
    this.unseenCoins += game.saveData.totalCurrency - totalCurrency;
    this.returnHome(settledEscape);
    const { levelId, goalMet } = settledEscape;
    if (isTrial) game.stage.say(TRIAL_IS_OVER);
    else if (goalMet && isLastLevel(game.levels.numbered, levelId)) game.stage.say(LAST_LEVEL_IS_WON, 'success');
  }
}
