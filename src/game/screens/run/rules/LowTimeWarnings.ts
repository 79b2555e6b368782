/** Shares of the level's own duration, so that extra time does not move the warnings. */
export const LOW_TIME_WARNING_FRACTIONS = [0.25, 0.15, 0.05];
const NO_WARNINGS: readonly number[] = [];
const scratchThresholds: number[] = [];

/** Writes the remaining times at which the timer warns, in seconds, into `out` and returns it. */
export function lowTimeWarningThresholds(durationSeconds: number, out: number[] = []): readonly number[] {
  if (!(Number.isFinite(durationSeconds) && durationSeconds > 0)) {
    throw new Error('Low-time warning original duration must be a positive finite number.');
  }
  let count = 0;
  for (const fraction of LOW_TIME_WARNING_FRACTIONS) {
    if (!(fraction > 0 && fraction < 1)) throw new Error('Low-time warning fraction must be between zero and one.');
    out[count++] = durationSeconds * fraction;
  }
  return out;
}

/**
 * Returns the thresholds, in remaining seconds, that this frame has reached and that are not in `played`. The caller
 * adds them there, so that each warning plays only once per run.
 */
export function newLowTimeWarnings(
  previousSeconds: number,
  secondsRemaining: number,
  durationSeconds: number,
  played: ReadonlySet<number>,
): readonly number[] {
  const thresholds = lowTimeWarningThresholds(durationSeconds, scratchThresholds);
  if (!Number.isFinite(previousSeconds) || !Number.isFinite(secondsRemaining)) {
    throw new Error('Low-time warning remaining seconds must be finite.');
  }
  // Most frames reach no threshold and must not allocate a list.
  let reached = NO_WARNINGS;
  for (const threshold of thresholds) {
    if (previousSeconds > threshold && secondsRemaining <= threshold && !played.has(threshold)) {
      reached = [...reached, threshold];
    }
  }
  return reached;
}
