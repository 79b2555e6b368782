import { isPlainObject } from '../../core/FieldChecks.ts';

export type AdErrorKind = 'not-ready' | 'already-showing' | 'other';

const ALREADY_SHOWING = ['already being shown', 'already showing', 'fullscreen ad is already'];

/** Tells from the text of the ad network's error why an ad was not shown. */
export function classifyAdError(error: unknown): AdErrorKind {
  const { message, code } = isPlainObject(error) ? error : {};
  const text = [error, message, code].find((part) => typeof part === 'string');
  const words = String(text ?? '').toLowerCase();
  if (words.includes('not ready')) return 'not-ready';
  return ALREADY_SHOWING.some((phrase) => words.includes(phrase)) ? 'already-showing' : 'other';
}
