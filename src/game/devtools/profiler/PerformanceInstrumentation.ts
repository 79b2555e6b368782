/*
 * Switches the profiler on and off, divides its measurements into phases and gathers those into a
 * recording. While it is on, a ticker callback takes the GL counters of each frame, adds them to
 * the current phase together with the latest scan, and refreshes the overlay and the log at fixed
 * intervals. Allocation and section hooks feed the same phase between frames. Finished phases stay
 * in a list until a new recording starts. Hooks are installed when the first phase begins and
 * removed by `stop`, so `phase` being null also means that nothing is hooked up.
 */
import type { Application, Container, Ticker } from 'pixi.js';
import { UPDATE_PRIORITY } from 'pixi.js';
import { setGameAllocationHook, setSectionTimingSink, trackGameAllocation } from '../../core/ProfilerHooks.ts';
import { GlCallCounter } from './GlCallCounter.ts';
import { OffscreenNodeScanner } from './OffscreenNodeScanner.ts';
import { createEmptyOffscreenScan } from './OffscreenScan.ts';
import { PerformanceOverlay } from './PerformanceOverlay.ts';
import { PhaseStats } from './PhaseStats.ts';
import {
  describeLive,
  describeRecording,
  formatSpikeRecord,
  logPerfEvent,
  PERF_LOG_PREFIX,
  summarizePhase,
} from './ProfilerReports.ts';

/** Interval of each periodic task, in milliseconds. */
const INTERVALS = { scan: 1000, rate: 500, overlay: 250, log: 2000 };

declare global {
  interface Window {
    /** While the profiler is on, scripts in the page report allocations on hot paths here. */
    burrowlarkPerfAlloc?: typeof trackGameAllocation;
  }
}

/** The game's profiler, which costs nothing while it is off. Operations return the lines to print for the developer. */
export class PerformanceInstrumentation {
  private readonly overlay = new PerformanceOverlay();
  private readonly counter = new GlCallCounter();
  private readonly scanner: OffscreenNodeScanner;
  /** Null while the profiler is off. */
  private phase: PhaseStats | null = null;
  private finishedPhases: PhaseStats[] = [];
  /**
   * Replaced for each recording; aborting it tells holders of the signal that their recording is
   * over.
   */
  private recording = new AbortController();

  /** Time since each periodic task last ran. */
  private elapsedMs = { scan: 0, rate: 0, overlay: 0, log: 0 };
  private framesSinceRate = 0;
  private framesPerSecond = 0;
  /**
   * Kept between scans, so frames without a scan of their own reuse the last result.
   */
  private latestScan = createEmptyOffscreenScan();

  constructor(
    private readonly application: Application,
    private readonly overlayParent: Container,
  ) {
    this.scanner = new OffscreenNodeScanner(application);
  }

  start(): string[] {
    if (this.phase) return [`perf already running (${this.phase.label})`];
    this.beginRecording();
    return ['perf instrumentation on'];
  }

  stop(): string[] {
    if (!this.phase) return ['perf instrumentation already off'];
    // Must run while `phase` is still set, and before `logRecording`, so that the last phase is in
    // the final report.
    this.finishPhase();
    this.phase = null;
    this.recording.abort();
    this.unhook();
    this.logRecording('stopped');
    return ['perf instrumentation off'];
  }

  toggle(): string[] {
    return this.phase ? this.stop() : this.start();
  }

  /** Starts a phase with its own statistics. A warm-up phase is not reported. */
  setPhase(label: string, isReportable = true): string[] {
    const name = label.trim();
    if (!name) throw new Error('Performance phase label cannot be empty.');
    // Starting opens a phase named "manual", which `beginPhase` replaces at once. It has no frames
    // yet, so it does not show up in the reports.
    if (!this.phase) this.start();
    this.beginPhase(name, isReportable);
    return [`perf phase -> ${name}`];
  }

  /**
   * Discards the finished phases and starts a new recording, to which the phase in progress belongs. The returned
   * signal aborts when the new recording ends.
   */
  beginRecording(): AbortSignal {
    this.recording.abort();
    this.recording = new AbortController();
    // A new array rather than an emptied one, because `logRecording` may have handed the old one
    // to a caller.
    this.finishedPhases = [];
    if (!this.phase) {
      this.hookUp();
      this.beginPhase('manual', true);
    }
    return this.recording.signal;
  }

  logRecording(event: string): readonly PhaseStats[] {
    logPerfEvent(event, describeRecording(this.finishedPhases));
    return this.finishedPhases;
  }

