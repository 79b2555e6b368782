import type { LevelReorderEntry } from '../../game/levels/LevelIds.ts';

/** A part of the game that is tied to a level's id, and so applies to another level after a reorder. */
interface LevelCodeReference {
  levelId: string;
  label: string;
  /** The modules that contain the id. */
  references: readonly string[];
}

const TUTORIAL_LEVELS = 'src/game/flows/TutorialFlow';
const GATES = 'src/game/screens/run/rules/RunTuning';
const UNLOCKS = 'src/game/systems/PreLevelFeatureUnlocks';
const TUTORIALS = 'src/game/tutorials';

const levelCodeReferences: readonly LevelCodeReference[] = [
  {
    levelId: 'level-1',
    label: 'Level 1 run tutorial and first-play flow',
    references: ['src/game/levels/LevelIds', `${TUTORIALS}/Level1RunTutorial`],
  },
  {
    levelId: 'level-2',
    label: 'Level 2 run tutorial and first playable level',
    references: [TUTORIAL_LEVELS, `${TUTORIALS}/Level2RunTutorial`],
  },
  {
    levelId: 'level-3',
    label: 'Level 3 compass tutorial',
    references: [TUTORIAL_LEVELS, `${TUTORIALS}/Level3CompassTutorial`],
  },
  {
    levelId: 'level-4',
    label: 'Level 4 freeze tutorial',
    references: [TUTORIAL_LEVELS, `${TUTORIALS}/Level4FreezeTutorial`],
  },
  {
    levelId: 'level-5',
    label: 'Level 5 speed tutorial',
    references: [TUTORIAL_LEVELS, `${TUTORIALS}/Level5SpeedTutorial`],
  },
  {
    levelId: 'level-6',
    label: 'Level 6 scarecrow tutorial',
    references: [TUTORIAL_LEVELS, `${TUTORIALS}/Level6ScarecrowTutorial`],
  },
  { levelId: 'level-1', label: 'Early extraction and FTUE progression gates', references: [GATES] },
  { levelId: 'level-2', label: 'Early extraction and tutorial progression gates', references: [GATES] },
  { levelId: 'level-3', label: 'Early extraction and tutorial progression gates', references: [GATES] },
  { levelId: 'level-7', label: 'Pre-level dialog and backpack tutorial unlock', references: [UNLOCKS] },
  { levelId: 'level-8', label: 'Time booster tutorial unlock', references: [UNLOCKS] },
  {
    levelId: 'level-8',
    label: 'Treasure Hunt home tutorial unlock',
    references: [UNLOCKS],
  },
  { levelId: 'level-9', label: 'Win streak unlock', references: [UNLOCKS] },
];

export interface LevelReorderImpact {
  text: string;
  modules: string;
}

/** Returns the parts of the game that a reorder affects: for each level, those of its old id, then of its new id. */
export function describeLevelReorderImpacts(changes: readonly LevelReorderEntry[]): LevelReorderImpact[] {
  return changes.flatMap(({ sourceId, targetId }) =>
    [sourceId, targetId]
      .flatMap((id) => levelCodeReferences.filter(({ levelId }) => levelId === id))
      .map(({ label, references }) => ({
        text: `${label}: ${sourceId} -> ${targetId}`,
        modules: references.join(', '),
      })),
  );
}
