import type { PointData } from 'pixi.js';
import { Container, Graphics } from 'pixi.js';
import { easeInCubic, swell } from '../../core/Easing.ts';
import { randomBetween } from '../../core/Numbers.ts';
import { MotionList } from '../motion/MotionList.ts';
import { createGameText } from '../widgets/GameText.ts';

const SPARK_COUNT = 10;
/** In pixels per second squared. */
const GRAVITY = 112;

const LABEL_SECONDS = 0.62;
const LABEL_SPEED = 54;
/** Distance from the middle of a burst up to the place where its label appears. */
const LABEL_HEIGHT = 18;

interface Spark {
  view: Container;
  start: PointData;
  velocityX: number;
  velocityY: number;
  /** In radians per second. */
  spin: number;
  lifeSeconds: number;
  ageSeconds: number;
}

/** The sparks that fly when a star lands or a reward has been counted, and the words that rise from a reward. */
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

  /** Lets a label such as "+491" rise from the burst. */
  spawnRewardBurst({ x, y }: PointData, label: string, color: number): void {
    this.burst({ x, y }, color);
    const outline = { color: 0x3b2216, width: 6 };
    this.sparks.add({
      view: this.addChild(createGameText(label, { size: 30, fill: color, outline, anchor: 0.5 })),
      start: { x, y: y - LABEL_HEIGHT },
      velocityX: 0,
      velocityY: -LABEL_SPEED,
      spin: 0,
      lifeSeconds: LABEL_SECONDS,
      ageSeconds: 0,
    });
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
