import { PLAYER_RADIUS } from '../../core/GameConstants.ts';
import type { Point } from '../../core/Geometry.ts';
import { GatePlayerAnimator } from '../../entities/worker/GatePlayerAnimator.ts';
import { moveToFreePosition } from '../../levels/MovementBlockers.ts';
import type { GameplayHud } from '../../ui/hud/GameplayHud.ts';
import type { HudFlyouts } from './boosters/HudFlyouts.ts';
import type { Footprints } from './field/Footprints.ts';
import type { RunField } from './field/RunField.ts';
import type { RunWeather } from './field/RunWeather.ts';
import { IntroReveal } from './IntroReveal.ts';
import type { RunCamera } from './RunCamera.ts';
import type { RunContext } from './RunContext.ts';
import type { RunExtraction } from './RunExtraction.ts';
import type { RunMovement } from './RunMovement.ts';

const HOP_DELAY_SECONDS = 0.02;

interface RunIntroNeeds extends Pick<RunContext, 'options' | 'level' | 'state' | 'worker' | 'layers'> {
  hud: GameplayHud;
  camera: RunCamera;
  movement: RunMovement;
  weather: RunWeather;
  field: RunField;
  footprints: Footprints;
  flyouts: HudFlyouts;
  extraction: RunExtraction;
}

/** Opens a run: the worker hops out of the burrow while the camera waits for him there. */
export class RunIntro {
  private readonly jump: GatePlayerAnimator;
  /** Where the worker lands and the run begins for him. */
  private readonly landing: Point = { x: 0, y: 0 };
  private secondsToHop = HOP_DELAY_SECONDS;
  private reveal: IntroReveal | null = null;

  constructor(private readonly needs: RunIntroNeeds) {
    this.jump = new GatePlayerAnimator(needs.worker);
    this.prepareEntrance();
  }

  /** The field comes up even while the run is held, but then the worker waits in his burrow. */
  update(dt: number): void {
    this.updateReveal(dt);
    if (this.needs.state.phase === 'arriving') this.updateEntranceHop(dt);
  }

  /** Some levels have trees where he would land, so he lands beside them. */
  private prepareEntrance(): void {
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

  private updateReveal(dt: number): void {
    if (!this.reveal?.update(dt)) return;
    this.reveal = null;
    this.needs.state.isFieldGrowing = false;
    this.releaseCamera();
  }

  private updateEntranceHop(dt: number): void {
    if (this.secondsToHop > 0) {
      this.secondsToHop -= dt;
      if (this.secondsToHop <= 0) this.startEntranceHop();
    } else if (!this.jump.updateEntranceHop(dt)) this.land();
  }

  private land(): void {
    const { state, footprints, camera, hud, flyouts } = this.needs;
    state.hasArrived = true;
    this.releaseCamera();
    footprints.startTrail();
    camera.updateCamera(0, true);
    hud.playQuestCardsIntroReveal();
    flyouts.showStartBoosterFlyouts();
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

  /** The camera waits at the gate for the worker, and for the field too when it was told to stay there. */
  private releaseCamera(): void {
    const { state, camera } = this.needs;
    if (!state.hasArrived || (this.reveal && camera.isLocked)) return;
    camera.target = null;
    camera.isLocked = false;
  }
}
