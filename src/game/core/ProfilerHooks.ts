// Hooks through which the game reports to the frame profiler. While the profiler is off, each hook costs one
// comparison, so hot paths may call them.

export interface RenderPassTimer {
  begin(label: string): void;
  end(label: string): void;
}

type SectionTimingSink = (label: string, milliseconds: number) => void;
type GameAllocationHook = (label: string, count: number, bytes: number) => void;

export let activeRenderPassLabel: string | null = null;
export let activeGpuPassTimer: RenderPassTimer | null = null;
let sectionTimingSink: SectionTimingSink | null = null;
let gameAllocationHook: GameAllocationHook | null = null;

export function setActiveGpuPassTimer(timer: RenderPassTimer | null): void {
  activeGpuPassTimer = timer;
}

export function setSectionTimingSink(sink: SectionTimingSink | null): void {
  sectionTimingSink = sink;
}

export function setGameAllocationHook(hook: GameAllocationHook | null): void {
  gameAllocationHook = hook;
}

export function beginRenderPass(label: string): void {
  activeRenderPassLabel = label;
  activeGpuPassTimer?.begin(label);
}

export function endRenderPass(label: string): void {
  activeGpuPassTimer?.end(label);
  if (activeRenderPassLabel === label) activeRenderPassLabel = null;
}

/** Call `endSectionTimer` in a `finally` block, so that a step that throws is timed too. */
export function startSectionTimer(): number {
  return sectionTimingSink ? performance.now() : 0;
}

/** A start of 0 means that the profiler was off at that time; nothing is reported then. */
export function endSectionTimer(label: string, start: number): void {
  if (!sectionTimingSink || start <= 0) return;
  sectionTimingSink(label, Math.max(0, performance.now() - start));
}

/** Reports objects that a hot path had to create because its pool was empty; `bytes` is an estimate. */
export function trackGameAllocation(label: string, count = 1, bytes = 0): void {
  gameAllocationHook?.(label, count, bytes);
}
