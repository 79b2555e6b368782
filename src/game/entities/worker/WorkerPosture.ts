import type { Bone, Spine } from '@esotericsoftware/spine-pixi-v8';
import { followShare } from '../../core/Easing.ts';
import { clamp01, lerp } from '../../core/Numbers.ts';
import { Facing } from './Facing.ts';

/** Smallest sideways part of the steering that turns the worker around. */
const TURN_THRESHOLD = 0.04;
/** Up to this sideways part of the steering, a walking worker faces his work instead of his way. */
const STEEP_STEERING = 0.35;
/** If the work lies farther behind the worker than this, his chest turns around to it. */
const REACH_BEHIND = 30;
/**
 * Rotation of the arm: 0 for work `before` pixels in front of him, rising to `degrees` for work `behind` pixels behind
 * him.
 */
const AIM = { before: 32, behind: 22, degrees: 110 };
const AIM_RATE = 16;

/**
 * Decides where the worker looks and strikes. His legs face his way while chest and arm turn to his work, so that he
 * never seems to walk backwards.
 */
export class WorkerPosture {
  /** Horizontal distance to the work, positive to the right; null without work. */
  workX: number | null = null;
  private readonly legs = new Facing();
  private readonly chest = new Facing();
  private readonly waist: Bone | null;
  private readonly arm: Bone | null;
  private aim = 0;

  constructor(private readonly spine: Spine | null) {
    this.waist = spine?.skeleton.findBone('waist') ?? null;
    this.arm = spine?.skeleton.findBone('aim') ?? null;
  }

  /** 1 while the worker's back is to the right, else -1. */
  get backSide(): number {
    return this.chest.side;
  }

  walk(directionX: number): void {
    this.face(this.workX !== null && Math.abs(directionX) < STEEP_STEERING ? this.workX : directionX);
  }

  stand(directionX: number): void {
    this.face(this.workX ?? directionX);
  }

  update(dt: number): void {
    const { spine, legs, chest, waist, arm, workX } = this;
    const isOutOfReach = workX !== null && workX * legs.side > REACH_BEHIND;
    chest.side = isOutOfReach ? -legs.side : legs.side;
    legs.update(dt);
    chest.update(dt);
    const behind = workX === null ? -AIM.before : workX * chest.side;
    const aim = AIM.degrees * clamp01((behind + AIM.before) / (AIM.behind + AIM.before));
    this.aim = lerp(this.aim, aim, followShare(AIM_RATE, dt));
    if (spine) spine.scale.x = spine.scale.y * legs.width;
    if (waist) waist.pose.scaleX = chest.width / legs.width;
    if (arm) arm.pose.rotation = this.aim;
  }

  private face(directionX: number): void {
    if (Math.abs(directionX) > TURN_THRESHOLD) this.legs.side = directionX < 0 ? 1 : -1;
  }
}
