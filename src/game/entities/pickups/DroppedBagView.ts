import { Container, Graphics } from 'pixi.js';
import { trackGameAllocation } from '../../core/ProfilerHooks.ts';
import { createFittedSprite } from '../../ui/layout/SpriteFit.ts';
import { carryBagTexture } from '../../world/textures/ItemIcons.ts';
import type { BackpackItem } from '../backpack/BackpackItem.ts';
import { getItemType } from '../backpack/BackpackItem.ts';
import { createItemPicture } from '../backpack/ItemPicture.ts';
import { createCarryStackBlock } from '../crops/CarryStackBlocks.ts';

const BAG_SIZE = { width: 38, height: 27 };
const BADGE_Y = -23;
const BADGE_RADIUS = 12;
/** The icon is as high as its picture makes it. */
const BADGE_ICON_SIZE = { width: 19, height: Number.POSITIVE_INFINITY };

/** An item that fell off the worker's back, as a bag or block on the ground. */
export class DroppedBagView extends Container {
  /** Shows what is inside; the caller adds it to a layer above the world so that nothing covers it. */
  readonly badge: Container;

  /** `stackVisualKey` names the block in which the item was carried; null draws its bag instead. */
  constructor(item: Readonly<BackpackItem>, stackVisualKey: string | null) {
    super({ label: 'dropped-bag' });
    const shadow = new Graphics().ellipse(0, 11, 17, 6).fill({ color: 0x111510, alpha: 0.32 });
    const block = stackVisualKey === null ? null : createCarryStackBlock(stackVisualKey);
    this.addChild(shadow, block ?? createBag(item));
    this.badge = createBadge(item);
    trackGameAllocation('dropped-bag-view', 7, 1280);
  }

  /** Keeps the badge over the bag. Must be called whenever the bag has moved. */
  syncBadge(): void {
    this.badge.visible = this.visible;
    this.badge.position.copyFrom(this.position);
    this.badge.scale.copyFrom(this.scale);
  }

  override destroy(): void {
    this.badge.destroy({ children: true });
    super.destroy({ children: true });
  }
}

function createBag(item: Readonly<BackpackItem>): Container {
  const type = getItemType(item);
  const texture = type && carryBagTexture(type);
  if (texture) return createFittedSprite(texture, BAG_SIZE.width, BAG_SIZE.height);
  return new Graphics().roundRect(-14, -10, 28, 20, 5).fill(item.color).stroke({ width: 2, color: 0x15100c });
}

function createBadge(item: Readonly<BackpackItem>): Container {
  const badge = new Container({ label: 'dropped-bag-badge' });
  const disc = new Graphics().circle(0, BADGE_Y, BADGE_RADIUS).fill({ color: 0xfff4e9, alpha: 0.94 });
  disc.stroke({ width: 2, color: 0x2a1b13, alpha: 0.72 });
  const icon = createItemPicture(item, BADGE_ICON_SIZE);
  icon.y = BADGE_Y;
  badge.addChild(disc, icon);
  return badge;
}
