import { Container, Rectangle, Sprite, Texture } from 'pixi.js';
import { clamp } from '../../core/Numbers.ts';

/** A strip that stretches sideways only. Its caps keep the width that they have in the picture. */
export class HorizontalThreeSlice extends Container {
  private readonly caps: { left: number; right: number };
  private readonly parts: { left: Sprite; center: Sprite; right: Sprite };
  private layoutWidth: number;
  private layoutHeight: number;

  constructor(texture: Texture, leftInset: number, rightInset: number) {
    super();
    const { width, height } = texture;
    const left = clamp(leftInset, 0, width);
    const right = clamp(rightInset, 0, width - left);
    this.caps = { left, right };
    this.parts = {
      left: cutSlice(texture, 0, left),
      center: cutSlice(texture, left, width - left - right),
      right: cutSlice(texture, width - right, right),
    };
    this.addChild(this.parts.left, this.parts.center, this.parts.right);
    this.layoutWidth = width;
    this.layoutHeight = height;
    this.placeParts();
  }

  override get width(): number {
    return this.layoutWidth;
  }

  override set width(value: number) {
    this.layoutWidth = Number.isFinite(value) ? Math.max(0, value) : 0;
    this.placeParts();
  }

  override get height(): number {
    return this.layoutHeight;
  }

  override set height(value: number) {
    this.layoutHeight = Number.isFinite(value) ? Math.max(0, value) : 0;
    this.placeParts();
  }

  override setSize(value: number | { width: number; height?: number }, height?: number): void {
    const size = typeof value === 'number' ? { width: value, height } : value;
    this.width = size.width;
    this.height = size.height ?? size.width;
  }

  /** Destroys the textures of the parts too, but not the picture from which they are cut. */
  override destroy(): void {
    const textures = Object.values(this.parts).map(({ texture }) => texture);
    super.destroy({ children: true });
    for (const texture of textures) if (texture !== Texture.EMPTY) texture.destroy();
  }

  private placeParts(): void {
    const { left, right } = this.caps;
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

/** `x` and `width` are in the units of the texture, which may differ from the pixels of its sheet. */
function cutSlice({ source, frame, orig, rotate }: Texture, x: number, width: number): Sprite {
  if (width <= 0 || orig.height <= 0) return new Sprite(Texture.EMPTY);
  const pixels = frame.width / orig.width;
  const slice = new Rectangle(frame.x + x * pixels, frame.y, width * pixels, frame.height);
  return new Sprite(new Texture({ source, frame: slice, orig: new Rectangle(0, 0, width, orig.height), rotate }));
}
