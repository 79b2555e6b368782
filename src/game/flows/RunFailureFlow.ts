import type { RunScreen } from '../screens/RunScreen.ts';
import { payRunCoins } from '../systems/OpenRuns.ts';
import type { OuterBoosterChoice } from '../systems/OuterBoosterChoice.ts';
import { PLAY_ON_COIN_PRICE } from '../systems/RunEconomy.ts';
import type { RunResult } from '../systems/RunResult.ts';
import type { RunStakes } from '../ui/overlays/LossRows.ts';
import { RunEarlyExitOverlay } from '../ui/overlays/RunEarlyExitOverlay.ts';
import { RunFailureOverlay } from '../ui/overlays/RunFailureOverlay.ts';
import type { GameContext } from './GameContext.ts';
import { showOrGoOn } from './ShowOrGoOn.ts';

/** Handles a run that is lost or given up: the player can play on for coins, try again, or go home. */
export class RunFailureFlow {
  private readonly failure: RunFailureOverlay;
  private readonly earlyExit: RunEarlyExitOverlay;
  /** Result of a lost run that is not in the save yet, because the player can still play on. */
  private pendingResult: RunResult | null = null;
  private retryLevelId = '';

  constructor(
    private readonly game: Pick<
      GameContext,
      'boosters' | 'energy' | 'home' | 'pages' | 'run' | 'runResult' | 'saveData' | 'services' | 'shop' | 'stage'
    >,
  ) {
    this.earlyExit = game.stage.addOverlay(
      new RunEarlyExitOverlay({
        onStay: () => this.stayFromEarlyExit(),
        onQuit: () => this.commitEarlyExitRun(),
      }),
    );
    this.failure = game.stage.addOverlay(
      new RunFailureOverlay({
        onPlayOn: () => this.playOnFromRunFailure(),
        onCommitFailure: () => this.commitRunFailure(),
        stocks: game.boosters.stocks,
        onNeedBooster: (id, targetGlobal) =>
          game.boosters.openOuterBoosterBuyDialog(id, { targetGlobal, askedBy: this.failure }),
        onRetry: (choice) => this.retryFromRunFailure(choice),
        onExitToBase: () => this.exitRunFailureToBase(),
      }),
    );
  }

  private findStakes({ levelId }: RunResult): RunStakes {
    const { energy, run, saveData } = this.game;
    return run.isTrial(levelId)
      ? { energy: 0, winStreak: 0 }
      : { energy: energy.getRunCost(), winStreak: saveData.winStreak };
  }

  update(deltaMs: number): void {
    this.failure.update(deltaMs);
  }

  showRunFailureIncident(result: RunResult): void {
    this.pendingResult = result;
    showOrGoOn(
      () => this.failure.showIncident(result, this.findStakes(result)),
      () => this.commitRunFailure(),
    );
  }

  /** Also drops a result that is not in the save yet. */
  dismissRunFailureOverlay(): void {
    this.pendingResult = null;
    this.failure.hide();
  }

  openEarlyExitOverlay(run: RunScreen): void {
    run.setPaused(true);
    showOrGoOn(
      () => {
        const result = run.createQuitRunResult();
        this.earlyExit.show(result, this.findStakes(result));
      },
      () => this.commitEarlyExitRun(),
    );
  }

  private stayFromEarlyExit(): void {
    this.earlyExit.hide();
    this.game.stage.run?.setPaused(false);
  }

  private commitEarlyExitRun(): void {
    const { stage, runResult, home } = this.game;
    if (!stage.run) return;
    try {
      runResult.applyRunResult(stage.run.createQuitRunResult());
    } finally {
      home.showBaseScreen();
    }
  }

  /** Returns false if there was no failed run to continue. */
  private playOnFromRunFailure(): boolean {
    const { game, pendingResult } = this;
    const { run } = game.stage;
    if (!run || !pendingResult) return false;
    if (game.saveData.totalCurrency < PLAY_ON_COIN_PRICE) {
      game.shop.openShopModal('limited');
      return true;
    }
    if (!run.recoverFromFailure(pendingResult.reason)) return false;
    const { totalCurrency } = game.saveData;
    game.saveData = payRunCoins(game.saveData, game.pages.ownId, PLAY_ON_COIN_PRICE);
    const origin = { originType: 'continue', origin: 'run_failure_play_on' };
    game.services.reports.trackCoinDelta(totalCurrency, game.saveData.totalCurrency, origin);
    this.dismissRunFailureOverlay();
    run.startPaidPlayOnProtection();
    run.setPaused(false);
    return true;
  }

  private commitRunFailure(): void {
    const { game, pendingResult } = this;
    if (!pendingResult) return;
    this.pendingResult = null;
    this.retryLevelId = pendingResult.levelId;
    const energyBefore = game.saveData.energy;
    showOrGoOn(
      () => {
        game.runResult.applyRunResult(pendingResult);
        this.failure.showFinal(Math.max(0, energyBefore - game.saveData.energy));
      },
      () => this.exitRunFailureToBase(),
    );
  }

  private retryFromRunFailure(choice: OuterBoosterChoice): void {
    const { run, boosters } = this.game;
    run.showRunScreen(this.retryLevelId, { outerBoosters: boosters.take(choice) });
  }

  private exitRunFailureToBase(): void {
    this.game.home.showBaseScreen();
  }
}
