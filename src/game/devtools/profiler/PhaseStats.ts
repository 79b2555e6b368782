/*
 * Accumulates what the profiler measures during one phase: frame figures, scan figures, section
 * times, render passes, allocations and heap growth. Section timings and allocations arrive while
 * a frame is in progress, and `addFrame` then closes that frame. Frames that are slow or upload
 * much are also kept as detailed records in a short ranked list. Section times are held twice, for
 * the whole phase and for the current frame, so that a spike can name the sections that caused it.
 */
import type { GlFrameCounters } from './GlFrameCounters.ts';
import { formatRenderPassSummaries } from './GlFrameCounters.ts';
import type { OffscreenScanResult } from './OffscreenScan.ts';
import { RenderPassPhaseStats } from './RenderPassPhaseStats.ts';
import { SectionTimes } from './SectionTimes.ts';
import { Tally } from './Tally.ts';

/**
 * The names must match the fields passed to `frames.add`: `frameMs` comes from `addFrame`, the
 * others from the GL counters. `FrameFigure` is derived from this list.
 */
const FRAME_FIGURES = [
  'frameMs',
  'renderSubmissions',
  'drawCalls',
  'drawArraysCalls',
  'drawElementsCalls',
  'drawArrayVertices',
  'drawElementIndices',
  'framebufferBinds',
  'offscreenFramebufferBinds',
  'clearCalls',
  'bufferUploadBytes',
  'bufferUploadCalls',
] as const;
const SCAN_FIGURES = [
  'outsideNodes',
  'unculledOutsideNodes',
  'partialOutsideNodes',
  'unculledPartialOutsideNodes',
] as const;
/** A frame is a spike if it takes at least this long or uploads at least this many bytes. */
const SPIKE_FRAME_MS = 12;
const SPIKE_UPLOAD_BYTES = 192 * 1024;
const MAX_PHASE_SPIKE_RECORDS = 8;
const SPIKE_OFFENDERS = 3;
const SPIKE_OWNERS = 5;
const SPIKE_SECTIONS = 6;

export type FrameFigure = (typeof FRAME_FIGURES)[number];

/** A frame that took long or uploaded much, with details about its work. */
export type FrameSpikeRecord = ReturnType<PhaseStats['describeSpike']>;

/** Statistics of one phase of a recording. */
export class PhaseStats {
  frameCount = 0;
  readonly frames = new Tally(FRAME_FIGURES);
  readonly scans = new Tally(SCAN_FIGURES);
  readonly sections = new SectionTimes();
  readonly renderPasses = new Map<string, RenderPassPhaseStats>();
  readonly gameAllocations = { count: 0, bytes: 0 };
  readonly gameAllocationsByLabel: Record<string, { count: number; bytes: number }> = {};
  /** The worst spikes of the phase, sorted by severity. */
  readonly spikes: FrameSpikeRecord[] = [];

  /** Heap growth since the phase began; null if the browser does not report it. */
  heapDeltaBytes: number | null = null;

  /**
   * Read when the object is created, so growth is measured from the start of the phase.
   */
  private readonly heapBytesAtStart = readUsedHeapBytes();
  private readonly frameSections = new SectionTimes();

  /** `isReportable` is false for a warm-up phase. */
  constructor(
    readonly label: string,
    readonly isReportable: boolean,
  ) {}

  /** Not for every frame, because browsers read the heap size slowly. */
  measureHeap(): void {
    const heapBytes = readUsedHeapBytes();
    // Stays null unless both readings exist. The difference is negative if garbage collection has
    // freed more than was allocated since the start.
    if (heapBytes !== null && this.heapBytesAtStart !== null) this.heapDeltaBytes = heapBytes - this.heapBytesAtStart;
  }

  average(figure: FrameFigure): number {
    // The divisor is at least 1, so a phase without frames yields 0 instead of NaN.
    return this.frames.total[figure] / Math.max(1, this.frameCount);
  }

  recordSectionTiming(label: string, ms: number): void {
    if (ms <= 0) return;
    this.sections.add(label, ms);
    // Holds the current frame's share until `addFrame` clears it.
    this.frameSections.add(label, ms);
  }

  recordGameAllocation(label: string, count: number, bytes: number): void {
    const allocation = this.gameAllocationsByLabel[label] ?? { count: 0, bytes: 0 };
    this.gameAllocationsByLabel[label] = allocation;
    // Adds to the phase's total and to the label's own entry, so the two stay consistent.
    // Fractions are cut off and negative values count as 0.
    for (const sum of [this.gameAllocations, allocation]) {
      sum.count += Math.max(0, Math.floor(count));
      sum.bytes += Math.max(0, Math.floor(bytes));
    }
  }

