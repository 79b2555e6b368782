import type { Sprite } from 'pixi.js';
import { FIELD_WORD_COLORS } from '../../../core/GameConstants.ts';
import type { Point } from '../../../core/Geometry.ts';
import { randomBetween } from '../../../core/Numbers.ts';
import { hapticsService } from '../../../engine/page/HapticsService.ts';
import { audioManager } from '../../../engine/sound/AudioManager.ts';
import type { BackpackItem } from '../../../entities/backpack/BackpackItem.ts';
import { cloneBackpackItem, getItemType } from '../../../entities/backpack/BackpackItem.ts';
import type { ItemType } from '../../../levels/CropCatalog.ts';
import { ITEM_DEFINITIONS } from '../../../levels/CropCatalog.ts';
import type { CollectionItemEffect } from '../../../ui/effects/CollectionItemEffect.ts';
import { createFittedSprite } from '../../../ui/layout/SpriteFit.ts';
import { MotionList } from '../../../ui/motion/MotionList.ts';
import { itemIconTexture } from '../../../world/textures/ItemIcons.ts';
import type { RunBasics } from '../RunBasics.ts';
import { isRareItem } from '../rules/RunTuning.ts';
import type { BackpackPacking } from './BackpackPacking.ts';
import type { CarryStackSync } from './CarryStackSync.ts';
import type { DroppedBags } from './DroppedBags.ts';

/**
 * The flying icons of items that are carried as blocks, such as wood and wheat, are larger than vegetables, and most
 * are tilted.
 */
const TREE_ICON_SIZE = 42;
const LOG_ROTATION = -0.12;

export interface ItemFlight {
  /** Comes from the run's pool of harvest items and returns there after the flight. */
  item: BackpackItem;
  start: Readonly<Point>;
  /** True for all plants of a crop but the last: they fly to the worker, but add nothing to the backpack. */
  isOnlyForShow?: boolean;
  /** Crop whose progress on the quest cards is cancelled if there is no room for the item. */
  poolId?: string;
}

interface ItemCollectionNeeds
  extends Pick<RunBasics, 'level' | 'worker' | 'backpack' | 'events' | 'layers' | 'hud' | 'pools' | 'floats'> {
  carryStack: CarryStackSync;
  packing: BackpackPacking;
  bags: DroppedBags;
}

/** Lets harvested items fly into the backpack, or drop beside the worker if there is no room. */
export class ItemCollection {
  private readonly effects: MotionList<CollectionItemEffect>;

  constructor(private readonly needs: ItemCollectionNeeds) {
    this.effects = new MotionList((effect, dt) => effect.update(dt), needs.pools.releaseCollectionEffect);
  }

  startCollectionEffect(flight: ItemFlight): void {
    const { item, start, isOnlyForShow } = flight;
    const itemType = getItemType(item);
    const { backpack, worker, pools, layers } = this.needs;
    if (!isOnlyForShow && !backpack.canFitItem(item)) {
      this.refuse(flight, start);
      return;
    }
    audioManager.play('fly', { playbackRate: randomBetween(0.9, 1.2) });
    const effect = pools.acquireCollectionEffect();
    effect.reset({
      item,
      start,
      writeTarget: (out) => worker.writeBackpackTarget(out),
      onLand: () => this.land(flight),
      onComplete: () => this.finish(flight),
      onRejected: () => this.refuse(flight, effect),
      onRenderBehindPlayerChange: (isBehind) => (isBehind ? layers.behindPlayer : layers.floats).addChild(effect),
      createVisual:
        itemType && ITEM_DEFINITIONS[itemType].block ? () => createTreeItemFlyoutVisual(itemType) : undefined,
    });
    this.effects.add(effect);
    layers.floats.addChild(effect);
  }

  update(dt: number): void {
    this.effects.update(dt);
  }

  private land({ item, isOnlyForShow }: ItemFlight): boolean {
    if (!isOnlyForShow && !this.needs.packing.tryAddItemWithBagSfx(item)) return false;
    audioManager.play('crop-enter-bag');
    return true;
  }

  private finish({ item, isOnlyForShow }: ItemFlight): void {
    const { level, worker, pools, events, carryStack, floats } = this.needs;
    if (!isOnlyForShow) {
      carryStack.syncPlayerBackpackStack(true);
      hapticsService.bundleAdded(isRareItem(item));
      floats.showFloatingText(`+${item.name}`, worker.x, worker.y - 54, FIELD_WORD_COLORS.gain);
      floats.showFloatingText(`+$${item.value}`, worker.x + 24, worker.y - 32, FIELD_WORD_COLORS.coins);
      events.emit('run:item-collected', { levelId: level.id, itemId: item.id, cropType: getItemType(item) });
    }
    pools.releaseHarvestItem(item);
  }

  /** Drops an item for which there is no room, on the side of the worker from which it came. */
  private refuse({ item, poolId }: ItemFlight, from: Readonly<Point>): void {
    const { worker, pools, bags, hud, packing } = this.needs;
    if (poolId !== undefined) hud.onPoolCollectCancel(poolId);
    bags.dropCollectionItemOnBlockedBackpackFit(cloneBackpackItem(item), from);
    audioManager.play('bag');
    packing.showBackpackFitBlockedFeedback(worker.x, worker.y - 44);
    pools.releaseHarvestItem(item);
  }
}

function createTreeItemFlyoutVisual(cropType: ItemType): Sprite {
  const icon = createFittedSprite(itemIconTexture(cropType), TREE_ICON_SIZE);
  icon.rotation = cropType === 'Dark Tree' ? 0 : LOG_ROTATION;
  return icon;
}
