/*
 * Builds extra backpack slots by copying the background of a template slot. Only the background is
 * copied, so nothing else inside the template ends up in the new slot.
 */
import { Container, NineSliceSprite, Sprite } from 'pixi.js';

const BACKGROUND = 'itembg';

/** Creates a slot that looks like the given one. */
export function createGeneratedSlot(label: string, template: Container | undefined): Container {
  if (!template) throw new Error('Backpack dialog is missing item slot templates.');
  return new Container({ label, children: [cloneSlotBackground(template)] });
}

export function cloneSlotBackground(slot: Container): Container {
  const background = slot.getChildByLabel(BACKGROUND);
  if (!background) throw new Error('Backpack dialog slot template is missing the item background.');
  // `clonePicture` carries over the texture and size, and these are the remaining properties that
  // place and show it. Scale is left out, because width and height already account for it.
  const { label, x, y, rotation, alpha, visible, zIndex } = background;
  return Object.assign(clonePicture(background), { label, x, y, rotation, alpha, visible, zIndex });
}

function clonePicture(picture: Container): Sprite | NineSliceSprite {
  if (picture instanceof NineSliceSprite) {
    // The four border widths are needed so that the corners keep their shape at the copied size.
    const { texture, leftWidth, topHeight, rightWidth, bottomHeight, width, height } = picture;
    return new NineSliceSprite({ texture, leftWidth, topHeight, rightWidth, bottomHeight, width, height });
  }
  if (picture instanceof Sprite) {
    const { texture, anchor, width, height } = picture;
    return new Sprite({ texture, anchor: { x: anchor.x, y: anchor.y }, width, height });
  }
  throw new Error('Backpack dialog item background must be a sprite or nine-slice.');
}
