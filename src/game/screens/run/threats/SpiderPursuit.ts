import type { Point } from '../../../core/Geometry.ts';
import { distanceBetween, vectorLength } from '../../../core/Geometry.ts';
import { clamp01, lerp, randomBetween } from '../../../core/Numbers.ts';
import { audioManager } from '../../../engine/sound/AudioManager.ts';
import { Hazard } from '../../../entities/hazards/Hazard.ts';
import { PLAYER_SPEED } from '../../../entities/worker/PlayerWorker.ts';
import type { GardenBedMode } from '../../../levels/GardenBeds.ts';
import type { CropSpawns } from '../harvest/CropSpawns.ts';
import type { RunBasics } from '../RunBasics.ts';
import { PlayerTrail } from './PlayerTrail.ts';
import { SpiderDangerHint } from './SpiderDangerHint.ts';
import { getOffscreenSpiderReinforcementPoints, rebuildGardenBedCropRowIndex } from './SpiderReinforcements.ts';

/** A spider of the garden beds that chases the worker along his trail. */
export interface ScriptedSpiderChaser {
  readonly hazard: Hazard;
  /** False while the spider hides before the chase begins. */
  active: boolean;
  /** True while a reinforcement is on its way to the other spiders. */
  joiningCrowd: boolean;
  /** Time by which the spider is behind the worker on his trail. */
  readonly delaySeconds: number;
  readonly speedMultiplier: number;
}

/** The worker backtracks if his steering has at least this length and this cosine towards the nearest spider. */
const STEERING_LENGTH = 0.2;
const BACKTRACK_ALIGNMENT = 0.45;
const RUBBER_BAND_LENGTH = 260;

interface SpiderPursuitNeeds
  extends Pick<RunBasics, 'facts' | 'state' | 'worker' | 'events' | 'layers' | 'tiers' | 'camera' | 'movement'> {
  crops: CropSpawns;
  /** Called for each reinforcement, to add it to the field. */
  onReinforcement: (spider: Hazard) => void;
}

/**
 * Controls the spiders of the garden beds. They follow the worker's trail, catch up when they fall behind, and get
 * reinforcements for every bed row that he clears. Only `GardenBedTestLevel` has such spiders.
 */
export class SpiderPursuit {
  /** Whether the spiderlings of this level chase the worker. */
  readonly isOn: boolean;
  private readonly beds: Readonly<GardenBedMode>;
  private readonly chasers: ScriptedSpiderChaser[] = [];
  private readonly trail: PlayerTrail;
  private readonly rowByCrop: ReadonlyMap<string, number>;
  private readonly clearedRows = new Set<number>();
  private readonly dangerHint = new SpiderDangerHint();
  private readonly target: Point = { x: 0, y: 0 };
  private catchUpBoost = 0;
  private stepSoundSeconds = 0;

  constructor(private readonly needs: SpiderPursuitNeeds) {
    const { facts, tiers, events, layers } = needs;
    const { gardenBedMode } = facts;
    this.beds = gardenBedMode;
    this.isOn = gardenBedMode.enabled && gardenBedMode.spiderChaseEnabled;
    this.trail = new PlayerTrail(gardenBedMode);
    const callsHelp = this.isOn && gardenBedMode.reinforcementEnabled;
    this.rowByCrop = callsHelp
      ? rebuildGardenBedCropRowIndex(tiers.allCrops, gardenBedMode.rowGroupingTolerancePx)
      : new Map();
    layers.screenEffects.addChild(this.dangerHint);
    events.subscribe(({ type, payload }) => {
      if (type === 'run:crop-harvested') this.checkTestCropBedRowCleared(payload.cropId);
    });
  }

  getScriptedSpiderChaser(hazard: Hazard): ScriptedSpiderChaser | null {
    for (const chaser of this.chasers) if (chaser.hazard === hazard) return chaser;
    return null;
  }

  addScriptedSpiderChaser(hazard: Hazard, active: boolean, joiningCrowd = false): void {
    const { spiderTrailDelaySeconds, spiderTrailStaggerSeconds, trailTimeJitterSeconds, personalSpeedJitter } =
      this.beds;
    const queueSeconds = spiderTrailDelaySeconds + this.chasers.length * spiderTrailStaggerSeconds;
    this.chasers.push({
      hazard,
      active,
      joiningCrowd,
      delaySeconds: queueSeconds + randomBetween(-trailTimeJitterSeconds, trailTimeJitterSeconds),
      speedMultiplier: randomBetween(1 - personalSpeedJitter, 1 + personalSpeedJitter),
    });
    showSpider(hazard, active);
  }

  /** Must run after the worker has moved. */
  update(dt: number): void {
    this.updatePlayerTrail(dt);
    this.updateSpiderDangerFeedback(dt);
  }

  private updatePlayerTrail(dt: number): void {
    if (!this.isOn) return;
    this.trail.record(dt, this.needs.worker);
    this.catchUpBoost = this.isPlayerBacktrackingTowardSpiders() ? this.beds.backtrackCatchupBoost : 0;
  }

  /** Shows a hidden spider when the chase begins. Returns false while it must hide. */
  wake(chaser: ScriptedSpiderChaser): boolean {
    const isActive = this.trail.seconds >= this.beds.spiderSpawnDelaySeconds;
    if (isActive === chaser.active) return isActive;
    chaser.active = isActive;
    showSpider(chaser.hazard, isActive);
    if (isActive) {
      chaser.hazard.playSpawnAnimation();
      audioManager.play('pop', { volumeMultiplier: 0.48, playbackRate: 1.25 });
    }
    return isActive;
  }

