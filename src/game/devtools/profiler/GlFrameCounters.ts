import type { UnbatchedDrawSource } from './DrawOwners.ts';
import type { GpuFrameTimes } from './GpuPassTimer.ts';

const SUMMARY_BATCHES = 6;
const SUMMARY_UNBATCHED = 4;

/** Figures that are counted for the whole frame and for each of its render passes. */
export interface GlCounters {
  renderSubmissions: number;
  drawCalls: number;
  drawArraysCalls: number;
  drawElementsCalls: number;
  drawArrayVertices: number;
  drawElementIndices: number;
  bufferUploadCalls: number;
  bufferUploadBytes: number;
}

export interface GlFrameCounters extends GlCounters, GpuFrameTimes {
  framebufferBinds: number;
  /** Binds of any framebuffer except the screen. */
  offscreenFramebufferBinds: number;
  clearCalls: number;
  /** The largest single upload of the frame; its method is '' if there was none. */
  largestBufferUploadBytes: number;
  largestBufferUploadMethod: '' | 'bufferData' | 'bufferSubData';
  /** Number of the WebGL target of that upload; 0 if there was none. */
  largestBufferUploadTarget: number;
  /** In drawing order. */
  renderPasses: RenderPassCounters[];
  gpuTimerSupported: boolean;
}

export interface RenderPassCounters extends GlCounters {
  label: string;
  unbatchedDrawCalls: number;
  unbatchedDrawArrayVertices: number;
  unbatchedDrawElementIndices: number;
  batchBreakdown: BatchBreakdownEntry[];
  unbatchedBreakdown: UnbatchedBreakdownEntry[];
}

/** Why the renderer began a batch: it is the first of its pass, or what separates it from the batch before. */
export type BatchBreakReason = 'first' | 'batcher' | 'blend' | 'topology' | 'texture-limit' | 'instruction-boundary';

export interface BatchDescription {
  key: string;
  breakReason: BatchBreakReason;
  batcherName: string;
  blendMode: string;
  topology: string;
  textureCount: number;
  /** Owners and render pipes of the batch's elements, the most frequent first. */
  owners: string[];
  pipes: string[];
}

export interface BatchBreakdownEntry extends BatchDescription {
  drawCalls: number;
  drawElementIndices: number;
  elementCount: number;
}

export interface UnbatchedBreakdownEntry extends UnbatchedDrawSource {
  drawCalls: number;
  drawArrayVertices: number;
  drawElementIndices: number;
}

export function createGlFrameCounters(): GlFrameCounters {
  return {
    ...createGlCounters(),
    framebufferBinds: 0,
    offscreenFramebufferBinds: 0,
    clearCalls: 0,
    largestBufferUploadBytes: 0,
    largestBufferUploadMethod: '',
    largestBufferUploadTarget: 0,
    renderPasses: [],
    gpuPasses: [],
    gpuTimerSupported: false,
    gpuDisjoint: false,
  };
}

export function createRenderPassCounters(label: string): RenderPassCounters {
  return {
    ...createGlCounters(),
    label,
    unbatchedDrawCalls: 0,
    unbatchedDrawArrayVertices: 0,
    unbatchedDrawElementIndices: 0,
    batchBreakdown: [],
    unbatchedBreakdown: [],
  };
}

/** Returns one text per pass: draw calls, unbatched ones, indices, uploaded bytes, and the first groups of each. */
export function formatRenderPassSummaries(passes: readonly RenderPassCounters[]): string[] {
  return passes.map((pass) => {
    const batches = pass.batchBreakdown
      .slice(0, SUMMARY_BATCHES)
      .map((batch) =>
        [
          `${batch.drawCalls}d`,
          batch.breakReason,
          batch.batcherName,
          batch.blendMode,
          batch.topology,
          `t${batch.textureCount}`,
          batch.owners.join('|'),
        ].join('/'),
      )
      .join(',');
    const unbatched = pass.unbatchedBreakdown
      .slice(0, SUMMARY_UNBATCHED)
      .map((group) => `${group.drawCalls}d/${group.pipe}/${group.owner}`)
      .join(',');
    return [
      pass.label,
      `${pass.drawCalls}d`,
      `${pass.unbatchedDrawCalls}u`,
      `${pass.drawElementIndices}i`,
      `${pass.bufferUploadBytes}b`,
      batches || 'no-batches',
      unbatched || 'no-unbatched',
    ].join(':');
  });
}

function createGlCounters(): GlCounters {
  return {
    renderSubmissions: 0,
    drawCalls: 0,
    drawArraysCalls: 0,
    drawElementsCalls: 0,
    drawArrayVertices: 0,
    drawElementIndices: 0,
    bufferUploadCalls: 0,
    bufferUploadBytes: 0,
  };
}
