/*
 * Takes a booster from the tap on its button through its countdown to its fading effects. A tap
 * passes the checks, uses up one piece from the controller and starts the time in the run's shared
 * state, which also decides whether a booster is active. The update first counts the times down
 * and then sets frost and smoke, so an effect is switched off in the frame in which its time runs
 * out. Movement and harvest code ask here for their multipliers. The smoke uses the movement
 * stored by the steering, so the steering should run first in a frame.
 */
import { GAME_COLORS } from '../../../core/GameConstants.ts';
import type { Point } from '../../../core/Geometry.ts';
import { lerp } from '../../../core/Numbers.ts';
import { hapticsService } from '../../../engine/page/HapticsService.ts';
import { audioManager } from '../../../engine/sound/AudioManager.ts';
import { SpeedBoostSmokeEmitter } from '../../../entities/worker/SpeedBoostSmokeEmitter.ts';
import type { InGameBoosterId } from '../../../systems/Boosters.ts';
import { IN_GAME_BOOSTER_IDS, IN_GAME_BOOSTERS } from '../../../systems/Boosters.ts';
import { boosterIdForBoostButton } from '../../../systems/RunBoosters.ts';
import { FreezeOverlay } from '../../../ui/effects/FreezeOverlay.ts';
import { speedBoostSmokeTextures } from '../../../world/textures/EffectTextures.ts';
import type { RunContext } from '../RunContext.ts';
import type { RunFloatEffects } from '../RunFloatEffects.ts';
import type { RunBoosterController } from '../RunOptions.ts';
import { NO_BOOSTER_CONTROLLER } from '../RunOptions.ts';
import {
  effectiveMovementMultiplier,
  SPEED_BOOSTER_MULTIPLIER,
  speedBoostHarvestMultiplier,
} from '../rules/BoosterEffects.ts';
import type { Scarecrow } from './Scarecrow.ts';

/** After the speed booster, the worker slows down from this relative speed to his normal one within this time. */
const SPEED_RECOVERY_START_MULTIPLIER = 1.45;
const SPEED_BOOSTER_RECOVERY_SECONDS = 3;

interface BoosterUseNeeds
  extends Pick<RunContext, 'options' | 'level' | 'state' | 'worker' | 'backpack' | 'events' | 'layers'> {
  floats: Pick<RunFloatEffects, 'showFloatingText'>;
  scarecrow: Pick<Scarecrow, 'useScarecrowTool'>;
}

/** Runs the boosters of the HUD's buttons, from the tap to the end of their effect. */
export class BoosterUse {
  /**
   * Ids that tutorials have opened for use. They stay in the set, so such a booster remains usable
   * after its tutorial.
   */
  readonly tutorialBoosterUseEnabled = new Set<InGameBoosterId>();
  /** Whether a tutorial highlights the scarecrow's button. */
  highlightScarecrow = false;
  /**
   * Time left of the slowdown after the speed booster; 0 when the worker is back at his normal
   * speed.
   */
  private speedRecoverySeconds = 0;
  private readonly controller: RunBoosterController;
  private readonly freezeOverlay = new FreezeOverlay();
  private readonly smoke = new SpeedBoostSmokeEmitter(speedBoostSmokeTextures());
  /**
   * Reused every frame to avoid creating a new object each time.
   */
  private readonly smokeVelocity: Point = { x: 0, y: 0 };

  constructor(private readonly needs: BoosterUseNeeds) {
    const { options, layers } = needs;
    this.controller = options.boosterController ?? NO_BOOSTER_CONTROLLER;
    layers.behindPlayer.addChild(this.smoke);
    layers.screenEffects.addChild(this.freezeOverlay);
  }

  get isFrozen(): boolean {
    return this.isBoosterActive('freeze');
  }

  getSpeedBoostHarvestMultiplier(): number {
    return speedBoostHarvestMultiplier(this.isBoosterActive('speed'));
  }

  isBoosterActive(id: InGameBoosterId): boolean {
    return this.needs.state.boosterSeconds[id] > 0;
  }

  /** A booster that a tutorial asks for can be used before the player has unlocked it. */
  isLocked(id: InGameBoosterId): boolean {
    return this.controller.isLocked(id) && !this.tutorialBoosterUseEnabled.has(id);
  }

  /** Handles a tap on a booster's button, also while the run is held: a tutorial may be waiting for this tap. */
  useBoost(boostId: string): void {
    const { controller, needs } = this;
    const id = boosterIdForBoostButton(boostId);
    // The missing id must be checked first, because the later checks look up tables with it.
    // Refusing an active booster here means that a second tap neither uses up a piece nor asks for
    // a purchase.
    const isRefused = !id || needs.state.end || this.isBoosterActive(id) || this.isBoosterGatedByTutorial(id);
    if (isRefused || this.isLocked(id)) return;
    // With an empty stock the tap only requests a purchase. The booster does not start, so another
    // tap is needed afterwards.
    if (controller.getCount(id) <= 0) {
      controller.requestBuy(id);
      return;
    }
    controller.consume(id);
    this.activate(id);
    // Sent last, so that listeners already find the booster active and its piece used up.
    needs.events.emit('run:booster-used', { levelId: needs.level.id, boosterId: id });
  }

