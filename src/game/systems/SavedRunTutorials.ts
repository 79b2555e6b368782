/** Tutorials whose completion is stored in the save. */
export const SAVED_RUN_TUTORIAL_IDS = [
  'level-2-run',
  'level-3-compass',
  'level-4-freeze',
  'level-5-speed',
  'level-6-scarecrow',
  'backpack-dropping',
] as const;

export type SavedRunTutorialId = (typeof SAVED_RUN_TUTORIAL_IDS)[number];
