/*
 * Keeps the player's answer about ads and tells whether the prompt is still due. Stored data is
 * normalized into a consistent answer first; later changes return a copy of the save and leave the
 * given one unmodified.
 */
import { isPlainObject } from '../core/FieldChecks.ts';

const CHOICES = ['none', 'play-with-ads', 'offer-dismissed', 'no-ads-purchased'] as const;
export type InterstitialOptOutChoice = (typeof CHOICES)[number];

/** The player's answer to the one-time prompt about continuing with ads. */
export interface InterstitialOptOutState {
  promptCompleted: boolean;
  choice: InterstitialOptOutChoice;
}

interface AdsState {
  /** Set by the no-ads purchase and never reset. */
  noAds: boolean;
  levelFinishInterstitialOptOut: InterstitialOptOutState;
}

export function createDefaultInterstitialOptOut(): InterstitialOptOutState {
  return { promptCompleted: false, choice: 'none' };
}

export function parseInterstitialOptOutChoice(value: unknown): InterstitialOptOutChoice | null {
  return CHOICES.find((choice) => choice === value) ?? null;
}

/** Any stored choice except "none" counts as an answer, even if the stored flag is not set. */
export function normalizeInterstitialOptOut(stored: unknown, noAds: boolean): InterstitialOptOutState {
  // The purchase overrides whatever answer was stored.
  if (noAds) return { promptCompleted: true, choice: 'no-ads-purchased' };
  if (!isPlainObject(stored)) return createDefaultInterstitialOptOut();
  const choice = parseInterstitialOptOutChoice(stored.choice);
  const promptCompleted = stored.promptCompleted === true || (choice !== null && choice !== 'none');
  // A set flag with an unknown choice, such as "later", becomes "play-with-ads", so the prompt
  // stays answered. A set flag with "none" keeps "none", since only null is replaced.
  return promptCompleted ? { promptCompleted, choice: choice ?? 'play-with-ads' } : createDefaultInterstitialOptOut();
}

export function isInterstitialOptOutPromptPending(save: Readonly<AdsState>): boolean {
  return !save.noAds && !save.levelFinishInterstitialOptOut.promptCompleted;
}

export function setInterstitialOptOutChoice<Save extends AdsState>(save: Save, choice: InterstitialOptOutChoice): Save {
  return { ...save, levelFinishInterstitialOptOut: { promptCompleted: true, choice } };
}

/**
 * Changes only the answer. `noAds` keeps its value, so the caller has to set it separately.
 */
export function markNoAdsPurchased<Save extends AdsState>(save: Save): Save {
  return setInterstitialOptOutChoice(save, 'no-ads-purchased');
}
