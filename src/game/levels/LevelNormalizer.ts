import { DEFAULT_WORLD_HEIGHT, DEFAULT_WORLD_WIDTH } from '../core/GameConstants.ts';
import { findGoalType, isKnownCropType } from './CropCatalog.ts';
import { isTreeOrBushPlacement, isTreePlacement } from './CropPlacements.ts';
import { requireObjectArray, whenPresent } from './FieldChecks.ts';
import type {
  AwakeningTier,
  CatalogLevel,
  CropPlacement,
  GoalEntry,
  LevelDefinition,
  StrokePath,
  WindmillPlacement,
  WrittenLevel,
} from './LevelDefinition.ts';
import { PICKUP_KINDS } from './LevelDefinition.ts';
import { validateLevelFields } from './LevelValidation.ts';
import { copyStarThresholds, validateStarThresholds } from './StarThresholds.ts';
import { isDarkTreeSkin } from './TreeCrops.ts';
import { validateLevelWaterLayout } from './WaterCells.ts';

/**
 * Checks a level and copies it with the defaults filled in; the copy shares nothing with the original. One bad level
 * stops the whole catalogue, so the checks that name the level come first, then those that name only the field.
 */
export function normalizeLevelDefinition(level: Readonly<WrittenLevel>): CatalogLevel {
  const owner = `Level ${level.id}`;
  requireReadableLists(level, owner);
  validateCatalogCrops(level, owner);
  const goal = readGoal(level, owner);
  validatePickupPlacements(level, owner);
  if (level.windmill) validateWindmillPlacement(level.windmill, owner);
  validateStarThresholds(level.id, level.starThresholds);
  validateLevelWaterLayout(level);
  validateLevelFields(level, level.id);
  return copyLevel({ ...level, goal });
}

/** The lists that the first checks walk through, before anything has made sure that they are lists. */
function requireReadableLists(level: Readonly<WrittenLevel>, owner: string): void {
  requireObjectArray(level.cropPlacements, `${owner} cropPlacements`);
  requireObjectArray(level.goal, `${owner} goal`);
  optionalObjectArray(level.pickupPlacements, `${owner} pickupPlacements`);
  optionalObjectArray(level.roadCells, `${owner} roadCells`);
}

const optionalObjectArray = whenPresent(requireObjectArray);

function validateCatalogCrops(level: Readonly<WrittenLevel>, owner: string): void {
  for (const crop of level.cropPlacements) {
    const fault = findCropFault(crop);
    if (fault) throw new Error(`${owner} crop placement ${crop.id} ${fault}`);
  }
}

/** From here on every goal has its type, however the level spells it. */
function readGoal(level: Readonly<WrittenLevel>, owner: string): GoalEntry[] {
  return level.goal.map(({ cropType, count }) => {
    const type = findGoalType(cropType);
    if (!type) throw new Error(`${owner} goal has unknown crop type "${cropType}".`);
    return { cropType: type, count };
  });
}

function findCropFault(crop: Readonly<CropPlacement>): string | null {
  const { cropType, blocksMovementUntilCut, treeSkin } = crop;
  if (!isKnownCropType(cropType)) return `has unknown crop type "${cropType}".`;
  if (blocksMovementUntilCut !== undefined) {
    if (typeof blocksMovementUntilCut !== 'boolean') return 'blocksMovementUntilCut must be a boolean when present.';
    if (!isTreeOrBushPlacement(crop)) {
      return 'can define blocksMovementUntilCut only when cropType is "Tree" or "Bush".';
    }
  }
  if (treeSkin !== undefined) {
    if (!isDarkTreeSkin(treeSkin)) return `has unknown tree skin "${treeSkin}".`;
    if (!isTreePlacement(crop)) return 'can define treeSkin only when cropType is "Tree".';
  }
  return null;
}

function validatePickupPlacements(level: Readonly<WrittenLevel>, owner: string): void {
  for (const pickup of level.pickupPlacements ?? []) {
    requirePlacementId(pickup.id, `${owner} pickup placement`);
    if (!PICKUP_KINDS.includes(pickup.kind)) {
      throw new Error(`${owner} pickup placement ${pickup.id} has unknown pickup kind "${pickup.kind}".`);
    }
    requireCoordinates(pickup, `${owner} pickup placement`);
  }
}

function validateWindmillPlacement(windmill: Readonly<WindmillPlacement>, owner: string): void {
  requirePlacementId(windmill.id, `${owner} windmill placement`);
  requireCoordinates(windmill, `${owner} windmill placement`);
}

function requirePlacementId(id: unknown, placement: string): void {
  if (typeof id !== 'string' || id.trim() === '') throw new Error(`${placement} has an invalid id.`);
}

function requireCoordinates({ id, x, y }: Readonly<WindmillPlacement>, placement: string): void {
  if (!Number.isFinite(x) || !Number.isFinite(y)) throw new Error(`${placement} ${id} must have finite coordinates.`);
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
    // These stay absent: readers ask whether a level has them.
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
