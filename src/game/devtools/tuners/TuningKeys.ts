/**
 * Holds one fixed string key for each tuned layout.
 */
export const TUNING_KEYS = {
  gameplayHud: 'burrowlark-gameplay-hud-tuning-v2',
  heartLayout: 'burrowlark-heart-layout',
} as const;
