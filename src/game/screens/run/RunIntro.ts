import { PLAYER_RADIUS } from '../../core/GameConstants.ts';
import type { Point } from '../../core/Geometry.ts';
import { GatePlayerAnimator } from '../../entities/worker/GatePlayerAnimator.ts';
import { moveToFreePosition } from '../../levels/MovementBlockers.ts';
import { IntroReveal } from './IntroReveal.ts';
import type { RunContext } from './RunContext.ts';

const HOP_DELAY_SECONDS = 0.02;

/** Opens a run: the worker hops out of the burrow while the camera waits for him there. */
export class RunIntro {
  private readonly jump: GatePlayerAnimator;
  /** Where the worker lands and the run begins for him. */
  private readonly landing: Point = { x: 0, y: 0 };
  private secondsToHop = HOP_DELAY_SECONDS;
  private hasLanded = false;
  private reveal: IntroReveal | null = null;

  constructor(private readonly run: RunContext) {
    this.jump = new GatePlayerAnimator(run.player);
  }

  /** While the field still comes up around the gate. */
  get isRunning(): boolean {
    return this.reveal !== null;
  }

  /** From the first frame until the worker stands on the field. */
  get isHopping(): boolean {
    return !this.hasLanded;
  }

  /** Once everything stands on the field. Some levels have trees where he would land, so he lands beside them. */
  prepareEntrance(): void {
    const { player, camera, movement, options, weather } = this.run;
    this.landing.x = player.x;
    this.landing.y = player.y;
    moveToFreePosition(this.landing, PLAYER_RADIUS, movement.blockers);
    player.position.copyFrom(this.landing);
    player.alpha = 0;
    camera.target = this.landing;
    if (!options.introOptions) return;
    weather.prepareIntroWeather(options.introOptions);
    this.reveal = new IntroReveal(this.run, options.introOptions);
  }

  updateIntro(dt: number): void {
    if (this.reveal?.update(dt)) {
      this.reveal = null;
      this.releaseCamera();
    }
    if (this.secondsToHop <= 0) return;
    this.secondsToHop -= dt;
    if (this.secondsToHop <= 0) this.startEntranceHop();
  }

  updateEntranceHop(dt: number): void {
    if (this.secondsToHop > 0 || this.jump.updateEntranceHop(dt)) return;
    const { footprints, camera, hud, hudFeed, flyouts } = this.run;
    this.hasLanded = true;
    this.releaseCamera();
    footprints.startTrail();
    camera.updateCamera(0, true);
    hud.playQuestCardsIntroReveal();
    hudFeed.updateHud();
    flyouts.showStartBoosterFlyouts();
  }

  private startEntranceHop(): void {
    const { level, field, extraction } = this.run;
    this.jump.startEntranceHop({
      gateZone: level.gate,
      landing: this.landing,
      entrance: field.mainEntrance,
      gateGlow: extraction.gateFrame,
    });
  }

  /** The camera waits at the gate for the worker, and for the field too when it was told to stay there. */
  private releaseCamera(): void {
    const { camera } = this.run;
    if (!this.hasLanded || (this.reveal && camera.isLocked)) return;
    camera.target = null;
    camera.isLocked = false;
  }
}
