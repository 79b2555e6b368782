import { createLogger } from '../core/Logger.ts';
import { isInterstitialOptOutPromptPending, setInterstitialOptOutChoice } from '../systems/InterstitialOptOut.ts';
import { createLevelFinishInterstitialCadence } from '../systems/LevelFinishInterstitialCadence.ts';
import { isRunWon } from '../systems/RunEconomy.ts';
import type { RunResult } from '../systems/RunResult.ts';
import type { GameContext } from './GameContext.ts';

const log = createLogger('InterstitialFlow');

/** Maximum wait for an ad, in game time. That stops while an ad covers the game, so it only runs out without an ad. */
const PATIENCE_MS = 4000;

/** Sometimes shows an ad between a finished level and the home screen. The game goes on if no ad comes in time. */
export class InterstitialFlow {
  private readonly cadence = createLevelFinishInterstitialCadence();
  private waitedMs = 0;
  private stopWaiting = (): void => {};

  constructor(private readonly game: Pick<GameContext, 'levels' | 'noAds' | 'saveData' | 'services'>) {}

  update(deltaMs: number): void {
    this.waitedMs += deltaMs;
    if (this.waitedMs > PATIENCE_MS) this.stopWaiting();
  }

  /** Resolves when the player may go on. */
  async maybeShowLevelFinishInterstitial(result: RunResult): Promise<void> {
    const { game } = this;
    if (!this.isLevelFinishInterstitialEligible(result) || !this.cadence.recordEligibleCompletion().shouldShow) return;
    const { ads } = game.services;
    try {
      if (!(await this.waitFor(ads.isInterstitialReady()))) return;
      if (isInterstitialOptOutPromptPending(game.saveData)) await this.showLevelFinishInterstitialOptOutPrompt();
      else await this.waitFor(this.showAd());
    } catch (error) {
      log.warn('Failed to show level completion interstitial.', error);
    }
  }

  /** Replaces the first ad with the question whether the player wants to keep ads. */
  private async showLevelFinishInterstitialOptOutPrompt(): Promise<void> {
    const { game } = this;
    const choice = await game.noAds.openAdsOptOutFlow();
    if (!choice) return;
    // A purchase has already stored its own choice.
    if (!game.saveData.noAds) game.saveData = setInterstitialOptOutChoice(game.saveData, choice);
    this.cadence.recordInterstitialOpportunityHandled();
  }

  private async showAd(): Promise<void> {
    const { ads, reports } = this.game.services;
    const { shown, ad } = await ads.showInterstitial('level_complete');
    if (!shown) return;
    reports.trackAdWatch('level_complete', ad?.revenue);
    this.cadence.recordInterstitialShown();
    ads.loadInterstitial().catch((error: unknown) => {
      log.warn('Failed to preload AppLovin interstitial after level completion.', error);
    });
  }

  /** Returns null if the answer takes too long. */
  private waitFor<Answer>(answer: Promise<Answer>): Promise<Answer | null> {
    this.waitedMs = 0;
    const patience = new Promise<null>((resolve) => {
      this.stopWaiting = () => resolve(null);
    });
    return Promise.race([answer, patience]);
  }

  private isLevelFinishInterstitialEligible(result: RunResult): boolean {
    const isFinal = isRunWon(result) && !result.tutorialContinueLevelId;
    if (!isFinal || this.shouldSuppressLevelFinishInterstitial()) return false;
    return !this.game.levels.loadRequiredLevel(result.levelId).isTutorial;
  }

  private shouldSuppressLevelFinishInterstitial(): boolean {
    return this.game.saveData.noAds;
  }
}
