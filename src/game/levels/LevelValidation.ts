/*
 * Checks a level, as read from a file or built in code, before the game or the editor relies on
 * it, and throws at the first fault. Tables map each field to a check that takes a value and a
 * path and throws if the value does not fit. `recordOf` and `listOf` turn such tables into larger
 * checks, up to one for the whole level. `validateEditedLevel` runs that one first and then
 * compares the fields with each other. Faults name their place from the inside out: each record
 * puts its own path around a fault from within. The same tables also yield the exported lists of
 * field names.
 */
import { errorMessage } from '../core/ErrorMessages.ts';
import type { FieldCheck, PlainObject } from '../core/FieldChecks.ts';
import {
  faultInside,
  optionalBoolean,
  optionalFiniteNumber,
  optionalObject,
  requireBoolean,
  requireEnumValue,
  requireFiniteNumber,
  requireInteger,
  requireNonEmptyString,
  requireObject,
  requirePositiveNumber,
  validateEach,
  whenPresent,
} from '../core/FieldChecks.ts';
import { DEFAULT_WORLD_HEIGHT, DEFAULT_WORLD_WIDTH } from '../core/GameConstants.ts';
import { keysOf, tableOf } from '../core/Tables.ts';
import { findGoalType, isKnownCropType } from './CropCatalog.ts';
import type { GardenBedMode } from './GardenBeds.ts';
import { GARDEN_BED_FLAG_FIELDS, GARDEN_BED_NUMBER_FIELDS } from './GardenBeds.ts';
import type {
  CropPlacement,
  CropStyle,
  EnemyPlacement,
  GateRect,
  GoalEntry,
  GrassClump,
  GridCell,
  GroundDecorItem,
  GroundRegion,
  Lantern,
  LevelDefinition,
  ObstaclePlacement,
  PickupPlacement,
  StrokePath,
  StrokePoint,
  WindmillPlacement,
  WrittenLevel,
} from './LevelDefinition.ts';
import {
  AWAKENING_TIERS,
  ENEMY_KINDS,
  FTUE_VERSIONS,
  GROUND_DECOR_KINDS,
  OBSTACLE_KINDS,
  PICKUP_KINDS,
  RECORD_ID_PATTERN,
} from './LevelDefinition.ts';
import { requireStarThresholds } from './StarThresholds.ts';
import { isDarkTreeSkin } from './TreeCrops.ts';
import { validateLevelWaterLayout } from './WaterCells.ts';

const MAX_DURATION_SECONDS = 3600;

/** The checks of a record's fields, run in the table's order. Fields that are not in the table are rejected. */
type FieldTable<RecordType> = { [Field in keyof Required<RecordType>]: FieldCheck };

/**
 * The shared pieces from here on must stand above the tables that use them, because the tables are
 * built while the module loads. The check functions further down are hoisted, so the tables may
 * name them early.
 */
const id = requireRecordId;
const position = { x: requireFiniteNumber, y: requireFiniteNumber };
const size = { width: requirePositiveNumber, height: requirePositiveNumber };
const optionalAwakeningTier = whenPresent(requireAwakeningTier);

const cropStyle: FieldTable<CropStyle> = {
  poolCount: optionalFiniteNumber,
  cropScale: optionalFiniteNumber,
  cropVisualOffsetY: optionalFiniteNumber,
  harvestSpeedMultiplier: optionalFiniteNumber,
  progressColor: optionalFiniteNumber,
};

/**
 * `satisfies` makes the compiler demand a check for every field of the record type, optional ones
 * included, so a new field cannot be forgotten here. The keys of this object also become the keys
 * of `LEVEL_RECORD_FIELD_SETS`, which is why `cropStyle` and `strokePoint` have entries although
 * the level's table does not refer to them.
 */
