import type { Texture } from 'pixi.js';
import { Container, NineSliceSprite, Rectangle, Sprite } from 'pixi.js';
import { easeOutCubic } from '../../core/Easing.ts';
import { lerp } from '../../core/Numbers.ts';
import type { PictureName } from '../../engine/PictureNames.ts';
import { getPicture } from '../../engine/Pictures.ts';
import { fitSpriteScale } from '../layout/SpriteFit.ts';
import { TimedMotion } from '../motion/TimedMotion.ts';
import { onPress } from '../widgets/ButtonPress.ts';
import { createGameText } from '../widgets/GameText.ts';
import { GameMarkerBadge, SIDE_OFFER_BADGE_SIZE } from './GameMarkerBadge.ts';
import { HOME_TAB_BAR_HEIGHT, HOME_TAB_CONTENT_SCALE, HOME_TAB_WIDTH } from './HomeTabLayout.ts';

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
  label: string;
  iconTexture: Texture;
  /** A locked tab can be tapped but never selected. */
  isLocked: boolean;
  onTap: () => void;
}

/** One tab of the home screen's tab bar. It bounces when it is selected. */
export class HudTabButton extends Container {
  static readonly SELECTED_SCALE = 1.08;
  static readonly BOINK_SCALE = 1.13;
  static readonly SETTLE_SECONDS = 0.16;

  private readonly plate = createTabArt('bottom_tab_inactive');
  private readonly visual = new Container({ label: 'hud-tab-button-visual' });
  /** Visible while the tab is selected or pressed. */
  private readonly face = createTabArt('bottom_tab_active');
  private readonly icon: Sprite;
  private readonly badge = new GameMarkerBadge();
  private readonly isLocked: boolean;
  private isSelected = false;
  private isPressed = false;
  private readonly settling = new TimedMotion(this.visual);

  constructor({ label, iconTexture, isLocked, onTap }: HudTabButtonOptions) {
    super({ label: 'hud-tab-button' });
    this.isLocked = isLocked;
    this.hitArea = new Rectangle(0, 0, HOME_TAB_WIDTH, HOME_TAB_BAR_HEIGHT);
    this.icon = new Sprite({ texture: iconTexture, label: 'hud-tab-button-icon', anchor: 0.5 });
    const text = createGameText(label, { size: 14, outline: { color: 0x4a2a1c, width: 4 }, anchor: 0.5 });
    text.position.set(HOME_TAB_WIDTH / 2, CAPTION_MIDDLE * HOME_TAB_BAR_HEIGHT);
    const content = new Container({ label: 'hud-tab-button-content', children: [this.icon, text] });
    this.visual.addChild(this.face, content);
    this.visual.pivot.set(HOME_TAB_WIDTH / 2, HOME_TAB_BAR_HEIGHT);
    this.visual.position.copyFrom(this.visual.pivot);
    this.addChild(this.plate, this.visual, this.badge);
    onPress(this, onTap, { visual: content, pressScale: 0.9, peakScale: 1.025, hoverScale: 1.025 });
    this.on('pointerdown', () => this.showPressed(true));
    for (const end of ['pointerup', 'pointerupoutside', 'pointerout'] as const) {
      this.on(end, () => this.showPressed(false));
    }
    this.refresh();
  }

  setSelected(isSelected: boolean): void {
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
    this.badge.setCount(this.isLocked ? 0 : count);
  }

  /** Extends the tab's background downwards by this height. */
  setFoot(height: number): void {
    for (const art of [this.plate, this.face]) art.height = (HOME_TAB_BAR_HEIGHT + height) / HOME_TAB_CONTENT_SCALE;
  }

  private settleFrom(start: number): void {
    const goal = this.isSelected ? HudTabButton.SELECTED_SCALE : 1;
    this.settling.play({
      seconds: HudTabButton.SETTLE_SECONDS,
      onStep: (t) => this.visual.scale.set(lerp(start, goal, easeOutCubic(t))),
    });
  }

  private showPressed(isPressed: boolean): void {
    this.isPressed = isPressed && !this.isLocked;
    this.refresh();
  }

  private refresh(): void {
    this.face.visible = this.isSelected || this.isPressed;
    const { width, height, middle } = ICON_PLACES[this.isLocked ? 'locked' : this.isSelected ? 'selected' : 'idle'];
    fitSpriteScale(this.icon, width * HOME_TAB_CONTENT_SCALE, height * HOME_TAB_CONTENT_SCALE);
    this.icon.position.set(HOME_TAB_WIDTH / 2, middle * HOME_TAB_BAR_HEIGHT);
    // Other tabs are lower than the selected one, so a badge in the corner would float above them.
    if (this.isSelected) this.badge.position.set(HOME_TAB_WIDTH - BADGE_INSET, BADGE_INSET);
    else this.badge.position.set(this.icon.x + this.icon.width / 2, this.icon.y - this.icon.height / 2 + BADGE_INSET);
  }
}

function createTabArt(name: PictureName): NineSliceSprite {
  const edges = { leftWidth: 0, rightWidth: 0, topHeight: UPPER_EDGE, bottomHeight: 0 };
  const art = new NineSliceSprite({ texture: getPicture(name), ...edges, scale: HOME_TAB_CONTENT_SCALE });
  art.width = HOME_TAB_WIDTH / HOME_TAB_CONTENT_SCALE;
  return art;
}
