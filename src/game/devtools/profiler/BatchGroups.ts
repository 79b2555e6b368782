import type { Batch, BatchableElement } from 'pixi.js';
import { describeBatchOwner, summarizeBatchOwners, summarizeBatchPipes } from './DrawOwners.ts';
import type { BatchBreakReason, BatchDescription, RenderPassCounters } from './GlFrameCounters.ts';

/**
 * Groups batches by the reason why they began and by their owner. Everything else in a batch changes as the camera
 * moves, so only the first batch of a group is described.
 */
export class BatchGroups {
  private readonly known = new Map<string, BatchDescription>();
  /** Cached, because every batch needs its owner in every frame. */
  private readonly owners = new WeakMap<BatchableElement, string>();
  private lastBatch: Batch | null = null;
  private lastPass: RenderPassCounters | null = null;

  reset(): void {
    this.known.clear();
  }

  count(batch: Batch, pass: RenderPassCounters): void {
    const breakReason = findBreakReason(batch, pass === this.lastPass ? this.lastBatch : null);
    this.lastBatch = batch;
    this.lastPass = pass;

    const description = this.describe(batch, breakReason);
    let entry = pass.batchBreakdown.find(({ key }) => key === description.key);
    if (!entry) {
      entry = { ...description, drawCalls: 0, drawElementIndices: 0, elementCount: 0 };
      pass.batchBreakdown.push(entry);
    }
    entry.drawCalls++;
    entry.drawElementIndices += batch.size;
    entry.elementCount += batch.elements.length;
  }

  private describe(batch: Batch, breakReason: BatchBreakReason): BatchDescription {
    const { batcher, blendMode, topology, textures, elements } = batch;
    const key = `${breakReason};${batcher.name};${blendMode};${topology};${this.findOwner(elements[0])}`;
    const known = this.known.get(key);
    if (known) return known;
    const description: BatchDescription = {
      key,
      breakReason,
      batcherName: batcher.name,
      blendMode,
      topology,
      textureCount: textures.count,
      owners: summarizeBatchOwners(elements),
      pipes: summarizeBatchPipes(elements),
    };
    this.known.set(key, description);
    return description;
  }

  private findOwner(element?: BatchableElement): string {
    if (!element) return 'unknown';
    const owner = this.owners.get(element) ?? describeBatchOwner(element);
    this.owners.set(element, owner);
    return owner;
  }
}

function findBreakReason({ batcher, blendMode, topology }: Batch, last: Batch | null): BatchBreakReason {
  if (!last) return 'first';
  if (batcher.name !== last.batcher.name) return 'batcher';
  if (blendMode !== last.blendMode) return 'blend';
  if (topology !== last.topology) return 'topology';
  return last.textures.count >= last.batcher.maxTextures ? 'texture-limit' : 'instruction-boundary';
}
