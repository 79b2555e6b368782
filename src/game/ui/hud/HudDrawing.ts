import type { Text, Texture } from 'pixi.js';
import { NineSliceSprite, Sprite } from 'pixi.js';
import type { Rect } from '../../core/Geometry.ts';
import type { PictureName } from '../../engine/PictureNames.ts';
import { getPicture } from '../../engine/Pictures.ts';
import { fitSpriteScale } from '../layout/SpriteFit.ts';
import { fitTextToWidth } from '../layout/TextFit.ts';
import { createGameText } from '../widgets/GameText.ts';
import { HUD_COLORS } from './HudLayout.ts';

/** Creates a text with a black outline, cream by default. */
export function createHudText(text: string, size: number, fill: number = HUD_COLORS.creamText, outline = 4): Text {
  return createGameText(text, { size, fill, outline: { color: HUD_COLORS.black, width: outline } });
}

/** Creates a picture that is stretched to the box. */
export function createHudPanel(name: PictureName, { x, y, width, height }: Readonly<Rect>): Sprite {
  const panel = new Sprite({ texture: getPicture(name), x, y });
  panel.setSize(width, height);
  return panel;
}

/** A box around a point, into which an icon is fitted. */
export interface IconPlace {
  centerX: number;
  centerY: number;
  maxWidth: number;
  maxHeight: number;
}

export function createHudIcon(texture: Texture, { centerX, centerY, maxWidth, maxHeight }: IconPlace): Sprite {
  const icon = new Sprite({ texture, anchor: 0.5, x: centerX, y: centerY });
  fitSpriteScale(icon, maxWidth, maxHeight);
  return icon;
}

/** Creates the coloured part of a bar, whose ends stay round at any width. */
export function createHudFill(name: PictureName, { x, y, width, height }: Readonly<Rect>): NineSliceSprite {
  const fill = new NineSliceSprite({ texture: getPicture(name), width, height, roundPixels: true });
  fill.position.set(x, y);
  return fill;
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