const records = {
  gate: { ...position, ...size } satisfies FieldTable<GateRect>,
  obstacle: {
    id,
    kind: requireEnumValue(OBSTACLE_KINDS),
    ...position,
    ...size,
    awakeningTier: optionalAwakeningTier,
  } satisfies FieldTable<ObstaclePlacement>,
  cropPlacement: {
    id,
    cropType: requireCropType,
    ...position,
    awakeningTier: optionalAwakeningTier,
    blocksMovementUntilCut: optionalBoolean,
    gardenBedStyle: optionalBoolean,
    cropStyle: optionalRecordOf(cropStyle),
    treeSkin: whenPresent(requireTreeSkin),
  } satisfies FieldTable<CropPlacement>,
  cropStyle,
  goalEntry: { cropType: requireGoalType, count: requireCount } satisfies FieldTable<GoalEntry>,
  pickupPlacement: {
    id,
    kind: requireEnumValue(PICKUP_KINDS),
    ...position,
    awakeningTier: optionalAwakeningTier,
  } satisfies FieldTable<PickupPlacement>,
  enemyPlacement: {
    id,
    kind: requireEnumValue(ENEMY_KINDS),
    ...position,
    awakeningTier: requireAwakeningTier,
  } satisfies FieldTable<EnemyPlacement>,
  groundRegion: {
    id,
    ...position,
    ...size,
    cornerRadius: optionalFiniteNumber,
    color: requireFiniteNumber,
    alpha: optionalFiniteNumber,
  } satisfies FieldTable<GroundRegion>,
  groundDecorItem: {
    id,
    kind: requireEnumValue(GROUND_DECOR_KINDS),
    ...position,
    scale: requireFiniteNumber,
    rotation: optionalFiniteNumber,
  } satisfies FieldTable<GroundDecorItem>,
  grassClump: { id, ...position } satisfies FieldTable<GrassClump>,
  strokePath: {
    id,
    points: listOf<StrokePoint>(position),
    density: requireFiniteNumber,
  } satisfies FieldTable<StrokePath>,
  strokePoint: position,
  lantern: { id, ...position, scale: requireFiniteNumber, phase: requireFiniteNumber } satisfies FieldTable<Lantern>,
  windmillPlacement: { id, ...position } satisfies FieldTable<WindmillPlacement>,
  gridCell: { column: requireInteger, row: requireInteger } satisfies FieldTable<GridCell>,
  gardenBedMode: {
    ...tableOf(GARDEN_BED_FLAG_FIELDS, () => optionalBoolean),
    ...tableOf(GARDEN_BED_NUMBER_FIELDS, () => optionalFiniteNumber),
  } satisfies FieldTable<GardenBedMode>,
};

/**
 * Whether a field counts as required follows from its check alone, as `isOptional` finds out. The
 * order of the rows decides which of several faults is reported.
 */
const levelFields: FieldTable<LevelDefinition> = {
  id: requireRecordId,
  name: requireNonEmptyString,
  isTutorial: requireBoolean,
  durationSeconds: requireDuration,
  groundColor: requireFiniteNumber,
  ftueVersion: whenPresent(requireEnumValue(FTUE_VERSIONS)),
  worldWidth: whenPresent(requirePositiveNumber),
  worldHeight: whenPresent(requirePositiveNumber),
  starThresholds: requireStarThresholds,
  gate: recordOf(records.gate),
  obstacles: listOf(records.obstacle),
  cropPlacements: listOf(records.cropPlacement, requireFittingCropType),
  goal: listOf(records.goalEntry),
  pickupPlacements: whenPresent(listOf(records.pickupPlacement)),
  enemies: whenPresent(listOf(records.enemyPlacement)),
  groundRegions: whenPresent(listOf(records.groundRegion)),
  groundDecor: whenPresent(listOf(records.groundDecorItem)),
  grassClumps: whenPresent(listOf(records.grassClump)),
  grassStrokes: whenPresent(listOf(records.strokePath)),
  lanterns: whenPresent(listOf(records.lantern)),
  windmill: optionalRecordOf(records.windmillPlacement),
  roadCells: whenPresent(listOf(records.gridCell)),
  waterCells: whenPresent(listOf(records.gridCell)),
  boundaryStrokes: whenPresent(listOf(records.strokePath)),
  gardenBedMode: optionalRecordOf(records.gardenBedMode),
};

