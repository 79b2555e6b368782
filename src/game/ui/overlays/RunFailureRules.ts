import type { RunEndReason } from '../../screens/run/RunResult.ts';

/** How a failed run is told. Up to the confirmation the player may still play on. */
export type FailureStep = 'incident' | 'streak' | 'confirmation' | 'final';

/** Pictures and words that come and go together, as the layout names them. */
export const FAILURE_BLOCKS = ['dusk', 'sunset', 'fall', 'delay', 'streak', 'losses'] as const;

export type FailureBlock = (typeof FAILURE_BLOCKS)[number];

/** Where closing leads from a step; null from the one on which it means to give up. Only a streak gets a step. */
export function stepAfter(step: FailureStep, streakAtRisk: number): FailureStep | null {
  if (step === 'incident' && streakAtRisk > 0) return 'streak';
  return step === 'incident' || step === 'streak' ? 'confirmation' : null;
}

/** The scene behind a step, and what stands in it. */
export function failureBlockSet(step: FailureStep, reason: RunEndReason): readonly FailureBlock[] {
  const isLate = reason === 'timer';
  const scene = isLate ? 'sunset' : 'dusk';
  if (step === 'incident') return [scene, isLate ? 'delay' : 'fall'];
  return [scene, step === 'streak' ? 'streak' : 'losses'];
}

/** A run out of time tells more in a block of its own. */
export function failureReasonTexts(reason: RunEndReason): { title: string; info: string } {
  if (reason === 'timer') return { title: 'Time is up!', info: '' };
  return reason === 'guardian'
    ? { title: 'Caught!', info: 'The guardian got you...' }
    : { title: 'Knocked Out!', info: 'You took too much damage...' };
}
