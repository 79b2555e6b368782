import { DEFAULT_WORLD_HEIGHT, DEFAULT_WORLD_WIDTH } from '../core/GameConstants.ts';
import { findGoalType } from './CropCatalog.ts';
import type { AwakeningTier, CatalogLevel, GoalEntry, WrittenLevel } from './LevelDefinition.ts';
import { validateEditedLevel } from './LevelValidation.ts';
import { copyStarThresholds } from './StarThresholds.ts';

/**
 * Checks the level and returns a deep copy with the defaults filled in. Other fields that the level lacks stay absent,
 * because callers test for their presence.
 */
export function normalizeLevelDefinition(level: unknown, id: string): CatalogLevel {
  validateEditedLevel(level, id);
  const copy = structuredClone(level);
  return {
    ...copy,
    worldWidth: copy.worldWidth ?? DEFAULT_WORLD_WIDTH,
    worldHeight: copy.worldHeight ?? DEFAULT_WORLD_HEIGHT,
    starThresholds: copyStarThresholds(copy.starThresholds),
    obstacles: copy.obstacles.map(withTier),
    cropPlacements: copy.cropPlacements.map(withTier),
    goal: copy.goal.flatMap(readGoal),
    pickupPlacements: (copy.pickupPlacements ?? []).map(withTier),
    enemies: copy.enemies ?? [],
    groundRegions: copy.groundRegions ?? [],
    groundDecor: copy.groundDecor ?? [],
    grassClumps: copy.grassClumps ?? [],
    grassStrokes: copy.grassStrokes ?? [],
    lanterns: copy.lanterns ?? [],
    boundaryStrokes: copy.boundaryStrokes ?? [],
  };
}

/** Replaces the goal's written name with its item type. */
function readGoal({ cropType, count }: WrittenLevel['goal'][number]): GoalEntry[] {
  const type = findGoalType(cropType);
  return type ? [{ cropType: type, count }] : [];
}

function withTier<RecordType extends { awakeningTier?: AwakeningTier }>(record: RecordType): RecordType {
  return { ...record, awakeningTier: record.awakeningTier ?? 0 };
}
