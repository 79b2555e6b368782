import type { RenderPassTimer } from '../../core/ProfilerHooks.ts';

/** GPU time of a render pass, from the results that arrived since the last poll. */
export interface GpuPassSample {
  label: string;
  totalMs: number;
  maxMs: number;
  samples: number;
}

/** GPU times that arrived during a frame. */
export interface GpuFrameTimes {
  gpuPasses: GpuPassSample[];
  /** Whether the GPU was interrupted, so that the times of this frame are missing. */
  gpuDisjoint: boolean;
}

interface TimedPass {
  label: string;
  query: WebGLQuery;
}

/** Common interface of the timer extensions for WebGL 1 and WebGL 2. */
interface TimerQueries {
  create(): WebGLQuery | null;
  begin(query: WebGLQuery): void;
  end(): void;
  isReady(query: WebGLQuery): boolean;
  readNanoseconds(query: WebGLQuery): number;
  remove(query: WebGLQuery): void;
  /** Whether the GPU was interrupted, which makes the measured times invalid. */
  isDisjoint(): boolean;
}

interface TimerExtension {
  readonly TIME_ELAPSED_EXT: number;
  readonly GPU_DISJOINT_EXT: number;
}

interface TimerExtension1 extends TimerExtension {
  readonly QUERY_RESULT_EXT: number;
  readonly QUERY_RESULT_AVAILABLE_EXT: number;
  createQueryEXT(): WebGLQuery | null;
  beginQueryEXT(target: number, query: WebGLQuery): void;
  endQueryEXT(target: number): void;
  getQueryObjectEXT(query: WebGLQuery, name: number): unknown;
  deleteQueryEXT(query: WebGLQuery): void;
}

const MS_PER_NANOSECOND = 1e-6;

/** Measures how long the GPU takes for each render pass. Measures nothing if that is unsupported or fails. */
export class GpuPassTimer implements RenderPassTimer {
  private queries: TimerQueries | null;
  private active: TimedPass | null = null;
  private readonly pending: TimedPass[] = [];
  /** Finished queries, kept for reuse. */
  private readonly idle: WebGLQuery[] = [];

  constructor(gl: WebGLRenderingContext | WebGL2RenderingContext) {
    this.queries = findTimerQueries(gl);
  }

  /** The GPU runs one timer query at a time, so a pass within another is not timed. */
  begin(label: string): void {
    this.attempt((queries) => {
      const query = this.active ? null : (this.idle.pop() ?? queries.create());
      if (!query) return;
      queries.begin(query);
      this.active = { label, query };
    });
  }

  end(label: string): void {
    this.attempt((queries) => {
      if (this.active?.label !== label) return;
      queries.end();
      this.pending.push(this.active);
      this.active = null;
    });
  }

  get supported(): boolean {
    return this.queries !== null;
  }

  /** Adds the new results to the frame. They arrive some frames after their passes and in the same order. */
  poll(frame: GpuFrameTimes): void {
    this.attempt((queries) => {
      frame.gpuDisjoint ||= queries.isDisjoint();
      const firstWaiting = this.pending.findIndex(({ query }) => !queries.isReady(query));
      const answered = this.pending.splice(0, firstWaiting === -1 ? this.pending.length : firstWaiting);
      for (const { label, query } of answered) {
        if (!frame.gpuDisjoint) addSample(frame.gpuPasses, label, queries.readNanoseconds(query) * MS_PER_NANOSECOND);
        this.idle.push(query);
      }
    });
  }

  destroy(): void {
    const { queries, active } = this;
    this.queries = null;
    const started = active ? [active, ...this.pending] : this.pending;
    try {
      for (const query of [...this.idle, ...started.map((pass) => pass.query)]) queries?.remove(query);
    } catch {
      // A lost context has already removed them.
    }
  }

  /** Turns the timer off after the first error, so that measuring never interrupts rendering. */
  private attempt(step: (queries: TimerQueries) => void): void {
    if (!this.queries) return;
    try {
      step(this.queries);
    } catch {
      this.destroy();
    }
  }
}

function addSample(samples: GpuPassSample[], label: string, ms: number): void {
  let sample = samples.find((known) => known.label === label);
  if (!sample) {
    sample = { label, totalMs: 0, maxMs: 0, samples: 0 };
    samples.push(sample);
  }
  sample.totalMs += ms;
  sample.maxMs = Math.max(sample.maxMs, ms);
  sample.samples++;
}

function findTimerQueries(gl: WebGLRenderingContext | WebGL2RenderingContext): TimerQueries | null {
  if ('beginQuery' in gl) {
    const extension: TimerExtension | null = gl.getExtension('EXT_disjoint_timer_query_webgl2');
    if (extension) return createTimerQueries(gl, extension);
  }
  const extension: TimerExtension1 | null = gl.getExtension('EXT_disjoint_timer_query');
  return extension && createTimerQueries1(gl, extension);
}

function createTimerQueries(gl: WebGL2RenderingContext, extension: TimerExtension): TimerQueries {
  return {
    create: () => gl.createQuery(),
    begin: (query) => gl.beginQuery(extension.TIME_ELAPSED_EXT, query),
    end: () => gl.endQuery(extension.TIME_ELAPSED_EXT),
    isReady: (query) => gl.getQueryParameter(query, gl.QUERY_RESULT_AVAILABLE) === true,
    readNanoseconds: (query) => Number(gl.getQueryParameter(query, gl.QUERY_RESULT)),
    remove: (query) => gl.deleteQuery(query),
    isDisjoint: () => gl.getParameter(extension.GPU_DISJOINT_EXT) === true,
  };
}

function createTimerQueries1(gl: WebGLRenderingContext, extension: TimerExtension1): TimerQueries {
  return {
    create: () => extension.createQueryEXT(),
    begin: (query) => extension.beginQueryEXT(extension.TIME_ELAPSED_EXT, query),
    end: () => extension.endQueryEXT(extension.TIME_ELAPSED_EXT),
    isReady: (query) => extension.getQueryObjectEXT(query, extension.QUERY_RESULT_AVAILABLE_EXT) === true,
    readNanoseconds: (query) => Number(extension.getQueryObjectEXT(query, extension.QUERY_RESULT_EXT)),
    remove: (query) => extension.deleteQueryEXT(query),
    isDisjoint: () => gl.getParameter(extension.GPU_DISJOINT_EXT) === true,
  };
}
