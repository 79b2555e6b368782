import type { Container, Ticker } from 'pixi.js';
import { DESIGN_WIDTH } from '../../core/GameConstants.ts';
import type { FloatingFeedbackStyle } from './FloatingFeedbackTextView.ts';

export interface FloatingFeedbackManagerOptions {
  /** Default container of the messages. */
  container: Container;
  /** Moves the messages; by default, the clock above the container does. */
  ticker?: Ticker;
  defaultStyle?: FloatingFeedbackStyle;
  /** In milliseconds, as `duplicateRefreshMs`. */
  defaultDuration?: number;
  /** Distance from an anchor up to where a message starts. */
  defaultOffsetY?: number;
  /** A message that is asked for again within this time starts over instead of showing twice. */
  duplicateRefreshMs?: number;
  maxPoolSize?: number;
  maxTextWidth?: number;
  /** Returns milliseconds. */
  timeSource?: () => number;
}

type FloatingFeedbackDefaults = Required<Omit<FloatingFeedbackManagerOptions, 'container' | 'ticker'>>;

export const FLOATING_FEEDBACK_DEFAULTS: Readonly<FloatingFeedbackDefaults> = {
  defaultStyle: 'info',
  defaultDuration: 1000,
  defaultOffsetY: 28,
  duplicateRefreshMs: 650,
  maxPoolSize: 12,
  maxTextWidth: DESIGN_WIDTH - 56,
  timeSource: () => performance.now(),
};

export function checkFloatingFeedbackOptions(options: FloatingFeedbackManagerOptions): FloatingFeedbackDefaults {
  const checked = { ...FLOATING_FEEDBACK_DEFAULTS, ...options };
  const { container, defaultDuration, defaultOffsetY, duplicateRefreshMs, maxPoolSize, maxTextWidth } = checked;
  if (container.destroyed) throw new Error('Floating feedback default container has already been destroyed.');
  requirePositive(defaultDuration, 'default duration');
  requireFinite(defaultOffsetY, 'default offsetY');
  requireNotNegative(duplicateRefreshMs, 'duplicate refresh window');
  requireNotNegative(maxPoolSize, 'max pool size');
  requirePositive(maxTextWidth, 'max text width');
  return { ...checked, maxPoolSize: Math.floor(maxPoolSize) };
}

export function requireFinite(value: number, name: string): number {
  if (!Number.isFinite(value)) throw new Error(`Floating feedback ${name} must be a finite number.`);
  return value;
}

export function requirePositive(value: number, name: string): number {
  if (requireFinite(value, name) <= 0) throw new Error(`Floating feedback ${name} must be greater than 0.`);
  return value;
}

function requireNotNegative(value: number, name: string): void {
  if (requireFinite(value, name) < 0) {
    throw new Error(`Floating feedback ${name} must be greater than or equal to 0.`);
  }
}
