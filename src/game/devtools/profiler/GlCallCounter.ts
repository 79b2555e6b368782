/*
 * Hooks into the renderer and its WebGL context and adds each observed call to the current frame
 * and, if one is active, to the current render pass. Hooks around the render pipes note what is
 * being drawn, and the draw call hooks read that state to assign their figures to a batch or a
 * single node. After start, snapshotAndReset marks the frame boundaries: it hands over the
 * finished counters and begins new ones. GPU times take a separate path, through a timer that is
 * published for the render passes and polled at each snapshot.
 */
import type { Batch, Renderer } from 'pixi.js';
import { WebGLRenderer } from 'pixi.js';
import { activeGpuPassTimer, activeRenderPassLabel, setActiveGpuPassTimer } from '../../core/ProfilerHooks.ts';
import { BatchGroups } from './BatchGroups.ts';
import type { UnbatchedDrawSource } from './DrawOwners.ts';
import { describeUnbatchedDrawSource } from './DrawOwners.ts';
import type { GlCounters, GlFrameCounters, RenderPassCounters } from './GlFrameCounters.ts';
import { createGlFrameCounters, createRenderPassCounters } from './GlFrameCounters.ts';
import { GpuPassTimer } from './GpuPassTimer.ts';
import { MethodWatch } from './MethodWatch.ts';
import { bufferDataBytes, bufferSubDataBytes } from './UploadSizes.ts';

/** Render pipes that draw each node separately; their draw calls are reported per node. */
const NON_BATCH_PIPES = ['tilingSprite', 'mesh', 'graphics', 'particle'] as const;
const NEEDED_METHODS = [
  'drawArrays',
  'drawElements',
  'bindFramebuffer',
  'clear',
  'bufferData',
  'bufferSubData',
] as const;
/**
 * Stands for draw calls made while none of the watched pipes is executing.
 */
const UNKNOWN_SOURCE: UnbatchedDrawSource = { key: 'unknown;unknown', pipe: 'unknown', owner: 'unknown' };

/** Counts the renderer's WebGL calls per frame and render pass, and records which nodes cause them. */
export class GlCallCounter {
  private readonly watch = new MethodWatch();
  private readonly batches = new BatchGroups();
  private frame = createGlFrameCounters();
  /** The render pass that was counted last. */
  private pass: RenderPassCounters | null = null;
  /**
   * Set while the batch pipe executes, so that its draw calls are not counted as unbatched too.
   */
  private isDrawingBatch = false;
  private unbatchedSource = UNKNOWN_SOURCE;
  private gpuTimer: GpuPassTimer | null = null;
  private renderer: WebGLRenderer | null = null;

  /**
   * Both checks come before the first hook, so a renderer they refuse is left unchanged.
   */
  start(renderer: Renderer): void {
    if (!(renderer instanceof WebGLRenderer))
      throw new Error('Burrowlark performance instrumentation requires a WebGL renderer.');
    requireMethods(renderer);
    this.watchRenderer(renderer);
    this.watchContext(renderer.gl);
    this.renderer = renderer;
    // The runner calls the method that bears its own name, so contextChange must keep its name and
    // stay public.
    renderer.runners.contextChange.add(this);
    // The context already exists, so the first timer has to be created by hand.
    this.contextChange(renderer.gl);
    this.reset();
  }

  /**
   * Does no harm before start: there is no renderer to leave and no timer to destroy.
   */
  stop(): void {
    this.renderer?.runners.contextChange.remove(this);
    this.renderer = null;
    this.removeGpuTimer();
    this.watch.stop();
  }

  /** Also called by the renderer when a lost graphics context is restored, because the old timer no longer works. */
  contextChange(gl: WebGL2RenderingContext): void {
    this.removeGpuTimer();
    this.gpuTimer = new GpuPassTimer(gl);
    setActiveGpuPassTimer(this.gpuTimer);
  }

  reset(): void {
    this.snapshotAndReset();
  }

  /** Returns everything counted since the last call, and starts the next frame. */
  snapshotAndReset(): GlFrameCounters {
    const { frame } = this;
    // The results polled here belong to passes of earlier frames, but are reported with the frame
    // that ends now.
    this.gpuTimer?.poll(frame);
    frame.gpuTimerSupported = this.gpuTimer?.supported ?? false;
    // A new object instead of cleared figures, because the caller keeps the old one.
    this.frame = createGlFrameCounters();
    // Without this, a pass of the same label in the next frame would be found here and go on
    // counting in the frame already handed over.
    this.pass = null;
    return frame;
  }

  private removeGpuTimer(): void {
    // Withdraws the timer only if it is still the published one, and does so before destroying it,
    // so that no pass is left with a dead timer.
    if (activeGpuPassTimer === this.gpuTimer) setActiveGpuPassTimer(null);
    this.gpuTimer?.destroy();
    this.gpuTimer = null;
  }

  private watchRenderer(renderer: WebGLRenderer): void {
    const { watch } = this;
    watch.watch(renderer, 'render', () => this.count('renderSubmissions'));
    watch.watch(
      renderer.renderPipes.batch,
      'execute',
      (batch) => this.beginBatch(batch),
      () => {
        this.isDrawingBatch = false;
      },
    );
    // A build omits the pipes that the game does not use.
    const pipes: Partial<typeof renderer.renderPipes> = renderer.renderPipes;
    for (const name of NON_BATCH_PIPES) {
      const pipe = pipes[name];
      if (!pipe) continue;
      // Nodes go through the pipe one at a time, so the source noted before execute holds for all
      // draw calls until it ends.
      watch.watch(
        pipe,
        'execute',
        (node) => {
          this.unbatchedSource = describeUnbatchedDrawSource(name, node);
        },
        () => {
          this.unbatchedSource = UNKNOWN_SOURCE;
        },
      );
    }
  }