const checkLevelFields = recordOf(levelFields);

/** @public */
export const LEVEL_REQUIRED_FIELDS = keysOf(levelFields).filter((field) => !isOptional(levelFields[field]));
/** @public */
export const LEVEL_OPTIONAL_FIELDS = keysOf(levelFields).filter((field) => isOptional(levelFields[field]));
/** @public */
export const CROP_STYLE_FIELDS = keysOf(cropStyle);
/**
 * The fields allowed in each record of a level.
 * @public
 */
export const LEVEL_RECORD_FIELD_SETS: Readonly<Record<keyof typeof records, ReadonlySet<string>>> = tableOf(
  keysOf(records),
  (name) => new Set(Object.keys(records[name])),
);

/** Checks the whole level. Throws the first fault, with its file and field. */
export function validateEditedLevel(level: unknown, expectedId: string): asserts level is WrittenLevel {
  try {
    // Must come first: it narrows `level` from unknown, and the checks below read its id, gate and
    // cells without testing their types again.
    assertLevelFields(level);
    if (level.id !== expectedId) throw new Error(`id must remain ${expectedId}`);
    requireGateOnField(level);
    validateLevelWaterLayout(level);
  } catch (error) {
    // Removes the dot with which the path of a level's own field begins.
    throw new Error(`${expectedId}.json: ${errorMessage(error).replace(/^\./, '')}`);
  }
}

/** Checks each field's name, type and range, but not how the fields fit together. */
function assertLevelFields(level: unknown): asserts level is WrittenLevel {
  // `checkLevelFields` gets an empty path, so a value that is no object must be caught here to be
  // named in the message.
  requireObject(level, 'the level');
  checkLevelFields(level, '');
}

/** Throws if the edited level lacks a field of the previous one; new fields are allowed. */
export function assertEditedLevelKeepsFields(previous: Readonly<WrittenLevel>, edited: Readonly<WrittenLevel>): void {
  const kept = new Map(Object.entries(edited));
  for (const [field, value] of Object.entries(previous)) {
    // A field set to undefined counts as missing on both sides. Only the level's own fields are
    // compared: if the previous level has a `windmill` and the edited one lacks it, this throws,
    // but a shorter list of obstacles passes.
    if (value !== undefined && kept.get(field) === undefined) {
      throw new Error(`edited level must include level.${field}`);
    }
  }
}

/** Whether a field may be missing. */
function isOptional(check: FieldCheck): boolean {
  try {
    // Tries the check on a missing value. This happens while the module loads, so a check must
    // cope with undefined by returning or throwing, and must not have side effects.
    check(undefined, '');
    return true;
  } catch {
    return false;
  }
}

/**
 * The list of checks and the set of names are built once per table; the returned function then
 * runs for each record.
 */
function recordOf<RecordType>(table: FieldTable<RecordType>, rule?: (record: PlainObject) => void): FieldCheck {
  const checks = Object.entries<FieldCheck>(table).map(([field, check]) => ({ field, place: `.${field}`, check }));
  const names = new Set(Object.keys(table));
  return (value, path) => {
    // Stays outside the `try`, because this message already carries `path`, which `faultInside`
    // would add again.
    requireObject(value, path);
    try {
      // The loop below looks only at fields of the table, so without this step a misspelt optional
      // field would go unnoticed.
      rejectUnsupportedFields(value, names);
      for (const { field, place, check } of checks) check(value[field], place);
      // Runs last, so that a rule can rely on fields that have passed their own checks.
      rule?.(value);
    } catch (error) {
      // Checks above know only their place within this record, such as `.treeSkin`. Messages
      // thrown by a rule start with a dot for the same reason.
      throw faultInside(path, error);
    }
  };
}

function optionalRecordOf<RecordType>(table: FieldTable<RecordType>): FieldCheck {
  const check = whenPresent(recordOf(table));
  return (value, path) => {
    optionalObject(value, path);
    check(value, path);
  };
}

/**
 * Makes a required list; optional ones are wrapped in `whenPresent`. The rule applies to each
 * record, not to the list.
 */
