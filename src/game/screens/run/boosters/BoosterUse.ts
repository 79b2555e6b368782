import {
  GAME_COLORS,
  SPEED_BOOSTER_MULTIPLIER,
  SPEED_BOOSTER_RECOVERY_SECONDS,
  SPEED_RECOVERY_START_MULTIPLIER,
} from '../../../core/GameConstants.ts';
import type { Point } from '../../../core/Geometry.ts';
import { lerp } from '../../../core/Numbers.ts';
import { audioManager } from '../../../engine/AudioManager.ts';
import { hapticsService } from '../../../engine/HapticsService.ts';
import type { SfxId } from '../../../engine/SfxCatalog.ts';
import { SpeedBoostSmokeEmitter } from '../../../entities/worker/SpeedBoostSmokeEmitter.ts';
import type { InGameBoosterId } from '../../../systems/Boosters.ts';
import { boosterIdForBoostButton } from '../../../systems/RunBoosters.ts';
import { FreezeOverlay } from '../../../ui/effects/FreezeOverlay.ts';
import { speedBoostSmokeTextures } from '../../../world/textures/EffectTextures.ts';
import type { RunContext } from '../RunContext.ts';
import type { RunFloatEffects } from '../RunFloatEffects.ts';
import type { RunBoosterController, SavedRunTutorialId } from '../RunOptions.ts';
import { NO_BOOSTER_CONTROLLER } from '../RunOptions.ts';
import { effectiveMovementMultiplier, speedBoostHarvestMultiplier } from '../rules/BoosterEffects.ts';
import { BOOSTER_SECONDS } from '../rules/RunTuning.ts';
import type { Scarecrow } from './Scarecrow.ts';

interface BoosterWords {
  sound: SfxId;
  /** Over the worker's head. */
  started: string;
  color: number;
  ended: string;
}

const BOOSTERS: Readonly<Record<InGameBoosterId, BoosterWords>> = {
  compass: { sound: 'booster-compass', started: '+compass', color: 0xff8a5b, ended: 'compass off' },
  freeze: { sound: 'booster-freeze', started: '+frozen', color: 0x7ec8e3, ended: 'unfrozen' },
  speed: { sound: 'booster-speedup', started: '+speed', color: 0xd9b6f5, ended: 'normal speed' },
  scarecrow: { sound: 'booster-scarecrow', started: 'Pest distracted!', color: GAME_COLORS.success, ended: '' },
};

/** As long as one of these is still to come, it keeps its booster shut. */
const TUTORIALS: Readonly<Record<InGameBoosterId, SavedRunTutorialId>> = {
  compass: 'level-3-compass',
  freeze: 'level-4-freeze',
  speed: 'level-5-speed',
  scarecrow: 'level-6-scarecrow',
};

interface BoosterUseNeeds
  extends Pick<RunContext, 'options' | 'level' | 'state' | 'worker' | 'backpack' | 'events' | 'layers'> {
  floats: Pick<RunFloatEffects, 'showFloatingText'>;
  scarecrow: Pick<Scarecrow, 'place'>;
}

/** The boosters of the HUD's buttons, from the tap to the last second of their effect. */
export class BoosterUse {
  readonly releasedByTutorial = new Set<InGameBoosterId>();
  /** A tutorial points at its button. */
  highlightScarecrow = false;
  private speedRecoverySeconds = 0;
  private readonly controller: RunBoosterController;
  private readonly freezeOverlay = new FreezeOverlay();
  private readonly smoke = new SpeedBoostSmokeEmitter(speedBoostSmokeTextures());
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

  get harvestMultiplier(): number {
    return speedBoostHarvestMultiplier(this.isBoosterActive('speed'));
  }

  isBoosterActive(id: InGameBoosterId): boolean {
    return this.needs.state.boosterSeconds[id] > 0;
  }

  /** What a tap on the button of that id does. A tutorial that pauses the run may be waiting for just this tap. */
  useBoost(boostId: string): void {
    const { controller, needs } = this;
    const id = boosterIdForBoostButton(boostId);
    const isRefused = !id || needs.state.end || this.isBoosterActive(id) || this.isBoosterGatedByTutorial(id);
    if (isRefused || controller.isLocked(id)) return;
    if (controller.getCount(id) <= 0) {
      controller.requestBuy(id);
      return;
    }
    controller.consume(id);
    this.activate(id);
    needs.events.emit('run:booster-used', { levelId: needs.level.id, boosterId: id });
  }

  /** After the end of the run only the last puffs and the ice fade away. */
  update(dt: number): void {
    if (!this.needs.state.end) this.updateBoosterTimers(dt);
    this.updateBoosterEffects(dt);
  }

  private updateBoosterTimers(dt: number): void {
    this.speedRecoverySeconds = Math.max(0, this.speedRecoverySeconds - dt);
    this.tick('freeze', dt);
    this.tick('compass', dt);
    if (!this.tick('speed', dt)) return;
    this.speedRecoverySeconds = SPEED_BOOSTER_RECOVERY_SECONDS;
    this.needs.worker.setRunningBoost(false);
  }

  getEffectiveMovementSpeedMultiplier(): number {
    const isFast = this.isBoosterActive('speed');
    const recovery = this.speedRecoverySeconds / SPEED_BOOSTER_RECOVERY_SECONDS;
    const speed = isFast ? SPEED_BOOSTER_MULTIPLIER : lerp(1, SPEED_RECOVERY_START_MULTIPLIER, recovery);
    return effectiveMovementMultiplier(this.needs.backpack.getMovementSpeedMultiplier(), speed, isFast);
  }

  private updateBoosterEffects(dt: number): void {
    const { state, worker } = this.needs;
    this.freezeOverlay.setActive(this.isFrozen && !state.end);
    this.freezeOverlay.update(dt);

    const isSmoking = this.isBoosterActive('speed') && !state.end;
    this.smoke.setActive(isSmoking);
    if (isSmoking && dt > 0) {
      this.smokeVelocity.x = state.workerMovementDelta.x / dt;
      this.smokeVelocity.y = state.workerMovementDelta.y / dt;
      this.smoke.emitFrom(worker, this.smokeVelocity);
    }
    this.smoke.update(dt);
  }

  private isBoosterGatedByTutorial(id: InGameBoosterId): boolean {
    const isPending = this.needs.options.pendingTutorials?.includes(TUTORIALS[id]) ?? false;
    return isPending && !this.releasedByTutorial.has(id);
  }

  private activate(id: InGameBoosterId): void {
    const { state, worker, scarecrow } = this.needs;
    const { sound, started, color } = BOOSTERS[id];
    state.boosterSeconds[id] = BOOSTER_SECONDS[id];
    audioManager.play(sound);
    this.say(started, color);
    if (id === 'speed') worker.setRunningBoost(true);
    if (id === 'scarecrow') {
      this.highlightScarecrow = false;
      scarecrow.place();
      hapticsService.scarecrowPlaced();
    } else {
      hapticsService.boosterActivated();
    }
  }

  /** True in the moment in which the booster ends. */
  private tick(id: InGameBoosterId, dt: number): boolean {
    if (!this.isBoosterActive(id)) return false;
    const { boosterSeconds } = this.needs.state;
    boosterSeconds[id] = Math.max(0, boosterSeconds[id] - dt);
    if (this.isBoosterActive(id)) return false;
    this.say(BOOSTERS[id].ended, GAME_COLORS.mutedText);
    return true;
  }

  private say(text: string, color: number): void {
    const { worker, floats } = this.needs;
    floats.showFloatingText(text, worker.x, worker.y - 42, color);
  }
}
