export const TUNING_KEYS = {
  gameplayHud: 'burrowlark-gameplay-hud-tuning-v2',
  hearts: 'burrowlark-heart-ui-tuning-v3',
} as const;
