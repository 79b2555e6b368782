import type { Text, Texture } from 'pixi.js';
import { NineSliceSprite, Sprite } from 'pixi.js';
import type { Point, Rect, Size } from '../../core/Geometry.ts';
import type { PictureName } from '../../engine/pictures/PictureNames.ts';
import { getPicture } from '../../engine/pictures/Pictures.ts';
import { createFittedSprite } from '../layout/SpriteFit.ts';
import { fitTextToWidth } from '../layout/TextFit.ts';
import { createGameText } from '../widgets/GameText.ts';
import { designToScreen, HUD_COLORS } from './HudLayout.ts';

/** Creates a text with a black outline, cream by default. Its position is its centre. */
export function createHudText(text: string, size: number, fill: number = HUD_COLORS.creamText, outline = 4): Text {
  return createGameText(text, { size, fill, outline: { color: HUD_COLORS.black, width: outline }, anchor: 0.5 });
}

/** Creates a picture that is stretched to the box, which begins at the origin by default. */
export function createHudPanel(name: PictureName, box: Readonly<Size & Partial<Point>>): Sprite {
  return new Sprite({ texture: getPicture(name), ...box });
}

/** A box around a point, into which an icon is fitted. */
export interface IconPlace {
  centerX: number;
  centerY: number;
  maxWidth: number;
  maxHeight: number;
}

export function createHudIcon(texture: Texture, { centerX, centerY, maxWidth, maxHeight }: IconPlace): Sprite {
  const icon = createFittedSprite(texture, maxWidth, maxHeight);
  icon.position.set(centerX, centerY);
  return icon;
}

/** Like `createHudIcon`, with the place in the units in which the HUD was designed. */
export function createDesignedIcon(name: PictureName, place: Readonly<IconPlace>): Sprite {
  return createHudIcon(getPicture(name), {
    centerX: designToScreen(place.centerX),
    centerY: designToScreen(place.centerY),
    maxWidth: designToScreen(place.maxWidth),
    maxHeight: designToScreen(place.maxHeight),
  });
}

/** Creates the coloured part of a bar, whose ends stay round at any width. */
export function createHudFill(name: PictureName, box: Readonly<Rect>): NineSliceSprite {
  return new NineSliceSprite({ texture: getPicture(name), ...box, roundPixels: true });
}

/** Shows a number, and creates a new text only when the number changes. */
export class NumberLabel {
  private shown: number | null = null;

  constructor(
    readonly text: Text,
    private readonly format: (value: number) => string,
    private readonly maxWidth = Number.POSITIVE_INFINITY,
  ) {}

  show(value: number): void {
    if (value === this.shown) return;
    this.shown = value;
    this.text.text = this.format(value);
    if (Number.isFinite(this.maxWidth)) fitTextToWidth(this.text, this.maxWidth);
  }

  /** Shows a text in place of the number. */
  showText(text: string): void {
    this.shown = null;
    if (text !== this.text.text) this.text.text = text;
  }
}
