/*
 * Holds the tuning data for each kind of enemy as one constant table, with no logic of its own.
 * The records are checked against `EnemyDefinition` where they are written, then exported through
 * `ENEMY_DEFINITIONS`, which keeps the exact set of keys but gives each value the full interface
 * type. Callers can therefore index by a known kind and still read optional fields that most
 * records leave out, such as `dropsBag`. Nothing here copies or freezes the data, so readers share
 * the same objects and rely on the readonly types.
 */
import { DEFAULT_WORLD_HEIGHT } from '../core/GameConstants.ts';
import type { HazardBehaviour } from './HazardBehaviour.ts';
import type { HazardLook } from './HazardLook.ts';

/** How strongly the phone vibrates when the enemy hits the worker. */
export type EnemyHitStrength = 'light' | 'normal' | 'strong';

/**
 * Numbers are required even where a kind has no use for them, so a missing ability is written as
 * 0: the cactus has speed 0 and the guardian has knockback 0. Only `dropsBag` may be left out.
 */
export interface EnemyDefinition {
  // Rules for enemies that appear by themselves. All enemies of the game's levels stand in the level's own list instead.
  readonly awakeningThreshold: number;
  /**
   * In each record this equals `maxActiveByLevel.later`, for example 14 and 14 for the spiderling.
   * The type does not tie the two together, so a change to one leaves the other as it was.
   */
  readonly maxActive: number;
  /**
   * A cap of 0 leaves no room for the kind at that stage. In the tutorial only the chomp has a cap
   * above 0.
   */
  readonly maxActiveByLevel: { readonly tutorial: number; readonly level2: number; readonly later: number };
  readonly spawnCooldownSeconds: number;
  /**
   * Compare this with `noticeRange`: the chomp's 180 lies outside its 164 and the furrball's 220
   * outside its 214, but the spiderling's 190 lies inside its 230.
   */
  readonly spawnDistanceFromPlayer: number;
  readonly spawnDistanceFromGate: number;

  /** World pixels per second. */
  readonly speed: number;
  /**
   * In world pixels, as the guardian's value shows: it is the default world height, so it changes
   * with that constant.
   */
  readonly noticeRange: number;
  /**
   * Not bound to be smaller than `noticeRange`: the cactus notices at 0 but attacks at 28. The two
   * kinds with a `behaviour.attack` have the longest ranges, 92 and 148.
   */
  readonly attackRange: number;
  /**
   * Equals `contactCooldownSeconds` for the kinds without a `behaviour.attack`, for example 1.15
   * for the spiderling. The chomp (1.35 against 0.65) and the furrball (2.8 against 0.85) need two
   * separate values.
   */
  readonly attackCooldownSeconds: number;
  readonly postAttackPauseSeconds: number;
  /**
   * May be 0 while the hit still has other effects: the spiderling does no damage but has
   * knockback 8 and a stun of 0.55 seconds.
   */
  readonly damage: number;
  readonly knockback: number;
  readonly stunDurationSeconds: number;
  /**
   * Not a fraction from 0 to 1, since the spiderling has 1.35.
   */
  readonly scarecrowAttraction: number;
  readonly contactCooldownSeconds: number;
  /**
   * `findFieldYield` adds up crops alone, so changing this does not alter the awakening it reports
   * for a level.
   */
  readonly awakeningBump: number;
  readonly haptic: EnemyHitStrength;

  /**
   * Independent of the picture: resizing `look.box` does not change it. In each record it is less
   * than half the box's width, for example 22 against 31 for the chomp.
   */
  readonly radius: number;
  /**
   * The order matters, and since both entries are strings, the compiler does not notice if they
   * are swapped.
   */
  readonly noun: readonly [singular: string, plural: string];
  /**
   * The letters differ between all records, but no type checks this, so a new kind must pick an
   * unused pair.
   */
  readonly editorMarker: { readonly letters: string; readonly color: number };
  /** Text above the worker's head when the enemy touches him. */
  readonly contactText: string;
  /** Text of the guided path's banner when the first enemy of this kind appears. */
  readonly bannerText: string;
  /** Whether every touch throws a bag off the worker's back. */
  readonly dropsBag?: boolean;
  /** The "!" above the enemy's head; `gap` is its minimum distance from the body. */
  readonly mark: { readonly size: number; readonly outlineWidth: number; readonly gap: number };
  readonly behaviour: Readonly<HazardBehaviour>;
  /**
   * `skins` may be empty, as for the guardian, which has `hide` colours instead. A skin's name
   * need not match the record's key: the furrball uses 'furball' and gives its own spelling as
   * `skinAlias`.
   */
  readonly look: Readonly<HazardLook>;
}

