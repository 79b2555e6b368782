/**
 * Sets when the level 4 Freeze tutorial starts and its message.
 */
export const RUN_TUTORIAL_CONFIG = {
  level4Freeze: {
    startWhenSecondsRemaining: 80,
    message: 'Use Freeze to stop time and enemies.',
  },
};
