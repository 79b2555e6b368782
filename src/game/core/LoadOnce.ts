/** Returns a loader whose callers share one run and its result. After a failure, the next call tries again. */
export function loadOnce<T>(load: () => Promise<T>): () => Promise<T> {
  let shared: Promise<T> | null = null;
  return () => {
    if (shared) return shared;
    const run = (async () => load())();
    shared = run;
    run.catch(() => {
      shared = null;
    });
    return run;
  };
}
