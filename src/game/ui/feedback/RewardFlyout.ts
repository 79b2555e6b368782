import type { Texture } from 'pixi.js';
import { Container, Graphics, Sprite } from 'pixi.js';
import { easeInOutCubic } from '../../core/Easing.ts';
import type { Point } from '../../core/Geometry.ts';
import { cubicBezierPoint } from '../../core/Geometry.ts';
import { lerp, randomBetween } from '../../core/Numbers.ts';
import type { FlyoutTravelMode } from './RewardFlyoutCurves.ts';
import { drawFlyoutGlow, FLYOUT_BURST_MS, FLYOUT_HOVER_MS, flyoutStartJitter } from './RewardFlyoutCurves.ts';

export interface RewardFlyoutOptions {
  texture: Texture;
  source: Readonly<Point>;
  target: Readonly<Point>;
  iconSize: number;
  /** From -1 for the first icon to 1 for the last. */
  spread: number;
  delayMs: number;
  flightMs: number;
  travelMode: FlyoutTravelMode;
  glowColor: number;
  arrivalColor: number;
  /** Called by the layer that moves it. */
  onArrive?: () => void;
}

/** One reward icon on its way to the counter or button that takes it. */
export class RewardFlyout extends Container {
  private readonly glow = new Graphics({ label: 'reward-flyout-glow' });
  private readonly icon: Sprite;
  private readonly start: Point;
  private readonly burstEnd: Point;
  private readonly hoverEnd: Point;
  /** Bends the flight over the higher of its ends. */
  private readonly control: Point;
  private readonly startScale: number;
  private readonly endScale: number;
  /** Radians a second. */
  private readonly spin = randomBetween(-1.1, 1.1);
  private elapsedMs: number;

  constructor(readonly options: RewardFlyoutOptions) {
    super({ label: 'reward-flyout-token', visible: false });
    const { texture, source, target, iconSize: size, spread, travelMode, glowColor } = options;
    this.elapsedMs = -options.delayMs;
    this.icon = new Sprite({ texture, label: 'reward-flyout-icon', anchor: 0.5 });
    drawFlyoutGlow(this.glow, size, glowColor);
    this.addChild(this.glow, this.icon);

    const rise = travelMode === 'direct' ? randomBetween(-0.08, 0.08) : randomBetween(-0.18, 0.16);
    this.start = { x: source.x + flyoutStartJitter(travelMode, size, spread), y: source.y + rise * size };
    this.burstEnd = {
      x: this.start.x + (spread * randomBetween(0.62, 1.05) + randomBetween(-0.24, 0.24)) * size,
      y: this.start.y - randomBetween(1.2, 1.75) * size,
    };
    this.hoverEnd = {
      x: this.burstEnd.x + randomBetween(-0.18, 0.18) * size,
      y: this.burstEnd.y + randomBetween(0.26, 0.46) * size,
    };
    this.control = {
      x: (this.hoverEnd.x + target.x) / 2 + 0.82 * spread * size,
      y: Math.min(this.hoverEnd.y, target.y) - randomBetween(0.88, 1.45) * size,
    };
    const width = Math.max(1, texture.width);
    this.startScale = Math.max(0.18, (1.12 * size) / width);
    this.endScale = Math.max(0.1, (0.54 * size) / width);
  }

  /** True when it has landed. */
  advance(deltaMs: number): boolean {
    this.elapsedMs += deltaMs;
    if (this.elapsedMs < 0) return false;
    this.visible = true;
    this.icon.rotation += (this.spin * deltaMs) / 1000;
    return this.options.travelMode === 'direct' ? this.flyDirect() : this.flyInBurst();
  }

  private flyInBurst(): boolean {
    const burst = this.elapsedMs / FLYOUT_BURST_MS;
    if (burst <= 1) {
      const way = 1 - (1 - burst) ** 4;
      this.moveBetween(this.start, this.burstEnd, way);
      this.show(this.startScale * lerp(0.18, 1, way), way, 0.24 + 0.22 * swell(burst));
      return false;
    }
    const hover = (this.elapsedMs - FLYOUT_BURST_MS) / FLYOUT_HOVER_MS;
    if (hover <= 1) {
      this.moveBetween(this.burstEnd, this.hoverEnd, easeInOutCubic(hover));
      this.show(this.startScale * (1 + 0.04 * swell(hover)), 1, 0.38);
      return false;
    }
    const { target, flightMs } = this.options;
    const flight = Math.min(1, (this.elapsedMs - FLYOUT_BURST_MS - FLYOUT_HOVER_MS) / flightMs);
    const way = easeInOutCubic(flight);
    cubicBezierPoint(this.hoverEnd, this.control, this.control, target, way, this.position);
    const size = lerp(this.startScale, this.endScale, way) * (1 + 0.08 * swell(flight));
    this.show(size, 1 - 0.08 * flight, 0.3 + 0.2 * swell(flight));
    return flight >= 1;
  }

  private flyDirect(): boolean {
    const { target, flightMs } = this.options;
    const flight = Math.min(1, this.elapsedMs / flightMs);
    const way = easeInOutCubic(flight);
    const appearance = Math.min(1, flight / 0.14);
    this.moveBetween(this.start, target, way);
    const size = lerp(this.startScale, this.endScale, way) * lerp(0.58, 1, appearance) * (1 + 0.12 * swell(flight));
    this.show(size, appearance * (1 - 0.08 * flight), 0.26 + 0.24 * swell(flight));
    return flight >= 1;
  }

  private moveBetween(from: Readonly<Point>, to: Readonly<Point>, way: number): void {
    this.position.set(lerp(from.x, to.x, way), lerp(from.y, to.y, way));
  }

  private show(scale: number, alpha: number, glowAlpha: number): void {
    this.scale.set(scale);
    this.alpha = alpha;
    this.glow.alpha = glowAlpha;
  }
}

/** From 0 up to 1 and back. */
function swell(t: number): number {
  return Math.sin(Math.PI * t);
}
