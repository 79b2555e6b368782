import type { PointData } from 'pixi.js';
import { Container, Graphics } from 'pixi.js';
import { easeInCubic, swell } from '../../core/Easing.ts';
import { randomBetween } from '../../core/Numbers.ts';
import { MotionList } from '../motion/MotionList.ts';

const SPARK_COUNT = 10;
/** In pixels per second squared. */
const GRAVITY = 112;

interface Spark {
  view: Graphics;
  start: PointData;
  velocityX: number;
  velocityY: number;
  /** In radians per second. */
  spin: number;
  lifeSeconds: number;
  ageSeconds: number;
}

/** The sparks that fly when a star lands or a reward has been counted. */
export class RewardBursts extends Container {
  private readonly sparks = new MotionList<Spark>(moveSpark, ({ view }) => view.destroy());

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
      this.sparks.add({
        view,
        start: { x, y },
        velocityX: Math.cos(angle) * speed,
        velocityY: Math.sin(angle) * speed - 18,
        spin: randomBetween(-2.4, 2.4),
        lifeSeconds: randomBetween(0.36, 0.56),
        ageSeconds: 0,
      });
    }
    this.update(0);
  }

  update(deltaMs: number): void {
    this.sparks.update(deltaMs / 1000);
  }

  clear(): void {
    this.sparks.clear();
  }
}

function moveSpark(spark: Spark, dt: number): boolean {
  spark.ageSeconds += dt;
  const { view, start, ageSeconds: seconds } = spark;
  const t = Math.min(1, seconds / spark.lifeSeconds);
  view.x = start.x + spark.velocityX * seconds;
  view.y = start.y + spark.velocityY * seconds + (GRAVITY / 2) * seconds ** 2;
  view.alpha = 1 - easeInCubic((t - 0.64) / 0.36);
  view.scale.set(1 + 0.18 * swell(t));
  view.rotation = spark.spin * seconds;
  return t === 1;
}
