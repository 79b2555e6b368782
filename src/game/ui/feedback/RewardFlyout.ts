import type { Texture } from 'pixi.js';
import { Container, Graphics, Sprite } from 'pixi.js';
import { easeInOutCubic, swell } from '../../core/Easing.ts';
import type { Point } from '../../core/Geometry.ts';
import { lerp, randomBetween } from '../../core/Numbers.ts';
import type { ArcFlight } from '../motion/ArcFlight.ts';
import { poseOnArc } from '../motion/ArcFlight.ts';
import type { FlyoutTravelMode } from './RewardFlyoutCurves.ts';
import { drawFlyoutGlow, FLYOUT_DEFAULTS, flyoutStartJitter } from './RewardFlyoutCurves.ts';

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
  /** Called by `RewardFlyoutLayer`, not by the flyout itself. */
  onArrive?: () => void;
}

/** One reward icon that flies to its counter or button. */
export class RewardFlyout extends Container {
  private readonly glow = new Graphics({ label: 'reward-flyout-glow' });
  private readonly icon: Sprite;
  private readonly start: Point;
  private readonly burstEnd: Point;
  private readonly hoverEnd: Point;
  private readonly flight: ArcFlight;
  /** In radians per second. */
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
    const width = Math.max(1, texture.width);
    const startScale = Math.max(0.18, (1.12 * size) / width);
    const endScale = Math.max(0.1, (0.54 * size) / width);
    const swelling = (share: number) => (share * (startScale + endScale)) / 2;
    const bend = {
      x: (this.hoverEnd.x + target.x) / 2 + 0.82 * spread * size,
      y: Math.min(this.hoverEnd.y, target.y) - randomBetween(0.88, 1.45) * size,
    };
    const flight = { to: target, ease: easeInOutCubic, startScale, endScale };
    this.flight =
      travelMode === 'direct'
        ? { ...flight, from: this.start, peakScale: swelling(0.12) }
        : { ...flight, from: this.hoverEnd, bend, bendIn: bend, peakScale: swelling(0.08) };
  }

  /** Returns true when the icon has landed. */
  update(dt: number): boolean {
    this.elapsedMs += 1000 * dt;
    if (this.elapsedMs < 0) return false;
    this.visible = true;
    this.icon.rotation += this.spin * dt;
    return this.options.travelMode === 'direct' ? this.flyDirect() : this.flyInBurst();
  }

  private flyInBurst(): boolean {
    const { startScale } = this.flight;
    const burst = this.elapsedMs / FLYOUT_DEFAULTS.burstMs;
    if (burst <= 1) {
      const way = 1 - (1 - burst) ** 4;
      this.moveBetween(this.start, this.burstEnd, way);
      this.scale.set(startScale * lerp(0.18, 1, way));
      this.shine(way, 0.24 + 0.22 * swell(burst));
      return false;
    }
    const hover = (this.elapsedMs - FLYOUT_DEFAULTS.burstMs) / FLYOUT_DEFAULTS.hoverMs;
    if (hover <= 1) {
      this.moveBetween(this.burstEnd, this.hoverEnd, easeInOutCubic(hover));
      this.scale.set(startScale * (1 + 0.04 * swell(hover)));
      this.shine(1, 0.38);
      return false;
    }
    const t = Math.min(1, (this.elapsedMs - FLYOUT_DEFAULTS.burstMs - FLYOUT_DEFAULTS.hoverMs) / this.options.flightMs);
    poseOnArc(this, this.flight, t);
    this.shine(1 - 0.08 * t, 0.3 + 0.2 * swell(t));
    return t === 1;
  }

  private flyDirect(): boolean {
    const t = Math.min(1, this.elapsedMs / this.options.flightMs);
    const appearance = Math.min(1, t / 0.14);
    poseOnArc(this, this.flight, t);
    this.scale.set(this.scale.x * lerp(0.58, 1, appearance));
    this.shine(appearance * (1 - 0.08 * t), 0.26 + 0.24 * swell(t));
    return t === 1;
  }

  private moveBetween(from: Readonly<Point>, to: Readonly<Point>, way: number): void {
    this.position.set(lerp(from.x, to.x, way), lerp(from.y, to.y, way));
  }

  private shine(alpha: number, glowAlpha: number): void {
    this.alpha = alpha;
    this.glow.alpha = glowAlpha;
  }
}
