import type { Text, Texture } from 'pixi.js';
import { Container, NineSliceSprite, Sprite } from 'pixi.js';
import { easeOutCubic } from '../../core/Easing.ts';
import { lerp } from '../../core/Numbers.ts';
import { fitSpriteScale } from '../layout/SpriteFit.ts';
import { TimedMotion } from '../motion/TimedMotion.ts';
import { createGameText } from '../widgets/GameText.ts';
import { GameMarkerBadge, SIDE_OFFER_BADGE_SIZE } from './GameMarkerBadge.ts';
import { PressScaleFeedback } from './PressScaleFeedback.ts';

/** Size of the box for the icon in pixels of the tab's picture, and its centre as a fraction of the tab's height. */
const ICON_PLACES = {
  selected: { width: 124 * 1.3, height: 116 * 1.3, middle: 0.29 },
  idle: { width: 112 * 1.3, height: 106 * 1.3, middle: 0.41 },
  locked: { width: 88, height: 94, middle: 0.41 },
} as const;

const CAPTION_MIDDLE = 0.75;
/** Height of the upper part of the tab's picture, which is not stretched when the tab is extended downwards. */
const UPPER_EDGE = 90;

/** Distance from the upper right corner of the selected tab to the centre of its badge. */
const BADGE_INSET = 0.42 * SIDE_OFFER_BADGE_SIZE;

export interface HudTabButtonOptions {
  /** Shown while the tab is selected or pressed, above `inactiveTexture`. */
  activeTexture: Texture;
  inactiveTexture: Texture;
  iconTexture: Texture;
  label: string;
  /** Without this picture, the tab has no badge. */
  notificationTexture?: Texture;
  badgeCount?: number;
  /** A locked tab can be tapped but never selected. */
  enabled?: boolean;
  selected?: boolean;
  /** Scale at which the tab's pictures are drawn. */
  contentScale?: number;
}

/** One tab of the home screen's tab bar. It bounces when it is selected. */
export class HudTabButton extends Container {
  static readonly SELECTED_SCALE = 1.08;
  static readonly BOINK_SCALE = 1.13;
  static readonly SETTLE_SECONDS = 0.16;

  private readonly visual = new Container({ label: 'hud-tab-button-visual' });
  private readonly plate: NineSliceSprite;
  private readonly face: NineSliceSprite;
  private readonly icon: Sprite;
  private readonly caption: Text;
  private readonly badge: GameMarkerBadge | null;
  private readonly enabled: boolean;
  private readonly contentScale: number;
  private readonly press: PressScaleFeedback;
  private readonly settling = new TimedMotion(this.visual);
  private tabWidth = 0;
  private tabHeight = 0;
  private isSelected = false;
  private isPressed = false;

  constructor(options: HudTabButtonOptions) {
    const { activeTexture, inactiveTexture, iconTexture, label, notificationTexture } = options;
    const { badgeCount = 0, enabled = true, selected = false, contentScale = 1 } = options;
    if (!label) throw new Error(`Bottom tab "${label}" requires label text.`);
    super({ label: 'hud-tab-button' });
    this.enabled = enabled;
    this.contentScale = contentScale;
    this.plate = createTabArt(inactiveTexture, contentScale);
    this.face = createTabArt(activeTexture, contentScale);
    this.icon = new Sprite({ texture: iconTexture, label: 'hud-tab-button-icon', anchor: 0.5 });
    this.caption = createGameText(label, { size: 14, outline: { color: 0x4a2a1c, width: 4 }, anchor: 0.5 });
    const content = new Container({ label: 'hud-tab-button-content', children: [this.icon, this.caption] });
    this.visual.addChild(this.face, content);
    this.addChild(this.plate, this.visual);
    this.badge = notificationTexture
      ? this.addChild(new GameMarkerBadge({ texture: notificationTexture, size: SIDE_OFFER_BADGE_SIZE }))
      : null;
    this.press = new PressScaleFeedback({
      target: this,
      visual: content,
      hoverScale: 1.025,
      pressedScale: 0.9,
      onPressedChange: (isPressed) => {
        this.isPressed = isPressed;
        this.refresh();
      },
    });
    this.setSelected(selected);
    this.setBadgeCount(badgeCount);
  }

  setSelected(isSelected: boolean): void {
    if (isSelected && !this.enabled) throw new Error(`Locked bottom tab "${this.caption.text}" cannot be selected.`);
    const isNew = isSelected && !this.isSelected;
    this.isSelected = isSelected;
    // The selected tab is drawn over its neighbours.
    this.zIndex = isSelected ? 1 : 0;
    this.settleFrom(isNew ? HudTabButton.BOINK_SCALE : this.visual.scale.x);
    this.refresh();
  }

  bounce(): void {
    this.settleFrom(HudTabButton.BOINK_SCALE);
  }

  setBadgeCount(count: number): void {
    this.badge?.setCount(this.enabled ? count : 0);
  }

  applyLayout(width: number, height: number): void {
    this.tabWidth = width;
    this.tabHeight = height;
    this.visual.pivot.set(width / 2, height);
    this.visual.position.copyFrom(this.visual.pivot);
    this.press.setHitArea(width, height);
    this.caption.position.set(width / 2, CAPTION_MIDDLE * height);
    this.face.setSize(width / this.contentScale, height / this.contentScale);
    this.setFoot(0);
    this.refresh();
  }

  /** Extends the tab's background downwards by this height. */
  setFoot(height: number): void {
    this.plate.setSize(this.tabWidth / this.contentScale, (this.tabHeight + height) / this.contentScale);
  }

  private settleFrom(start: number): void {
    const goal = this.isSelected ? HudTabButton.SELECTED_SCALE : 1;
    this.settling.play({
      seconds: HudTabButton.SETTLE_SECONDS,
      onStep: (t) => this.visual.scale.set(lerp(start, goal, easeOutCubic(t))),
    });
  }

  private refresh(): void {
    const { badge, contentScale, icon, isSelected, tabWidth, tabHeight } = this;
    this.face.visible = isSelected || (this.isPressed && this.enabled);
    const { width, height, middle } = ICON_PLACES[this.enabled ? (isSelected ? 'selected' : 'idle') : 'locked'];
    fitSpriteScale(icon, width * contentScale, height * contentScale);
    icon.position.set(tabWidth / 2, middle * tabHeight);
    // Other tabs are lower than the selected one, so a badge in the corner would float above them.
    if (isSelected) badge?.position.set(tabWidth - BADGE_INSET, BADGE_INSET);
    else badge?.position.set(icon.x + icon.width / 2, icon.y - icon.height / 2 + BADGE_INSET);
  }
}

function createTabArt(texture: Texture, scale: number): NineSliceSprite {
  const edges = { leftWidth: 0, rightWidth: 0, topHeight: UPPER_EDGE, bottomHeight: 0 };
  return new NineSliceSprite({ texture, ...edges, scale });
}