  private watchContext(gl: WebGL2RenderingContext): void {
    const { watch } = this;
    watch.watch(gl, 'drawArrays', (_mode, _first, count) => this.countArrays(count));
    watch.watch(gl, 'drawElements', (_mode, count) => this.countElements(count));
    // Instances are multiplied out: 6 vertices in 10 copies count as 60 vertices but as one draw
    // call.
    watch.watch(gl, 'drawArraysInstanced', (_mode, _first, count, copies) => this.countArrays(count * (copies || 1)));
    watch.watch(gl, 'drawElementsInstanced', (_mode, count, _type, _at, copies) =>
      this.countElements(count * (copies || 1)),
    );
    // Binding null selects the screen. Binds and clears are kept for the frame only, not per pass.
    watch.watch(gl, 'bindFramebuffer', (_target, framebuffer) => {
      this.frame.framebufferBinds++;
      if (framebuffer) this.frame.offscreenFramebufferBinds++;
    });
    watch.watch(gl, 'clear', () => {
      this.frame.clearCalls++;
    });
    watch.watch(gl, 'bufferData', (target, data) => this.countUpload('bufferData', target, bufferDataBytes(data)));
    watch.watch(gl, 'bufferSubData', (target, _offset, data, _start, length) =>
      this.countUpload('bufferSubData', target, bufferSubDataBytes(data, length)),
    );
  }

  /**
   * Keeps frame and pass in step. The frame's figure can exceed the sum of its passes, because
   * calls outside a pass have no pass to go to.
   */
  private count(figure: keyof GlCounters, amount = 1): void {
    this.frame[figure] += amount;
    const pass = this.findPass();
    if (pass) pass[figure] += amount;
  }

  private countArrays(vertices: number): void {
    this.count('drawCalls');
    this.count('drawArraysCalls');
    this.count('drawArrayVertices', vertices);
    this.countUnbatched(vertices, 0);
  }

  private countElements(indices: number): void {
    this.count('drawCalls');
    this.count('drawElementsCalls');
    this.count('drawElementIndices', indices);
    this.countUnbatched(0, indices);
  }

  /**
   * Splits the pass's draw calls by pipe and owner. Three draws of 6 indices from the same source
   * make one entry with 3 draw calls and 18 indices.
   */
  private countUnbatched(vertices: number, indices: number): void {
    const pass = this.findPass();
    if (!pass || this.isDrawingBatch) return;
    pass.unbatchedDrawCalls++;
    pass.unbatchedDrawArrayVertices += vertices;
    pass.unbatchedDrawElementIndices += indices;
    const source = this.unbatchedSource;
    let entry = pass.unbatchedBreakdown.find(({ key }) => key === source.key);
    if (!entry) {
      entry = { ...source, drawCalls: 0, drawArrayVertices: 0, drawElementIndices: 0 };
      pass.unbatchedBreakdown.push(entry);
    }
    entry.drawCalls++;
    entry.drawArrayVertices += vertices;
    entry.drawElementIndices += indices;
  }

  private countUpload(method: 'bufferData' | 'bufferSubData', target: number, bytes: number): void {
    this.count('bufferUploadCalls');
    this.count('bufferUploadBytes', bytes);
    // Among uploads of equal size the first one stays. An upload of 0 bytes is never recorded as
    // the largest, since the figure starts at 0.
    if (bytes <= this.frame.largestBufferUploadBytes) return;
    this.frame.largestBufferUploadBytes = bytes;
    this.frame.largestBufferUploadMethod = method;
    this.frame.largestBufferUploadTarget = target;
  }

  /**
   * Runs before the batch is drawn; the flag is set even outside a pass, where the batch joins no
   * group.
   */
  private beginBatch(batch: Batch): void {
    this.isDrawingBatch = true;
    const pass = this.findPass();
    if (pass) this.batches.count(batch, pass);
  }

  /** Returns the counters of the current render pass. Calls outside all passes count only for the frame. */
  private findPass(): RenderPassCounters | null {
    // The imported label is a live binding, so each call sees the pass that is active at that
    // moment.
    const label = activeRenderPassLabel;
    if (this.pass?.label === label) return this.pass;
    if (label === null) return null;
    const { renderPasses } = this.frame;
    // A pass that is resumed within a frame continues its old counters: the labels "a", "b", "a"
    // leave two entries, in the order of their first counted call.
    this.pass = renderPasses.find((known) => known.label === label) ?? null;
    if (!this.pass) {
      this.pass = createRenderPassCounters(label);
      renderPasses.push(this.pass);
    }
    return this.pass;
  }
}

/** Another version of the renderer may lack what is counted here; the report would then show wrong figures. */
function requireMethods({ render, renderPipes, gl }: WebGLRenderer): void {
  if (typeof render !== 'function') throw new Error('Burrowlark performance instrumentation requires renderer.render.');
  if (typeof renderPipes.batch?.execute !== 'function') {
    throw new Error("Burrowlark performance instrumentation requires the renderer's batch adaptor step.");
  }
  const missing = NEEDED_METHODS.find((name) => typeof gl[name] !== 'function');
  if (missing) throw new Error(`WebGL method ${missing} is unavailable.`);
}
