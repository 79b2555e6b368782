import { createLogger } from '../core/Logger.ts';
import type { CropType, ItemType } from '../levels/CropCatalog.ts';
import type { InGameBoosterId } from '../systems/Boosters.ts';

/**
 * What a run announces, and what it tells with each. Nothing in the game uses `run:started`, `run:player-moved`,
 * `levelId` and `cropsHarvested` yet.
 */
export interface RunEventPayloads {
  'run:started': { levelId: string };
  /** In every frame in which the player steers. */
  'run:player-moved': { levelId: string };
  /** The last piece of a crop; the count has it already. */
  'run:crop-harvested': { levelId: string; cropId: string; cropsHarvested: number; cropType: CropType };
  /** An enemy has touched the worker, which tears him away from his work even where it does no harm. */
  'run:player-hit': { levelId: string };
  'run:booster-used': { levelId: string; boosterId: InGameBoosterId };
  'run:backpack-item-dropped': { levelId: string; itemId: string; cropType: ItemType };
  /** Both come before the run's result is made. After a Play On a run can fail or succeed once more. */
  'run:completed': { levelId: string };
  'run:failed': { levelId: string };
}

export type RunEventType = keyof RunEventPayloads;

/** A payload as listeners get it: what only some events tell may be missing. */
export interface RunEventPayload {
  readonly levelId: string;
  readonly cropId?: string;
  readonly cropsHarvested?: number;
  readonly cropType?: ItemType;
  readonly boosterId?: InGameBoosterId;
  readonly itemId?: string;
}

export type RunEventHandler = (type: RunEventType, payload: RunEventPayload) => void;

interface Subscription {
  readonly handler: RunEventHandler;
  hasFailed: boolean;
}

/**
 * Tells what happens in one run to whoever listens, at once and in the order of subscription. A listener that fails
 * harms neither those after him nor whoever tells.
 */
export class RunEventBus {
  /** Never changed in place: an emit that is under way goes on with the list it began with. */
  private subscriptions: readonly Subscription[] = [];

  emit<Type extends RunEventType>(type: Type, payload: Readonly<RunEventPayloads[Type]>): void {
    for (const subscription of this.subscriptions) {
      try {
        subscription.handler(type, payload);
      } catch (error) {
        if (!subscription.hasFailed) createLogger('run').error(`A listener to "${type}" has failed.`, error);
        subscription.hasFailed = true;
      }
    }
  }

  /** A handler listens once, however often it subscribes. */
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