  updateScriptedSpiderChaser(chaser: ScriptedSpiderChaser, dt: number, isFrozen: boolean): void {
    const { hazard, speedMultiplier, delaySeconds } = chaser;
    const { worker } = this.needs;
    const { beds, trail } = this;
    const speed = PLAYER_SPEED * speedMultiplier;
    if (chaser.joiningCrowd) {
      const crowd = this.getSpiderCrowdJoinTarget(chaser) ?? worker;
      if (distanceBetween(hazard, crowd) <= beds.reinforcementJoinDistance) chaser.joiningCrowd = false;
      hazard.updateTrailChase(dt, crowd, speed * beds.reinforcementSpeedMultiplier, isFrozen);
      return;
    }
    const target = trail.samplePlayerTrail(trail.seconds - delaySeconds, this.target) ?? worker;
    const lag = Math.max(0, distanceBetween(hazard, target) - beds.rubberBandDistance);
    const rubberBand = Math.min(beds.rubberBandMaxBoost, lag / RUBBER_BAND_LENGTH);
    hazard.updateTrailChase(
      dt,
      target,
      speed * (beds.spiderSpeedMultiplier + rubberBand + this.catchUpBoost),
      isFrozen,
    );
  }

  /** Plays step sounds and shows the danger hint while spiders are near. */
  private updateSpiderDangerFeedback(dt: number): void {
    const { beds, dangerHint } = this;
    const nearest = beds.dangerFeedbackEnabled ? this.getClosestActiveSpiderPosition() : null;
    this.stepSoundSeconds = Math.max(0, this.stepSoundSeconds - dt);
    if (!nearest) {
      dangerHint.show(0);
      return;
    }
    const distance = distanceBetween(nearest, this.needs.worker);
    const { dangerHintNearDistance: near, dangerHintFarDistance: far } = beds;
    dangerHint.show(1 - clamp01((distance - near) / Math.max(1, far - near)));
    if (distance >= beds.stepSfxDistance || this.stepSoundSeconds > 0) return;
    const closeness = 1 - distance / beds.stepSfxDistance;
    audioManager.play('fly', {
      volumeMultiplier: lerp(0.18, 0.36, closeness),
      playbackRate: lerp(1.45, 1.8, closeness),
    });
    this.stepSoundSeconds = beds.stepSfxIntervalSeconds - 0.12 * closeness;
  }

  /** Calls reinforcements once for each bed row, when its last crop has been harvested. */
  private checkTestCropBedRowCleared(cropId: string): void {
    const row = this.rowByCrop.get(cropId);
    if (row === undefined || this.clearedRows.has(row)) return;
    const isOfRow = (id: string): boolean => this.rowByCrop.get(id) === row;
    if (this.needs.crops.list.some((node) => !node.isFullyHarvested() && isOfRow(node.spawn.id))) return;
    this.clearedRows.add(row);
    this.spawnTestCropBedSpiderReinforcements(row);
  }

  private spawnTestCropBedSpiderReinforcements(row: number): void {
    const { camera, facts, worker, movement, onReinforcement } = this.needs;
    const world = { width: facts.worldWidth, height: facts.worldHeight };
    const place = { row, view: camera.viewport, world, player: worker, crowd: this.getClosestActiveSpiderPosition() };
    const points = getOffscreenSpiderReinforcementPoints(place, this.beds);
    if (points.length === 0) return;
    for (const point of points) {
      const x = movement.clampWorldX(point.x);
      const y = movement.clampWorldY(point.y);
      const spider = new Hazard(x, y, Math.atan2(worker.y - y, worker.x - x), 'spiderling');
      onReinforcement(spider);
      this.addScriptedSpiderChaser(spider, true, true);
    }
    audioManager.play('pop', { volumeMultiplier: 0.62, playbackRate: 1.35 });
    camera.triggerScreenPulse(0.12, 1.8);
  }

  /**
   * Returns the centre of the chasing spiders. Without any, returns where on the trail a chase would begin, or null.
   */
  private getSpiderCrowdJoinTarget(newcomer: ScriptedSpiderChaser): Point | null {
    const { target, trail } = this;
    let count = 0;
    target.x = 0;
    target.y = 0;
    for (const chaser of this.chasers) {
      if (chaser === newcomer || !chaser.active || chaser.joiningCrowd) continue;
      count++;
      target.x += chaser.hazard.x;
      target.y += chaser.hazard.y;
    }
    if (count === 0) return trail.samplePlayerTrail(trail.seconds - this.beds.spiderTrailDelaySeconds, target);
    target.x /= count;
    target.y /= count;
    return target;
  }

  private getClosestActiveSpiderPosition(): Hazard | null {
    const { worker } = this.needs;
    let nearest: Hazard | null = null;
    for (const { hazard, active: isActive } of this.chasers) {
      if (!isActive) continue;
      if (!nearest || distanceBetween(hazard, worker) < distanceBetween(nearest, worker)) nearest = hazard;
    }
    return nearest;
  }

  /** Whether the worker is running back towards the spiders. */
  private isPlayerBacktrackingTowardSpiders(): boolean {
    const { worker, state } = this.needs;
    const steering = state.movementVector;
    const length = vectorLength(steering);
    const nearest = length >= STEERING_LENGTH ? this.getClosestActiveSpiderPosition() : null;
    if (!nearest) return false;
    const towards = steering.x * (nearest.x - worker.x) + steering.y * (nearest.y - worker.y);
    return towards / (length * Math.max(1, distanceBetween(nearest, worker))) > BACKTRACK_ALIGNMENT;
  }
}

function showSpider(hazard: Hazard, isShown: boolean): void {
  hazard.visible = isShown;
  hazard.alpha = isShown ? 1 : 0;
}
