import { createLogger } from '../core/Logger.ts';
import { parseLevelNumber } from '../levels/LevelIds.ts';
import { RunScreen } from '../screens/RunScreen.ts';
import type { RunScreenOptions } from '../screens/run/RunOptions.ts';
import type { RunResult } from '../screens/run/RunResult.ts';
import type { LevelSelection } from '../systems/LevelSelection.ts';
import { getCurrentLevelSelection } from '../systems/LevelSelection.ts';
import { getRunModifiers } from '../systems/Upgrades.ts';
import { RunCompleteResultsOverlay } from '../ui/overlays/RunCompleteResultsOverlay.ts';
import type { GameContext } from './GameContext.ts';

/** The road into a run and, after an escape, out of it again. */
export class RunFlow {
  /** Of the last run that ended by itself. */
  lastResult: RunResult | null = null;
  private earnedCoins = 0;
  private isWaitingForLevel = false;
  private readonly results: RunCompleteResultsOverlay;

  constructor(private readonly game: GameContext) {
    const onContinue = () => this.continueFromRunCompleteResults();
    this.results = game.stage.addOverlay(new RunCompleteResultsOverlay({ onContinue }));
  }

  update(deltaMs: number): void {
    this.results.update(deltaMs);
  }

  /** The home screen's Start. A run costs nothing yet, but needs energy to be there. */
  tryStartRunFromBase({ levelId }: LevelSelection): void {
    const { energy } = this.game;
    if (energy.canStartLevel()) void this.whenRead(levelId, () => this.startRunWithMenuTransition(levelId));
    else energy.showEnergyGatingPopup();
  }

  startRunWithMenuTransition(levelId: string): void {
    const { home } = this.game.stage;
    const isOnItsWay = home?.startRunTransition((introOptions) => this.showRunScreen(levelId, { introOptions }));
    if (!isOnItsWay) this.showRunScreen(levelId);
  }

  /** The level must have been read. */
  showRunScreen(levelId: string, start: Pick<RunScreenOptions, 'introOptions' | 'outerBoosters'> = {}): void {
    const { stage, input, levels, save, timedEvents, tutorials, boosters, pauseSettings, services } = this.game;
    const pendingTutorials = tutorials.getPendingRunTutorials(levelId);
    stage.show(
      new RunScreen({
        ...start,
        input,
        level: structuredClone(levels.require(levelId)),
        modifiers: getRunModifiers(save),
        onRunComplete: (result) => this.showRunCompleteResults(result),
        onPauseRequest: () => pauseSettings.openPauseDialog(),
        boosterController: boosters.createRunBoosterController(pendingTutorials),
        timedEventService: timedEvents,
        pendingTutorials,
        onTutorialComplete: (id) => tutorials.markRunTutorialComplete(id),
      }),
    );
    services.reports.trackRunStart(levelId);
    // A tutorial leads straight into the next level.
    const levelNumber = parseLevelNumber(levelId);
    if (levelNumber) levels.readAhead(getCurrentLevelSelection(levels.numbered, levelNumber + 1).levelId);
  }

  /** Levels are read ahead, so that this goes on at once unless the line is bad. */
  private async whenRead(levelId: string, goOn: () => void): Promise<void> {
    const { levels, stage } = this.game;
    if (levels.has(levelId)) return goOn();
    stage.say('Loading the field ...', 'info');
    if (this.isWaitingForLevel) return;
    this.isWaitingForLevel = true;
    try {
      await levels.read(levelId);
    } catch (error) {
      return this.tellMissingLevel(levelId, error);
    } finally {
      this.isWaitingForLevel = false;
    }
    goOn();
  }

  /** It has cost nothing, and the home screen is where the player can try again. */
  private tellMissingLevel(levelId: string, error: unknown): void {
    const { stage, home } = this.game;
    createLogger('RunFlow').warn(`Level "${levelId}" could not be read.`, error);
    if (!stage.home) home.showBaseScreen({ earnedCoins: this.earnedCoins });
    stage.say('The field did not load. Try again.');
  }

  /** An escape is paid out before it is celebrated. A lost run may still be saved. */
  private showRunCompleteResults(result: RunResult): void {
    const { game } = this;
    this.lastResult = result;
    if (!result.escaped) {
      game.runFailure.showRunFailureIncident(result);
      return;
    }
    const coinsBefore = game.save.totalCurrency;
    game.runResult.applyRunResult(result);
    this.earnedCoins = game.save.totalCurrency - coinsBefore;
    try {
      this.results.show(result);
    } catch (error) {
      createLogger('RunFlow').error('The results could not be shown.', error);
      this.continueFromRunCompleteResults();
    }
  }

  private continueFromRunCompleteResults(): void {
    const nextLevelId = this.lastResult?.tutorialContinueLevelId;
    if (nextLevelId) void this.whenRead(nextLevelId, () => this.showRunScreen(nextLevelId));
    else this.game.home.showBaseScreen({ earnedCoins: this.earnedCoins });
  }
}
