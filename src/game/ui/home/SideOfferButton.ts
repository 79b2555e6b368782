import { Container, Rectangle, Sprite } from 'pixi.js';
import type { PictureName } from '../../engine/PictureNames.ts';
import { getPicture } from '../../engine/Pictures.ts';
import { fitSpriteScale } from '../layout/SpriteFit.ts';
import { fitTextToWidth } from '../layout/TextFit.ts';
import { onPress } from '../widgets/ButtonPress.ts';
import { createGameText } from '../widgets/GameText.ts';
import { GameMarkerBadge } from './GameMarkerBadge.ts';

/** Of the icon; the caption hangs below it. */
export const SIDE_OFFER_BUTTON_SIZE = 50;
const CENTER = { x: SIDE_OFFER_BUTTON_SIZE / 2, y: SIDE_OFFER_BUTTON_SIZE / 2 };
const CAPTION_MAX_WIDTH = SIDE_OFFER_BUTTON_SIZE + 24;

const OPEN_LOOK = { tint: 0xffffff, size: 18, fill: 0xffffff, outlineWidth: 6 };
const LOCKED_LOOK = { tint: 0x8b929a, size: 13, fill: 0xffdfa0, outlineWidth: 5 };

export interface SideOfferButtonOptions {
  label: string;
  icon: PictureName;
  /** Stands in for the label while the offer is locked. */
  lockedCaption?: string;
  onTap: () => void;
}

/** One offer at the edge of the home screen. A dot marks it when it wants attention. */
export class SideOfferButton extends Container {
  private readonly marker = new GameMarkerBadge();

  constructor({ label, icon, lockedCaption, onTap }: SideOfferButtonOptions) {
    const name = label.toLowerCase().replaceAll(' ', '-');
    super({ label: `main-menu-side-offer-${name}` });
    const { tint, size, fill, outlineWidth } = lockedCaption ? LOCKED_LOOK : OPEN_LOOK;
    const picture = new Sprite({ texture: getPicture(icon), anchor: 0.5, position: CENTER, tint });
    fitSpriteScale(picture, SIDE_OFFER_BUTTON_SIZE, SIDE_OFFER_BUTTON_SIZE);
    const outline = { color: 0x3b2216, width: outlineWidth };
    const caption = createGameText(lockedCaption ?? label, { size, fill, outline, align: 'center' });
    caption.anchor.set(0.5, 0);
    caption.position.set(CENTER.x, SIDE_OFFER_BUTTON_SIZE - 2);
    fitTextToWidth(caption, CAPTION_MAX_WIDTH);
    this.marker.position.set(46, 7);
    this.addChild(picture, caption, this.marker);

    this.hitArea = new Rectangle(0, 0, SIDE_OFFER_BUTTON_SIZE, SIDE_OFFER_BUTTON_SIZE + caption.height);
    onPress(this, onTap, { peakScale: 1.04, center: CENTER });
  }

  setMarkerCount(count: number): void {
    this.marker.setCount(count);
  }
}
