import { FIELD_WORD_COLORS } from '../../core/GameConstants.ts';
import { hapticsService } from '../../engine/page/HapticsService.ts';
import { audioManager } from '../../engine/sound/AudioManager.ts';
import type { RunEndReason, RunResult } from '../../systems/RunResult.ts';
import { failureReasonTexts } from '../../ui/overlays/RunFailureRules.ts';
import type { EventFinds } from './boosters/EventFinds.ts';
import type { HarvestParticles } from './field/HarvestParticles.ts';
import type { CropHarvest } from './harvest/CropHarvest.ts';
import type { DroppedBags } from './harvest/DroppedBags.ts';
import type { RunBasics } from './RunBasics.ts';
import type { RunExtraction } from './RunExtraction.ts';
import { createRunResult } from './rules/RunOutcome.ts';
import { isRareItem } from './rules/RunTuning.ts';
import type { RunHealth } from './threats/RunHealth.ts';
import type { RunTutorialHost } from './tutorials/RunTutorialHost.ts';

const RUN_FINISH_DELAY_SECONDS = 1.05;
const RUN_FINISH_DELAY_DEATH_SECONDS = 1.65;
const END_TEXT_HEIGHT = 58;
/** Minimum time left after a Play On if the run was lost because the time was up. */
const PLAY_ON_SECONDS = 30;

const ESCAPE_TEXTS = {
  tutorial: { goalMet: 'Escaped! Backpack Patch earned.', goalMissed: 'Escaped! Backpack Patch earned.' },
  newLevel: { goalMet: 'Goal complete! Next level unlocked.', goalMissed: 'Extracted — goal not met, no unlock.' },
  /** For levels that unlock no new level, because they were completed before or are the last one. */
  level: { goalMet: 'Goal complete!', goalMissed: 'Extracted — goal not met.' },
};

/** Ways to lose a run. The developer console can trigger each of them. */
export type RunLossReason = Exclude<RunEndReason, 'extracted' | 'quit'>;

interface RunEndingNeeds extends RunBasics {
  particles: HarvestParticles;
  bags: DroppedBags;
  harvest: CropHarvest;
  finds: EventFinds;
  health: RunHealth;
  extraction: RunExtraction;
  tutorials: RunTutorialHost;
}

/** Shows the end of the run once a system has set `state.end`, and then passes the result to the game. */
export class RunEnding {
  /** Result of the run, from the start of its end until it is passed to the game. */
  private pendingResult: RunResult | null = null;
  /** Whether the result exists. From then on the game receives it, even if a later step throws. */
  hasBegun = false;
  private delaySeconds = 0;
  private isGoalForced = false;

  constructor(private readonly needs: RunEndingNeeds) {}

  /** Must run after all systems that can end a run. */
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
    // Would show through between the parts of the result screen.
    this.needs.banner.setTutorialBanner('');
    this.needs.options.onRunComplete(result);
  }

  /** Returns the result that the player would get if they left now. Does not end the run. */
  createQuitRunResult(): RunResult {
    return this.createResult('quit', this.needs.goals.areGoalsMet());
  }

  /** Resumes a lost run (Play On); dropped bags stay on the ground. Returns false if there was no loss to undo. */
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

  // For the developer console. The game receives the result in the next frame.

  simulateLossForCheat(reason: RunLossReason = 'health'): boolean {
    const { state, health } = this.needs;
    if (state.end) return false;
    if (reason === 'health') health.playerHealth = 0;
    if (reason === 'timer') state.secondsRemaining = 0;
    return this.endAtOnce(reason);
  }

  simulateWinForCheat(): boolean {
    if (this.needs.state.end) return false;
    this.isGoalForced = true;
    return this.endAtOnce('extracted');
  }

  private endAtOnce(reason: RunEndReason): boolean {
    this.needs.state.finishRun(reason, { forceGoalMet: this.isGoalForced });
    this.begin(reason);
    this.delaySeconds = 0;
    return true;
  }

  private begin(reason: RunEndReason): void {
    const { options, state, level, hud, goals, harvest, worker, events, floats, tutorials } = this.needs;
    const escaped = reason === 'extracted';
    const goalMet = this.isGoalForced || goals.areGoalsMet();
    // Tutorials handle this event at once and may ask to continue with another level.
    events.emit(escaped ? 'run:completed' : 'run:failed', { levelId: level.id });
    const next = tutorials.consumeRunCompleteOverride()?.continueAction;
    const result = this.createResult(reason, goalMet, next?.levelId);
    this.pendingResult = result;
    // Set before the steps below, which may throw.
    this.hasBegun = true;
    if (escaped) options.onEscape?.(result);

    // After a Play On, the run must not continue behind the open backpack.
    hud.closeBackpack();
    harvest.clearActiveHarvest();
    worker.setSneakingOverlay(false);
    state.boosterSeconds.compass = 0;
    const isDeath = reason === 'health' || reason === 'guardian';
    this.delaySeconds = isDeath || level.isTutorial ? RUN_FINISH_DELAY_DEATH_SECONDS : RUN_FINISH_DELAY_SECONDS;
    // Earlier texts would overlap the final one.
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
      runElapsedSeconds: state.runElapsedSeconds,
      secondsRemaining: state.secondsRemaining,
      rareCropFound: state.ftueRareFound || backpack.hasAnyItem(isRareItem),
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
