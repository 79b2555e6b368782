import { Rectangle, Sprite, Texture } from 'pixi.js';
import { clamp } from '../../core/Numbers.ts';
import { SizedContainer } from './SizedContainer.ts';

/** A strip that stretches sideways only. Its caps keep the width that they have in the picture. */
export class HorizontalThreeSlice extends SizedContainer {
  private readonly caps: { left: number; right: number };
  private readonly parts: { left: Sprite; center: Sprite; right: Sprite };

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
    this.setSize(width, height);
  }

  /** Destroys the textures of the parts too, but not the picture from which they are cut. */
  override destroy(): void {
    const textures = Object.values(this.parts).map(({ texture }) => texture);
    super.destroy({ children: true });
    for (const texture of textures) if (texture !== Texture.EMPTY) texture.destroy();
  }

  protected override placeParts(width: number, height: number): void {
    const { left, right } = this.caps;
    placePart(this.parts.left, 0, left, height);
    placePart(this.parts.center, left, width - left - right, height);
    placePart(this.parts.right, Math.max(0, width - right), right, height);
  }
}

function placePart(part: Sprite, x: number, width: number, height: number): void {
  part.visible = width > 0 && height > 0 && part.texture !== Texture.EMPTY;
  if (!part.visible) return;
  part.x = x;
  part.setSize(width, height);
}

/** `x` and `width` are in the units of the texture, which may differ from the pixels of its sheet. */
function cutSlice({ source, frame, orig, rotate }: Texture, x: number, width: number): Sprite {
  if (width <= 0 || orig.height <= 0) return new Sprite(Texture.EMPTY);
  const pixels = frame.width / orig.width;
  const slice = new Rectangle(frame.x + x * pixels, frame.y, width * pixels, frame.height);
  return new Sprite(new Texture({ source, frame: slice, orig: new Rectangle(0, 0, width, orig.height), rotate }));
}
