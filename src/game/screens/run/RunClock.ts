import { hapticsService } from '../../engine/page/HapticsService.ts';
import type { GameplayHud } from '../../ui/hud/GameplayHud.ts';
import type { RunContext } from './RunContext.ts';
import { timerTickSeconds } from './rules/BoosterEffects.ts';
import { newLowTimeWarnings } from './rules/LowTimeWarnings.ts';

/** Advances the run's animation clock and its timer, and ends the run when the time is up. */
export class RunClock {
  private readonly playedTimeWarnings = new Set<number>();

  constructor(private readonly needs: Pick<RunContext, 'level' | 'state'> & { hud: GameplayHud }) {}

  update(dt: number): void {
    const { state } = this.needs;
    state.pulseSeconds += dt;
    if (state.phase !== 'playing') return;
    this.tickTimer(timerTickSeconds(dt, state.boosterSeconds.freeze > 0, state.isDigging));
    if (state.secondsRemaining <= 0) state.finishRun('timer');
  }

  /** Adds time that the player has paid for or found, and lets the HUD count it. */
  addSeconds(seconds: number): void {
    const { state, hud } = this.needs;
    const before = state.secondsRemaining;
    state.secondsRemaining += seconds;
    hud.playTimerBonusFeedback(before, state.secondsRemaining);
  }

  private tickTimer(seconds: number): void {
    const { level, state, hud } = this.needs;
    const before = state.secondsRemaining;
    state.secondsRemaining = Math.max(0, before - seconds);
    state.runElapsedSeconds += seconds;
    const { playedTimeWarnings } = this;
    const warnings = newLowTimeWarnings(before, state.secondsRemaining, level.durationSeconds, playedTimeWarnings);
    if (warnings.length === 0) return;
    for (const warning of warnings) playedTimeWarnings.add(warning);
    hud.playTimerWarningPop();
    hapticsService.timerWarning();
  }
}
