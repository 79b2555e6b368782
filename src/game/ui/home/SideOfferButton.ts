/*
 * Builds a tile with an icon, a caption and a badge, in an open or a locked look. `lockedLabel`
 * alone decides the look: it swaps the tile, dims the icon, adds a padlock and replaces the
 * caption. The look is fixed at construction, and only the badge's count can change later. A
 * locked button still calls `onPress`, so the owner decides what a tap on it does.
 */
import type { PointData, Sprite } from 'pixi.js';
import { Container, Rectangle } from 'pixi.js';
import type { PictureName } from '../../engine/pictures/PictureNames.ts';
import { getPicture } from '../../engine/pictures/Pictures.ts';
import { createFittedSprite } from '../layout/SpriteFit.ts';
import { fitTextToWidth } from '../layout/TextFit.ts';
import { onPress } from '../widgets/ButtonPress.ts';
import { createGameText } from '../widgets/GameText.ts';
import { GameMarkerBadge, SIDE_OFFER_BADGE_SIZE } from './GameMarkerBadge.ts';

/** Size of the tile, without the caption below it. */
export const SIDE_OFFER_BUTTON_SIZE = 50;
const CENTER = { x: SIDE_OFFER_BUTTON_SIZE / 2, y: SIDE_OFFER_BUTTON_SIZE / 2 };
const ICON_SIZE = 38;
/** Centre of the tile's front, above its rim. */
const FACE_CENTER = { x: CENTER.x, y: 22 };
const PADLOCK = { x: 39, y: 33, size: 21 };
/** Distance of the caption from the lower edge of the tile. */
const SIDE_OFFER_CAPTION_OFFSET_Y = -2;
/**
 * The caption may be 74 units wide, 12 more than the tile on each side.
 */
const CAPTION_MAX_WIDTH = SIDE_OFFER_BUTTON_SIZE + 24;

const OPEN_LOOK = { iconAlpha: 1, size: 18, fill: 0xffffff, outlineWidth: 6 };
const LOCKED_LOOK = { iconAlpha: 0.45, size: 13, fill: 0xffdfa0, outlineWidth: 5 };

export interface SideOfferButtonOptions {
  label: string;
  tile: PictureName;
  assetKey: PictureName;
  /** Replaces the label of a locked offer. */
  lockedLabel?: string;
  onPress: () => void;
}

/** An offer at the edge of the home screen. A red dot shows that it needs attention. */
export class SideOfferButton extends Container {
  private readonly marker = createSideOfferMarkerBadge();

  constructor({ label, tile, assetKey, lockedLabel, onPress: press }: SideOfferButtonOptions) {
    // For example, "Daily Gift" becomes "daily-gift".
    const name = label.toLowerCase().replaceAll(' ', '-');
    super({ label: `main-menu-side-offer-${name}` });
    const { iconAlpha, size, fill, outlineWidth } = lockedLabel ? LOCKED_LOOK : OPEN_LOOK;
    // Pictures are stacked in the order they are added: tile, icon, padlock, then the caption and
    // the badge on top.
    this.addPicture(lockedLabel ? 'home_offer_tile_locked' : tile, { ...CENTER, size: SIDE_OFFER_BUTTON_SIZE });
    this.addPicture(assetKey, { ...FACE_CENTER, size: ICON_SIZE }).alpha = iconAlpha;
    if (lockedLabel) this.addPicture('lock', PADLOCK);
    const outline = { color: 0x3b2216, width: outlineWidth };
    const caption = createGameText(lockedLabel ?? label, { size, fill, outline, align: 'center' });
    // Anchored at the middle of its upper edge, so the caption stays centred below the tile and
    // grows downwards.
    caption.anchor.set(0.5, 0);
    caption.position.set(CENTER.x, SIDE_OFFER_BUTTON_SIZE + SIDE_OFFER_CAPTION_OFFSET_Y);
    fitTextToWidth(caption, CAPTION_MAX_WIDTH);
    this.marker.position.set(46, 7);
    this.addChild(caption, this.marker);

    // Taps on the caption count too. This comes after the text is fitted, because fitting may
    // change its height; a caption 20 high gives an area of 50 by 70.
    this.hitArea = new Rectangle(0, 0, SIDE_OFFER_BUTTON_SIZE, SIDE_OFFER_BUTTON_SIZE + caption.height);
    // Scales about the middle of the tile, not of the tile and caption together.
    onPress(this, press, { peakScale: 1.04, center: CENTER });
  }

  setMarkerCount(count: number): void {
    this.marker.setCount(count);
  }

  /**
   * Returns the sprite so that the caller can adjust it, as the constructor does with the icon's
   * opacity.
   */
  private addPicture(name: PictureName, { x, y, size }: PointData & { size: number }): Sprite {
    const picture = this.addChild(createFittedSprite(getPicture(name), size));
    picture.position.set(x, y);
    return picture;
  }
}

function createSideOfferMarkerBadge(): GameMarkerBadge {
  return new GameMarkerBadge({ texture: getPicture('notification_badge'), size: SIDE_OFFER_BADGE_SIZE });
}