/**
 * Shared by reference, so an edit reaches the cactus, chomp and furrball at once. The guardian
 * spreads it and then sets its size, which gives 44, 7 and 8; with the spread last, the size would
 * fall back to 36.
 */
const MARK = { size: 36, outlineWidth: 7, gap: 8 };

/**
 * `satisfies` checks each record but keeps the literal keys, from which `ENEMY_DEFINITIONS` takes
 * its key type. Annotating the constant as a `Record<string, EnemyDefinition>` would widen the
 * keys to any string, and misspelt kinds would compile.
 */
const enemies = {
  cactus: {
    awakeningThreshold: 25,
    maxActive: 8,
    maxActiveByLevel: { tutorial: 0, level2: 5, later: 8 },
    spawnCooldownSeconds: 5,
    spawnDistanceFromPlayer: 120,
    spawnDistanceFromGate: 130,

    speed: 0,
    noticeRange: 0,
    attackRange: 28,
    attackCooldownSeconds: 1.1,
    postAttackPauseSeconds: 0,
    damage: 1,
    knockback: 20,
    stunDurationSeconds: 0,
    scarecrowAttraction: 0,
    contactCooldownSeconds: 1.1,
    awakeningBump: 2,
    haptic: 'light',

    radius: 24,
    noun: ['cactus', 'cacti'],
    editorMarker: { letters: 'Ca', color: 0x7ca34c },
    contactText: 'Thorns!',
    bannerText: 'The field grows thorns!',
    mark: MARK,
    behaviour: {
      isRooted: true,
      pace: 0,
      wanderPace: 0,
      searchPace: 0,
      lurePace: 0,
      turn: 0,
      lureTurn: 0,
      lureTurnByAttraction: 0,
    },
    look: {
      skins: ['cacti-1', 'cacti-2', 'cacti-3'],
      box: { width: 70, height: 70 },
      offsetY: -5,
      ownAnimations: { attack: 'attack-cacti', spawn: 'spawn-cacti' },
      hasBite: true,
    },
  },

  chomp: {
    awakeningThreshold: 50,
    maxActive: 4,
    maxActiveByLevel: { tutorial: 1, level2: 2, later: 4 },
    spawnCooldownSeconds: 8,
    spawnDistanceFromPlayer: 180,
    spawnDistanceFromGate: 140,

    speed: 77.4,
    noticeRange: 164,
    attackRange: 92,
    attackCooldownSeconds: 1.35,
    postAttackPauseSeconds: 1,
    damage: 1,
    knockback: 22,
    stunDurationSeconds: 0.45,
    scarecrowAttraction: 1,
    contactCooldownSeconds: 0.65,
    awakeningBump: 5,
    haptic: 'normal',

    radius: 22,
    noun: ['chomp', 'chomps'],
    editorMarker: { letters: 'Ch', color: 0xb53f4b },
    contactText: 'Chomp!',
    bannerText: 'Chomps smell your harvest!',
    mark: MARK,
    behaviour: {
      pace: 1,
      wanderPace: 0.48,
      searchPace: 0.38,
      lurePace: 1,
      turn: 0.2,
      lureTurn: 0.2,
      lureTurnByAttraction: 0.12,
      boldness: [
        { points: 100, pace: 1.22 },
        { points: 75, pace: 1.12 },
      ],
      attack: {
        windUpSeconds: 0.34,
        windUpMotion: 'attack',
        crouch: { tremble: 28, width: 1.18, height: 0.78, widthSwing: 0.08, heightSwing: -0.03 },
        aimsLate: true,
        rushSeconds: 0.28,
        rushPace: 2.35,
        rushState: 'attacking',
        rushMotion: 'attack',
        rushWidth: 0.94,
        rushHeight: 1.12,
      },
    },
    look: { skins: ['chomp'], box: { width: 62, height: 62 }, hasBite: true, hop: { height: 5, rate: 16 } },
  },

  furrball: {
    awakeningThreshold: 75,
    maxActive: 2,
    maxActiveByLevel: { tutorial: 0, level2: 1, later: 2 },
    spawnCooldownSeconds: 13,
    spawnDistanceFromPlayer: 220,
    spawnDistanceFromGate: 160,

    speed: 108,
    noticeRange: 214,
    attackRange: 148,
    attackCooldownSeconds: 2.8,
    postAttackPauseSeconds: 1,
    damage: 1,
    knockback: 34,
    stunDurationSeconds: 0.85,
    scarecrowAttraction: 0.55,
    contactCooldownSeconds: 0.85,
    awakeningBump: 6,
    haptic: 'strong',

    radius: 21,
    noun: ['furrball', 'furrballs'],
    editorMarker: { letters: 'Fr', color: 0xd96f2a },
    contactText: 'Bumped!',
    bannerText: 'Furrball is charging!',
    mark: MARK,
    behaviour: {
      pace: 0.76,
      wanderPace: 0.38,
      searchPace: 0.32,
      lurePace: 0.86,
      turn: 0.14,
      lureTurn: 0.14,
      lureTurnByAttraction: 0.18,
      attack: {
        windUpSeconds: 0.5,
        windUpMotion: 'idle',
        crouch: { tremble: 22, width: 1.12, height: 0.84, widthSwing: 0.07, heightSwing: 0 },
        rushSeconds: 0.85,
        rushPace: 2.7,
        rushState: 'charging',
        rushMotion: 'rolling',
        rushWidth: 1,
        rushHeight: 1,
        blow: { text: 'Rolled!', extraKnockback: 8 },
        endsDazed: true,
      },
    },
    look: { skins: ['furball'], skinAlias: 'furrball', box: { width: 52, height: 52 } },
  },

  spiderling: {
    awakeningThreshold: 85,
    maxActive: 14,
    maxActiveByLevel: { tutorial: 0, level2: 0, later: 14 },
    spawnCooldownSeconds: 12,
    spawnDistanceFromPlayer: 190,
    spawnDistanceFromGate: 140,

    speed: 58,
    noticeRange: 230,
    attackRange: 26,
    attackCooldownSeconds: 1.15,
    postAttackPauseSeconds: 0,
    damage: 0,
    knockback: 8,
    stunDurationSeconds: 0.55,
    scarecrowAttraction: 1.35,
    contactCooldownSeconds: 1.15,
    awakeningBump: 1,
    haptic: 'light',

    radius: 10,
    noun: ['spiderling', 'spiderlings'],
    editorMarker: { letters: 'Sp', color: 0x6e756d },
    contactText: 'Nibble!',
    bannerText: 'Spiderlings are swarming!',
    mark: { size: 24, outlineWidth: 5, gap: 5 },
    behaviour: {
      isSwarming: true,
      pace: 1,
      wanderPace: 0.58,
      searchPace: 0.48,
      lurePace: 1.22,
      turn: 0.16,
      lureTurn: 0.12,
      lureTurnByAttraction: 0.12,
    },
    look: {
      skins: ['spider'],
      box: { width: 25, height: 19 },
      offsetY: 1,
      hasBite: true,
      hop: { height: 2.5, rate: 20 },
      shadowAlpha: 0.18,
    },
  },

  guardian: {
    awakeningThreshold: 100,
    maxActive: 1,
    maxActiveByLevel: { tutorial: 0, level2: 0, later: 1 },
    spawnCooldownSeconds: 0,
    spawnDistanceFromPlayer: 0,
    spawnDistanceFromGate: 0,

    speed: 43.52,
    noticeRange: DEFAULT_WORLD_HEIGHT,
    attackRange: 48,
    attackCooldownSeconds: 0,
    postAttackPauseSeconds: 3,
    damage: 5,
    knockback: 0,
    stunDurationSeconds: 0,
    scarecrowAttraction: 0,
    contactCooldownSeconds: 0,
    awakeningBump: 0,
    haptic: 'strong',

    radius: 36,
    noun: ['guardian', 'guardians'],
    editorMarker: { letters: 'Gd', color: 0x742447 },
    contactText: 'Guardian!',
    bannerText: 'Guardian awakened!',
    dropsBag: true,
    mark: { ...MARK, size: 44 },
    behaviour: {
      isRelentless: true,
      pace: 1,
      wanderPace: 1,
      searchPace: 0.36,
      lurePace: 1,
      turn: 0.1,
      lureTurn: 0.1,
      lureTurnByAttraction: 0,
    },
    look: {
      skins: [],
      hide: ['#D0668F', '#8C2B57', '#451433'],
      box: { width: 96, height: 96 },
      hop: { height: 4, rate: 9 },
    },
  },
} satisfies Record<string, EnemyDefinition>;

/**
 * All enemies. To add a kind, add a record to `enemies`. Its skin is a file in `content/skeletons/enemies/`, which
 * `content/skeletons/Enemies.ts` lists.
 */
export const ENEMY_DEFINITIONS: Readonly<Record<keyof typeof enemies, EnemyDefinition>> = enemies;
