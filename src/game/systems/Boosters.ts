import { isPlainObject } from '../core/FieldChecks.ts';
import { FIELD_WORD_COLORS } from '../core/GameConstants.ts';
import { wholeCount } from '../core/Numbers.ts';
import { keysOf, tableOf } from '../core/Tables.ts';
import type { PictureName } from '../engine/pictures/PictureNames.ts';
import type { SfxId } from '../engine/sound/SfxCatalog.ts';
import type { SavedRunTutorialId } from './SavedRunTutorials.ts';

const FREEZE_BOOSTER_SECONDS = 10;
const SPEED_BOOSTER_SECONDS = 10;
const COMPASS_BOOSTER_SECONDS = 15;
const SCARECROW_SECONDS = 8;
export const BACKPACK_BOOSTER_CELLS = 4;
export const TIME_BOOSTER_SECONDS = 30;

export interface BoosterShopEntry {
  displayName: string;
  description: string;
  /** In coins, for the whole pack. */
  price: number;
  packSize: number;
}

/** Name of the save flag that is set once the player has received the first boosters of a kind. */
export type BoosterClaimedFlag = `hasClaimedTutorial${
  | 'Backpacks'
  | 'Compasses'
  | 'Freeze'
  | 'MobileExtraction'
  | 'Rope'
  | 'Scarecrows'
  | 'Speed'
  | 'TimeBoosters'}`;

interface Booster {
  readonly displayName: string;
  readonly icon: PictureName;
  /** Built-in shop entry. `public/config/booster-shop.json` overrides it, so change both. */
  readonly shop: Readonly<BoosterShopEntry>;
  readonly claimedFlag: BoosterClaimedFlag;
}

interface InGameBooster extends Booster {
  readonly seconds: number;
  readonly unlockLevel: number;
  /** Id that the booster's button reports when it is tapped. */
  readonly boostId: string;
  /** Tutorial that teaches the booster. In that run, the booster stays locked until the tutorial releases it. */
  readonly tutorialId: SavedRunTutorialId;
  readonly sound: SfxId;
  /** `startText` and `endText` appear over the worker's head; `color` is the colour of `startText`. */
  readonly startText: string;
  readonly color: number;
  readonly endText: string;
}

interface OuterBooster extends Booster {
  /** A booster without an unlock level cannot be chosen at all. */
  readonly unlockLevel?: number;
}

const PACK = { price: 1800, packSize: 3 };

const inGameBoosters = {
  compass: {
    displayName: 'Compass',
    icon: 'tool_1_icon',
    shop: {
      displayName: 'Compass',
      description: `Points to goal crops for ${COMPASS_BOOSTER_SECONDS} seconds.`,
      ...PACK,
    },
    seconds: COMPASS_BOOSTER_SECONDS,
    unlockLevel: 3,
    claimedFlag: 'hasClaimedTutorialCompasses',
    tutorialId: 'level-3-compass',
    boostId: 'boost-compass',
    sound: 'booster-compass',
    startText: '+compass',
    color: 0xff8a5b,
    endText: 'compass off',
  },
  scarecrow: {
    displayName: 'Scarecrow',
    icon: 'tool_2_icon',
    shop: {
      displayName: 'Scarecrow',
      description: `Distracts pests where you drop it for ${SCARECROW_SECONDS} seconds.`,
      ...PACK,
    },
    seconds: SCARECROW_SECONDS,
    unlockLevel: 6,
    claimedFlag: 'hasClaimedTutorialScarecrows',
    tutorialId: 'level-6-scarecrow',
    boostId: 'tool-scarecrow-seed',
    sound: 'booster-scarecrow',
    startText: 'Pest distracted!',
    color: FIELD_WORD_COLORS.gain,
    endText: '',
  },
  freeze: {
    displayName: 'Time Freeze',
    icon: 'tool_3_icon',
    shop: {
      displayName: 'Freeze',
      description: `Stops time and enemies for ${FREEZE_BOOSTER_SECONDS} seconds.`,
      ...PACK,
    },
    seconds: FREEZE_BOOSTER_SECONDS,
    unlockLevel: 4,
    claimedFlag: 'hasClaimedTutorialFreeze',
    tutorialId: 'level-4-freeze',
    boostId: 'boost-freeze',
    sound: 'booster-freeze',
    startText: '+frozen',
    color: 0x7ec8e3,
    endText: 'unfrozen',
  },
  speed: {
    displayName: 'Speed Up',
    icon: 'tool_4_icon',
    shop: { displayName: 'Speed', description: `Move faster for ${SPEED_BOOSTER_SECONDS} seconds.`, ...PACK },
    seconds: SPEED_BOOSTER_SECONDS,
    unlockLevel: 5,
    claimedFlag: 'hasClaimedTutorialSpeed',
    tutorialId: 'level-5-speed',
    boostId: 'boost-speed',
    sound: 'booster-speedup',
    startText: '+speed',
    color: 0xd9b6f5,
    endText: 'normal speed',
  },
} satisfies Record<string, InGameBooster>;

