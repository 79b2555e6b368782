import { Sprite } from 'pixi.js';
import { GAME_COLORS } from '../../../core/GameConstants.ts';
import type { Point } from '../../../core/Geometry.ts';
import { randomBetween } from '../../../core/Numbers.ts';
import { endSectionTimer, startSectionTimer } from '../../../core/ProfilerHooks.ts';
import { audioManager } from '../../../engine/AudioManager.ts';
import { hapticsService } from '../../../engine/HapticsService.ts';
import { backpackFullReason } from '../../../entities/backpack/Backpack.ts';
import type { BackpackItem } from '../../../entities/backpack/BackpackItem.ts';
import { cloneBackpackItem } from '../../../entities/backpack/BackpackItem.ts';
import type { CollectionItemEffect } from '../../../ui/effects/CollectionItemEffect.ts';
import { fitSpriteScale } from '../../../ui/layout/SpriteFit.ts';
import { itemIconTexture } from '../../../world/textures/ItemIcons.ts';
import type { RunContext } from '../RunContext.ts';
import { isRareItem } from '../rules/RunTuning.ts';

/** What is left of a tree is larger than a carrot, and a log flies a little askew. */
const TREE_ICON_SIZE = 42;
const LOG_ROTATION = -0.12;

export interface ItemFlight {
  /** From the run's pool of harvest items, to which the flight returns it. */
  item: BackpackItem;
  start: Readonly<Point>;
  /** The plants of a crop fly to the worker one by one, but only the last brings something to carry. */
  isOnlyForShow?: boolean;
  /** The quest cards take back the progress of this crop when its item finds no room. */
  poolId?: string;
}

/** Lets harvested items fly to the worker's back and into the backpack, or down beside him when it has no room. */
export class ItemCollection {
  private readonly effects: CollectionItemEffect[] = [];

  constructor(private readonly run: RunContext) {}

  startCollectionEffect(flight: ItemFlight): void {
    const { item, start, isOnlyForShow } = flight;
    const { iconKey } = item;
    const { backpack, player, pools, layers } = this.run;
    if (!isOnlyForShow && !backpack.canFitItem(item)) {
      this.refuse(flight, start);
      return;
    }
    audioManager.play('fly', { playbackRate: randomBetween(0.9, 1.2) });
    const effect = pools.acquireCollectionEffect();
    effect.reset({
      item,
      start,
      writeTarget: (out) => player.writeBackpackTarget(out),
      onLand: () => this.land(flight),
      onComplete: () => this.finish(flight),
      onRejected: () => this.refuse(flight, effect),
      onRenderBehindPlayerChange: (isBehind) => (isBehind ? layers.behindPlayer : layers.floats).addChild(effect),
      createVisual: iconKey ? () => createTreeIcon(iconKey) : undefined,
    });
    this.effects.push(effect);
    layers.floats.addChild(effect);
  }

  updateCollectionEffects(dt: number): void {
    const start = startSectionTimer();
    try {
      for (let i = this.effects.length - 1; i >= 0; i--) {
        const effect = this.effects[i];
        if (!effect?.update(dt)) continue;
        this.effects.splice(i, 1);
        this.run.pools.releaseCollectionEffect(effect);
      }
    } finally {
      endSectionTimer('collection-effects', start);
    }
  }

  /** False when there is no room for it. */
  tryAddItemWithBagSfx(item: Readonly<BackpackItem>): boolean {
    const { backpack, gateArrow, hud } = this.run;
    const usedCells = backpack.getUsedCells();
    if (!backpack.tryAddItem(item)) return false;
    gateArrow.windmillRules.recordCollectedItem(item);
    if (backpack.getUsedCells() > usedCells) {
      audioManager.play('bag');
      hud.playBackpackFillFeedback();
    }
    return true;
  }

  showBackpackFitBlockedFeedback(x: number, y: number): void {
    const { backpack, floats } = this.run;
    const isFull = backpackFullReason(backpack.getLiveState()) === 'full';
    floats.showFloatingText(isFull ? 'Backpack full!' : 'No room!', x, y, GAME_COLORS.warning);
    if (isFull) hapticsService.backpackFull();
  }

  private land({ item, isOnlyForShow }: ItemFlight): boolean {
    if (!isOnlyForShow && !this.tryAddItemWithBagSfx(item)) return false;
    audioManager.play('crop-enter-bag');
    return true;
  }

  private finish({ item, isOnlyForShow }: ItemFlight): void {
    const { player, pools, carryStack, floats, hudFeed } = this.run;
    if (!isOnlyForShow) {
      carryStack.syncPlayerBackpackStack(true);
      hapticsService.bundleAdded(isRareItem(item));
      floats.showFloatingText(`+${item.name}`, player.x, player.y - 54, GAME_COLORS.success);
      floats.showFloatingText(`+$${item.value}`, player.x + 24, player.y - 32, GAME_COLORS.button);
      hudFeed.updateHud();
    }
    pools.releaseHarvestItem(item);
  }

  /** There is no room: it falls down beside the worker, on the side from which it came. */
  private refuse({ item, poolId }: ItemFlight, from: Readonly<Point>): void {
    const { player, pools, bags, hud, hudFeed } = this.run;
    if (poolId !== undefined) hud.onPoolCollectCancel(poolId);
    bags.dropBlockedItem(cloneBackpackItem(item), from);
    audioManager.play('bag');
    this.showBackpackFitBlockedFeedback(player.x, player.y - 44);
    hudFeed.updateHud();
    pools.releaseHarvestItem(item);
  }
}

function createTreeIcon(iconKey: string): Sprite {
  const icon = new Sprite({ texture: itemIconTexture(iconKey), anchor: 0.5 });
  fitSpriteScale(icon, TREE_ICON_SIZE, TREE_ICON_SIZE);
  icon.rotation = iconKey === 'darkTree' ? 0 : LOG_ROTATION;
  return icon;
}
