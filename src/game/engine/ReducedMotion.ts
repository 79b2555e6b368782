let query: MediaQueryList | null = null;

/** True when the player asked the system for less motion. Asked before each vibration, so the query is kept. */
export function prefersReducedMotion(): boolean {
  try {
    query ??= window.matchMedia('(prefers-reduced-motion: reduce)');
    return query.matches;
  } catch {
    return false;
  }
}
