/*
 * Keeps finished effects for reuse, so that busy moments of a run seldom create new objects. Each
 * pool is a closure over a list of free items: `acquire` takes one out, and `release` resets it
 * and puts it back. Items in use are not tracked, so whoever acquires one must also release it.
 */
import type { Container, Texture } from 'pixi.js';
import { Sprite } from 'pixi.js';
import { trackGameAllocation } from '../../core/ProfilerHooks.ts';
import type { BackpackItem } from '../../entities/backpack/BackpackItem.ts';
import { createBlankHarvestItem } from '../../entities/backpack/BackpackItem.ts';
import { CollectionItemEffect } from '../../ui/effects/CollectionItemEffect.ts';
import { CropPopParticle } from '../../ui/effects/CropPopParticle.ts';
import { FloatingText } from '../../ui/effects/FloatingText.ts';
import { PopEffect } from '../../ui/effects/PopEffect.ts';

export interface FootprintMark {
  readonly sprite: Sprite;
  ageSeconds: number;
}

interface EffectPool<T> {
  acquire: () => T;
  release: (item: T) => void;
  /** Items that are not in use. */
  free: readonly T[];
}

interface EffectPoolOptions<T> {
  count: number;
  create: () => T;
  reset: (item: T) => void;
  /** Reported to the profiler when the pool was empty and a new item had to be created. */
  allocation: readonly [label: string, objects: number, bytes: number];
}

/**
 * One empty array shared by all reset items, so that a release allocates nothing.
 */
const NO_TRAITS: readonly string[] = [];

/** Object pools for frequent, short-lived effects. They are filled before the run begins. */
export class RunEffectPools {
  private readonly cropPopParticles = createPool({
    count: 192,
    create: () => new CropPopParticle(),
    reset: hide,
    allocation: ['crop-pop-particle', 1, 256],
  });
  private readonly popEffects = createPool({
    count: 48,
    create: () => new PopEffect(),
    reset: hide,
    allocation: ['pop-effect', 1, 384],
  });
  private readonly floatingTexts = createPool({
    count: 48,
    create: () => new FloatingText(),
    reset: hide,
    allocation: ['floating-text', 1, 384],
  });
  private readonly harvestItems = createPool<BackpackItem>({
    count: 96,
    create: createBlankHarvestItem,
    // Clears only the traits; the other fields keep their last values while the item waits.
    reset: (item) => {
      item.traits = NO_TRAITS;
    },
    allocation: ['harvest-backpack-item', 1, 192],
  });
  private readonly collectionEffects = createPool({
    count: 48,
    create: () => new CollectionItemEffect(),
    reset: (effect) => effect.release(),
    allocation: ['collection-effect', 1, 768],
  });
  private readonly footprintMarks = createPool<FootprintMark>({
    count: 6,
    // Starts hidden, as a released mark does, so new and reused marks need the same handling.
    create: () => ({
      sprite: new Sprite({ label: 'footprint', anchor: 0.5, visible: false, roundPixels: true }),
      ageSeconds: 0,
    }),
    reset: (mark) => {
      mark.ageSeconds = 0;
      hide(mark.sprite);
    },
    allocation: ['footprint-mark', 2, 256],
  });

  /**
   * These fields must stay below the pools, because initializers run in order. The functions don't
   * use `this` and can be passed on as callbacks.
   */
  readonly acquireCropPopParticle = this.cropPopParticles.acquire;
  readonly releaseCropPopParticle = this.cropPopParticles.release;
  readonly acquirePopEffect = this.popEffects.acquire;
  readonly releasePopEffect = this.popEffects.release;
  readonly acquireFloatingText = this.floatingTexts.acquire;
  readonly releaseFloatingText = this.floatingTexts.release;
  readonly acquireHarvestItem = this.harvestItems.acquire;
  readonly releaseHarvestItem = this.harvestItems.release;
  readonly acquireCollectionEffect = this.collectionEffects.acquire;
  readonly releaseCollectionEffect = this.collectionEffects.release;
  readonly releaseFootprintMark = this.footprintMarks.release;

  acquireFootprintMark(texture: Texture): FootprintMark {
    const mark = this.footprintMarks.acquire();
    mark.sprite.texture = texture;
    return mark;
  }

  /** Destroys only the unused effects; those in use are destroyed with the layer that shows them. */
  destroy(): void {
    for (const { free } of [this.cropPopParticles, this.popEffects, this.floatingTexts, this.collectionEffects]) {
      for (const effect of free) effect.destroy({ children: true });
    }
    // Without options, Pixi destroys the sprite but keeps its texture, which other sprites may
    // share.
    for (const { sprite } of this.footprintMarks.free) sprite.destroy();
  }
}

/**
 * The count is a starting size, not a limit. With 6 footprints in use, a seventh `acquire` creates
 * another mark, and once all are released the list holds 7.
 */
function createPool<T>({ count, create, reset, allocation }: EffectPoolOptions<T>): EffectPool<T> {
  const free = Array.from({ length: count }, create);
  return {
    acquire: () => {
      const item = free.pop();
      if (item) return item;
      trackGameAllocation(...allocation);
      return create();
    },
    // Release an item only once per `acquire`: a second call would list it twice and hand it to
    // two users.
    release: (item) => {
      reset(item);
      free.push(item);
    },
    free,
  };
}

/**
 * Detaching matters too: a layer destroyed with its children would otherwise take the waiting view
 * with it. `acquire` doesn't undo either step.
 */
function hide(view: Container): void {
  view.visible = false;
  view.removeFromParent();
}
