import type { Texture } from 'pixi.js';
import { Sprite } from 'pixi.js';

/** Creates a picture that just fits into a box around its origin. */
export function createFittedSprite(texture: Texture, width: number, height = width): Sprite {
  const sprite = new Sprite({ texture, anchor: 0.5 });
  fitSpriteScale(sprite, width, height);
  return sprite;
}

/** Scales the sprite up or down, so that its texture just fits into the box. */
export function fitSpriteScale(sprite: Sprite, width: number, height: number): void {
  const { texture } = sprite;
  sprite.scale.set(Math.min(width / Math.max(1, texture.width), height / Math.max(1, texture.height)));
}

/**
 * Like `fitSpriteScale`, but refuses a picture without a size.
 * @public
 */
export function fitSpriteScaleStrict(sprite: Sprite, width: number, height: number): void {
  const { texture, label } = sprite;
  if (!(texture.width > 0 && texture.height > 0)) {
    throw new Error(`Shop sprite "${label || '(unlabeled)'}" has an invalid texture size.`);
  }
  fitSpriteScale(sprite, width, height);
}

export function setSpriteWidthKeepAspect(sprite: Sprite, width: number): void {
  const { texture } = sprite;
  sprite.setSize(width, (width * Math.max(1, texture.height)) / Math.max(1, texture.width));
}

export function replaceSpriteTextureKeepingSize(sprite: Sprite, texture: Texture): void {
  const width = Math.max(1, sprite.width);
  const height = Math.max(1, sprite.height);
  sprite.texture = texture;
  sprite.setSize(width, height);
}
