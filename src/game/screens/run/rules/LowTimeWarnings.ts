/** Parts of the level's own duration: time won during the run does not move the warnings. */
const LOW_TIME_WARNING_FRACTIONS = [0.25, 0.15, 0.05];
const NO_WARNINGS: readonly number[] = [];

/**
 * The thresholds, in seconds left, that this frame has reached and that were not played before. Each rings once a run:
 * the caller keeps them in `played`.
 */
export function newLowTimeWarnings(
  previousSeconds: number,
  secondsRemaining: number,
  durationSeconds: number,
  played: ReadonlySet<number>,
): readonly number[] {
  if (!(Number.isFinite(durationSeconds) && durationSeconds > 0)) {
    throw new Error('Low-time warning original duration must be a positive finite number.');
  }
  if (!Number.isFinite(previousSeconds) || !Number.isFinite(secondsRemaining)) {
    throw new Error('Low-time warning remaining seconds must be finite.');
  }
  // Nearly every frame reaches none, and then makes no list.
  let reached = NO_WARNINGS;
  for (const fraction of LOW_TIME_WARNING_FRACTIONS) {
    const threshold = durationSeconds * fraction;
    if (previousSeconds > threshold && secondsRemaining <= threshold && !played.has(threshold)) {
      reached = [...reached, threshold];
    }
  }
  return reached;
}
