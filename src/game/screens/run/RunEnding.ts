import { GAME_COLORS } from '../../core/GameConstants.ts';
import { audioManager } from '../../engine/AudioManager.ts';
import { hapticsService } from '../../engine/HapticsService.ts';
import type { RunContext } from './RunContext.ts';
import type { RunEndReason, RunResult } from './RunResult.ts';
import { createRunResult } from './RunResult.ts';
import { isGoalGatedExtractionLevel, isRareItem } from './rules/RunTuning.ts';

const FINISH_DELAY_SECONDS = 1.05;
const LONG_FINISH_DELAY_SECONDS = 1.65;
/** What a Play On gives at least to a worker who ran out of time. */
const PLAY_ON_SECONDS = 30;

/** What pops up over the worker. */
const END_TEXTS = {
  tutorial: {
    goalMet: 'Escaped! Backpack Patch earned.',
    escaped: 'Escaped! Backpack Patch earned.',
    failed: 'Failed run',
  },
  level: {
    goalMet: 'Goal complete! Next level unlocked.',
    escaped: 'Extracted — goal not met, no unlock.',
    failed: 'You dropped some loot while escaping.',
  },
};

/** How the run can be lost; the developer's console can bring each about. */
export type RunLossReason = Exclude<RunEndReason, 'extracted' | 'quit'>;

/** Ends the run, shows the end, and hands the result to the game. */
export class RunEnding {
  private pendingResult: RunResult | null = null;
  private delaySeconds = 0;

  constructor(private readonly run: RunContext) {}

  /** A second end does nothing, nor does an escape that the level does not allow yet. */
  finishRun(escaped: boolean, reason: RunEndReason, { forceGoalMet = false } = {}): void {
    const { state, level, goals, extraction, harvest, player, boosts, events, tutorials } = this.run;
    const goalMet = forceGoalMet || goals.areGoalsMet();
    if (state.finished || (escaped && !goalMet && isGoalGatedExtractionLevel(level.id))) return;
    state.finished = true;
    extraction.setExtractionCollectLoop(false);
    harvest.clearActiveHarvest();
    player.setSneakingOverlay(false);
    boosts.endCompass();
    // Tutorials answer at once, and may want to go on with another level.
    events.emit(escaped ? 'run:completed' : 'run:failed', { levelId: level.id });
    const next = tutorials.consumeRunCompleteOverride()?.continueAction;
    this.pendingResult = this.createResult(reason, goalMet, next?.levelId);

    const isDeath = reason === 'health' || reason === 'guardian';
    this.delaySeconds = isDeath || level.isTutorial ? LONG_FINISH_DELAY_SECONDS : FINISH_DELAY_SECONDS;
    if (isDeath) this.showDeath();
    if (escaped) this.showEscape();
    this.showEndText(escaped, goalMet);
  }

  /** Once the end has been shown, the game gets the result. */
  updateEnding(dt: number): void {
    this.delaySeconds -= dt;
    const result = this.pendingResult;
    if (this.delaySeconds > 0 || !result) return;
    this.pendingResult = null;
    this.run.options.onRunComplete(result);
  }

  /** What the player would get if he left now. The run goes on as it is. */
  createQuitRunResult(): RunResult {
    return this.createResult('quit', this.run.goals.areGoalsMet());
  }

  /** Play On: a lost run goes on. What the fall scattered lies where it fell. Tells whether there was a loss to undo. */
  recoverFromFailure(reason: RunEndReason): boolean {
    const { state, boosts, health, player, floats, hudFeed } = this.run;
    if (!state.finished || reason === 'extracted' || reason === 'quit') return false;
    this.pendingResult = null;
    state.finished = false;
    if (reason === 'timer') state.secondsRemaining = Math.max(state.secondsRemaining, PLAY_ON_SECONDS);
    boosts.endCompass();
    health.resetForPlayOn();
    player.resetDeath();
    floats.showFloatingText('Play On!', player.x, player.y - 58, GAME_COLORS.success);
    hudFeed.updateHud();
    return true;
  }

  // For the developer's console. The result comes with the next frame.

  simulateLossForCheat(reason: RunLossReason = 'health'): boolean {
    const { state, health } = this.run;
    if (state.finished) return false;
    if (reason === 'health') health.current = 0;
    if (reason === 'timer') state.secondsRemaining = 0;
    this.finishRun(false, reason);
    this.delaySeconds = 0;
    return true;
  }

  simulateWinForCheat(): boolean {
    if (this.run.state.finished) return false;
    this.finishRun(true, 'extracted', { forceGoalMet: true });
    this.delaySeconds = 0;
    return true;
  }

  private createResult(reason: RunEndReason, goalMet: boolean, tutorialContinueLevelId?: string): RunResult {
    const { level, state, backpack, goals, awakening, pickups } = this.run;
    return createRunResult({
      level,
      reason,
      carriedValue: backpack.getTotalValue(),
      cropsHarvested: state.cropsHarvested,
      runElapsedSeconds: state.elapsedSeconds,
      secondsRemaining: state.secondsRemaining,
      rareCropFound: backpack.hasAnyItem(isRareItem),
      tutorialContinueLevelId,
      goalMet,
      goalProgress: goals.createGoalProgressSnapshot(),
      awakening: awakening.getState(),
      timedEventCollections: pickups.createTimedEventRunCollections(),
    });
  }

  private showDeath(): void {
    audioManager.play('death');
    hapticsService.playerDied();
    this.run.player.playDeath();
    this.run.bags.dropAllBagsOnDeath();
  }

  private showEscape(): void {
    const { extraction, hudFeed, particles, player } = this.run;
    hapticsService.extractionSuccess();
    audioManager.play('ready-chime');
    particles.showCelebrationParticles(player.x, player.y - 18);
    this.delaySeconds = Math.max(this.delaySeconds, extraction.startExtractionDive());
    hudFeed.updateHud();
  }

  private showEndText(escaped: boolean, goalMet: boolean): void {
    const { player, floats, level } = this.run;
    const text = END_TEXTS[level.isTutorial ? 'tutorial' : 'level'];
    const line = escaped ? (goalMet ? text.goalMet : text.escaped) : text.failed;
    floats.showFloatingText(line, player.x, player.y - 58, escaped ? GAME_COLORS.success : GAME_COLORS.warning);
  }
}
