import { createLogger } from '../core/Logger.ts';
import { reloadOutdatedPage } from '../engine/OutdatedPage.ts';
import { parseLevelNumber } from '../levels/LevelIds.ts';
import { RunScreen } from '../screens/RunScreen.ts';
import type { RunScreenOptions } from '../screens/run/RunOptions.ts';
import type { RunResult } from '../screens/run/RunResult.ts';
import type { LevelSelection } from '../systems/LevelSelection.ts';
import { getCurrentLevelSelection, isLevelUnlocked } from '../systems/LevelSelection.ts';
import type { OpenRun } from '../systems/OpenRuns.ts';
import { refundRuns } from '../systems/OpenRuns.ts';
import type { OuterBoosterChoice } from '../systems/OuterBoosterChoice.ts';
import { isBackpackBoosterUnlocked } from '../systems/PreLevelFeatureUnlocks.ts';
import { isNextLevelUnlockedBy } from '../systems/RunEconomy.ts';
import { getRunModifiers } from '../systems/Upgrades.ts';
import { RunCompleteResultsOverlay } from '../ui/overlays/RunCompleteResultsOverlay.ts';
import type { GameContext } from './GameContext.ts';
import { showOrGoOn } from './ShowOrGoOn.ts';

const log = createLogger('RunFlow');
const LOADING_FAILED = 'The field did not load. Try again.';
const BUILDING_FAILED = 'The field did not open.\nTry again, or reload the game.';
const RUN_BROKE_DOWN = 'Something went wrong out there.\nIt cost you nothing.';
const TRIAL_IS_OVER = 'You are not that far yet,\nso this level did not count.';
/** Until the player has read why he is at home. */
const REASON_SECONDS = 2.5;

interface RunStart extends Pick<RunScreenOptions, 'introOptions'> {
  /** Already taken from what the player has. */
  outerBoosters?: OuterBoosterChoice;
}

/** The road into a run and, after an escape, out of it again. */
export class RunFlow {
  /** Of the last run that ended by itself. */
  lastResult: RunResult | null = null;
  /** Until the player goes on from its results. */
  private settledEscape: RunResult | null = null;
  /** What the settled escape has cost, because its goal was not met. */
  private lostEnergy = 0;
  /** Those that the last run has earned, until the player sees them at home. */
  private unseenCoins = 0;
  private isWaitingForLevel = false;
  private readonly results: RunCompleteResultsOverlay;

  constructor(private readonly game: GameContext) {
    const onContinue = () => void this.continueFromRunCompleteResults();
    this.results = game.stage.addOverlay(new RunCompleteResultsOverlay({ onContinue }));
  }

  update(deltaMs: number): void {
    try {
      this.results.update(deltaMs);
    } catch (error) {
      log.error('The results cannot go on.', error);
      this.results.hide();
      void this.continueFromRunCompleteResults();
    }
  }

  /** The home screen's Start. A run costs nothing yet, but needs energy to be there. */
  tryStartRunFromBase(selection: LevelSelection): void {
    const { energy, preLevel } = this.game;
    const { levelId, levelNumber } = selection;
    if (!energy.canStartLevel()) {
      energy.showEnergyGatingPopup();
      return;
    }
    void this.whenRead(levelId, () => {
      if (isBackpackBoosterUnlocked(levelNumber)) preLevel.open(selection);
      else this.startRunWithMenuTransition(levelId);
    });
  }

  startRunWithMenuTransition(levelId: string, choice?: OuterBoosterChoice): void {
    const { stage, boosters } = this.game;
    const { home } = stage;
    const outerBoosters = choice && boosters.take(choice);
    const isOnItsWay = home?.startRunTransition((introOptions) =>
      this.showRunScreen(levelId, { introOptions, outerBoosters }),
    );
    if (!isOnItsWay) this.showRunScreen(levelId, { outerBoosters });
  }

  /** The level must have been read. */
  showRunScreen(levelId: string, start: RunStart = {}): void {
    const { stage, levels, rewards, services } = this.game;
    try {
      stage.show(this.createRunScreen(levelId, start));
    } catch (error) {
      log.error(`The run through "${levelId}" could not be built.`, error);
      this.returnHome();
      this.tell(BUILDING_FAILED);
      return;
    }
    rewards.clear();
    this.unseenCoins = 0;
    if (!this.isTrial(levelId)) services.reports.trackRunStart(levelId);
    // A tutorial leads straight into the next level.
    const levelNumber = parseLevelNumber(levelId);
    if (levelNumber) levels.readAhead(getCurrentLevelSelection(levels.numbered, levelNumber + 1).levelId);
  }

  /**
   * A link leads into any level. One that the player has not come to yet is only tried out: it changes nothing in his
   * save, and is not reported.
   */
  isTrial(levelId: string): boolean {
    const { levels, save } = this.game;
    return !isLevelUnlocked(levels.numbered, levelId, save.currentLevelUnlocked);
  }

