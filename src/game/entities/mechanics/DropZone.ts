import type { Texture } from 'pixi.js';
import { Container, Graphics, Sprite } from 'pixi.js';
import type { Point, Rect } from '../../core/Geometry.ts';
import { createFittedSprite } from '../../ui/layout/SpriteFit.ts';

const PULSE_SECONDS = 0.28;
const DROP_ZONE_ICON_SIZE = 29;
const GLOW_COLOR = 0x53ff73;
const LIT_TINT = 0xa5ff8f;

export interface DropZoneOptions extends Rect {
  label: string;
  pad: Texture;
  icon: Texture;
  /** Speed of the light's pulse in radians per second; differs between neighbours so that they don't blink in step. */
  shimmer: number;
}

/** A pad on the ground that lights up and triggers something while the worker stands on it. */
export class DropZone extends Container {
  isPlayerInside = false;
  private readonly halfWidth: number;
  private readonly halfHeight: number;
  private readonly shimmer: number;
  private readonly glow = new Graphics({ alpha: 0 });
  private readonly pad: Sprite;
  private readonly wash = new Graphics({ alpha: 0 });
  private elapsedSeconds = 0;
  private pulseSeconds = 0;

  constructor({ label, x, y, width, height, pad, icon, shimmer }: DropZoneOptions) {
    super({ label, x: x + width / 2, y: y + height / 2 });
    this.halfWidth = width / 2;
    this.halfHeight = height / 2;
    this.shimmer = shimmer;
    this.glow.roundRect(-width / 2 - 6, -height / 2 - 6, width + 12, height + 12, 16);
    this.glow.fill({ color: GLOW_COLOR, alpha: 0.16 }).stroke({ width: 3, color: GLOW_COLOR, alpha: 0.7 });
    this.pad = new Sprite({ texture: pad, anchor: 0.5, width, height });
    this.wash.roundRect(-width / 2 + 7, -height / 2 + 7, width - 14, height - 14, 12);
    this.wash.fill({ color: GLOW_COLOR, alpha: 0.22 });
    this.addChild(this.glow, this.pad, this.wash, createFittedSprite(icon, DROP_ZONE_ICON_SIZE));
  }

  get pulseHeight(): number {
    return Math.sin((this.pulseSeconds / PULSE_SECONDS) * Math.PI);
  }

  pulse(): void {
    this.pulseSeconds = PULSE_SECONDS;
  }

  /** Returns whether the worker has just stepped on the pad. */
  updatePlayer(dt: number, { x, y }: Readonly<Point>): boolean {
    const wasInside = this.isPlayerInside;
    this.elapsedSeconds += dt;
    this.pulseSeconds = Math.max(0, this.pulseSeconds - dt);
    this.isPlayerInside = Math.abs(x - this.x) <= this.halfWidth && Math.abs(y - this.y) <= this.halfHeight;
    const hasEntered = this.isPlayerInside && !wasInside;
    if (hasEntered) this.pulse();
    return hasEntered;
  }

  /** A busy zone stays lit after the worker has left. */
  updateLight(isBusy: boolean): void {
    const isLit = isBusy || this.isPlayerInside || this.pulseSeconds > 0;
    const wave = isLit ? 0.5 + 0.5 * Math.sin(this.elapsedSeconds * this.shimmer) : 0;
    this.pad.tint = isLit ? LIT_TINT : 0xffffff;
    this.glow.alpha = isLit ? 0.36 + 0.22 * wave : 0;
    this.wash.alpha = isLit ? 0.25 + 0.1 * wave : 0;
    this.scale.set(1 + 0.016 * wave + 0.045 * this.pulseHeight);
  }
}
