/*
 * Emits short-lived smoke sprites behind a moving point, using a pool that is filled in the
 * constructor and never grows. emitFrom just records where the source is, which way it moves and
 * how fast; update does the work, moving the living puffs first and then spawning new ones from
 * the last recorded source. Emission needs both setActive(true) and a source that is fast enough.
 * When either ends, puffs already in the air go on drifting and fading as long as update is
 * called.
 */
import type { Texture } from 'pixi.js';
import { Container, Sprite } from 'pixi.js';
import type { Point } from '../../core/Geometry.ts';
import { vectorLength } from '../../core/Geometry.ts';
import { randomBetween } from '../../core/Numbers.ts';

const DEFAULT_MAX_PARTICLES = 64;
const MAX_PUFFS_PER_UPDATE = 4;
/**
 * Seconds between puffs, from standstill down to FAST_SPEED and above. At speed 160 the interval
 * is 0.058 - 0.026 * 0.5 = 0.045.
 */
const SLOW_INTERVAL = 0.058;
const FAST_INTERVAL = 0.032;
const FAST_SPEED = 320;
const MIN_SPEED = 8;
const START_DISTANCE = 20;
const FOOT_Y = 18;

interface Puff {
  sprite: Sprite;
  isActive: boolean;
  age: number;
  life: number;
  velocityX: number;
  velocityY: number;
  alpha: number;
  scale: number;
  growth: number;
  spin: number;
}

/** Leaves puffs of smoke behind the worker while his speed is boosted. */
export class SpeedBoostSmokeEmitter extends Container {
  private readonly puffs: readonly Puff[];
  private isActive = false;
  private hasSource = false;
  private readonly source: Point = { x: 0, y: 0 };
  /**
   * Unit vector of the movement; meaningful only while hasSource is true.
   */
  private readonly direction: Point = { x: 0, y: 0 };
  private speed = 0;
  private waitedSeconds = 0;
  private nextPuff = 0;

  constructor(
    private readonly textures: readonly Texture[],
    { maxParticles = DEFAULT_MAX_PARTICLES } = {},
  ) {
    super({ label: 'speed-boost-smoke', eventMode: 'none' });
    if (textures.length === 0) throw new Error('Speed boost smoke emitter requires at least one texture.');
    this.puffs = Array.from({ length: maxParticles }, () => {
      const sprite = this.addChild(new Sprite({ anchor: 0.5, visible: false }));
      const motion = { age: 0, life: 0, velocityX: 0, velocityY: 0, alpha: 0, scale: 0, growth: 0, spin: 0 };
      return { sprite, isActive: false, ...motion };
    });
  }

  setActive(isActive: boolean): void {
    if (isActive === this.isActive) return;
    this.isActive = isActive;
    // The interval is never longer than SLOW_INTERVAL, so the first update with a source emits a
    // puff at once.
    this.waitedSeconds = isActive ? SLOW_INTERVAL : 0;
    if (!isActive) this.clearEmissionSource();
  }

  /** `velocity` is in pixels per second; a standing worker leaves no smoke. */
  emitFrom({ x, y }: Readonly<Point>, velocity: Readonly<Point>): void {
    this.speed = vectorLength(velocity);
    this.hasSource = this.speed >= MIN_SPEED;
    // Leaving here also keeps a zero speed out of the divisions below.
    if (!this.hasSource) return;
    this.source.x = x;
    this.source.y = y;
    this.direction.x = velocity.x / this.speed;
    this.direction.y = velocity.y / this.speed;
  }

  clearEmissionSource(): void {
    this.hasSource = false;
  }

  update(dt: number): void {
    if (dt <= 0) return;
    for (const puff of this.puffs) if (puff.isActive) movePuff(puff, dt);
    if (!this.isActive || !this.hasSource) return;

    const interval = SLOW_INTERVAL - (SLOW_INTERVAL - FAST_INTERVAL) * Math.min(1, this.speed / FAST_SPEED);
    this.waitedSeconds += dt;
    // The cap limits the burst after a long frame; unspent time is kept for the next update. At
    // speed 320, a wait of 0.2 s makes 4 puffs and leaves 0.2 - 4 * 0.032 = 0.072 s.
    for (let made = 0; made < MAX_PUFFS_PER_UPDATE && this.waitedSeconds >= interval; made++) {
      this.waitedSeconds -= interval;
      this.emitPuff();
    }
  }

  private emitPuff(): void {
    const puff = this.takePuff();
    const texture = this.textures[Math.floor(Math.random() * this.textures.length)];
    if (!puff || !texture) return;
    const { source, direction } = this;
    const aside = randomBetween(-8, 8);
    const backSpeed = randomBetween(30, 76) + Math.min(42, this.speed * 0.1);
    const sideSpeed = randomBetween(-12, 12);
    puff.isActive = true;
    puff.age = 0;
    puff.life = randomBetween(0.25, 0.6);
    // (-direction.y, direction.x) is the movement turned by a quarter circle, so sideSpeed acts
    // across the path and backSpeed against it.
    puff.velocityX = -direction.x * backSpeed - direction.y * sideSpeed + randomBetween(-22, 22);
    puff.velocityY = -direction.y * backSpeed + direction.x * sideSpeed + randomBetween(-22, 22);
    puff.alpha = randomBetween(0.58, 0.82);
    puff.scale = randomBetween(0.24, 0.42);
    puff.growth = randomBetween(0.18, 0.38);
    puff.spin = randomBetween(-4.5, 4.5);

    const { sprite } = puff;
    sprite.texture = texture;
    sprite.visible = true;
    sprite.rotation = randomBetween(0, 2 * Math.PI);
    sprite.position.set(
      source.x - direction.x * START_DISTANCE - direction.y * aside,
      source.y - direction.y * START_DISTANCE + direction.x * aside + FOOT_Y,
    );
    // A step of zero seconds moves nothing but sets the starting opacity and size, which the
    // sprite may still hold from its previous use.
    movePuff(puff, 0);
  }

  /**
   * Searches the pool as a ring from the slot after the last one looked at. If every puff is in
   * use it returns null, and the new puff is dropped instead of cutting an older one short.
   */
  private takePuff(): Puff | null {
    for (let i = 0; i < this.puffs.length; i++) {
      const puff = this.puffs[this.nextPuff];
      this.nextPuff = (this.nextPuff + 1) % this.puffs.length;
      if (puff && !puff.isActive) return puff;
    }
    return null;
  }
}

function movePuff(puff: Puff, dt: number): void {
  const { sprite } = puff;
  puff.age += dt;
  const t = puff.age / puff.life;
  puff.isActive = t < 1;
  sprite.visible = puff.isActive;
  sprite.x += puff.velocityX * dt;
  sprite.y += puff.velocityY * dt;
  sprite.rotation += puff.spin * dt;
  // Smoothstep fade: slow at both ends, with half the opacity left at t = 0.5.
  sprite.alpha = puff.alpha * (1 - t * t * (3 - 2 * t));
  sprite.scale.set(puff.scale + puff.growth * t);
}
