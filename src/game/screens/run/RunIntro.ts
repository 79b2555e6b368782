import { PLAYER_RADIUS } from '../../core/GameConstants.ts';
import type { Point } from '../../core/Geometry.ts';
import { GatePlayerAnimator } from '../../entities/worker/GatePlayerAnimator.ts';
import { moveToFreePosition } from '../../levels/MovementBlockers.ts';
import type { StartBoosters } from './boosters/StartBoosters.ts';
import type { Footprints } from './field/Footprints.ts';
import type { RunField } from './field/RunField.ts';
import type { RunWeather } from './field/RunWeather.ts';
import { IntroReveal } from './IntroReveal.ts';
import type { RunBasics } from './RunBasics.ts';
import type { RunExtraction } from './RunExtraction.ts';

const HOP_DELAY_SECONDS = 0.02;

interface RunIntroNeeds
  extends Pick<RunBasics, 'options' | 'level' | 'state' | 'worker' | 'layers' | 'hud' | 'camera' | 'movement'> {
  weather: RunWeather;
  field: RunField;
  footprints: Footprints;
  startBoosters: StartBoosters;
  extraction: RunExtraction;
}

/** Starts a run: the worker hops out of the burrow while the camera waits at the gate. */
export class RunIntro {
  private readonly jump: GatePlayerAnimator;
  private readonly landing: Point = { x: 0, y: 0 };
  private secondsToHop = HOP_DELAY_SECONDS;
  private reveal: IntroReveal | null = null;

  constructor(private readonly needs: RunIntroNeeds) {
    this.jump = new GatePlayerAnimator(needs.worker);
    this.prepareEntranceHandoff();
  }

  /** Stands still behind a dialog and the open backpack. During a lesson, the field goes on appearing. */
  update(dt: number): void {
    const { state } = this.needs;
    if (state.isHeldBy('dialog') || state.isHeldBy('backpack')) return;
    this.updateIntroReveal(dt);
    if (state.phase === 'arriving') this.updateEntranceHop(dt);
  }

  /** Moves the landing place to free ground, because some levels have trees there. */
  private prepareEntranceHandoff(): void {
    const { state, worker, camera, movement, options, weather } = this.needs;
    this.landing.x = worker.x;
    this.landing.y = worker.y;
    moveToFreePosition(this.landing, PLAYER_RADIUS, movement.blockers);
    worker.position.copyFrom(this.landing);
    worker.alpha = 0;
    camera.target = this.landing;
    if (!options.introOptions) {
      camera.updateCamera(0, true);
      return;
    }
    state.isFieldGrowing = true;
    weather.prepareIntroWeather(options.introOptions);
    this.reveal = new IntroReveal(this.needs, options.introOptions);
  }

  private updateIntroReveal(dt: number): void {
    if (!this.reveal?.update(dt)) return;
    this.reveal = null;
    this.needs.state.isFieldGrowing = false;
    this.maybeReleaseIntroCameraLock();
  }

  private updateEntranceHop(dt: number): void {
    if (this.secondsToHop > 0) {
      this.secondsToHop -= dt;
      if (this.secondsToHop <= 0) this.startEntranceHop();
    } else if (!this.jump.updateEntranceHop(dt)) this.land();
  }

  private land(): void {
    const { state, footprints, camera, hud, startBoosters } = this.needs;
    state.hasArrived = true;
    this.maybeReleaseIntroCameraLock();
    footprints.startTrail();
    camera.updateCamera(0, true);
    hud.playQuestCardsIntroReveal();
    startBoosters.showStartBoosterFlyouts();
  }

  private startEntranceHop(): void {
    const { level, field, extraction } = this.needs;
    this.jump.startEntranceHop({
      gateZone: level.gate,
      landing: this.landing,
      entrance: field.mainEntrance,
      gateGlow: extraction.gateFrame,
    });
  }

  /** Lets the camera follow the worker once he has landed; a locked camera also waits until the field has appeared. */
  private maybeReleaseIntroCameraLock(): void {
    const { state, camera } = this.needs;
    if (!state.hasArrived || (this.reveal && camera.isLocked)) return;
    camera.target = null;
    camera.isLocked = false;
  }
}
