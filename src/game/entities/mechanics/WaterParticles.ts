/*
 * Spawns drops of water in three styles and moves them until they have faded. `drip`, `splash` and
 * `flush` only choose start points and velocities; `spawn` fills in the rest from a `WaterDrop`
 * preset, and `moveParticle` applies drag, gravity and fading. Finished particles are hidden and
 * kept in `spare` for reuse, so the number of sprites grows only when more drops fly at once than
 * before. The owner must call `update` every frame.
 */
import { Container, Sprite } from 'pixi.js';
import { easeOutCubic } from '../../core/Easing.ts';
import { lerp, randomBetween } from '../../core/Numbers.ts';
import { MotionList } from '../../ui/motion/MotionList.ts';
import { getWaterParticleTexture, WATER_PARTICLE_KEYS } from '../../world/terrain/WaterTextures.ts';
import { randomSpin } from './ThrownThing.ts';

type Range = readonly [least: number, most: number];

interface WaterDrop {
  seconds: Range;
  startScale: Range;
  endScale: number;
  alpha: number;
  /** In pixels per second squared. */
  gravity: number;
  /** How fast the air slows the drop, per second. */
  drag: number;
  /**
   * Least and most turning speed in radians per second; `spawn` picks the direction at random.
   */
  spin: Range;
}

const DRIP: WaterDrop = {
  seconds: [0.36, 0.52],
  startScale: [0.57, 1.09],
  endScale: 0.16,
  alpha: 0.72,
  gravity: 130,
  drag: 1.9,
  spin: [0.8, 2.4],
};
const SPLASH: WaterDrop = {
  seconds: [0.3, 0.42],
  startScale: [0.88, 1.51],
  endScale: 0.16,
  alpha: 0.9,
  gravity: 185,
  drag: 1.8,
  spin: [1.2, 3],
};
const FLUSH: WaterDrop = {
  seconds: [0.46, 0.68],
  startScale: [1.61, 3.09],
  endScale: 0.42,
  alpha: 0.92,
  gravity: 225,
  drag: 1.15,
  spin: [1.6, 4.4],
};
const SPLASH_COUNT = 6;
const FLUSH_COUNT = 30;

interface Particle {
  readonly sprite: Sprite;
  drop: WaterDrop;
  ageSeconds: number;
  seconds: number;
  velocityX: number;
  velocityY: number;
  spin: number;
  startScale: number;
}

/** Water that drips from the buckets, splashes, and pours over the beds. */
export class WaterParticles extends Container {
  private readonly flying = new MotionList<Particle>(moveParticle, (particle) => {
    particle.sprite.visible = false;
    this.spare.push(particle);
  });
  private readonly spare: Particle[] = [];
  /**
   * Advances per sprite created, not per drop: a reused sprite keeps its texture, whichever style
   * it is used for next.
   */
  private keyIndex = 0;

  constructor() {
    super({ label: 'water-level-water-particles' });
  }

  drip(x: number, y: number, directionX: number, directionY: number): void {
    // The direction is expected to have length 1. The drop starts behind the walker and drifts
    // backwards: walking right, at (1, 0), it starts about 14 pixels to the left and moves left at
    // 14 to 38, give or take 10.
    const startX = x - 14 * directionX + randomBetween(-6, 6);
    const startY = y + 8 - 8 * directionY + randomBetween(-4, 4);
    const velocityX = -directionX * randomBetween(14, 38) + randomBetween(-10, 10);
    this.spawn(DRIP, startX, startY, velocityX, randomBetween(18, 44));
  }

  splash(x: number, y: number): void {
    for (let i = 0; i < SPLASH_COUNT; i++) {
      // Since y points down, -π/2 is straight up; the drops fan out by 0.8 radians to either side.
      const angle = -Math.PI / 2 + randomBetween(-0.8, 0.8);
      const speed = randomBetween(34, 76);
      const startX = x + randomBetween(-7, 7);
      const startY = y + randomBetween(-5, 5);
      this.spawn(SPLASH, startX, startY, Math.cos(angle) * speed, Math.sin(angle) * speed - 12);
    }
  }

  flush(x: number, y: number): void {
    for (let i = 0; i < FLUSH_COUNT; i++) {
      const angle = (2 * Math.PI * i) / FLUSH_COUNT + randomBetween(-0.31, 0.31);
      const speed = randomBetween(58, 154);
      const startX = x + randomBetween(-13, 13);
      const startY = y + randomBetween(-7, 7);
      // The factor 0.62 flattens the ring as if seen at a slant, and the second term lifts all of
      // it. A drop sent straight down at speed 100 with a lift of 75 gets 62 - 75 = -13, so it
      // still rises a little at first.
      const velocityY = Math.sin(angle) * speed * 0.62 - randomBetween(58, 92);
      this.spawn(FLUSH, startX, startY, Math.cos(angle) * speed, velocityY);
    }
  }

  update(dt: number): void {
    this.flying.update(dt);
  }

  private spawn(drop: WaterDrop, x: number, y: number, velocityX: number, velocityY: number): void {
    // A spare particle carries the values of its last flight, so everything that `moveParticle`
    // reads or changes has to be set again below. A new field needs a line here too.
    const particle = this.spare.pop() ?? this.createParticle();
    const { sprite } = particle;
    particle.drop = drop;
    particle.ageSeconds = 0;
    particle.seconds = randomBetween(...drop.seconds);
    particle.velocityX = velocityX;
    particle.velocityY = velocityY;
    particle.spin = randomSpin(...drop.spin);
    particle.startScale = randomBetween(...drop.startScale);
    sprite.position.set(x, y);
    sprite.rotation = randomBetween(0, 2 * Math.PI);
    sprite.scale.set(particle.startScale);
    sprite.alpha = drop.alpha;
    sprite.visible = true;
    this.flying.add(particle);
  }

  private createParticle(): Particle {
    const key = WATER_PARTICLE_KEYS[this.keyIndex++ % WATER_PARTICLE_KEYS.length] ?? 'water-particle-1';
    const sprite = this.addChild(new Sprite({ texture: getWaterParticleTexture(key), anchor: 0.5 }));
    // Placeholders, which `spawn` overwrites at once.
    return { sprite, drop: DRIP, ageSeconds: 0, seconds: 1, velocityX: 0, velocityY: 0, spin: 0, startScale: 1 };
  }
}

function moveParticle(particle: Particle, dt: number): boolean {
  const { sprite, drop } = particle;
  particle.ageSeconds += dt;
  const t = Math.min(1, particle.ageSeconds / particle.seconds);
  // The exponential makes the slowdown independent of the frame rate: two frames of half the
  // length slow a drop as much as a single whole one. With a drag of 1.9, about 15% of the speed
  // would be left after a second.
  const slowdown = Math.exp(-drop.drag * dt);
  particle.velocityX *= slowdown;
  particle.velocityY = particle.velocityY * slowdown + drop.gravity * dt;
  // Uses the velocity just updated, so gravity already counts in the frame in which it is added.
  sprite.x += particle.velocityX * dt;
  sprite.y += particle.velocityY * dt;
  sprite.rotation += particle.spin * dt;
  sprite.alpha = drop.alpha * (1 - t);
  sprite.scale.set(lerp(particle.startScale, drop.endScale, easeOutCubic(t)));
  // True tells the list that this particle is done; `t` is capped, so it reaches exactly 1, and
  // the alpha is 0 by then.
  return t === 1;
}
