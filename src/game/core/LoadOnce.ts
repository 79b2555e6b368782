/**
 * Makes a loader whose callers all share one run and its result. After a failure the next call tries again, unless
 * `keepFailure` says that one failure is final until the page reloads.
 */
export function loadOnce<T>(load: () => Promise<T>, { keepFailure = false } = {}): () => Promise<T> {
  let shared: Promise<T> | null = null;
  return () => {
    if (shared) return shared;
    const run = (async () => load())();
    shared = run;
    if (!keepFailure) {
      run.catch(() => {
        shared = null;
      });
    }
    return run;
  };
}
