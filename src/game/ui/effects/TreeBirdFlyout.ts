/*
 * Moves a sprite along a curved path while it flutters, tilts and fades. The constructor fixes the
 * three points of the curve, and each update derives the whole pose from the age, so only the age
 * carries over between frames. The time step is in seconds, and the owner has to remove the bird
 * once update returns true.
 */
import type { Texture } from 'pixi.js';
import { Container, Sprite } from 'pixi.js';
import { easeOutCubic, swell } from '../../core/Easing.ts';
import type { Point } from '../../core/Geometry.ts';
import { quadraticBezierPoint } from '../../core/Geometry.ts';
import { clamp01, lerp } from '../../core/Numbers.ts';

const FLUTTER_SPEED = 46;
const FADE_START = 0.78;

export interface TreeBirdFlyoutOptions extends Point {
  texture: Texture;
  /** Flight direction: left if negative, otherwise right. */
  directionSign: number;
  distance: number;
  arcHeight: number;
  durationSeconds: number;
  startScale: number;
  endScale: number;
}

/** A bird that flies out of a tree at the first hit. */
export class TreeBirdFlyout extends Container {
  private readonly side: number;
  private readonly start: Point;
  private readonly control: Point;
  private readonly end: Point;
  private age = 0;

  constructor(private readonly options: Readonly<TreeBirdFlyoutOptions>) {
    const { x, y, texture, directionSign, distance, arcHeight, startScale } = options;
    super({ label: 'tree-bird-flyout', x, y, scale: startScale });
    this.side = directionSign < 0 ? -1 : 1;
    this.start = { x, y };
    // The curve bends towards this point without reaching it. With arcHeight 50, the control point
    // is 50 above the start and the end 26, but the bird peaks at about 34.
    this.control = { x: x + this.side * distance * 0.42, y: y - arcHeight };
    this.end = { x: x + this.side * distance, y: y - arcHeight * 0.52 };
    // The mirroring sits on the sprite because update overwrites the scale of the container in
    // every frame.
    this.addChild(new Sprite({ texture, anchor: 0.5, scale: { x: this.side, y: 1 } }));
  }

  /** Returns true when the bird has faded out. */
  update(dt: number): boolean {
    const { durationSeconds, startScale, endScale } = this.options;
    this.age += dt;
    const t = clamp01(this.age / durationSeconds);
    quadraticBezierPoint(this.start, this.control, this.end, easeOutCubic(t), this.position);
    const size = lerp(startScale, endScale, t);
    const flutter = Math.sin(this.age * FLUTTER_SPEED);
    this.scale.set(size * (1 + 0.08 * flutter), size * (1 - 0.14 * flutter));
    this.rotation = this.side * (0.08 + 0.16 * swell(t));
    // Fully opaque until t is 0.78. At 0.89, halfway through the fade, alpha is still 1 - 0.5 ** 2
    // = 0.75.
    this.alpha = 1 - clamp01((t - FADE_START) / (1 - FADE_START)) ** 2;
    return t === 1;
  }
}
