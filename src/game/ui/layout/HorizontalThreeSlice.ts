import { Container, Rectangle, Sprite, Texture } from 'pixi.js';
import { clamp } from '../../core/Numbers.ts';

/** A strip that stretches sideways only: its caps keep the pixel width they have in the picture. */
export class HorizontalThreeSlice extends Container {
  private readonly capWidths: { left: number; right: number };
  private readonly parts: { left: Sprite; center: Sprite; right: Sprite };
  private layoutWidth: number;
  private layoutHeight: number;

  constructor(texture: Texture, leftInset: number, rightInset: number) {
    super();
    const { width, height } = texture;
    const left = clamp(leftInset, 0, width);
    const right = clamp(rightInset, 0, width - left);
    this.capWidths = { left, right };
    this.parts = {
      left: sliceOf(texture, 0, left),
      center: sliceOf(texture, left, width - left - right),
      right: sliceOf(texture, width - right, right),
    };
    this.addChild(this.parts.left, this.parts.center, this.parts.right);
    this.layoutWidth = width;
    this.layoutHeight = height;
    this.layOut();
  }

  override get width(): number {
    return this.layoutWidth;
  }

  override set width(value: number) {
    this.layoutWidth = Number.isFinite(value) ? Math.max(0, value) : 0;
    this.layOut();
  }

  override get height(): number {
    return this.layoutHeight;
  }

  override set height(value: number) {
    this.layoutHeight = Number.isFinite(value) ? Math.max(0, value) : 0;
    this.layOut();
  }

  override setSize(value: number | { width: number; height?: number }, height?: number): void {
    const size = typeof value === 'number' ? { width: value, height } : value;
    this.width = size.width;
    this.height = size.height ?? size.width;
  }

  /** The parts' textures are its own; the picture they are cut from is not. */
  override destroy(): void {
    const textures = Object.values(this.parts).map((part) => part.texture);
    super.destroy({ children: true });
    for (const texture of textures) if (texture !== Texture.EMPTY) texture.destroy();
  }

  private layOut(): void {
    const { left, right } = this.capWidths;
    this.placePart(this.parts.left, 0, left);
    this.placePart(this.parts.center, left, this.layoutWidth - left - right);
    this.placePart(this.parts.right, Math.max(0, this.layoutWidth - right), right);
  }

  private placePart(part: Sprite, x: number, width: number): void {
    part.visible = width > 0 && this.layoutHeight > 0 && part.texture !== Texture.EMPTY;
    if (!part.visible) return;
    part.x = x;
    part.setSize(width, this.layoutHeight);
  }
}

function sliceOf(texture: Texture, x: number, width: number): Sprite {
  if (width <= 0 || texture.height <= 0) return new Sprite(Texture.EMPTY);
  const frame = new Rectangle(texture.frame.x + x, texture.frame.y, width, texture.height);
  return new Sprite(new Texture({ source: texture.source, frame, rotate: texture.rotate }));
}
