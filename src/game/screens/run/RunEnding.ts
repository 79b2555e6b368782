import { FIELD_WORD_COLORS } from '../../core/GameConstants.ts';
import { audioManager } from '../../engine/AudioManager.ts';
import { hapticsService } from '../../engine/HapticsService.ts';
import type { AwakeningMeter } from '../../entities/mechanics/AwakeningMeter.ts';
import type { GameplayHud } from '../../ui/hud/GameplayHud.ts';
import { failureReasonTexts } from '../../ui/overlays/RunFailureRules.ts';
import type { EventFinds } from './boosters/EventFinds.ts';
import type { HarvestParticles } from './field/HarvestParticles.ts';
import type { CropHarvest } from './harvest/CropHarvest.ts';
import type { DroppedBags } from './harvest/DroppedBags.ts';
import type { RunContext } from './RunContext.ts';
import type { RunExtraction } from './RunExtraction.ts';
import type { RunFloatEffects } from './RunFloatEffects.ts';
import type { RunGoals } from './RunGoals.ts';
import type { RunEndReason, RunResult } from './RunResult.ts';
import { createRunResult } from './RunResult.ts';
import type { RunTutorialHost } from './RunTutorialHost.ts';
import { isRareItem } from './rules/RunTuning.ts';
import type { RunHealth } from './threats/RunHealth.ts';

const FINISH_DELAY_SECONDS = 1.05;
const LONG_FINISH_DELAY_SECONDS = 1.65;
const END_TEXT_HEIGHT = 58;
/** What a Play On gives at least to a worker who ran out of time. */
const PLAY_ON_SECONDS = 30;

/** What pops up over the worker who has escaped. */
const ESCAPE_TEXTS = {
  tutorial: { goalMet: 'Escaped! Backpack Patch earned.', goalMissed: 'Escaped! Backpack Patch earned.' },
  newLevel: { goalMet: 'Goal complete! Next level unlocked.', goalMissed: 'Extracted — goal not met, no unlock.' },
  /** Behind which nothing new waits: an old one, or the very last. */
  level: { goalMet: 'Goal complete!', goalMissed: 'Extracted — goal not met.' },
};

/** How the run can be lost; the developer's console can bring each about. */
export type RunLossReason = Exclude<RunEndReason, 'extracted' | 'quit'>;

interface RunEndingNeeds extends RunContext {
  hud: GameplayHud;
  awakening: AwakeningMeter;
  goals: RunGoals;
  floats: RunFloatEffects;
  particles: HarvestParticles;
  bags: DroppedBags;
  harvest: CropHarvest;
  finds: EventFinds;
  health: RunHealth;
  extraction: RunExtraction;
  tutorials: RunTutorialHost;
}

/** Shows the end that somebody has brought about, and hands the result to the game. */
export class RunEnding {
  /** From the first moment of the end until the game has it. */
  private pendingResult: RunResult | null = null;
  /** From now on there is a result, which the game gets whatever else fails. */
  hasBegun = false;
  private delaySeconds = 0;
  private isGoalForced = false;

  constructor(private readonly needs: RunEndingNeeds) {}

  /** After all that can end a run. */
  update(dt: number): void {
    const { end } = this.needs.state;
    if (!end) return;
    if (!this.hasBegun) {
      this.begin(end);
      return;
    }
    this.delaySeconds -= dt;
    const result = this.pendingResult;
    if (this.delaySeconds > 0 || !result) return;
    this.pendingResult = null;
    this.needs.options.onRunComplete(result);
  }

  /** What the player would get if he left now. The run goes on as it is. */
  createQuitRunResult(): RunResult {
    return this.createResult('quit', this.needs.goals.areGoalsMet());
  }

