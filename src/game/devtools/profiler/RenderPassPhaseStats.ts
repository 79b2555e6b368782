/*
 * Collects the counters of one render pass frame by frame and turns them into averages and maxima
 * for a phase. The figures of the whole pass go into one tally, while its batches and its other
 * draws go into two maps of groups, where entries with the same key are added up. GPU times come
 * in separately with their own sample count, so their average does not depend on the number of
 * frames. Summarizing only reads the sums and nothing resets them, so each phase needs a new
 * object.
 */
import type { BatchBreakdownEntry, RenderPassCounters, UnbatchedBreakdownEntry } from './GlFrameCounters.ts';
import type { GpuPassSample } from './GpuPassTimer.ts';
import { Tally } from './Tally.ts';

/**
 * Each name must be a numeric field of the pass counters, because addFrame hands the counters to
 * the tally as they are.
 */
const PASS_FIGURES = [
  'renderSubmissions',
  'drawCalls',
  'drawElementIndices',
  'unbatchedDrawCalls',
  'unbatchedDrawElementIndices',
  'bufferUploadBytes',
] as const;
const DRAW_FIGURES = ['drawCalls', 'drawElementIndices'] as const;
const BATCH_LIMIT = 12;
const UNBATCHED_LIMIT = 8;

/**
 * Maximum number of groups of each kind. Batches change as the camera moves, so a long phase would collect them without
 * end. When there are too many, the half with the fewest draws is dropped.
 */
const MAX_HELD_GROUPS = 1000;

interface DrawGroup<Entry> {
  /** The first entry of the group, which describes all of it. */
  first: Entry;
  /**
   * The maximum here is that of a single added entry.
   */
  tally: Tally<(typeof DRAW_FIGURES)[number]>;
  /** Total number of elements for batches, or of vertices for other draws. */
  sizeTotal: number;
}

type DrawGroups<Entry> = Map<string, DrawGroup<Entry>>;

/** Statistics of one render pass over a phase. */
export class RenderPassPhaseStats {
  private readonly tally = new Tally(PASS_FIGURES);
  private readonly gpu = { totalMs: 0, maxMs: 0, samples: 0 };
  private readonly batches: DrawGroups<BatchBreakdownEntry> = new Map();
  private readonly unbatched: DrawGroups<UnbatchedBreakdownEntry> = new Map();

  constructor(private readonly label: string) {}

  addFrame(pass: RenderPassCounters): void {
    this.tally.add(pass);
    for (const batch of pass.batchBreakdown) addDraws(this.batches, batch, batch.elementCount);
    for (const draws of pass.unbatchedBreakdown) addDraws(this.unbatched, draws, draws.drawArrayVertices);
  }

  addGpuSample({ totalMs, maxMs, samples }: GpuPassSample): void {
    this.gpu.totalMs += totalMs;
    // Starts at 0, so it stays 0 until a sample arrives.
    this.gpu.maxMs = Math.max(this.gpu.maxMs, maxMs);
    this.gpu.samples += samples;
  }

  get averageGpuMs(): number {
    // Without samples this is 0 / 1, so the result is 0 and not NaN.
    return this.gpu.totalMs / Math.max(1, this.gpu.samples);
  }

  /** Returns averages over this number of frames. */
  summarize(frameCount: number) {
    const { total, max } = this.tally;
    // Groups are divided by all frames of the phase, also those in which they drew nothing. A
    // batch with 4 draws in 30 of 120 frames gets an average of 1 and a maximum of 4.
    const frames = Math.max(1, frameCount);
    return {
      label: this.label,
      avgRenderSubmissions: total.renderSubmissions / frames,
      maxRenderSubmissions: max.renderSubmissions,
      avgDrawCalls: total.drawCalls / frames,
      maxDrawCalls: max.drawCalls,
      avgDrawElementIndices: total.drawElementIndices / frames,
      maxDrawElementIndices: max.drawElementIndices,
      avgUnbatchedDrawCalls: total.unbatchedDrawCalls / frames,
      maxUnbatchedDrawCalls: max.unbatchedDrawCalls,
      avgUnbatchedDrawElementIndices: total.unbatchedDrawElementIndices / frames,
      avgBufferUploadBytes: total.bufferUploadBytes / frames,
      maxBufferUploadBytes: max.bufferUploadBytes,
      avgGpuMs: this.averageGpuMs,
      maxGpuMs: this.gpu.maxMs,
      gpuSamples: this.gpu.samples,
      batchBreakdown: listLargest(this.batches, BATCH_LIMIT).map(({ first, tally, sizeTotal }) => ({
        avgDrawCalls: tally.total.drawCalls / frames,
        maxDrawCalls: tally.max.drawCalls,
        avgDrawElementIndices: tally.total.drawElementIndices / frames,
        avgElementCount: sizeTotal / frames,
        blendMode: first.blendMode,
        topology: first.topology,
        textureCount: first.textureCount,
        breakReason: first.breakReason,
        batcherName: first.batcherName,
        owners: first.owners,
        pipes: first.pipes,
      })),
      unbatchedBreakdown: listLargest(this.unbatched, UNBATCHED_LIMIT).map(({ first, tally, sizeTotal }) => ({
        avgDrawCalls: tally.total.drawCalls / frames,
        maxDrawCalls: tally.max.drawCalls,
        avgDrawArrayVertices: sizeTotal / frames,
        avgDrawElementIndices: tally.total.drawElementIndices / frames,
        pipe: first.pipe,
        owner: first.owner,
      })),
    };
  }
}

function addDraws<Entry extends BatchBreakdownEntry | UnbatchedBreakdownEntry>(
  groups: DrawGroups<Entry>,
  entry: Entry,
  size: number,
): void {
  // A group that was dropped and turns up again starts from zero, so its figures then cover only
  // the later part of the phase.
  let group = groups.get(entry.key);
  if (!group) {
    group = { first: entry, tally: new Tally(DRAW_FIGURES), sizeTotal: 0 };
    // Must run before the new group is put in, which has no draws yet and would be among the first
    // to go. At 1000 groups 500 stay, and the new one makes 501.
    if (groups.size >= MAX_HELD_GROUPS) dropSmallest(groups);
    groups.set(entry.key, group);
  }
  group.tally.add(entry);
  group.sizeTotal += size;
}

function dropSmallest<Entry>(groups: DrawGroups<Entry>): void {
  const largest = new Set(listLargest(groups, MAX_HELD_GROUPS / 2));
  for (const [key, group] of groups) if (!largest.has(group)) groups.delete(key);
}

function listLargest<Entry>(groups: DrawGroups<Entry>, limit: number): DrawGroup<Entry>[] {
  return [...groups]
    .sort(([keyA, { tally: a }], [keyB, { tally: b }]) => {
      // Equal draw counts are decided by indices and then by key. Keys are unique within a map, so
      // the order does not depend on which group came first.
      const byDraws = b.total.drawCalls - a.total.drawCalls || b.total.drawElementIndices - a.total.drawElementIndices;
      return byDraws || (keyA < keyB ? -1 : 1);
    })
    .slice(0, limit)
    .map(([, group]) => group);
}
