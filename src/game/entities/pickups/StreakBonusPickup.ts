/*
 * Draws a pickup from a plate, a glow, a ring, an icon and a label, and animates it from one
 * running clock. The constructor builds the parts and poses them once; update then advances the
 * clock and recomputes the pose from it, so rounding errors in scale or alpha do not build up.
 */
import { Container, Graphics } from 'pixi.js';
import { GAME_COLORS } from '../../core/GameConstants.ts';
import { getPicture } from '../../engine/pictures/Pictures.ts';
import { createFittedSprite } from '../../ui/layout/SpriteFit.ts';
import { createGameText } from '../../ui/widgets/GameText.ts';
import { boosterIconKey } from '../../ui/widgets/HudAssetKeys.ts';

const ICON_SIZE = 26;
const RING_RADIUS = 20;

/** A glowing booster on the field: more time, or more room in the backpack. */
export class StreakBonusPickup extends Container {
  private readonly glow = new Graphics().circle(0, 0, RING_RADIUS).fill(GAME_COLORS.rare);
  private readonly ring = new Graphics().circle(0, 0, RING_RADIUS).stroke({ width: 3, color: GAME_COLORS.rare });
  private readonly bobOffset: number;
  private elapsedSeconds = 0;

  constructor(
    readonly boosterId: 'time' | 'backpack',
    x: number,
    y: number,
  ) {
    super({ label: `streak-bonus-${boosterId}`, x, y });
    // Derives a phase from the place, so pickups in different spots can swell out of step: x =
    // 100, y = 50 gives 4 % π, about 0.86.
    this.bobOffset = (x * 0.03 + y * 0.02) % Math.PI;
    const label = createGameText('BONUS', {
      size: 12.5,
      fill: GAME_COLORS.text,
      outline: { color: 0x1b130e, width: 3 },
      anchor: 0.5,
    });
    label.y = -31;
    // Keeps the icon apart from the crops and bushes behind it.
    const plate = new Graphics().circle(0, 0, RING_RADIUS - 1).fill({ color: 0xf7efff, alpha: 0.92 });
    const icon = createFittedSprite(getPicture(boosterIconKey(boosterId)), ICON_SIZE);
    this.addChild(plate, this.glow, this.ring, icon, label);
    // Sets the starting scales and alphas without advancing the clock.
    this.update(0);
  }

  update(dt: number): void {
    this.elapsedSeconds += dt;
    const time = this.elapsedSeconds;
    // Runs from 0.2 to 1, which keeps the ring's alpha between 0.58 and 0.9.
    const pulse = 0.6 + 0.4 * Math.sin(5 * time);
    const size = 1 + 0.1 * Math.sin(3 * time + this.bobOffset);
    this.glow.scale.set(size);
    this.ring.scale.set(size);
    this.glow.alpha = 0.12 + 0.12 * pulse;
    this.ring.alpha = 0.5 + 0.4 * pulse;
    // Scales the whole pickup, on top of the glow's and ring's own size.
    this.scale.set(1 + 0.04 * Math.sin(4 * time));
  }

  getDepthY(): number {
    return this.y;
  }
}
