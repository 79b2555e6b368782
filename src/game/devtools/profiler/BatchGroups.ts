/*
 * Compares each batch with the one before it to find why it was begun, then adds it to the
 * matching group in the pass's batchBreakdown. The groups live in the pass; only the last batch
 * and its pass are remembered here, so count must be called in drawing order.
 */
import type { Batch } from 'pixi.js';
import { summarizeBatchOwners, summarizeBatchPipes } from './DrawOwners.ts';
import type { BatchBreakReason, BatchDescription, RenderPassCounters } from './GlFrameCounters.ts';

/** Groups the batches of a pass that are alike in all that a report tells of them. */
export class BatchGroups {
  private lastBatch: Batch | null = null;
  private lastPass: RenderPassCounters | null = null;

  count(batch: Batch, pass: RenderPassCounters): void {
    // A change of pass hides the previous batch, so the reason becomes 'first', even on returning
    // to an earlier pass.
    const breakReason = findBreakReason(batch, pass === this.lastPass ? this.lastBatch : null);
    this.lastBatch = batch;
    this.lastPass = pass;

    const description = describeBatch(batch, breakReason);
    let entry = pass.batchBreakdown.find(({ key }) => key === description.key);
    if (!entry) {
      entry = { ...description, drawCalls: 0, drawElementIndices: 0, elementCount: 0 };
      pass.batchBreakdown.push(entry);
    }
    entry.drawCalls++;
    entry.drawElementIndices += batch.size;
    entry.elementCount += batch.elements.length;
  }
}

function describeBatch(batch: Batch, breakReason: BatchBreakReason): BatchDescription {
  const { batcher, blendMode, topology, textures, elements } = batch;
  const owners = summarizeBatchOwners(elements);
  const pipes = summarizeBatchPipes(elements);
  // The break reason and the counted owners are part of the key, so batches that differ only in
  // these form separate groups.
  const facts = [batcher.name, blendMode, topology, textures.count, breakReason, owners.join('|'), pipes.join('|')];
  return {
    key: facts.join(';'),
    breakReason,
    batcherName: batcher.name,
    blendMode,
    topology,
    textureCount: textures.count,
    owners,
    pipes,
  };
}

/**
 * The first difference wins: a batch with another batcher and another blend mode is reported as
 * 'batcher'.
 */
function findBreakReason({ batcher, blendMode, topology }: Batch, last: Batch | null): BatchBreakReason {
  if (!last) return 'first';
  if (batcher.name !== last.batcher.name) return 'batcher';
  if (blendMode !== last.blendMode) return 'blend';
  if (topology !== last.topology) return 'topology';
  // Inferred from the previous batch: if it held 16 textures of at most 16, it was full. Otherwise
  // none of the compared facts explains the break.
  return last.textures.count >= last.batcher.maxTextures ? 'texture-limit' : 'instruction-boundary';
}
