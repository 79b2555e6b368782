import type { Point } from '../../../core/Geometry.ts';
import { distanceBetween, vectorLength } from '../../../core/Geometry.ts';
import { clamp01, lerp } from '../../../core/Numbers.ts';
import { isWalking } from '../../../entities/worker/Walking.ts';
import { MotionList } from '../../../ui/motion/MotionList.ts';
import { footprintTextures } from '../../../world/textures/EffectTextures.ts';
import type { RunContext } from '../RunContext.ts';
import type { FootprintMark, RunEffectPools } from '../RunEffectPools.ts';
import { DEPTH_SORT_PLAYER_OFFSET } from './WorkerCover.ts';

const MAX_FOOTPRINTS = 6;
const STRIDE = 18;
/** Offsets of a print from the middle of the feet: behind the worker, and to the left or right. */
const BACK_OFFSET = 9;
const SIDE_OFFSET = 5.2;
const TOE_TURN = 0.08;
const SCALE = 0.55;
const ALPHA = 0.42;
const FADE_SECONDS = 3.2;
/** Alpha factor of the oldest print, on top of the fading by age. */
const OLDEST_STRENGTH = 0.52;

/** Shows the last few footprints of the worker. */
export class Footprints {
  private readonly marks: MotionList<FootprintMark>;
  private readonly lastPrint: Point = { x: 0, y: 0 };
  private hasTrail = false;
  private isLeftNext = true;

  constructor(private readonly needs: Pick<RunContext, 'state' | 'worker' | 'layers'> & { pools: RunEffectPools }) {
    this.marks = new MotionList((mark, dt, newerCount) => {
      mark.ageSeconds += dt;
      const age = clamp01(mark.ageSeconds / FADE_SECONDS);
      const last = this.marks.members.length - 1;
      const rank = last > 0 ? 1 - newerCount / last : 0;
      mark.sprite.alpha = ALPHA * (1 - age) * lerp(OLDEST_STRENGTH, 1, rank);
      return age === 1;
    }, needs.pools.releaseFootprintMark);
  }

  /** Starts the trail at this point; the next print follows one stride later. */
  startTrail({ x, y }: Readonly<Point> = this.needs.worker): void {
    this.lastPrint.x = x;
    this.lastPrint.y = y;
    this.hasTrail = true;
  }

  update(dt: number): void {
    this.marks.update(dt);
    const { worker, state } = this.needs;
    const { playerMovementDelta } = state;
    if (!isWalking(playerMovementDelta, dt)) return;
    if (!this.hasTrail) this.startTrail(state.previousPlayerPosition);
    if (distanceBetween(worker, this.lastPrint) < STRIDE) return;
    const step = vectorLength(playerMovementDelta);
    this.addFootprintMark(playerMovementDelta.x / step, playerMovementDelta.y / step);
    this.startTrail();
  }

  private addFootprintMark(directionX: number, directionY: number): void {
    const textures = footprintTextures();
    const { members } = this.marks;
    if (members[0] && members.length >= MAX_FOOTPRINTS) this.marks.remove(members[0]);
    const { worker, pools, layers } = this.needs;
    const mark = pools.acquireFootprintMark(this.isLeftNext ? textures.left : textures.right);
    const side = this.isLeftNext ? -1 : 1;
    const { sprite } = mark;
    sprite.position.set(
      worker.x - directionX * BACK_OFFSET - directionY * SIDE_OFFSET * side,
      worker.y + DEPTH_SORT_PLAYER_OFFSET - directionY * BACK_OFFSET + directionX * SIDE_OFFSET * side,
    );
    sprite.rotation = Math.atan2(directionY, directionX) + Math.PI / 2 + TOE_TURN * side;
    sprite.scale.set(SCALE);
    sprite.alpha = ALPHA;
    sprite.visible = true;
    layers.footprints.addChild(sprite);
    this.marks.add(mark);
    this.isLeftNext = !this.isLeftNext;
  }
}
