import type { Text, Texture } from 'pixi.js';
import { Container, Graphics, Sprite } from 'pixi.js';
import { finiteOr } from '../../core/Numbers.ts';
import { getPicture } from '../../engine/Pictures.ts';
import { setTextFittedToWidth } from '../layout/TextFit.ts';
import { createGameText } from '../widgets/GameText.ts';

const GAME_MARKER_BADGE_SIZE = 28;
const GAME_MARKER_BADGE_MAX_COUNT = 99;
/** On the tabs and the side offers. */
export const SIDE_OFFER_BADGE_SIZE = 18;

export interface GameMarkerBadgeOptions {
  /** A circle is drawn without one. */
  texture?: Texture;
  size?: number;
  /** A badge with a picture is a plain dot unless told otherwise. */
  showCountLabel?: boolean;
}

/** A red badge around its own origin, seen while there is something to count. */
export class GameMarkerBadge extends Container {
  private readonly countText: Text | null;
  private readonly countWidth: number;
  private count = 0;

  constructor({ texture, size = GAME_MARKER_BADGE_SIZE, showCountLabel = !texture }: GameMarkerBadgeOptions = {}) {
    super({ label: 'game-marker-badge', eventMode: 'none', interactiveChildren: false, visible: false });
    this.countText = showCountLabel ? createCountText(size) : null;
    this.countWidth = 0.86 * size;
    const background = texture ? createDot(texture, size) : drawDot(size);
    background.label = 'game-marker-badge-bg';
    this.addChild(background);
    if (this.countText) this.addChild(this.countText);
  }

  setCount(count: number): void {
    const value = Math.max(0, Math.floor(finiteOr(count, 0)));
    if (value === this.count) return;
    this.count = value;
    this.visible = value > 0;
    const text = value > GAME_MARKER_BADGE_MAX_COUNT ? `${GAME_MARKER_BADGE_MAX_COUNT}+` : String(value);
    if (this.countText) setTextFittedToWidth(this.countText, text, this.countWidth);
  }
}

/** The plain dot of tabs and side offers. */
export function createMarkerDot(): GameMarkerBadge {
  return new GameMarkerBadge({ texture: getPicture('notification_badge'), size: SIDE_OFFER_BADGE_SIZE });
}

function createDot(texture: Texture, size: number): Sprite {
  const dot = new Sprite({ texture, anchor: 0.5 });
  dot.setSize(size);
  return dot;
}

function drawDot(size: number): Graphics {
  const outline = { color: 0xffffff, width: Math.max(1.5, 0.08 * size), alpha: 0.95 };
  return new Graphics()
    .circle(0, 0, size / 2)
    .fill(0xff334d)
    .stroke(outline);
}

function createCountText(size: number): Text {
  const outline = { color: 0x7a0f1c, width: Math.max(2, Math.round(0.12 * size)) };
  const text = createGameText('', { size: Math.max(10, Math.round(0.47 * size)), outline, anchor: 0.5 });
  text.y = -0.02 * size;
  return text;
}
