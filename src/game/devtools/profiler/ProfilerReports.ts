/*
 * Turns phase statistics into plain objects and writes them to the console as single lines of
 * JSON. `describePhase` builds one full report, and the exported functions for live samples, phase
 * summaries and whole recordings each drop the fields listed for them in `OMITTED`. The number and
 * byte formatters are shared with the overlay. A new figure added to `describePhase` therefore
 * appears in every kind of report until it is listed as omitted.
 */
import type { OffscreenScanResult } from './OffscreenScan.ts';
import type { FrameSpikeRecord, PhaseStats } from './PhaseStats.ts';

// Reports that the profiler writes to the console. Averages are per frame.

export const PERF_LOG_PREFIX = '[BurrowlarkPerf]';

const PHASE_SECTIONS = 8;

export function logPerfEvent(event: string, payload: unknown): void {
  // Serializing at once fixes the values. The report of a running phase contains its live
  // `gameAllocationsByLabel` object, which later allocations would still change.
  console.info(`${PERF_LOG_PREFIX} ${event} ${JSON.stringify(payload)}`);
}

export function formatStatNumber(value: number): string {
  // NaN and the infinities are printed as 0.
  if (!Number.isFinite(value)) return '0';
  // 12.34 becomes "12.3" and 250.6 becomes "251", which keeps the columns short.
  return Math.abs(value) >= 100 ? String(Math.round(value)) : value.toFixed(1);
}

export function formatBytes(bytes: number): string {
  // The sign is taken off first, so that a shrinking heap picks its unit by size: -2097152 gives
  // "-2.0MB", and 1536 gives "1.5KB".
  const sign = bytes < 0 ? '-' : '';
  const size = Math.abs(bytes);
  if (size >= 1024 * 1024) return `${sign}${formatStatNumber(size / (1024 * 1024))}MB`;
  if (size >= 1024) return `${sign}${formatStatNumber(size / 1024)}KB`;
  return `${sign}${formatStatNumber(size)}B`;
}

/**
 * Ties the lists below to the report's fields, so a misspelled or removed name fails to compile.
 */
type PhaseFigure = keyof ReturnType<typeof describePhase>;

/** What each kind of report leaves out. */
const OMITTED = {
  live: [
    'label',
    'seconds',
    'maxOutsideNodes',
    'maxUnculledOutsideNodes',
    'maxPartialOutsideNodes',
    'maxUnculledPartialOutsideNodes',
    'heapDelta',
    'spikes',
  ],
  summary: [
    'phase',
    'avgDrawArrayVertices',
    'drawArrayVerticesTotal',
    'drawElementIndicesTotal',
    'bufferUploadCallsTotal',
    'offscreen',
    'gameAllocationsByLabel',
    'heapDelta',
    'spikes',
    'sections',
    'renderPasses',
  ],
  recording: ['phase', 'offscreen', 'sections'],
} as const satisfies Record<string, readonly PhaseFigure[]>;

export function describeLive(phase: PhaseStats, offscreen: OffscreenScanResult) {
  return omit(describePhase(phase, offscreen), OMITTED.live);
}

export function summarizePhase(phase: PhaseStats) {
  return omit(describePhase(phase), OMITTED.summary);
}

export function describeRecording(phases: readonly PhaseStats[]) {
  // Unlike the summary, these reports keep the spikes, render passes and allocations by label.
  return { reports: phases.map((phase) => omit(describePhase(phase), OMITTED.recording)) };
}

/** The record also holds details that would make the console's lines too long. */
export function formatSpikeRecord(spike: FrameSpikeRecord) {
  // The phase name can go because the report around the spikes already gives it.
  return omit(spike, [
    'phase',
    'bufferUploadCalls',
    'largestBufferUploadTarget',
    'unculledOutsideNodes',
    'topOffenders',
  ]);
}

/** Returns all that reports tell of a phase, in the order in which it is printed. */
function describePhase(phase: PhaseStats, offscreen: OffscreenScanResult | null = null) {
  // The `null` default for `offscreen` does not reach the console, since the two reports that rely
  // on it omit that field. `phase` and `label` hold the same text, and each kind of report drops
  // one of them.
  const { frameCount, frames, scans, gameAllocations, heapDeltaBytes, spikes } = phase;
  const { total, max } = frames;
  return {
    phase: phase.label,
    label: phase.label,
    frames: frameCount,
    seconds: total.frameMs / 1000,
    avgFrameMs: phase.average('frameMs'),
    maxFrameMs: max.frameMs,
    avgRenderSubmissions: phase.average('renderSubmissions'),
    maxRenderSubmissions: max.renderSubmissions,
    avgDrawCalls: phase.average('drawCalls'),
    maxDrawCalls: max.drawCalls,
    avgDrawArrayVertices: phase.average('drawArrayVertices'),
    avgDrawElementIndices: phase.average('drawElementIndices'),
    drawArrayVerticesTotal: total.drawArrayVertices,
    drawElementIndicesTotal: total.drawElementIndices,
    avgFramebufferBinds: phase.average('framebufferBinds'),
    maxFramebufferBinds: max.framebufferBinds,
    avgOffscreenFramebufferBinds: phase.average('offscreenFramebufferBinds'),
    maxOffscreenFramebufferBinds: max.offscreenFramebufferBinds,
    avgClearCalls: phase.average('clearCalls'),
    maxClearCalls: max.clearCalls,
    avgBufferUploadBytes: phase.average('bufferUploadBytes'),
    maxBufferUploadBytes: max.bufferUploadBytes,
    bufferUploadCallsTotal: total.bufferUploadCalls,
    offscreen,
    maxOutsideNodes: scans.max.outsideNodes,
    maxUnculledOutsideNodes: scans.max.unculledOutsideNodes,
    maxPartialOutsideNodes: scans.max.partialOutsideNodes,
    maxUnculledPartialOutsideNodes: scans.max.unculledPartialOutsideNodes,
    gameAllocationCount: gameAllocations.count,
    gameAllocationBytes: gameAllocations.bytes,
    gameAllocationsByLabel: phase.gameAllocationsByLabel,
    heapDeltaBytes,
    heapDelta: heapDeltaBytes === null ? null : formatBytes(heapDeltaBytes),
    spikeCount: spikes.length,
    spikes: spikes.map(formatSpikeRecord),
    sections: phase.sections.describeLongest(PHASE_SECTIONS),
    renderPasses: [...phase.renderPasses.values()].map((pass) => pass.summarize(frameCount)),
  };
}

function omit<Report extends object, Field extends keyof Report>(report: Report, fields: readonly Field[]) {
  // A shallow copy, so that deleting fields leaves the original whole; spike records stay complete
  // in their phase. The fields must really be deleted, because `Omit` affects types alone and
  // `JSON.stringify` would still print them.
  const kept = { ...report };
  for (const field of fields) delete kept[field];
  return kept as Omit<Report, Field>;
}
