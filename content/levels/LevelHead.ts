import { DEFAULT_STAR_THRESHOLDS } from '../../src/game/levels/StarThresholds.ts';

/** What stands first in every numbered level that is no tutorial. */
export function levelHead(number: number, durationSeconds: number) {
  return {
    id: `level-${number}`,
    name: `Level ${number}`,
    isTutorial: false,
    durationSeconds,
    starThresholds: { ...DEFAULT_STAR_THRESHOLDS },
  };
}
