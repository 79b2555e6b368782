import { createLogger } from '../core/Logger.ts';
import type { CropType, ItemType } from '../levels/CropCatalog.ts';
import type { InGameBoosterId } from '../systems/Boosters.ts';

/** Events of a run and their payloads. */
export interface RunEventPayloads {
  'run:started': { levelId: string };
  'run:player-moved': { levelId: string };
  /** Emitted for the last piece of a crop; `cropsHarvested` already includes it. */
  'run:crop-harvested': { levelId: string; cropId: string; cropsHarvested: number; cropType: CropType };
  /** Emitted when a harvested item has entered the backpack, but not for bags that are picked up again. */
  'run:item-collected': { levelId: string; itemId: string; cropType: ItemType | null };
  /** Emitted when the worker begins to dig at an exit. */
  'run:extraction-started': { levelId: string };
  /** Emitted when an enemy touches the worker, which interrupts his work even if it does no harm. */
  'run:player-hit': { levelId: string };
  'run:booster-used': { levelId: string; boosterId: InGameBoosterId };
  'run:backpack-item-dropped': { levelId: string; itemId: string; cropType: ItemType | null };
  /**
   * Both are emitted before the run's result is created. A run continued after a failure can fail or succeed once more.
   */
  'run:completed': { levelId: string };
  'run:failed': { levelId: string };
}

export type RunEventType = keyof RunEventPayloads;

/** An event as its listeners receive it. */
export type RunEvent = {
  [Type in RunEventType]: { readonly type: Type; readonly payload: Readonly<RunEventPayloads[Type]> };
}[RunEventType];

export type RunEventHandler = (event: RunEvent) => void;

interface Subscription {
  readonly handler: RunEventHandler;
  hasFailed: boolean;
}

/**
 * Delivers the events of one run to its listeners, synchronously and in the order of subscription. A listener that
 * throws affects neither the other listeners nor the sender.
 */
export class RunEventBus {
  /** Replaced instead of changed in place, so that an emit in progress finishes with the list it started with. */
  private subscriptions: readonly Subscription[] = [];

  emit<Type extends RunEventType>(type: Type, payload: Readonly<RunEventPayloads[Type]>): void {
    const event = { type, payload } as RunEvent;
    for (const subscription of this.subscriptions) {
      try {
        subscription.handler(event);
      } catch (error) {
        if (!subscription.hasFailed) createLogger('run').error(`A listener to "${type}" has failed.`, error);
        subscription.hasFailed = true;
      }
    }
  }

  clear(): void {
    this.subscriptions = [];
  }

  /** A handler is called once per event, however often it subscribes. */
  subscribe(handler: RunEventHandler): () => void {
    let subscription = this.subscriptions.find((known) => known.handler === handler);
    if (!subscription) {
      subscription = { handler, hasFailed: false };
      this.subscriptions = [...this.subscriptions, subscription];
    }
    return () => {
      this.subscriptions = this.subscriptions.filter((known) => known !== subscription);
    };
  }
}