  /** Play On: a lost run goes on. What the fall scattered lies where it fell. Tells whether there was a loss to undo. */
  recoverFromFailure(reason: RunEndReason): boolean {
    const { state, health, worker, floats } = this.needs;
    if (!state.end || reason === 'extracted' || reason === 'quit') return false;
    this.pendingResult = null;
    this.hasBegun = false;
    state.end = null;
    if (reason === 'timer') state.secondsRemaining = Math.max(state.secondsRemaining, PLAY_ON_SECONDS);
    health.resetForPlayOn();
    worker.resetDeath();
    floats.showFloatingText('Play On!', worker.x, worker.y - 58, FIELD_WORD_COLORS.gain);
    return true;
  }

  // For the developer's console. The result comes with the next frame.

  simulateLossForCheat(reason: RunLossReason): boolean {
    const { state, health } = this.needs;
    if (state.end) return false;
    if (reason === 'health') health.current = 0;
    if (reason === 'timer') state.secondsRemaining = 0;
    return this.endAtOnce(reason);
  }

  simulateWinForCheat(): boolean {
    if (this.needs.state.end) return false;
    this.isGoalForced = true;
    return this.endAtOnce('extracted');
  }

  private endAtOnce(reason: RunEndReason): boolean {
    this.needs.state.endWith(reason);
    this.begin(reason);
    this.delaySeconds = 0;
    return true;
  }

  private begin(reason: RunEndReason): void {
    const { options, state, level, hud, goals, harvest, worker, events, floats, tutorials } = this.needs;
    const escaped = reason === 'extracted';
    const goalMet = this.isGoalForced || goals.areGoalsMet();
    // Tutorials answer at once, and may want to go on with another level.
    events.emit(escaped ? 'run:completed' : 'run:failed', { levelId: level.id });
    const next = tutorials.consumeRunCompleteOverride()?.continueAction;
    const result = this.createResult(reason, goalMet, next?.levelId);
    this.pendingResult = result;
    // It stands, whatever of all that follows may fail.
    this.hasBegun = true;
    if (escaped) options.onEscape?.(result);

    // Should the run be played on, it must not go on behind it.
    hud.closeBackpack();
    harvest.clearActiveHarvest();
    worker.setSneakingOverlay(false);
    state.boosterSeconds.compass = 0;
    const isDeath = reason === 'health' || reason === 'guardian';
    this.delaySeconds = isDeath || level.isTutorial ? LONG_FINISH_DELAY_SECONDS : FINISH_DELAY_SECONDS;
    // The last line stands alone: what was said before would lie on it.
    floats.clearWords();
    if (escaped) this.showEscape(goalMet);
    else if (isDeath) this.showDeath(reason);
    else this.showLoss(failureReasonTexts(reason).title);
  }

  private createResult(reason: RunEndReason, goalMet: boolean, tutorialContinueLevelId?: string): RunResult {
    const { level, state, backpack, goals, awakening, finds } = this.needs;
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
      timedEventCollections: finds.createTimedEventRunCollections(),
    });
  }

  private showDeath(reason: RunEndReason): void {
    const { worker, bags } = this.needs;
    audioManager.play('death');
    hapticsService.playerDied();
    worker.playDeath();
    this.showLoss(bags.dropAllBagsOnDeath() ? 'Packs scattered!' : failureReasonTexts(reason).title);
  }

  private showEscape(goalMet: boolean): void {
    const { extraction, particles, worker, floats, level, options } = this.needs;
    hapticsService.extractionSuccess();
    audioManager.play('ready-chime');
    particles.showCelebrationParticles(worker.x, worker.y - 18);
    this.delaySeconds = Math.max(this.delaySeconds, extraction.startExtractionDive());
    const texts = ESCAPE_TEXTS[level.isTutorial ? 'tutorial' : options.unlocksNextLevel ? 'newLevel' : 'level'];
    const text = goalMet ? texts.goalMet : texts.goalMissed;
    floats.showFloatingText(text, worker.x, worker.y - END_TEXT_HEIGHT, FIELD_WORD_COLORS.gain);
  }

  private showLoss(text: string): void {
    const { worker, floats } = this.needs;
    floats.showFloatingText(text, worker.x, worker.y - END_TEXT_HEIGHT, FIELD_WORD_COLORS.loss);
  }
}