  /** Gives back what the last run in this page has cost, unless it was settled. */
  refund(): void {
    const { pages } = this.game;
    this.refundRuns(({ pageId }) => pageId === pages.ownId);
  }

  /** Gives back what runs have cost that were cut off: phones close hidden games, and players reload the page. */
  async refundLostRuns(): Promise<void> {
    const openPages = await this.game.pages.list();
    this.refundRuns(({ pageId }) => !openPages.has(pageId));
    this.game.home.syncBalance();
  }

  private refundRuns(isOver: (run: OpenRun) => boolean): void {
    const { game } = this;
    const before = game.save;
    const after = refundRuns(before, isOver);
    if (after === before) return;
    game.save = after;
    const origin = { originType: 'continue', origin: 'run_refund' };
    game.services.reports.trackCoinDelta(before.totalCurrency, after.totalCurrency, origin);
  }

  private createRunScreen(levelId: string, start: RunStart): RunScreen {
    const { input, levels, save, timedEvents, tutorials, boosters, pauseSettings } = this.game;
    const pendingTutorials = tutorials.getPendingRunTutorials(levelId);
    return new RunScreen({
      ...start,
      input,
      level: structuredClone(levels.require(levelId)),
      modifiers: getRunModifiers(save),
      unlocksNextLevel: isNextLevelUnlockedBy(levelId, save, levels.numbered),
      onEscape: (result) => this.settleEscape(result),
      onRunComplete: (result) => this.showRunCompleteResults(result),
      onBreakdown: () => {
        this.returnHome();
        this.tell(RUN_BROKE_DOWN);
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

  /** Levels are read ahead, so that this goes on at once unless the line is bad. */
  private async whenRead(levelId: string, goOn: () => void): Promise<void> {
    const { levels, stage } = this.game;
    if (levels.has(levelId)) return goOn();
    stage.say('Loading the field ...', 'info');
    if (this.isWaitingForLevel) return;
    const { home, run, isCovered } = stage;
    // By then the player may have opened or started something else.
    const isAwaited = () => stage.home === home && stage.run === run && stage.isCovered === isCovered;
    this.isWaitingForLevel = true;
    try {
      await levels.read(levelId);
    } catch (error) {
      log.warn(`Level "${levelId}" could not be read.`, error);
      if (!isAwaited()) return;
      if (!stage.home) this.returnHome();
      this.tell(LOADING_FAILED);
      void reloadOutdatedPage(() => stage.run === null && !stage.isCovered);
      return;
    } finally {
      this.isWaitingForLevel = false;
    }
    if (isAwaited()) goOn();
  }

  private returnHome(): void {
    const { unseenCoins } = this;
    this.unseenCoins = 0;
    this.game.home.showBaseScreen(unseenCoins);
  }

  private tell(reason: string): void {
    this.game.stage.say(reason, 'warning', REASON_SECONDS);
  }

  /** Once, and before it is celebrated: the page may be gone by then. */
  private settleEscape(result: RunResult): void {
    const { game } = this;
    if (result === this.settledEscape) return;
    this.settledEscape = result;
    const { totalCurrency, energy } = game.save;
    game.runResult.applyRunResult(result);
    this.unseenCoins = game.save.totalCurrency - totalCurrency;
    this.lostEnergy = energy - game.save.energy;
  }

  /** A lost run may still be saved. */
  private showRunCompleteResults(result: RunResult): void {
    this.lastResult = result;
    if (!result.escaped) {
      this.game.runFailure.showRunFailureIncident(result);
      return;
    }
    this.settleEscape(result);
    const reward = this.isTrial(result.levelId) && { storedValue: 0, awakeningRewardValue: 0 };
    showOrGoOn(
      () => this.results.show({ ...result, ...reward }, this.lostEnergy),
      () => void this.continueFromRunCompleteResults(),
    );
  }

  /** Once a result, however often the player taps while an ad is on its way. */
  private async continueFromRunCompleteResults(): Promise<void> {
    const { game, settledEscape } = this;
    if (!settledEscape) return;
    const nextLevelNumber = parseLevelNumber(settledEscape.tutorialContinueLevelId ?? '');
    if (nextLevelNumber) {
      const { levelId } = getCurrentLevelSelection(game.levels.numbered, nextLevelNumber);
      // There is something to be seen until the next field has been read.
      return this.whenRead(levelId, () => this.showRunScreen(levelId));
    }
    this.settledEscape = null;
    this.results.hide();
    const isTrial = this.isTrial(settledEscape.levelId);
    const { totalCurrency } = game.save;
    if (!isTrial) await game.interstitials.showAfterLevel(settledEscape);
    // Coins of an offer that was bought in place of an ad fly in with those of the run.
    this.unseenCoins += game.save.totalCurrency - totalCurrency;
    this.returnHome();
    if (isTrial) this.tell(TRIAL_IS_OVER);
  }
}
