import type { Bone, Spine } from '@esotericsoftware/spine-pixi-v8';
import { followShare } from '../../core/Easing.ts';
import { clamp01, lerp } from '../../core/Numbers.ts';
import { Facing } from './Facing.ts';

/** Steering flatter than this does not turn him round. */
const TURN_THRESHOLD = 0.04;
/** Steering at most this much to the side leaves him free to face his work. */
const STEEP_STEERING = 0.35;
/** Work farther behind him than this is out of his arm's reach, so his chest turns round to it. */
const REACH_BEHIND = 30;
/** The turn of his arm in degrees, from work this far before him to work this far behind him. */
const AIM = { before: 32, behind: 22, degrees: 110 };
const AIM_RATE = 16;

/**
 * Where the worker looks and strikes. His legs always take him where he goes, while chest and arm turn to what he works
 * at: seen from the side, nobody walks backwards.
 */
export class WorkerPosture {
  /** How far to the right of him his work lies; null while he has none. */
  workX: number | null = null;
  private readonly legs = new Facing();
  private readonly chest = new Facing();
  private readonly waist: Bone | null;
  private readonly arm: Bone | null;
  /** The arm's own turn, in degrees. */
  private aim = 0;

  constructor(private readonly spine: Spine | null) {
    this.waist = spine?.skeleton.findBone('waist') ?? null;
    this.arm = spine?.skeleton.findBone('aim') ?? null;
  }

  /** 1 while his back is to the right, else -1. */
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
