import type { PhaseStats } from './PhaseStats.ts';
import type { OffscreenScanResult } from './ProfilerTexts.ts';
import { formatBytes } from './ProfilerTexts.ts';

const PHASE_SECTIONS = 8;

// What the profiler writes to the console. Averages are those of a frame.

/** How the phase stands that is on. */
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

/** All that is known of the phases that are over. */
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
