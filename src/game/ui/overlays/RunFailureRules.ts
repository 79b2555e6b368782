import type { RunEndReason } from '../../systems/RunResult.ts';

/** The steps of the overlay after a failed run. The player can still play on in all of them except "final". */
export type FailureStep = 'incident' | 'streak' | 'confirmation' | 'final';

/** Names of the layout nodes that depend on the step: two backgrounds, and the contents in front of them. */
export const FAILURE_BLOCKS = ['dusk', 'sunset', 'fall', 'delay', 'streak', 'losses'] as const;

export type FailureBlock = (typeof FAILURE_BLOCKS)[number];

/**
 * Returns the step that follows when the player closes this one, or null if closing it means giving up. The "streak"
 * step is skipped without a win streak.
 */
export function stepAfter(step: FailureStep, streakAtRisk: number): FailureStep | null {
  if (step === 'incident' && streakAtRisk > 0) return 'streak';
  return step === 'incident' || step === 'streak' ? 'confirmation' : null;
}

/** Returns the blocks that a step shows: a background, and the contents in front of it. */
export function failureBlockSet(step: FailureStep, reason: RunEndReason): readonly FailureBlock[] {
  const isLate = reason === 'timer';
  const scene = isLate ? 'sunset' : 'dusk';
  if (step === 'incident') return [scene, isLate ? 'delay' : 'fall'];
  return [scene, step === 'streak' ? 'streak' : 'losses'];
}

/** `info` is empty for a run that is out of time, because the "delay" block has its own text. */
export function failureReasonTexts(reason: RunEndReason): { title: string; info: string } {
  if (reason === 'timer') return { title: 'Time is up!', info: '' };
  return reason === 'guardian'
    ? { title: 'Caught!', info: 'The guardian got you...' }
    : { title: 'Knocked Out!', info: 'You took too much damage...' };
}
