import type { PointData } from 'pixi.js';
import { Container, Graphics } from 'pixi.js';
import { easeInCubic } from '../../core/Easing.ts';
import { clamp01, randomBetween } from '../../core/Numbers.ts';

const SPARK_COUNT = 10;
/** Pixels a second, every second. */
const GRAVITY = 112;

interface Spark {
  view: Graphics;
  start: PointData;
  velocityX: number;
  velocityY: number;
  /** Radians a second. */
  spin: number;
  lifeMs: number;
  ageMs: number;
}

/** The sparks that fly when a star lands or a reward has been counted. */
export class RewardBursts extends Container {
  private sparks: Spark[] = [];

  constructor() {
    super({ label: 'run-complete-reward-particles', eventMode: 'none' });
  }

  burst({ x, y }: PointData, color: number): void {
    for (let index = 0; index < SPARK_COUNT; index++) {
      const radius = randomBetween(2.4, 4.4);
      const view = new Graphics({ label: 'run-complete-reward-spark' });
      view.star(0, 0, 4, radius * 1.7, radius * 0.7).fill({ color, alpha: 0.95 });
      const angle = (2 * Math.PI * index) / SPARK_COUNT + randomBetween(-0.22, 0.22);
      const speed = randomBetween(54, 116);
      this.addChild(view);
      this.sparks.push({
        view,
        start: { x, y },
        velocityX: Math.cos(angle) * speed,
        velocityY: Math.sin(angle) * speed - 18,
        spin: randomBetween(-2.4, 2.4),
        lifeMs: randomBetween(360, 560),
        ageMs: 0,
      });
    }
    this.update(0);
  }

  update(deltaMs: number): void {
    if (this.sparks.length === 0) return;
    for (const spark of this.sparks) {
      spark.ageMs += deltaMs;
      const { view, start, ageMs } = spark;
      const seconds = ageMs / 1000;
      const t = clamp01(ageMs / spark.lifeMs);
      view.x = start.x + spark.velocityX * seconds;
      view.y = start.y + spark.velocityY * seconds + (GRAVITY / 2) * seconds ** 2;
      view.alpha = 1 - easeInCubic((t - 0.64) / 0.36);
      view.scale.set(1 + 0.18 * Math.sin(t * Math.PI));
      view.rotation = spark.spin * seconds;
      if (t === 1) view.destroy();
    }
    this.sparks = this.sparks.filter(({ view }) => !view.destroyed);
  }

  clear(): void {
    for (const { view } of this.sparks) view.destroy();
    this.sparks = [];
  }
}
