/*
 * Finds which parts of the game a change of level ids touches, and words a warning for each. A
 * hand-written table ties level ids to features and to the modules that hold them.
 * `describeLevelReorderImpacts` looks up both ids of every change in that table, and
 * `formatReorderWarning` turns one result into a line of text. Nothing here changes a level or
 * keeps state, so the functions can be called in any order and as often as needed.
 */
import type { LevelReorderEntry } from '../../game/levels/LevelIds.ts';

/** A part of the game that is tied to a level's id, and so applies to another level after a reorder. */
interface LevelCodeReference {
  levelId: string;
  category: 'tutorial' | 'progression';
  label: string;
  /** Modules from which an engineer finds it. */
  references: readonly string[];
}

/**
 * These paths are plain text for the warnings, not imports. The compiler does not notice when a
 * module is moved or renamed, so they have to be updated by hand.
 */
const GAME = 'src/game/Game';
const RUN = 'src/game/screens/RunScreen';
const UNLOCKS = 'src/game/systems/PreLevelFeatureUnlocks';
const TUTORIALS = 'src/game/tutorials';

/**
 * One id can have several entries: "level-1" has a tutorial and a progression entry, and "level-8"
 * has two progression entries. Lookups must therefore collect all matches instead of stopping at
 * the first. The order here is also the order of the impacts found for one id.
 */
const levelCodeReferences: readonly LevelCodeReference[] = [
  {
    levelId: 'level-1',
    category: 'tutorial',
    label: 'Level 1 run tutorial and first-play flow',
    references: [GAME, `${TUTORIALS}/Level1RunTutorial`],
  },
  {
    levelId: 'level-2',
    category: 'tutorial',
    label: 'Level 2 run tutorial and first playable level',
    references: [GAME, `${TUTORIALS}/Level2RunTutorial`],
  },
  {
    levelId: 'level-3',
    category: 'tutorial',
    label: 'Level 3 compass tutorial',
    references: [GAME, `${TUTORIALS}/Level3CompassTutorial`],
  },
  {
    levelId: 'level-4',
    category: 'tutorial',
    label: 'Level 4 freeze tutorial',
    references: [GAME, `${TUTORIALS}/Level4FreezeTutorial`],
  },
  {
    levelId: 'level-5',
    category: 'tutorial',
    label: 'Level 5 speed tutorial',
    references: [GAME, `${TUTORIALS}/Level5SpeedTutorial`],
  },
  {
    levelId: 'level-6',
    category: 'tutorial',
    label: 'Level 6 scarecrow tutorial',
    references: [GAME, `${TUTORIALS}/Level6ScarecrowTutorial`],
  },
  {
    levelId: 'level-1',
    category: 'progression',
    label: 'Early extraction and FTUE progression gates',
    references: [RUN],
  },
  {
    levelId: 'level-2',
    category: 'progression',
    label: 'Early extraction and tutorial progression gates',
    references: [RUN],
  },
  {
    levelId: 'level-3',
    category: 'progression',
    label: 'Early extraction and tutorial progression gates',
    references: [RUN],
  },
  {
    levelId: 'level-7',
    category: 'progression',
    label: 'Pre-level dialog and backpack tutorial unlock',
    references: [UNLOCKS],
  },
  { levelId: 'level-8', category: 'progression', label: 'Time booster tutorial unlock', references: [UNLOCKS] },
  {
    levelId: 'level-8',
    category: 'progression',
    label: 'Treasure Hunt home tutorial unlock',
    references: [GAME, UNLOCKS, 'src/game/ui/HomeTimedEventsPanel', 'src/game/systems/timedEvents/TimedEventService'],
  },
  { levelId: 'level-9', category: 'progression', label: 'Win streak unlock', references: [UNLOCKS] },
];

/** @public */
export const REFERENCED_LEVEL_IDS: readonly string[] = [...new Set(levelCodeReferences.map(({ levelId }) => levelId))];

export interface LevelReorderImpact extends LevelReorderEntry, Omit<LevelCodeReference, 'levelId'> {}

/** Returns the parts of the game that a reorder affects: for each level, those of its old id, then of its new id. */
export function describeLevelReorderImpacts(changes: readonly LevelReorderEntry[]): LevelReorderImpact[] {
  // Unchanged levels are dropped first, or each of their entries would be listed twice. For
  // level-7 -> level-8 the result is the one entry of level-7, then the two of level-8, all three
  // with the source and target of this change. If level-8 -> level-7 is also in the list, the same
  // entries follow again under that change. An id without an entry adds nothing.
  return changes
    .filter(({ sourceId, targetId }) => sourceId !== targetId)
    .flatMap(({ sourceId, targetId }) =>
      [sourceId, targetId]
        .flatMap((id) => levelCodeReferences.filter(({ levelId }) => levelId === id))
        .map(({ category, label, references }) => ({ sourceId, targetId, category, label, references })),
    );
}

export function formatReorderWarning({ label, sourceId, targetId, references }: LevelReorderImpact): string {
  // Without references the brackets are left out as well, so the line does not end in an empty
  // pair.
  const modules = references.length > 0 ? ` (${references.join(', ')})` : '';
  return `${label}: ${sourceId} -> ${targetId}${modules}`;
}
