/*
 * Describes an eight-legged creature whose legs are computed instead of listed. One table of four
 * hips is mirrored into eight legs, and that list yields both the leg pieces and their movements,
 * so the names on both sides agree. Legs and body hang on the trunk, which carries them all when
 * it bobs or tilts.
 */
import { SPIDER_PARTS } from '../../drawings/Creatures.ts';
import type { Movement, Moves, Pieces } from '../rig/Figure.ts';
import { blink, hit, shake, wave } from '../rig/Motion.ts';
import type { Creature } from './Creature.ts';
import { brokenSoil, ENEMY_ANIMATIONS, GROUND } from './Creature.ts';

const skin = 'spider';
/**
 * A width of 210 spreads the starting points of the crumbs by 210 / 200 = 1.05, so the outer right
 * one starts at 67.2 instead of 64.
 */
const soil = brokenSoil(skin, 210, ENEMY_ANIMATIONS.spawn);

/** Hips from the front pair to the hind pair: position on the body, and how far the leg points down. */
const HIPS = [
  { x: 15, y: 10, turn: -34 },
  { x: 19, y: 3, turn: -10 },
  { x: 19, y: -5, turn: 14 },
  { x: 14, y: -12, turn: 40 },
] as const;

/**
 * Side -1 gets the odd names and side 1 the even ones: pair 0 becomes legs 1 and 2, pair 3 legs 7
 * and 8.
 */
const LEGS = [-1, 1].flatMap((side) =>
  HIPS.map((hip, pair) => ({ ...hip, side, pair, name: `spider-leg-${pair * 2 + (side < 0 ? 1 : 2)}` })),
);

/**
 * Calls `movement` once per leg. Callers multiply angles by `side`, so that both legs of a pair
 * rise or fall together.
 */
const legs = (movement: (leg: (typeof LEGS)[number]) => Movement): Moves =>
  Object.fromEntries(LEGS.map((leg) => [leg.name, movement(leg)]));

/**
 * The picture is used as drawn on side -1 and mirrored by a negative width on side 1. The front
 * pair thus sits at [-15, 10] with turn -34 and at [15, 10] with turn 34.
 */
const legPieces = (): Pieces =>
  Object.fromEntries(
    LEGS.map(({ name, x, y, turn, side }) => [
      name,
      { on: 'spider-trunk', at: [x * side, y], turn: -turn * side, size: [-side, 1], skin, draw: SPIDER_PARTS.leg() },
    ]),
  );

/**
 * Legs precede the body in order to lie behind it. While walking, neighbouring pairs swing half a
 * wave apart; in the attack only pairs 0 and 1 strike, the others get an empty movement.
 */
export const spider: Creature = {
  pieces: {
    spider: { on: 'root', at: [0, GROUND + 8], size: 2.43 },
    'spider-trunk': { on: 'spider', at: [0, 40] },
    ...legPieces(),
    'spider-body': { on: 'spider-trunk', at: [0, 2], skin, draw: SPIDER_PARTS.body() },
    'spider-mouth': { on: 'spider-body', at: [-5, -13], skin, draw: SPIDER_PARTS.mouth() },
    'spider-eyes': { on: 'spider-body', at: [-5, 0], skin, draw: SPIDER_PARTS.eyes() },
    'spider-brows': { on: 'spider-body', at: [-5, 11], skin, draw: SPIDER_PARTS.brows() },
    ...soil.pieces,
  },
  moves: {
    idle: {
      'spider-trunk': { y: wave(1.5) },
      'spider-eyes': { ...blink(0.5), x: { 0: 0, 0.7: -2, 1: 2.5, 1.2: 2.5 } },
      ...legs(({ pair, side }) => ({ turn: wave(4 * side, pair * 0.25 + (side > 0 ? 0.5 : 0), 2) })),
    },
    walking: {
      'spider-trunk': { y: wave(1.6, 0, 4), turn: wave(4, 0, 2) },
      ...legs(({ pair, side }) => ({ turn: wave(20 * side, (pair % 2) * 0.5 + (side > 0 ? 0.25 : 0), 2) })),
    },
    attack: {
      'spider-trunk': {
        y: { 0: 3, 0.07: 9, 0.3: 8, 0.36: hit(-5), 0.5: 0 },
        turn: { 0: -6, 0.08: -15, 0.3: -13, 0.36: 8, 0.5: 0 },
      },
      'spider-mouth': { size: { 0: 1.2, 0.06: 1.9, 0.3: 1.8, 0.35: hit(0.8), 0.5: 1 } },
      'spider-brows': { y: { 0: -1, 0.06: -3, 0.4: -3, 0.5: 0 } },
      ...legs(({ pair, side }) =>
        pair < 2
          ? {
              turn: {
                0: 10 * side,
                0.08: (34 - pair * 10) * side,
                0.3: (30 - pair * 10) * side,
                0.36: -12 * side,
                0.5: 0,
              },
            }
          : {},
      ),
    },
    spawn: {
      spider: {
        height: { 0: 0, 0.1: 0, 0.26: 1.25, 0.36: 0.86, 0.46: 1.05, 0.56: 1 },
        width: { 0: 0.5, 0.26: 0.8, 0.36: 1.12, 0.46: 0.97, 0.56: 1 },
        turn: shake(10, 0.34, 0.6, 3),
      },
      ...legs(({ side, pair }) => ({ turn: shake(18 * side, 0.24 + pair * 0.03, 0.6, 4) })),
      ...soil.moves,
    },
  },
};