const outerBoosters = {
  rope: {
    displayName: 'Rope',
    icon: 'tool_rope_icon',
    shop: { displayName: 'Rope', description: 'Take more damage without dropping bags.', ...PACK },
    claimedFlag: 'hasClaimedTutorialRope',
  },
  mobileExtraction: {
    displayName: 'Mobile Extraction',
    icon: 'tool_second_extract_icon',
    shop: {
      displayName: 'Mobile Extraction',
      description: 'Drop a portable extraction point during the run.',
      ...PACK,
    },
    claimedFlag: 'hasClaimedTutorialMobileExtraction',
  },
  backpack: {
    displayName: 'Backpack',
    icon: 'bonus_backpack_booster',
    shop: {
      displayName: 'Backpack',
      description: `Adds ${BACKPACK_BOOSTER_CELLS} backpack slots for the next run.`,
      ...PACK,
    },
    unlockLevel: 7,
    claimedFlag: 'hasClaimedTutorialBackpacks',
  },
  time: {
    displayName: 'Timer',
    icon: 'bonus_time_booster',
    shop: {
      displayName: 'Time',
      description: `Adds ${TIME_BOOSTER_SECONDS} seconds to the next run timer.`,
      ...PACK,
    },
    unlockLevel: 8,
    claimedFlag: 'hasClaimedTutorialTimeBoosters',
  },
} satisfies Record<string, OuterBooster>;

export type InGameBoosterId = keyof typeof inGameBoosters;
export type OuterBoosterId = keyof typeof outerBoosters;
export type BoosterId = InGameBoosterId | OuterBoosterId;
export type BoosterCounts<Id extends BoosterId> = Record<Id, number>;

export interface BoosterPouch {
  inGameBoosters: BoosterCounts<InGameBoosterId>;
  outerBoosters: BoosterCounts<OuterBoosterId>;
}

/** Boosters that are used during a run. */
export const IN_GAME_BOOSTERS: Readonly<Record<InGameBoosterId, InGameBooster>> = inGameBoosters;
/** Boosters that are chosen before a run. */
export const OUTER_BOOSTERS: Readonly<typeof outerBoosters> = outerBoosters;
export const BOOSTERS: Readonly<Record<BoosterId, Booster>> = { ...inGameBoosters, ...outerBoosters };

export const IN_GAME_BOOSTER_IDS = keysOf(IN_GAME_BOOSTERS);
export const OUTER_BOOSTER_IDS = keysOf(OUTER_BOOSTERS);
export const BOOSTER_IDS = keysOf(BOOSTERS);

/** Boosters in a shop bundle, in the order of their slots. */
export const BUNDLE_BOOSTER_IDS = ['compass', 'scarecrow', 'freeze', 'speed', 'time', 'backpack'] as const;

export const BOOSTER_DISPLAY_NAMES = tableOf(BOOSTER_IDS, (id) => BOOSTERS[id].displayName);

export function isInGameBoosterId(id: unknown): id is InGameBoosterId {
  return IN_GAME_BOOSTER_IDS.some((known) => known === id);
}

export function isOuterBoosterId(id: unknown): id is OuterBoosterId {
  return OUTER_BOOSTER_IDS.some((known) => known === id);
}

/** Adds `change`, which may be negative, to the count of one booster. The count never falls below 0. */
export function changeBoosterCount<Save extends BoosterPouch>(save: Save, id: BoosterId, change: number): Save {
  if (isInGameBoosterId(id)) {
    const count = Math.max(0, save.inGameBoosters[id] + change);
    return { ...save, inGameBoosters: { ...save.inGameBoosters, [id]: count } };
  }
  const count = Math.max(0, save.outerBoosters[id] + change);
  return { ...save, outerBoosters: { ...save.outerBoosters, [id]: count } };
}

/** Returns a valid count for exactly the given ids, whatever was stored. */
export function normalizeBoosterCounts<Id extends BoosterId>(ids: readonly Id[], stored: unknown): BoosterCounts<Id> {
  const counts = isPlainObject(stored) ? stored : {};
  return tableOf(ids, (id) => wholeCount(counts[id]));
}
