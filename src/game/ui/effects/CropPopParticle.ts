import type { Texture } from 'pixi.js';
import { Container, Sprite } from 'pixi.js';
import { clamp01, randomBetween } from '../../core/Numbers.ts';

const GRAVITY = 190;
const UPWARD_KICK = 58;
/** In radians per second. */
const FASTEST_SPIN = 7;
/** Radius of the crumb in its picture. */
const CRUMB_RADIUS = 13;

/** A crumb, a leaf or a star that is thrown up when a crop is picked or the worker escapes. Pooled. */
export class CropPopParticle extends Container {
  private readonly picture = new Sprite({ label: 'crop-pop-particle-sprite', anchor: 0.5 });
  private age = 0;
  private life = 1;
  private velocityX = 0;
  private velocityY = 0;
  private spin = 0;

  constructor() {
    super({ label: 'crop-pop-particle', visible: false });
    this.addChild(this.picture);
  }

  setLook(texture: Texture, tint = 0xffffff): void {
    this.picture.texture = texture;
    this.picture.tint = tint;
  }

  /** The angle is in radians, the speed in pixels per second. */
  reset(x: number, y: number, angle: number, speed: number): void {
    this.age = 0;
    this.life = randomBetween(0.42, 0.64);
    this.velocityX = Math.cos(angle) * speed;
    this.velocityY = Math.sin(angle) * speed - UPWARD_KICK;
    this.spin = randomBetween(-FASTEST_SPIN, FASTEST_SPIN);
    this.position.set(x, y);
    this.rotation = angle;
    this.scale.set(1);
    this.alpha = 1;
    this.visible = true;
    this.picture.scale.set(randomBetween(3.5, 6.1) / CRUMB_RADIUS);
  }

  /** Returns true when the particle has faded out. */
  update(dt: number): boolean {
    this.age += dt;
    this.velocityY += GRAVITY * dt;
    this.x += this.velocityX * dt;
    this.y += this.velocityY * dt;
    this.rotation += this.spin * dt;
    const t = clamp01(this.age / this.life);
    this.alpha = Math.min(1, 4 * (1 - t));
    this.scale.set(1 + 0.3 * t);
    return t === 1;
  }
}
