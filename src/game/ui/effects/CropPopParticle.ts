import { Container, Sprite } from 'pixi.js';
import { clamp01, randomBetween } from '../../core/Numbers.ts';
import { CROP_POP_DOT_RADIUS, createCropPopParticleTexture } from './PopTextures.ts';

const GRAVITY = 190;
const UPWARD_KICK = 58;

/** A coloured dot thrown up when a crop is picked. Pooled. */
export class CropPopParticle extends Container {
  private readonly dot = new Sprite({
    texture: createCropPopParticleTexture(),
    label: 'crop-pop-particle-sprite',
    anchor: 0.5,
  });
  private age = 0;
  private life = 1;
  private velocityX = 0;
  private velocityY = 0;

  constructor() {
    super({ label: 'crop-pop-particle', visible: false });
    this.addChild(this.dot);
  }

  /** The angle is in radians, the speed in pixels a second. */
  reset(x: number, y: number, tint: number, angle: number, speed: number): void {
    this.age = 0;
    this.life = randomBetween(0.42, 0.64);
    this.velocityX = Math.cos(angle) * speed;
    this.velocityY = Math.sin(angle) * speed - UPWARD_KICK;
    this.position.set(x, y);
    this.scale.set(1);
    this.alpha = 1;
    this.visible = true;
    this.dot.tint = tint;
    this.dot.scale.set(randomBetween(3.5, 6.1) / CROP_POP_DOT_RADIUS);
  }

  /** True when it is over. */
  update(dt: number): boolean {
    this.age += dt;
    this.velocityY += GRAVITY * dt;
    this.x += this.velocityX * dt;
    this.y += this.velocityY * dt;
    const t = clamp01(this.age / this.life);
    this.alpha = 1 - t;
    this.scale.set(1 + 0.3 * t);
    return t === 1;
  }
}
