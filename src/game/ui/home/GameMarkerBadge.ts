/*
 * Draws a small count marker, either from a picture or as a dot made in code. `setCount` decides
 * the visibility and `setSize` the proportions, and both end in `showCount`, because the label
 * depends on the count as well as on the diameter. A badge without a label still appears and
 * disappears with its count.
 */
import type { Text, Texture } from 'pixi.js';
import { Container, Graphics, Sprite } from 'pixi.js';
import { finiteOr } from '../../core/Numbers.ts';
import { setTextFittedToWidth } from '../layout/TextFit.ts';
import { createGameText } from '../widgets/GameText.ts';

const GAME_MARKER_BADGE_SIZE = 28;
const GAME_MARKER_BADGE_MAX_COUNT = 99;
const LEAST_SIZE = 8;
/** Size of the dots on tabs and side offers. */
export const SIDE_OFFER_BADGE_SIZE = 18;

export interface GameMarkerBadgeOptions {
  /** Without a picture, the badge is drawn. */
  texture?: Texture;
  size?: number;
  /** By default, only a drawn badge shows its count. */
  showCountLabel?: boolean;
}

/** A red badge, centred on its origin. It is visible while its count is above 0. */
export class GameMarkerBadge extends Container {
  private readonly background: Sprite | Graphics;
  private readonly countText: Text | null;
  private size = 0;
  private count = 0;

  constructor({ texture, size = GAME_MARKER_BADGE_SIZE, showCountLabel = !texture }: GameMarkerBadgeOptions = {}) {
    super({ label: 'game-marker-badge', eventMode: 'none', interactiveChildren: false, visible: false });
    this.background = texture ? new Sprite({ texture, anchor: 0.5 }) : new Graphics();
    this.background.label = 'game-marker-badge-bg';
    // The font size of 1 is provisional. `setSize` replaces it in the constructor, since the
    // diameter is at least 8 and so differs from the initial `size` of 0.
    this.countText = showCountLabel ? createGameText('', { size: 1, anchor: 0.5 }) : null;
    this.addChild(this.background);
    if (this.countText) this.addChild(this.countText);
    this.setSize(size);
  }

  get value(): number {
    return this.count;
  }

  setCount(count: number): void {
    // Fractions are cut off and negative counts become 0: 2.7 counts as 2, and -3 hides the badge.
    const value = Math.max(0, Math.floor(finiteOr(count, 0)));
    if (value === this.count) return;
    this.count = value;
    this.visible = value > 0;
    this.showCount();
  }

  /** Sets the diameter. */
  override setSize(size: number): void {
    const diameter = Math.max(LEAST_SIZE, finiteOr(size, GAME_MARKER_BADGE_SIZE));
    if (diameter === this.size) return;
    this.size = diameter;
    if (this.background instanceof Sprite) this.background.setSize(diameter);
    else drawDot(this.background, diameter);
    if (!this.countText) return;
    const { style } = this.countText;
    // A diameter of 28 gives font size 13 and stroke width 3. At 18 the lower limit applies to the
    // font, which gets 10 instead of 8.
    style.fontSize = Math.max(10, Math.round(0.47 * diameter));
    style.stroke = { color: 0x7a0f1c, width: Math.max(2, Math.round(0.12 * diameter)), join: 'round' };
    this.countText.y = -0.02 * diameter;
    this.showCount();
  }

  private showCount(): void {
    const { count, countText, size } = this;
    if (!countText) return;
    // 99 is shown as it is, 100 and above as `99+`. `value` still returns the full count.
    const text = count > GAME_MARKER_BADGE_MAX_COUNT ? `${GAME_MARKER_BADGE_MAX_COUNT}+` : String(count);
    setTextFittedToWidth(countText, text, 0.86 * size);
  }
}

function drawDot(background: Graphics, size: number): void {
  const outline = { color: 0xffffff, width: Math.max(1.5, 0.08 * size), alpha: 0.95 };
  background
    .clear()
    .circle(0, 0, size / 2)
    .fill(0xff334d)
    .stroke(outline);
}