  private hookUp(): void {
    this.counter.start(this.application.renderer);
    // Both hooks read `this.phase` when they are called, so a change of phase needs no new
    // registration.
    setGameAllocationHook((label, count, bytes) => this.phase?.recordGameAllocation(label, count, bytes));
    setSectionTimingSink((label, ms) => this.phase?.recordSectionTiming(label, ms));
    window.burrowlarkPerfAlloc = trackGameAllocation;
    this.overlay.show(this.overlayParent);
    // At this priority the callback runs after the frame has been drawn.
    this.application.ticker.add(this.sampleFrame, undefined, UPDATE_PRIORITY.UTILITY);
    console.info(`${PERF_LOG_PREFIX} started`);
  }

  private unhook(): void {
    this.application.ticker.remove(this.sampleFrame);
    this.overlay.hide();
    delete window.burrowlarkPerfAlloc;
    setSectionTimingSink(null);
    setGameAllocationHook(null);
    this.counter.stop();
  }

  private beginPhase(label: string, isReportable: boolean): void {
    this.finishPhase();
    this.phase = new PhaseStats(label, isReportable);
    // Drops GL calls counted since the last sample, which would otherwise be charged to the new
    // phase.
    this.counter.reset();
    // Scan and overlay are due in the first frame.
    this.elapsedMs = { scan: INTERVALS.scan, rate: 0, overlay: INTERVALS.overlay, log: 0 };
    this.framesSinceRate = 0;
    this.framesPerSecond = 0;
    console.info(`${PERF_LOG_PREFIX} phase ${label}${isReportable ? '' : ' (warmup)'}`);
  }

  private finishPhase(): void {
    const { phase } = this;
    // Warm-up phases and phases without a frame are dropped silently.
    if (!phase?.isReportable || phase.frameCount === 0) return;
    phase.measureHeap();
    this.finishedPhases.push(phase);
    logPerfEvent('phase report', summarizePhase(phase));
    if (phase.spikes.length === 0) return;
    logPerfEvent('spikes', { phase: phase.label, records: phase.spikes.map(formatSpikeRecord) });
  }

  /**
   * An arrow function in a field keeps `this` and gives `ticker.add` and `ticker.remove` the same
   * reference. `elapsedMS` is used because, unlike `deltaMS`, it is neither capped nor scaled by
   * the ticker's speed, so long frames keep their real length.
   */
  private readonly sampleFrame = ({ elapsedMS }: Ticker): void => {
    const { phase } = this;
    if (!phase) return;
    const counters = this.counter.snapshotAndReset();
    // Comes before `addFrame`, so a frame that triggers a scan is recorded with the new result.
    if (this.isDue('scan', elapsedMS)) {
      this.latestScan = this.scanner.scan();
      phase.measureHeap();
    }
    phase.addFrame(elapsedMS, counters, this.latestScan);
    this.updateFrameRate(elapsedMS);
    if (this.isDue('overlay', elapsedMS)) this.overlay.update(phase, this.framesPerSecond, this.latestScan);
    if (this.isDue('log', elapsedMS)) this.logSample(phase);
  };

  private isDue(what: keyof typeof INTERVALS, frameMs: number): boolean {
    this.elapsedMs[what] += frameMs;
    if (this.elapsedMs[what] < INTERVALS[what]) return false;
    // Discards the excess: with frames of 16 ms, the overlay is due after 16 frames, at 256 ms,
    // and then counts from 0 again. A very long frame therefore triggers a task once, not several
    // times.
    this.elapsedMs[what] = 0;
    return true;
  }

  private updateFrameRate(frameMs: number): void {
    // Computed first, because `isDue` resets the elapsed time. With frames of 20 ms, the window
    // closes at 500 ms after 25 frames, which gives 25 * 1000 / 500 = 50 frames per second. Until
    // the first window of a phase closes, the rate reads 0.
    const windowMs = this.elapsedMs.rate + frameMs;
    this.framesSinceRate++;
    if (!this.isDue('rate', frameMs)) return;
    this.framesPerSecond = (this.framesSinceRate * 1000) / windowMs;
    this.framesSinceRate = 0;
  }

  private logSample(phase: PhaseStats): void {
    const sample = describeLive(phase, this.latestScan);
    const { phase: label, frames, renderPasses, sections } = sample;
    logPerfEvent('sample', sample);
    logPerfEvent('passes', { phase: label, frames, renderPasses });
    logPerfEvent('sections', { phase: label, frames, sections });
  }
}
