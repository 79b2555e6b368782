/*
 * A bed that passes from dry to growing to grown, in that order and only once. `water` ends the
 * dry state, dismisses the bubble and shows the progress bar; `grow` then has to be called every
 * frame and reports the end a single time, after which the bed is hidden. The state lies in
 * `isDry` and `growthSeconds` alone. The bubble belongs to another layer, so it is placed in the
 * bed's parent coordinates and not relative to the bed.
 */
import { Container, Graphics } from 'pixi.js';
import { easeOutCubic, swell } from '../../core/Easing.ts';
import type { Point } from '../../core/Geometry.ts';
import { WATER_LEVEL_CONFIG } from '../../levels/test/WaterLevel.ts';
import { createFittedSprite } from '../../ui/layout/SpriteFit.ts';
import { animate } from '../../ui/motion/TimedMotion.ts';
import { getWaterLevelTexture } from '../../world/terrain/WaterTextures.ts';

const GROWTH_SECONDS = WATER_LEVEL_CONFIG.growthDurationMs / 1000;
const TOOLTIP_HEIGHT = 66;
const BAR = { width: 72, height: 11, inset: 2, y: -44 };

/** A bed that needs water and then grows a crop. */
export class WaterCropSpot extends Container {
  /** The bubble that asks for water; the caller adds it to a layer above the worker. */
  readonly tooltip: Container;
  isDry = true;
  private readonly bar: Container;
  private readonly barFill: Graphics;
  private growthSeconds = 0;
  /**
   * The resting height. `y` itself changes during the hop after watering, so hop and bubble are
   * both measured from here.
   */
  private readonly baseY: number;

  constructor(
    readonly id: string,
    { x, y }: Readonly<Point>,
  ) {
    super({ label: id, x, y, zIndex: y });
    this.baseY = y;
    this.bar = new Container({ label: `${id}-growth-progress`, y: BAR.y, visible: false });
    this.barFill = new Graphics({ label: `${id}-growth-fill` });
    const { radiusX, radiusY } = WATER_LEVEL_CONFIG.cropSpot;
    const shadow = new Graphics().ellipse(0, 14, radiusX + 4, 0.72 * radiusY).fill({ color: 0x14150f, alpha: 0.18 });
    const soil = createFittedSprite(getWaterLevelTexture('soilSeed'), 104, 82);
    soil.y = 5;
    this.drawBar();
    this.addChild(shadow, soil, this.bar);
    this.tooltip = new Container({ label: `${id}-water-tooltip`, x, y: y - TOOLTIP_HEIGHT, zIndex: y });
    this.tooltip.addChild(
      createFittedSprite(getWaterLevelTexture('ingameTooltip'), 70, 68),
      createFittedSprite(getWaterLevelTexture('waterDropIcon'), 30, 42),
    );
  }

  get isGrowing(): boolean {
    // False before watering as well as after the growth, so it can't tell a dry bed from a
    // finished one.
    return !this.isDry && this.growthSeconds < GROWTH_SECONDS;
  }

  water(): void {
    const { tooltip } = this;
    // Taken from the bubble as it floats at this moment, so its exit starts without a jump.
    // `floatTooltip` stops touching it once `isDry` is false.
    const { y, alpha } = tooltip;
    if (!this.isDry) throw new Error(`Crop spot "${this.id}" cannot be watered more than once.`);
    this.isDry = false;
    this.bar.visible = true;
    // The fill is drawn at full width, so it has to be scaled to zero before the bar is first
    // seen.
    this.showGrowth(0);
    animate(tooltip, {
      seconds: 0.22,
      onStep: (t) => {
        const way = easeOutCubic(t);
        tooltip.y = y - 22 * way;
        tooltip.alpha = alpha * (1 - way);
        tooltip.scale.set(1 + 0.22 * swell(t) - 0.36 * way);
      },
      onEnd: () => {
        tooltip.visible = false;
      },
    });
    animate(this, {
      seconds: 0.28,
      onStep: (t) => {
        const bounce = swell(t);
        this.y = this.baseY - 10 * bounce;
        this.scale.set(1 + 0.13 * bounce, 1 - 0.08 * bounce);
      },
    });
  }

  /** Returns true in the frame in which the crop is fully grown; the caller then plants it here. */
  grow(dt: number, time: number): boolean {
    if (!this.isGrowing) return false;
    // The cap keeps the bar from growing past its frame and lets `isGrowing` turn false exactly at
    // the end. If 10 seconds were needed, 9.99 plus a frame of 0.02 would give 10: this call
    // returns true, and the next one stops at the first check.
    this.growthSeconds = Math.min(GROWTH_SECONDS, this.growthSeconds + dt);
    this.showGrowth(time);
    if (this.isGrowing) return false;
    this.visible = false;
    return true;
  }

  floatTooltip(time: number, phase: number): void {
    if (!this.isDry) return;
    // `phase` shifts the waves, so bubbles with different phases don't float in step.
    this.tooltip.y = this.baseY - TOOLTIP_HEIGHT + 3 * Math.sin(3.6 * time + 0.72 * phase);
    this.tooltip.scale.set(1 + 0.025 * Math.sin(4.8 * time + phase));
    this.tooltip.alpha = 0.9 + 0.08 * Math.sin(4.2 * time + phase);
  }

  private showGrowth(time: number): void {
    const quiver = 0.04 * Math.sin(8 * time);
    this.barFill.scale.x = this.growthSeconds / GROWTH_SECONDS;
    this.bar.alpha = 0.92 + quiver;
    this.bar.scale.set(1 + quiver);
  }

  private drawBar(): void {
    const { width, height, inset } = BAR;
    const frame = new Graphics();
    frame.roundRect(-width / 2, 2 - height / 2, width, height, 6).fill({ color: 0x120e0a, alpha: 0.22 });
    frame.roundRect(-width / 2, -height / 2, width, height, 6).fill({ color: 0x382819, alpha: 0.94 });
    frame.stroke({ width: 2, color: 0xfff2bf, alpha: 0.84 });
    // The fill starts at its own x = 0 and is moved to the inner left edge, here 2 - 36 = -34.
    // Scaling it in x then makes it grow to the right, up to 68 pixels wide, instead of from the
    // middle.
    this.barFill.x = inset - width / 2;
    this.barFill.roundRect(0, inset - height / 2, width - 2 * inset, height - 2 * inset, 4);
    this.barFill.fill({ color: 0x78d857, alpha: 0.96 });
    this.bar.addChild(frame, this.barFill);
  }
}
