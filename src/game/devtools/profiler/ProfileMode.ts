import { createLogger } from '../../core/Logger.ts';

/** "auto" runs the performance audit. */
type PerformanceProfileMode = 'on' | 'auto';

const MODES: Readonly<Record<string, PerformanceProfileMode | null>> = {
  '': null,
  0: null,
  false: null,
  off: null,
  1: 'on',
  true: 'on',
  on: 'on',
  auto: 'auto',
  audit: 'auto',
};

/** Reads the profiler mode from the page's URL. An unknown mode only logs a warning, so that the game can start. */
export function parsePerformanceProfileMode(address: URLSearchParams): PerformanceProfileMode | null {
  const text = address.get('perf') ?? address.get('perf_audit') ?? '';
  const mode = MODES[text.trim().toLowerCase()];
  if (mode !== undefined) return mode;
  createLogger('BurrowlarkPerf').warn(`Unknown performance profile mode "${text}". Use on, auto, or off.`);
  return null;
}
