/** What adorns the game may hold its start back for so long. */
const PATIENCE_MS = 2000;

/** The work's answer, or `late` where that takes longer. The work itself goes on. */
export async function answerWithin<T, Late>(timeLimitMs: number, work: Promise<T>, late: Late): Promise<T | Late> {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const timeout = new Promise<Late>((resolve) => {
    timer = setTimeout(resolve, timeLimitMs, late);
  });
  return Promise.race([work, timeout]).finally(() => clearTimeout(timer));
}

/** Gives up work that heeds the signal once the time is up. The oldest phones have no `AbortSignal.timeout`. */
export async function abortAfter<T>(timeLimitMs: number, work: (signal: AbortSignal) => Promise<T>): Promise<T> {
  const limit = new AbortController();
  const timer = setTimeout(() => limit.abort(new Error('No answer in time.')), timeLimitMs);
  try {
    return await work(limit.signal);
  } finally {
    clearTimeout(timer);
  }
}

/** Waits for a moment and then goes on with the stand-in. What comes later is still taken in by whoever fetches it. */
export function inTime<T, StandIn>(coming: Promise<T>, standIn: StandIn): Promise<T | StandIn> {
  return answerWithin(PATIENCE_MS, coming, standIn);
}