function listOf<RecordType>(table: FieldTable<RecordType>, rule?: (record: PlainObject) => void): FieldCheck {
  return validateEach(recordOf(table, rule));
}

export function rejectUnsupportedFields(record: PlainObject, allowed: ReadonlySet<string>): void {
  // Tests names, not values: an unsupported field is rejected even if it is undefined.
  for (const field in record) {
    if (!allowed.has(field)) throw new Error(`.${field} is not a supported level field`);
  }
}

export function requireRecordId(value: unknown, path: string): void {
  // The type test is needed because `test` turns its argument into text, so the number 7 would
  // match as "7".
  if (typeof value === 'string' && RECORD_ID_PATTERN.test(value)) return;
  throw new Error(`${path} must match ${RECORD_ID_PATTERN}`);
}

function requireDuration(value: unknown, path: string): void {
  requirePositiveNumber(value, path);
  // The limit itself is allowed: 3600 passes, while 4000 throws ".durationSeconds must be 3600 at
  // most".
  if (value > MAX_DURATION_SECONDS) throw new Error(`${path} must be ${MAX_DURATION_SECONDS} at most`);
}

/** A level without a reachable gate cannot be won. Anything else may lie outside the field. */
function requireGateOnField(level: Readonly<WrittenLevel>): void {
  // The defaults are those that `normalizeLevelDefinition` fills in after this check, so the gate
  // is measured against the size that the level will have.
  const { gate, worldWidth = DEFAULT_WORLD_WIDTH, worldHeight = DEFAULT_WORLD_HEIGHT } = level;
  // The gate may touch the border: in a world 1000 wide, a gate of width 100 fits at x = 900 but
  // not at 901.
  const isInside =
    gate.x >= 0 && gate.y >= 0 && gate.x + gate.width <= worldWidth && gate.y + gate.height <= worldHeight;
  if (!isInside) throw new Error('gate must lie inside the field');
}

export function requireAwakeningTier(value: unknown, path: string): void {
  // Compares without conversion, so the text "25" fails. The message spells out the tiers and must
  // change along with `AWAKENING_TIERS`. Undefined fails too, which makes the tier compulsory for
  // enemies; other records use `optionalAwakeningTier` and get tier 0 later.
  if (!AWAKENING_TIERS.some((tier) => tier === value)) throw new Error(`${path} must be one of 0, 25, 50, 75, or 100`);
}

function requireCropType(value: unknown, path: string): void {
  requireNonEmptyString(value, path);
  if (!isKnownCropType(value)) throw new Error(`${path} has an unknown crop type`);
}

function requireGoalType(value: unknown, path: string): void {
  requireNonEmptyString(value, path);
  // Uses the same lookup as the normalizer, which drops a goal whose type is not found. Throwing
  // here keeps a goal from vanishing silently.
  if (!findGoalType(value)) throw new Error(`${path} has an unknown crop type`);
}

function requireCount(value: unknown, path: string): void {
  // `isSafeInteger` is false for anything but a number, and also for fractions and NaN. It does
  // not narrow the type, hence the `Number` call.
  if (!Number.isSafeInteger(value) || Number(value) <= 0) throw new Error(`${path} must be a positive integer`);
}

function requireTreeSkin(value: unknown, path: string): void {
  if (!isDarkTreeSkin(value)) throw new Error(`${path} has an invalid tree skin`);
}

/** Rejects `treeSkin` and `blocksMovementUntilCut` on crops that do not support them. */
function requireFittingCropType(crop: PlainObject): void {
  // Presence counts, not the value: `blocksMovementUntilCut: false` also throws on a crop that is
  // neither Tree nor Bush. A Bush may have that field but no `treeSkin`.
  const isTree = crop.cropType === 'Tree';
  if (crop.treeSkin !== undefined && !isTree) throw new Error('.treeSkin can be used only on Tree crops');
  if (crop.blocksMovementUntilCut !== undefined && !isTree && crop.cropType !== 'Bush') {
    throw new Error('.blocksMovementUntilCut can be used only on Tree or Bush crops');
  }
}
