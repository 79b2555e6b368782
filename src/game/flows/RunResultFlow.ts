import { settleRun } from '../systems/OpenRuns.ts';
import {
  applyRunToSave,
  shouldConsumeHeartOnRunEnd,
  shouldDiscardTimedEventCollectionsOnRunEnd,
} from '../systems/RunEconomy.ts';
import type { RunResult } from '../systems/RunResult.ts';
import type { SaveData } from '../systems/SaveData.ts';
import type { GameContext } from './GameContext.ts';

/** Applies the result of a run to the save, and reports it. Called exactly once for each finished run. */
export class RunResultFlow {
  constructor(
    private readonly game: Pick<
      GameContext,
      'backendSync' | 'energy' | 'levels' | 'pages' | 'run' | 'saveData' | 'services' | 'timedEvents'
    >,
  ) {}

  applyRunResult(result: RunResult): void {
    const { game } = this;
    if (game.run.isTrial(result.levelId)) {
      // The home screen refunds what the run has cost, because its result is not applied.
      game.timedEvents.discardRunCollections(result.timedEventCollections);
      return;
    }
    // `applyRunToSave` comes first, because it throws for invalid results. Nothing has been taken from the player then.
    const { isTutorial } = game.levels.loadRequiredLevel(result.levelId);
    const before = game.saveData;
    const after = applyRunToSave(before, { ...result, isTutorial }, game.levels.numbered);
    game.saveData = settleRun(after, game.pages.ownId);
    if (shouldConsumeHeartOnRunEnd(result)) game.energy.decrementEnergyOnLoss();
    if (shouldDiscardTimedEventCollectionsOnRunEnd(result)) {
      game.timedEvents.discardRunCollections(result.timedEventCollections);
    }
    this.report(result, before);
    game.backendSync.syncRun(result);
  }

  private report(result: RunResult, before: SaveData): void {
    const { saveData, services } = this.game;
    const { reports } = services;
    if (saveData.hasCompletedFTUE && !before.hasCompletedFTUE) reports.trackTutorialStep(1, 'level_1_ftue_complete');
    reports.trackRunResult(result);
    reports.trackCoinDelta(before.totalCurrency, saveData.totalCurrency, {
      originType: 'progression',
      origin: result.escaped ? 'run_complete' : result.reason,
    });
  }
}