  addFrame(frameMs: number, counters: GlFrameCounters, scan: OffscreenScanResult): void {
    // The count and totals are updated before `addSpike`, whose record reads them: the first frame
    // has number 1, and `elapsedMs` includes the spike itself.
    this.frameCount++;
    this.frames.add({ ...counters, frameMs });
    this.scans.add(scan);
    for (const pass of counters.renderPasses) this.getRenderPass(pass.label).addFrame(pass);
    for (const sample of counters.gpuPasses) this.getRenderPass(sample.label).addGpuSample(sample);
    this.addSpike(frameMs, counters, scan);
    // Must follow `addSpike`, which still needs this frame's sections.
    this.frameSections.clear();
  }

  private getRenderPass(label: string): RenderPassPhaseStats {
    const known = this.renderPasses.get(label) ?? new RenderPassPhaseStats(label);
    this.renderPasses.set(label, known);
    return known;
  }

  private addSpike(deltaMs: number, counters: GlFrameCounters, scan: OffscreenScanResult): void {
    // One limit is enough: a frame of 5 ms that uploads 200 KB is still a spike.
    if (deltaMs < SPIKE_FRAME_MS && counters.bufferUploadBytes < SPIKE_UPLOAD_BYTES) return;
    const severity = spikeSeverity({ deltaMs, bufferUploadBytes: counters.bufferUploadBytes });
    // The list runs from worst to least, and equals keep their order. With severities 2, 1.5 and
    // 1.1, a new 1.5 goes to index 2.
    const lesser = this.spikes.findIndex((known) => spikeSeverity(known) < severity);
    const index = lesser === -1 ? this.spikes.length : lesser;
    // A full list without a lesser entry gives index 8, so the costly description is skipped for a
    // spike that would not be kept.
    if (index >= MAX_PHASE_SPIKE_RECORDS) return;
    this.spikes.splice(index, 0, this.describeSpike(deltaMs, counters, scan));
    this.spikes.length = Math.min(this.spikes.length, MAX_PHASE_SPIKE_RECORDS);
  }

  private describeSpike(deltaMs: number, counters: GlFrameCounters, scan: OffscreenScanResult) {
    return {
      phase: this.label,
      frame: this.frameCount,
      elapsedMs: this.frames.total.frameMs,
      deltaMs,
      renderSubmissions: counters.renderSubmissions,
      drawCalls: counters.drawCalls,
      drawElementIndices: counters.drawElementIndices,
      framebufferBinds: counters.framebufferBinds,
      offscreenFramebufferBinds: counters.offscreenFramebufferBinds,
      clearCalls: counters.clearCalls,
      bufferUploadBytes: counters.bufferUploadBytes,
      bufferUploadCalls: counters.bufferUploadCalls,
      largestBufferUploadBytes: counters.largestBufferUploadBytes,
      largestBufferUploadMethod: counters.largestBufferUploadMethod,
      largestBufferUploadTarget: counters.largestBufferUploadTarget,
      renderPasses: formatRenderPassSummaries(counters.renderPasses),
      outsideNodes: scan.outsideNodes,
      unculledOutsideNodes: scan.unculledOutsideNodes,
      partialOutsideNodes: scan.partialOutsideNodes,
      topOffenders: scan.topOffenders
        .slice(0, SPIKE_OFFENDERS)
        .map(({ path, label, pipe, fullOutside }) => `${path || label}:${pipe}:${fullOutside ? 'full' : 'partial'}`),
      topOwners: scan.topRenderableOwners
        .slice(0, SPIKE_OWNERS)
        .map((owner) => `${owner.owner}:${owner.pipe}:${owner.count}:${owner.outsideCount}/${owner.partialCount}`),
      topSections: this.frameSections.describeLongest(SPIKE_SECTIONS),
    };
  }
}

/** Returns how many times over the limit a spike is. */
export function spikeSeverity(spike: { deltaMs: number; bufferUploadBytes: number }): number {
  // The worse of the two ratios counts, so long frames and large uploads can be ranked together:
  // 18 ms with 96 KB gives max(1.5, 0.5) = 1.5.
  return Math.max(spike.deltaMs / SPIKE_FRAME_MS, spike.bufferUploadBytes / SPIKE_UPLOAD_BYTES);
}

export function readUsedHeapBytes(): number | null {
  // `memory` is a non-standard property that Chromium browsers offer, hence the cast and the null
  // for other browsers.
  const { memory } = performance as Performance & { memory?: { usedJSHeapSize?: number } };
  return memory?.usedJSHeapSize ?? null;
}
