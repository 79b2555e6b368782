import { FIELD_WORD_COLORS } from '../../../core/GameConstants.ts';
import { audioManager } from '../../../engine/sound/AudioManager.ts';
import type { PlacedBackpackItem } from '../../../entities/backpack/Backpack.ts';
import { getItemType } from '../../../entities/backpack/BackpackItem.ts';
import type { RunBasics } from '../RunBasics.ts';
import { findBackpackDroppingCandidate } from '../rules/SpareItems.ts';
import type { CarryStackSync } from './CarryStackSync.ts';
import type { DroppedBags } from './DroppedBags.ts';

/** Minimum distance to the side at which an item lands that the player drops. */
const DROP_DISTANCE = 64;
/** Time during which the worker does not pick up an item that the player has dropped. */
const LEAVE_SECONDS = 5;

interface BackpackMenuNeeds
  extends Pick<RunBasics, 'level' | 'facts' | 'worker' | 'backpack' | 'events' | 'goals' | 'floats' | 'movement'> {
  carryStack: CarryStackSync;
  bags: DroppedBags;
}

/** Handles the player's actions in the open backpack: selecting an item and dropping it. */
export class BackpackMenu {
  private selectedId: string | null = null;

  constructor(private readonly needs: BackpackMenuNeeds) {}

  /** Null if no item is selected, or if the selected one has left the backpack. */
  get selectedItem(): PlacedBackpackItem | null {
    const item = this.needs.backpack.getItem(this.selectedId);
    if (!item) this.selectedId = null;
    return item;
  }

  selectBackpackItem(id: string | null): void {
    this.selectedId = id;
  }

  /**
   * Drops the item beside the worker, on a side with enough room. The next spare item is selected automatically, so
   * that making room takes only one tap per item.
   */
  dropSelectedItem(): void {
    const { level, worker, backpack, events, goals, floats, movement, carryStack, bags } = this.needs;
    const id = this.selectedId;
    if (id === null) return;
    const stackVisualKey = carryStack.getDroppedCarryStackVisualKeyForItem(id);
    const item = backpack.dropItem(id);
    this.selectedId = null;
    if (!item) return;
    this.selectedId = findBackpackDroppingCandidate(backpack.getLiveState().items, goals.computeGoalProgress());
    const side = this.pickMenuDropSide();
    bags.spawnDroppedBag({
      item,
      start: { x: worker.x + side * 8, y: movement.clampWorldY(worker.y - 72) },
      target: {
        x: worker.x + side * (DROP_DISTANCE + Math.random() * 18),
        y: worker.y + 54 + Math.random() * 18,
      },
      durationSeconds: 0.56,
      arcHeight: 92,
      spin: side * 1.25,
      peakScale: 0.34,
      landingScale: 1,
      landedRotation: side * 0.08,
      stackVisualKey,
      leaveSeconds: LEAVE_SECONDS,
    });
    audioManager.play('bag');
    floats.showFloatingText(`Dropped ${item.name}`, worker.x, worker.y - 38, FIELD_WORD_COLORS.gain);
    events.emit('run:backpack-item-dropped', { levelId: level.id, itemId: id, cropType: getItemType(item) });
    carryStack.syncPlayerBackpackStack();
  }

  private pickMenuDropSide(): -1 | 1 {
    const { facts, worker, movement } = this.needs;
    const hasRoomLeft = worker.x - movement.clampWorldX(0) >= DROP_DISTANCE;
    const hasRoomRight = movement.clampWorldX(facts.worldWidth) - worker.x >= DROP_DISTANCE;
    if (hasRoomLeft !== hasRoomRight) return hasRoomRight ? 1 : -1;
    return Math.random() > 0.5 ? 1 : -1;
  }
}
