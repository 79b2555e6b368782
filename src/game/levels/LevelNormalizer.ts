import { DEFAULT_WORLD_HEIGHT, DEFAULT_WORLD_WIDTH } from '../core/GameConstants.ts';
import { findGoalType } from './CropCatalog.ts';
import type {
  AwakeningTier,
  CatalogLevel,
  CropPlacement,
  GoalEntry,
  LevelDefinition,
  StrokePath,
  WrittenLevel,
} from './LevelDefinition.ts';
import { validateEditedLevel } from './LevelValidation.ts';
import { copyStarThresholds } from './StarThresholds.ts';

/** Checks the level and returns a deep copy with the defaults filled in. */
export function normalizeLevelDefinition(level: unknown, id: string): CatalogLevel {
  validateEditedLevel(level, id);
  return copyLevel({ ...level, goal: level.goal.flatMap(readGoal) });
}

/** Replaces the goal's written name with its item type. */
function readGoal({ cropType, count }: WrittenLevel['goal'][number]): GoalEntry[] {
  const type = findGoalType(cropType);
  return type ? [{ cropType: type, count }] : [];
}

function copyLevel(level: Readonly<LevelDefinition>): CatalogLevel {
  const { windmill, roadCells, waterCells, gardenBedMode } = level;
  return {
    ...level,
    worldWidth: level.worldWidth ?? DEFAULT_WORLD_WIDTH,
    worldHeight: level.worldHeight ?? DEFAULT_WORLD_HEIGHT,
    starThresholds: copyStarThresholds(level.starThresholds),
    gate: { ...level.gate },
    obstacles: level.obstacles.map(copyWithTier),
    cropPlacements: level.cropPlacements.map(copyCrop),
    goal: copyRecords(level.goal),
    pickupPlacements: (level.pickupPlacements ?? []).map(copyWithTier),
    enemies: copyRecords(level.enemies),
    groundRegions: copyRecords(level.groundRegions),
    groundDecor: copyRecords(level.groundDecor),
    grassClumps: copyRecords(level.grassClumps),
    grassStrokes: copyStrokes(level.grassStrokes),
    lanterns: copyRecords(level.lanterns),
    boundaryStrokes: copyStrokes(level.boundaryStrokes),
    // These fields stay absent if the level lacks them, because callers test for their presence.
    ...(windmill && { windmill: { ...windmill } }),
    ...(roadCells && { roadCells: copyRecords(roadCells) }),
    ...(waterCells && { waterCells: copyRecords(waterCells) }),
    ...(gardenBedMode && { gardenBedMode: { ...gardenBedMode } }),
  };
}

function copyRecords<RecordType extends object>(records: readonly RecordType[] = []): RecordType[] {
  return records.map((record) => ({ ...record }));
}

function copyStrokes(strokes: readonly StrokePath[] = []): StrokePath[] {
  return strokes.map((stroke) => ({ ...stroke, points: copyRecords(stroke.points) }));
}

function copyCrop(crop: Readonly<CropPlacement>): CropPlacement {
  const copy = copyWithTier(crop);
  if (crop.cropStyle) copy.cropStyle = { ...crop.cropStyle };
  return copy;
}

function copyWithTier<RecordType extends { awakeningTier?: AwakeningTier }>(record: Readonly<RecordType>): RecordType {
  return { ...record, awakeningTier: record.awakeningTier ?? 0 };
}
