import { createLogger } from '../../core/Logger.ts';

/** "auto" plays the audit. */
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

/** What the page's address asks of the profiler. A word that it does not know must not keep the game from starting. */
export function parsePerformanceProfileMode(address: URLSearchParams): PerformanceProfileMode | null {
  const text = address.get('perf') ?? address.get('perf_audit') ?? '';
  const mode = MODES[text.trim().toLowerCase()];
  if (mode !== undefined) return mode;
  createLogger('BurrowlarkPerf').warn(`Unknown performance profile mode "${text}". Use on, auto, or off.`);
  return null;
}
