import type { Point } from '../../../core/Geometry.ts';
import { distanceBetween } from '../../../core/Geometry.ts';
import { clamp01, lerp } from '../../../core/Numbers.ts';
import type { GardenBedMode } from '../../../levels/GardenBeds.ts';

interface PlayerTrailPoint extends Point {
  timeSeconds: number;
}

/** Records where the worker was and when. Its clock stops while he cannot move. */
export class PlayerTrail {
  seconds = 0;
  /** Recorded points, oldest first. */
  private readonly points: PlayerTrailPoint[] = [];
  private readonly spare: PlayerTrailPoint[] = [];

  constructor(private readonly beds: Readonly<GardenBedMode>) {}

  record(dt: number, position: Readonly<Point>): void {
    const { points, spare, beds } = this;
    this.seconds += dt;
    const newest = points.at(-1);
    if (newest && distanceBetween(newest, position) < beds.trailRecordMinDistance) return;
    const point = spare.pop() ?? { x: 0, y: 0, timeSeconds: 0 };
    point.x = position.x;
    point.y = position.y;
    point.timeSeconds = this.seconds;
    points.push(point);
    const forgotten = this.seconds - beds.maxTrailHistorySeconds;
    for (let [oldest] = points; oldest && points.length > 2 && oldest.timeSeconds < forgotten; [oldest] = points) {
      points.shift();
      spare.push(oldest);
    }
  }

  /** Writes the worker's position at that time into `out`. Returns null if the trail has too few points to tell. */
  samplePlayerTrail(seconds: number, out: Point): Point | null {
    const { points, beds } = this;
    const [oldest] = points;
    if (!oldest) return null;
    if (seconds <= oldest.timeSeconds) return write(out, oldest.x, oldest.y);
    for (let i = points.length - 2; i >= 0; i--) {
      const from = points[i];
      const to = points[i + 1];
      if (!from || !to || from.timeSeconds > seconds) continue;
      // Shortens the worker's long stops, so that his followers do not creep along for just as long.
      const longest = beds.pauseResistantTrailEnabled ? beds.trailPauseCollapseSeconds : Number.POSITIVE_INFINITY;
      const t = clamp01(
        (seconds - from.timeSeconds) / Math.min(longest, Math.max(0.001, to.timeSeconds - from.timeSeconds)),
      );
      return write(out, lerp(from.x, to.x, t), lerp(from.y, to.y, t));
    }
    return null;
  }
}

function write(out: Point, x: number, y: number): Point {
  out.x = x;
  out.y = y;
  return out;
}
