/** The tutorials that are kept in the save once the player went through them. */
export const SAVED_RUN_TUTORIAL_IDS = [
  'level-2-run',
  'level-3-compass',
  'level-4-freeze',
  'level-5-speed',
  'level-6-scarecrow',
  'backpack-dropping',
] as const;

export type SavedRunTutorialId = (typeof SAVED_RUN_TUTORIAL_IDS)[number];
