let query: MediaQueryList | null = null;

/** Whether the player asked the system for reduced motion. Cached, because it is checked before each vibration. */
export function prefersReducedMotion(): boolean {
  try {
    query ??= window.matchMedia('(prefers-reduced-motion: reduce)');
    return query.matches;
  } catch {
    return false;
  }
}
