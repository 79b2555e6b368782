/*
 * Creates a burst of one ring and eight sparks, and animates each from its own elapsed time.
 * Position, scale and alpha are all computed from that time, and every particle lasts equally
 * long. The owner adds the particles to the scene, calls update with seconds, and removes each one
 * when it returns true.
 */
import { Graphics, GraphicsContext } from 'pixi.js';
import { easeOutCubic } from '../../core/Easing.ts';
import type { Point } from '../../core/Geometry.ts';
import { lerp, randomBetween } from '../../core/Numbers.ts';
import { FLYOUT_DEFAULTS } from './RewardFlyoutCurves.ts';

// All particles share these white drawings, and set their colour with a tint.
const RING = new GraphicsContext().circle(0, 0, 13).stroke({ color: 0xffffff, width: 2, alpha: 0.9 });
/**
 * With a radius of 1, the scale of a spark is its radius: size 3 grows to 3 * 2.15 = 6.45.
 */
const SPARK = new GraphicsContext().circle(0, 0, 1).fill({ color: 0xffffff, alpha: 0.92 });
const SPARK_COUNT = 8;

interface ArrivalParticleOptions {
  context: GraphicsContext;
  label: string;
  tint: number;
  start: Readonly<Point>;
  end: Readonly<Point>;
  size: number;
}

/** A ring or a spark that appears where a reward lands, grows and fades. */
export class ArrivalParticle extends Graphics {
  private elapsedMs = 0;

  constructor(private readonly motion: ArrivalParticleOptions) {
    const { context, label, tint } = motion;
    super({ context, label, tint });
    // Applies the starting pose at once, so the particle is never drawn at the origin before its
    // first update.
    this.update(0);
  }

  /** Returns true when the particle has faded out. */
  update(dt: number): boolean {
    this.elapsedMs += 1000 * dt;
    const t = Math.min(1, this.elapsedMs / FLYOUT_DEFAULTS.arrivalMs);
    const { start, end, size } = this.motion;
    const way = easeOutCubic(t);
    this.position.set(lerp(start.x, end.x, way), lerp(start.y, end.y, way));
    this.scale.set(size * (1 + 1.15 * way));
    this.alpha = 1 - t;
    return t >= 1;
  }
}

export function createArrivalBurst({ x, y }: Readonly<Point>, tint: number): ArrivalParticle[] {
  const start = { x, y };
  const sparks = Array.from({ length: SPARK_COUNT }, (_, index) => {
    // Sparks are 0.785 radians apart and shift by at most 0.18 each, so neighbours keep at least
    // 0.42 between them and never swap places.
    const angle = (2 * Math.PI * index) / SPARK_COUNT + randomBetween(-0.18, 0.18);
    const distance = randomBetween(16, 31);
    const end = { x: x + Math.cos(angle) * distance, y: y + Math.sin(angle) * distance };
    const size = randomBetween(2.1, 3.7);
    return new ArrivalParticle({ context: SPARK, label: 'reward-arrival-spark', tint, start, end, size });
  });
  // Start and end are the same point, so the ring grows in place, from radius 13 to about 28.
  const ring = { context: RING, label: 'reward-arrival-ring', tint, start, end: start, size: 1 };
  return [new ArrivalParticle(ring), ...sparks];
}
