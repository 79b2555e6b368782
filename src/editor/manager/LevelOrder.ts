import { DEFAULT_WORLD_HEIGHT, DEFAULT_WORLD_WIDTH } from '../../game/core/GameConstants.ts';
import type { CatalogLevel } from '../../game/levels/LevelDefinition.ts';
import type { LevelReorderEntry } from '../../game/levels/LevelIds.ts';
import {
  buildLevelReorderMapping,
  formatLevelId,
  isCanonicalLevelId,
  parseLevelNumber,
} from '../../game/levels/LevelIds.ts';
import { generateRoadGridCells } from '../../game/levels/RoadGenerator.ts';
import { DEFAULT_STAR_THRESHOLDS } from '../../game/levels/StarThresholds.ts';
import type { EditorContext } from '../EditorContext.ts';
import { DEFAULT_GATE_RECT } from '../tools/EditorCatalogs.ts';

const NEW_LEVEL_GROUND = 0x94a862;
/** Places in the corners of the crossroads, where the generated road never spreads. */
const NEW_LEVEL_CARROTS = [
  { x: 460, y: 770 },
  { x: 740, y: 770 },
  { x: 460, y: 1030 },
];
/** Temporary id of a copy until it gets a number. It is not a valid level id, so no level can have it. */
export const COPY_ID = 'the copy';

/** Returns the ids of the numbered levels in the order that the designer is arranging. Other levels are not in it. */
export function getLevelOrderDraft({ levels, levelOrderDraft }: Readonly<EditorContext>): readonly string[] {
  const ids = levels.map(({ id }) => id).filter(isCanonicalLevelId);
  const isFitting = levelOrderDraft?.length === ids.length && levelOrderDraft.every((id) => ids.includes(id));
  return isFitting ? levelOrderDraft : ids;
}

export interface LevelReorderState {
  /** The new id of every numbered level. */
  mapping: readonly LevelReorderEntry[];
  changedMapping: readonly LevelReorderEntry[];
}

export function getLevelReorderState(order: readonly string[]): LevelReorderState {
  const mapping = buildLevelReorderMapping(order);
  return { mapping, changedMapping: mapping.filter(({ sourceId, targetId }) => sourceId !== targetId) };
}

/**
 * Returns the new id of every numbered level after one of them is copied. The copy gets the number after its source,
 * and later levels move up only as far as necessary.
 */
export function buildLevelCopyMapping(numberedIds: readonly string[], sourceId: string): LevelReorderEntry[] {
  let last = 0;
  return numberedIds
    .flatMap((id) => (id === sourceId ? [id, COPY_ID] : [id]))
    .map((id) => {
      last = Math.max(last + 1, parseLevelNumber(id) ?? 0);
      return { sourceId: id, targetId: formatLevelId(last) };
    });
}

/** Returns the level with another id. A name that only contains the number, such as "Level 3", changes too. */
export function renumberLevel<Level extends { readonly id: string; readonly name: string }>(
  level: Level,
  id: string,
): Level {
  const [from, to] = [parseLevelNumber(level.id), parseLevelNumber(id)];
  const isNumberName = to !== null && level.name === numberName(from);
  return { ...level, id, name: isNumberName ? numberName(to) : level.name };
}

function numberName(number: number | null): string {
  return `Level ${number}`;
}

/** Returns the levels with their new ids: numbered levels in order, followed by the others sorted by name. */
export function createReorderedLevels(
  levels: readonly CatalogLevel[],
  mapping: readonly LevelReorderEntry[],
): CatalogLevel[] {
  const byId = new Map(levels.map((level) => [level.id, level]));
  const moved = mapping.map(({ sourceId, targetId }) => {
    const level = byId.get(sourceId);
    if (!level) throw new Error(`Level ${sourceId} not found`);
    byId.delete(sourceId);
    return renumberLevel(level, targetId);
  });
  return [...moved, ...byId.values()].sort(
    (a, b) => orderOf(a) - orderOf(b) || (parseLevelNumber(a.id) ? 0 : a.name.localeCompare(b.name)),
  );
}

function orderOf({ id }: CatalogLevel): number {
  return parseLevelNumber(id) ?? Number.MAX_SAFE_INTEGER;
}

export function copyLevelName(name: string): string {
  return `${name.trim() || 'Untitled'} Copy`;
}

/** Creates a level with crossing roads, numbered after the last. Players may get it as it is, so it can be won. */
export function createNewLevel(levels: readonly CatalogLevel[]): CatalogLevel {
  const number = 1 + Math.max(0, ...levels.map(({ id }) => parseLevelNumber(id) ?? 0));
  const id = formatLevelId(number);
  return {
    id,
    name: numberName(number),
    isTutorial: false,
    durationSeconds: 120,
    starThresholds: { ...DEFAULT_STAR_THRESHOLDS },
    groundColor: NEW_LEVEL_GROUND,
    gate: { ...DEFAULT_GATE_RECT },
    obstacles: [],
    cropPlacements: NEW_LEVEL_CARROTS.map((place, index) => ({
      id: `${id}-crop-${index + 1}`,
      cropType: 'Carrot',
      ...place,
      awakeningTier: 0,
    })),
    pickupPlacements: [],
    enemies: [],
    groundRegions: [],
    groundDecor: [],
    grassClumps: [],
    grassStrokes: [],
    lanterns: [],
    roadCells: generateRoadGridCells(id, DEFAULT_WORLD_WIDTH, DEFAULT_WORLD_HEIGHT),
    waterCells: [],
    boundaryStrokes: [],
    worldWidth: DEFAULT_WORLD_WIDTH,
    worldHeight: DEFAULT_WORLD_HEIGHT,
    goal: [{ cropType: 'Carrot', count: NEW_LEVEL_CARROTS.length }],
  };
}
