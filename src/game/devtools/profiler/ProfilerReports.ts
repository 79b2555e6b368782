import type { OffscreenScanResult } from './OffscreenScan.ts';
import type { PhaseStats } from './PhaseStats.ts';

// Reports that the profiler writes to the console. Averages are per frame.

export const PERF_LOG_PREFIX = '[BurrowlarkPerf]';

const PHASE_SECTIONS = 8;

export function logPerfEvent(event: string, payload: unknown): void {
  console.info(`${PERF_LOG_PREFIX} ${event} ${JSON.stringify(payload)}`);
}

export function formatStatNumber(value: number): string {
  if (!Number.isFinite(value)) return '0';
  return Math.abs(value) >= 100 ? String(Math.round(value)) : value.toFixed(1);
}

export function formatBytes(bytes: number): string {
  const sign = bytes < 0 ? '-' : '';
  const size = Math.abs(bytes);
  if (size >= 1024 * 1024) return `${sign}${formatStatNumber(size / (1024 * 1024))}MB`;
  if (size >= 1024) return `${sign}${formatStatNumber(size / 1024)}KB`;
  return `${sign}${formatStatNumber(size)}B`;
}

export function describeLive(phase: PhaseStats, offscreen: OffscreenScanResult) {
  return {
    phase: phase.label,
    ...describeFigures(phase),
    ...describeDetails(phase),
    offscreen,
    sections: phase.sections.describeLongest(PHASE_SECTIONS),
  };
}

export function summarizePhase(phase: PhaseStats) {
  const { max } = phase.scans;
  return {
    label: phase.label,
    seconds: phase.frames.total.frameMs / 1000,
    ...describeFigures(phase),
    maxOutsideNodes: max.outsideNodes,
    maxUnculledOutsideNodes: max.unculledOutsideNodes,
    maxPartialOutsideNodes: max.partialOutsideNodes,
    maxUnculledPartialOutsideNodes: max.unculledPartialOutsideNodes,
  };
}

export function describeRecording(phases: readonly PhaseStats[]) {
  return {
    reports: phases.map((phase) => ({
      ...summarizePhase(phase),
      ...describeDetails(phase),
      heapDelta: phase.heapDeltaBytes === null ? null : formatBytes(phase.heapDeltaBytes),
      spikes: phase.spikes,
    })),
  };
}

function describeFigures(phase: PhaseStats) {
  const { max } = phase.frames;
  return {
    frames: phase.frameCount,
    avgFrameMs: phase.average('frameMs'),
    maxFrameMs: max.frameMs,
    avgRenderSubmissions: phase.average('renderSubmissions'),
    maxRenderSubmissions: max.renderSubmissions,
    avgDrawCalls: phase.average('drawCalls'),
    maxDrawCalls: max.drawCalls,
    avgDrawElementIndices: phase.average('drawElementIndices'),
    avgFramebufferBinds: phase.average('framebufferBinds'),
    maxFramebufferBinds: max.framebufferBinds,
    avgOffscreenFramebufferBinds: phase.average('offscreenFramebufferBinds'),
    maxOffscreenFramebufferBinds: max.offscreenFramebufferBinds,
    avgClearCalls: phase.average('clearCalls'),
    maxClearCalls: max.clearCalls,
    avgBufferUploadBytes: phase.average('bufferUploadBytes'),
    maxBufferUploadBytes: max.bufferUploadBytes,
    gameAllocationCount: phase.gameAllocations.count,
    gameAllocationBytes: phase.gameAllocations.bytes,
    heapDeltaBytes: phase.heapDeltaBytes,
    spikeCount: phase.spikes.length,
  };
}

function describeDetails(phase: PhaseStats) {
  const { total } = phase.frames;
  return {
    avgDrawArrayVertices: phase.average('drawArrayVertices'),
    drawArrayVerticesTotal: total.drawArrayVertices,
    drawElementIndicesTotal: total.drawElementIndices,
    bufferUploadCallsTotal: total.bufferUploadCalls,
    gameAllocationsByLabel: phase.gameAllocationsByLabel,
    renderPasses: [...phase.renderPasses.values()].map((pass) => pass.summarize(phase.frameCount)),
  };
}
