import type { Sprite, Text, Texture } from 'pixi.js';
import type { Rect } from '../../core/Geometry.ts';
import { fitTextWithin } from './TextFit.ts';

/** Scales the sprite, up or down, so that its texture just fits the box. */
export function fitSpriteScale(sprite: Sprite, width: number, height: number): void {
  const { texture } = sprite;
  sprite.scale.set(Math.min(width / Math.max(1, texture.width), height / Math.max(1, texture.height)));
}

/** As `fitSpriteScale`, for shop art whose texture must be there. */
export function fitSpriteScaleStrict(sprite: Sprite, width: number, height: number): void {
  if (sprite.texture.width <= 0 || sprite.texture.height <= 0) {
    throw new Error(`Shop sprite "${sprite.label || '(unlabeled)'}" has an invalid texture size.`);
  }
  fitSpriteScale(sprite, width, height);
}

export function setSpriteWidthKeepAspect(sprite: Sprite, width: number): void {
  const { texture } = sprite;
  sprite.setSize(width, (width * Math.max(1, texture.height)) / Math.max(1, texture.width));
}

/** Puts the middle of the node on the middle of the box, at its own size or smaller. */
export function centerAndFitInRect(node: Sprite | Text, box: Readonly<Rect>): void {
  node.anchor.set(0.5);
  node.position.set(box.x + box.width / 2, box.y + box.height / 2);
  fitTextWithin(node, box.width, box.height);
}

export function replaceSpriteTextureKeepingSize(sprite: Sprite, texture: Texture): void {
  const width = Math.max(1, sprite.width);
  const height = Math.max(1, sprite.height);
  sprite.texture = texture;
  sprite.setSize(width, height);
}
