import type { RunResult } from '../screens/run/RunResult.ts';
import { settleRun } from '../systems/OpenRuns.ts';
import {
  applyRunToSave,
  shouldConsumeHeartOnRunEnd,
  shouldDiscardTimedEventCollectionsOnRunEnd,
} from '../systems/RunEconomy.ts';
import type { SaveData } from '../systems/SaveData.ts';
import type { GameContext } from './GameContext.ts';

/** Settles a run with the save, and tells of it. Every run that has ended for good comes here exactly once. */
export class RunResultFlow {
  constructor(private readonly game: GameContext) {}

  applyRunResult(result: RunResult): void {
    const { game } = this;
    if (game.run.isTrial(result.levelId)) {
      // What it has cost comes back at home, as from any run that was not settled.
      game.timedEvents.discardRunCollections(result.timedEventCollections);
      return;
    }
    // First what may refuse a result that makes no sense: nothing has been taken from the player then.
    const { isTutorial } = game.levels.require(result.levelId);
    const before = game.save;
    const after = applyRunToSave(before, { ...result, isTutorial }, game.levels.numbered);
    game.save = settleRun(after, game.pages.ownId);
    if (shouldConsumeHeartOnRunEnd(result)) game.energy.decrementEnergyOnLoss();
    if (shouldDiscardTimedEventCollectionsOnRunEnd(result)) {
      game.timedEvents.discardRunCollections(result.timedEventCollections);
    }
    this.report(result, before);
    game.backendSync.syncRun(result);
  }

  private report(result: RunResult, before: SaveData): void {
    const { save, services } = this.game;
    const { reports } = services;
    if (save.hasCompletedFTUE && !before.hasCompletedFTUE) reports.trackTutorialStep(1, 'level_1_ftue_complete');
    reports.trackRunResult(result);
    reports.trackCoinDelta(before.totalCurrency, save.totalCurrency, {
      originType: 'progression',
      origin: result.escaped ? 'run_complete' : result.reason,
    });
  }
}
