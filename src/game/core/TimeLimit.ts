/** Longest time that optional parts may delay the start of the game. */
const PATIENCE_MS = 2000;

/** Returns the result of the work, or `late` if it takes longer than the limit. The work itself continues. */
export async function answerWithin<T, Late>(timeLimitMs: number, work: Promise<T>, late: Late): Promise<T | Late> {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const timeout = new Promise<Late>((resolve) => {
    timer = setTimeout(resolve, timeLimitMs, late);
  });
  return Promise.race([work, timeout]).finally(() => clearTimeout(timer));
}

/**
 * Aborts the work through its signal once the time is up, or as soon as the caller's own signal does. The oldest phones
 * lack `AbortSignal.timeout` and `AbortSignal.any`.
 */
export async function abortAfter<T>(
  timeLimitMs: number,
  work: (signal: AbortSignal) => Promise<T>,
  callerSignal?: AbortSignal,
): Promise<T> {
  const limit = new AbortController();
  const timer = setTimeout(() => limit.abort(new Error('No answer in time.')), timeLimitMs);
  const stop = () => limit.abort(callerSignal?.reason);
  if (callerSignal?.aborted) stop();
  callerSignal?.addEventListener('abort', stop);
  try {
    return await work(limit.signal);
  } finally {
    clearTimeout(timer);
    callerSignal?.removeEventListener('abort', stop);
  }
}

/** Returns the result, or the stand-in if it is not there within a moment. The work continues and can be used later. */
export function inTime<T, StandIn>(coming: Promise<T>, standIn: StandIn): Promise<T | StandIn> {
  return answerWithin(PATIENCE_MS, coming, standIn);
}
