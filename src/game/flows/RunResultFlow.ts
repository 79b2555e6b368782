import type { RunResult } from '../screens/run/RunResult.ts';
import {
  applyRunToSave,
  shouldConsumeHeartOnRunEnd,
  shouldDiscardTimedEventCollectionsOnRunEnd,
} from '../systems/RunEconomy.ts';
import type { GameContext } from './GameContext.ts';

/** Settles a run with the save. Every run that has ended for good comes here exactly once. */
export class RunResultFlow {
  constructor(private readonly game: GameContext) {}

  applyRunResult(result: RunResult): void {
    const { game } = this;
    if (shouldConsumeHeartOnRunEnd(result)) game.energy.decrementEnergyOnLoss();
    if (shouldDiscardTimedEventCollectionsOnRunEnd(result)) {
      game.timedEvents.discardRunCollections(result.timedEventCollections);
    }
    const { isTutorial } = game.levels.require(result.levelId);
    game.save = applyRunToSave(game.save, { ...result, isTutorial }, game.levels.numbered);
  }
}
