/*
 * Builds the one-line messages shown for the obstacles, enemies and crops that appear when the
 * field awakens. Each describing function takes a list of new placements, gives null for an empty
 * one, and then picks its wording from how many entries there are and whether they share a kind.
 * The functions keep no state, so the same list gives the same text each time.
 */
import { tableOf } from '../../../core/Tables.ts';
import { ENEMY_DEFINITIONS } from '../../../levels/EnemyCatalog.ts';
import type {
  CropPlacement,
  EnemyKind,
  EnemyPlacement,
  ObstacleKind,
  ObstaclePlacement,
} from '../../../levels/LevelDefinition.ts';
import { ENEMY_KINDS } from '../../../levels/LevelDefinition.ts';
import { RARE_CROP_TYPE } from './RunTuning.ts';

// Messages for the player when the field awakens. They are null if nothing of their kind has appeared.

type Noun = readonly [singular: string, plural: string];

/**
 * The `Record` type makes the compiler demand a singular and plural pair for each `ObstacleKind`,
 * so a new kind cannot be added without its noun.
 */
export const OBSTACLE_KIND_NOUNS: Readonly<Record<ObstacleKind, Noun>> = {
  tree: ['tree', 'trees'],
  bush: ['bush', 'bushes'],
  rock: ['rock', 'rocks'],
  fence: ['fence', 'fences'],
};

export const ENEMY_BANNER_TEXTS: Readonly<Record<EnemyKind, string>> = tableOf(
  ENEMY_KINDS,
  (kind) => ENEMY_DEFINITIONS[kind].bannerText,
);

export function describeAppearedObstacles(obstacles: readonly Pick<ObstaclePlacement, 'kind'>[]): string | null {
  if (obstacles.length === 0) return null;
  // A mixed list yields null here and falls back to the general noun: two trees give "2 trees
  // appeared!", but a tree and a rock give "2 obstacles appeared!".
  const kind = onlyOne(obstacles.map((obstacle) => obstacle.kind));
  return `${countNoun(obstacles.length, kind ? OBSTACLE_KIND_NOUNS[kind] : ['obstacle', 'obstacles'])} appeared!`;
}

/** Mentions only the guardians if there are any. */
export function describeSpawnedEnemies(enemies: readonly Pick<EnemyPlacement, 'kind'>[]): string | null {
  if (enemies.length === 0) return null;
  // Guardians are counted before the kinds are compared, because a single one among other enemies
  // already decides the message.
  const guardians = enemies.filter((enemy) => enemy.kind === 'guardian').length;
  if (guardians > 0) return guardians === 1 ? 'Guardian awakened!' : `${guardians} guardians awakened!`;
  const kind = onlyOne(enemies.map((enemy) => enemy.kind));
  return `${countNoun(enemies.length, kind ? ENEMY_DEFINITIONS[kind].noun : ['enemy', 'enemies'])} spawned!`;
}

/** Mentions only the rare crops if there are any. */
export function describeBloomedCrops(crops: readonly Pick<CropPlacement, 'cropType'>[]): string | null {
  if (crops.length === 0) return null;
  const rare = crops.filter((crop) => crop.cropType === RARE_CROP_TYPE).length;
  if (rare > 0) return rare === 1 ? 'Rare crop bloomed somewhere!' : `${rare} rare crops bloomed somewhere!`;
  const type = onlyOne(crops.map((crop) => crop.cropType));
  // A lone crop is named without a number, as in "Wheat bloomed somewhere!". Three of that type
  // give "3 Wheat crops", and three of mixed types "3 fresh crops".
  if (type && crops.length === 1) return `${type} bloomed somewhere!`;
  return `${crops.length} ${type ? `${type} crops` : 'fresh crops'} bloomed somewhere!`;
}

/**
 * Zero takes the plural, though the callers above return before they could pass it.
 */
export function countNoun(count: number, [singular, plural]: Noun): string {
  return count === 1 ? `1 ${singular}` : `${count} ${plural}`;
}

/** Returns the kind if all entries share it. */
function onlyOne<Kind>(kinds: readonly Kind[]): Kind | null {
  const [first] = kinds;
  // `every` is true for an empty list, so without the check for undefined an empty list would
  // return undefined instead of null.
  return first !== undefined && kinds.every((kind) => kind === first) ? first : null;
}
