import { errorMessage } from '../../game/core/ErrorMessages.ts';
import { DEFAULT_WORLD_HEIGHT, DEFAULT_WORLD_WIDTH } from '../../game/core/GameConstants.ts';
import type { CatalogLevel } from '../../game/levels/LevelDefinition.ts';
import type { LevelReorderEntry } from '../../game/levels/LevelIds.ts';
import { buildLevelReorderMapping, formatLevelId, parseLevelNumber } from '../../game/levels/LevelIds.ts';
import { generateRoadGridCells } from '../../game/levels/RoadGenerator.ts';
import { DEFAULT_STAR_THRESHOLDS } from '../../game/levels/StarThresholds.ts';
import type { EditorContext } from '../EditorContext.ts';
import { DEFAULT_GATE_RECT } from '../tools/EditorCatalogs.ts';

const NEW_LEVEL_GROUND = 0x94a862;

/** The ids of the numbered levels in the order that the designer wants; other levels have no place in it. */
export function getLevelOrderDraft({ levels, levelOrderDraft }: Readonly<EditorContext>): readonly string[] {
  const ids = levels.map(({ id }) => id).filter((id) => parseLevelNumber(id) !== null);
  const isFitting = levelOrderDraft?.length === ids.length && levelOrderDraft.every((id) => ids.includes(id));
  return isFitting ? levelOrderDraft : ids;
}

export interface LevelReorderState {
  /** The new id of every numbered level. */
  mapping: readonly LevelReorderEntry[];
  changedMapping: readonly LevelReorderEntry[];
  /** Why the levels cannot be put into this order. */
  error: string | null;
}

export function getLevelReorderState(order: readonly string[]): LevelReorderState {
  try {
    const mapping = buildLevelReorderMapping(order);
    return { mapping, changedMapping: mapping.filter(({ sourceId, targetId }) => sourceId !== targetId), error: null };
  } catch (error) {
    return { mapping: [], changedMapping: [], error: errorMessage(error) };
  }
}

/** The levels under their new ids: the numbered ones in order, then the others by name. */
export function createReorderedLevels(
  levels: readonly CatalogLevel[],
  mapping: readonly LevelReorderEntry[],
): CatalogLevel[] {
  const byId = new Map(levels.map((level) => [level.id, level]));
  const moved = mapping.map(({ sourceId, targetId }) => {
    const level = byId.get(sourceId);
    if (!level) throw new Error(`Level ${sourceId} not found`);
    byId.delete(sourceId);
    return { ...level, id: targetId };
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

/** An empty field with crossing roads, numbered after the last level. */
export function createNewLevel(levels: readonly CatalogLevel[]): CatalogLevel {
  const number = 1 + Math.max(0, ...levels.map(({ id }) => parseLevelNumber(id) ?? 0));
  const id = formatLevelId(number);
  return {
    id,
    name: `Level ${number}`,
    isTutorial: false,
    durationSeconds: 120,
    starThresholds: { ...DEFAULT_STAR_THRESHOLDS },
    groundColor: NEW_LEVEL_GROUND,
    gate: { ...DEFAULT_GATE_RECT },
    obstacles: [],
    cropPlacements: [],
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
    goal: [{ cropType: 'Carrot', count: 3 }],
  };
}
