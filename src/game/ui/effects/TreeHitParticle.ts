import type { Texture } from 'pixi.js';
import { Container, Sprite } from 'pixi.js';
import { easeOutCubic } from '../../core/Easing.ts';
import type { Point } from '../../core/Geometry.ts';
import { clamp01, lerp, randomBetween } from '../../core/Numbers.ts';

const SETTLED = 0.16;
const FADE_START = 0.68;
const START_GROWTH = 0.08;

export interface TreeHitParticleOptions extends Point {
  texture: Texture;
  /** In radians. The speed is in pixels per second. */
  angle: number;
  speed: number;
  gravity: number;
  /** Damping of the velocity, per second. */
  dragPerSecond: number;
  lifeSeconds: number;
  startScale: number;
  endScale: number;
  /** In radians per second. */
  spin: number;
  tint?: number;
  startAlpha?: number;
}

/** A leaf, a chip of wood or a stalk that flies off a plant when it is hit. */
export class TreeHitParticle extends Container {
  private readonly startAlpha: number;
  private velocityX: number;
  private velocityY: number;
  private age = 0;

  constructor(private readonly options: Readonly<TreeHitParticleOptions>) {
    const { x, y, texture, angle, speed, startScale, tint = 0xffffff, startAlpha = 1 } = options;
    super({ label: 'tree-hit-particle', x, y, scale: startScale * (1 + START_GROWTH) });
    this.startAlpha = clamp01(startAlpha);
    this.alpha = this.startAlpha;
    this.velocityX = Math.cos(angle) * speed;
    this.velocityY = Math.sin(angle) * speed;
    this.addChild(new Sprite({ texture, anchor: 0.5, rotation: randomBetween(0, 2 * Math.PI), tint }));
  }

  /** Returns true when the particle has faded out. */
  update(dt: number): boolean {
    const { gravity, dragPerSecond, lifeSeconds, startScale, endScale, spin } = this.options;
    const drag = Math.exp(-dragPerSecond * dt);
    this.age += dt;
    this.velocityX *= drag;
    this.velocityY = (this.velocityY + gravity * dt) * drag;
    this.x += this.velocityX * dt;
    this.y += this.velocityY * dt;
    this.rotation += spin * dt;

    const t = clamp01(this.age / lifeSeconds);
    const faded = clamp01((t - FADE_START) / (1 - FADE_START));
    this.alpha = this.startAlpha * (1 - faded * faded * (3 - 2 * faded));
    const growth = START_GROWTH * (1 - easeOutCubic(t / SETTLED));
    this.scale.set(lerp(startScale, endScale, 1 - (1 - faded) ** 2) + startScale * growth);
    return t === 1;
  }
}