  /** After the end of the run, only the smoke and the frost still fade out. */
  update(dt: number): void {
    if (!this.needs.state.end) this.updateBoosterTimers(dt);
    this.updateBoosterEffects(dt);
  }

  private updateBoosterTimers(dt: number): void {
    // Counted down before the boosters. If the speed booster ends in the loop below, its recovery
    // keeps the full 3 seconds instead of losing this frame's step.
    this.speedRecoverySeconds = Math.max(0, this.speedRecoverySeconds - dt);
    for (const id of IN_GAME_BOOSTER_IDS) {
      // `Scarecrow` counts down its own time.
      if (id !== 'scarecrow' && this.isBoosterActive(id)) this.tick(id, dt);
    }
  }

  getEffectiveMovementSpeedMultiplier(): number {
    return effectiveMovementMultiplier(
      this.needs.backpack.getMovementSpeedMultiplier(),
      this.getSpeedBoostMultiplier(),
      this.isBoosterActive('speed'),
    );
  }

  private getSpeedBoostMultiplier(): number {
    if (this.isBoosterActive('speed')) return SPEED_BOOSTER_MULTIPLIER;
    // Falls evenly with the remaining recovery time: 1.45 with 3 seconds left, 1.225 with 1.5, and
    // 1 at zero, which is also the value if the booster was never used.
    return lerp(1, SPEED_RECOVERY_START_MULTIPLIER, this.speedRecoverySeconds / SPEED_BOOSTER_RECOVERY_SECONDS);
  }

  private updateBoosterEffects(dt: number): void {
    const { state, worker } = this.needs;
    this.freezeOverlay.setActive(this.isFrozen && !state.end);
    this.freezeOverlay.update(dt);

    const isFast = this.isBoosterActive('speed') && !state.end;
    // Set every frame, because the figure forgets it when the worker is knocked out.
    worker.setRunningBoost(isFast);
    this.smoke.setActive(isFast);
    // A step of zero would divide by zero. Otherwise distance becomes speed: 4 units in 0.02
    // seconds give 200 per second.
    if (isFast && dt > 0) {
      this.smokeVelocity.x = state.playerMovementDelta.x / dt;
      this.smokeVelocity.y = state.playerMovementDelta.y / dt;
      this.smoke.emitFrom(worker, this.smokeVelocity);
    }
    this.smoke.update(dt);
  }

  /**
   * While a booster's own tutorial is pending, the booster waits until that tutorial opens it,
   * even if the player owns some. Without a list of pending tutorials nothing is blocked.
   */
  private isBoosterGatedByTutorial(id: InGameBoosterId): boolean {
    const isPending = this.needs.options.pendingTutorials?.includes(IN_GAME_BOOSTERS[id].tutorialId) ?? false;
    return isPending && !this.tutorialBoosterUseEnabled.has(id);
  }

  private activate(id: InGameBoosterId): void {
    const { state, scarecrow } = this.needs;
    const { seconds, sound, startText, color } = IN_GAME_BOOSTERS[id];
    // Sets the time instead of adding to it; `useBoost` lets no active booster get this far.
    state.boosterSeconds[id] = seconds;
    audioManager.play(sound);
    this.say(startText, color);
    if (id === 'scarecrow') {
      this.highlightScarecrow = false;
      scarecrow.useScarecrowTool();
      hapticsService.scarecrowPlaced();
    } else {
      hapticsService.boosterActivated();
    }
  }

  private tick(id: InGameBoosterId, dt: number): void {
    const { state } = this.needs;
    // Stops at zero. With 0.01 seconds left and a step of 0.016, the booster ends now. Since only
    // active boosters are ticked, the end text appears once.
    state.boosterSeconds[id] = Math.max(0, state.boosterSeconds[id] - dt);
    if (this.isBoosterActive(id)) return;
    this.say(IN_GAME_BOOSTERS[id].endText, GAME_COLORS.mutedText);
    if (id === 'speed') this.speedRecoverySeconds = SPEED_BOOSTER_RECOVERY_SECONDS;
  }

  private say(text: string, color: number): void {
    const { worker, floats } = this.needs;
    // The y axis points down, so subtracting places the text above the worker's position.
    floats.showFloatingText(text, worker.x, worker.y - 42, color);
  }
}
