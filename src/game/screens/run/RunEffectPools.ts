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
  /** Destroys the unused items; those in use are destroyed with the layer that shows them. */
  destroy: () => void;
}

interface EffectPoolOptions<T> {
  count: number;
  create: () => T;
  reset: (item: T) => void;
  /** Returns null for items that are not drawn. */
  viewOf: (item: T) => Container | null;
  /** Reported to the profiler when the pool was empty and a new item had to be created. */
  allocation: readonly [label: string, objects: number, bytes: number];
}

const NO_TRAITS: readonly string[] = [];
const VIEW_ITSELF = <T extends Container>(view: T): T => view;

/** Object pools for frequent, short-lived effects. They are filled before the run begins. */
export class RunEffectPools {
  private readonly cropPopParticles = createPool({
    count: 192,
    create: () => new CropPopParticle(),
    reset: hide,
    viewOf: VIEW_ITSELF,
    allocation: ['crop-pop-particle', 1, 256],
  });
  private readonly popEffects = createPool({
    count: 48,
    create: () => new PopEffect(),
    reset: hide,
    viewOf: VIEW_ITSELF,
    allocation: ['pop-effect', 1, 384],
  });
  private readonly floatingTexts = createPool({
    count: 48,
    create: () => new FloatingText(),
    reset: hide,
    viewOf: VIEW_ITSELF,
    allocation: ['floating-text', 1, 384],
  });
  private readonly harvestItems = createPool<BackpackItem>({
    count: 96,
    create: createBlankHarvestItem,
    reset: (item) => {
      item.traits = NO_TRAITS;
    },
    viewOf: () => null,
    allocation: ['harvest-backpack-item', 1, 192],
  });
  private readonly collectionEffects = createPool({
    count: 48,
    create: () => new CollectionItemEffect(),
    reset: (effect) => effect.release(),
    viewOf: VIEW_ITSELF,
    allocation: ['collection-effect', 1, 768],
  });
  private readonly footprintMarks = createPool<FootprintMark>({
    count: 6,
    create: () => ({
      sprite: new Sprite({ label: 'footprint', anchor: 0.5, visible: false, roundPixels: true }),
      ageSeconds: 0,
    }),
    reset: (mark) => {
      mark.ageSeconds = 0;
      hide(mark.sprite);
    },
    viewOf: (mark) => mark.sprite,
    allocation: ['footprint-mark', 2, 256],
  });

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

  destroy(): void {
    this.cropPopParticles.destroy();
    this.popEffects.destroy();
    this.floatingTexts.destroy();
    this.collectionEffects.destroy();
    this.footprintMarks.destroy();
  }
}

function createPool<T>({ count, create, reset, viewOf, allocation }: EffectPoolOptions<T>): EffectPool<T> {
  const free = Array.from({ length: count }, create);
  return {
    acquire: () => {
      const item = free.pop();
      if (item) return item;
      trackGameAllocation(...allocation);
      return create();
    },
    release: (item) => {
      reset(item);
      free.push(item);
    },
    destroy: () => {
      for (const item of free) viewOf(item)?.destroy({ children: true });
      free.length = 0;
    },
  };
}

function hide(view: Container): void {
  view.visible = false;
  view.removeFromParent();
}
