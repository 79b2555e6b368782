/*
 * Describes one creature as plain data: its pieces, and how they move in each animation. Skull,
 * jaw and throat hang on one hinge that has no picture, so the mouth opens by turning skull and
 * jaw in opposite directions round the same point, while horns, eyes and brows ride on the skull.
 * The soil is built once, when the module loads; its pieces join the creature's own, but its moves
 * go into the spawn alone.
 */
import { CHOMP } from '../../drawings/Creatures.ts';
import { blink, hit, shake, wave } from '../rig/Motion.ts';
import type { Creature } from './Creature.ts';
import { brokenSoil, ENEMY_ANIMATIONS, GROUND } from './Creature.ts';

/**
 * Also the prefix of the soil names, such as `chomp-soil-1`, which keeps them apart from the soil
 * of other creatures in the shared skeleton.
 */
const skin = 'chomp';
/**
 * With a spawn of 0.6 s the soil breaks open at 0.6 * 0.16 = 0.096 s, just before the body starts
 * to grow at 0.1 s.
 */
const soil = brokenSoil(skin, 200, ENEMY_ANIMATIONS.spawn);

/**
 * The order of the pieces is the drawing order, so the soil comes last to cover the body. In the
 * attack, skull, jaw, tongue and lunge share the key at 0.34 s; move them together or the bite
 * falls apart.
 */
export const chomp: Creature = {
  pieces: {
    chomp: { on: 'root', at: [-1, GROUND], size: 0.87 },
    'chomp-foot-far': { on: 'chomp', at: [-38, 9], skin, draw: CHOMP.foot() },
    'chomp-foot-near': { on: 'chomp', at: [34, 8], skin, draw: CHOMP.foot() },
    'chomp-hinge': { on: 'chomp', at: [62, 92] },
    'chomp-throat': { on: 'chomp-hinge', at: [0, 0], skin, draw: CHOMP.throat() },
    'chomp-tongue': { on: 'chomp-throat', at: [-56, -14], skin, draw: CHOMP.tongue() },
    'chomp-jaw': { on: 'chomp-hinge', at: [0, 0], skin, draw: CHOMP.jaw() },
    'chomp-skull': { on: 'chomp-hinge', at: [0, 0], skin, draw: CHOMP.skull() },
    'chomp-horn-far': { on: 'chomp-skull', at: [-112, 84], turn: 26, skin, draw: CHOMP.horn() },
    'chomp-horn-near': { on: 'chomp-skull', at: [-16, 92], turn: -14, skin, draw: CHOMP.horn() },
    'chomp-eyes': { on: 'chomp-skull', at: [-88, 54], skin, draw: CHOMP.eyes() },
    'chomp-brows': { on: 'chomp-skull', at: [-88, 80], skin, draw: CHOMP.brows() },
    ...soil.pieces,
  },
  moves: {
    idle: {
      chomp: { squash: wave(0.025) },
      'chomp-skull': { turn: { 0: -2, 0.3: -7, 0.45: -1, 0.6: -6, 0.75: -1, 1: -2 } },
      'chomp-jaw': { turn: { 0: 0, 0.32: 4, 0.47: 0, 0.62: 4, 0.77: 0, 1: 0 } },
      'chomp-eyes': { ...blink(1.15), x: { 0: 0, 0.2: -5, 0.6: -5, 0.8: 4, 1.1: 4 } },
      'chomp-brows': { y: { 0: 0, 0.3: 4, 0.9: -2 } },
    },
    walking: {
      chomp: { turn: wave(6), squash: wave(0.05, 0.1, 2) },
      'chomp-skull': { turn: { 0: 0, 0.12: -16, 0.25: hit(0), 0.37: -16, 0.5: hit(0) } },
      'chomp-jaw': { turn: { 0: 0, 0.12: 9, 0.25: hit(0), 0.37: 9, 0.5: hit(0) } },
      'chomp-foot-far': { y: { 0: 0, 0.125: 12, 0.25: 0, 0.3: 0 }, x: wave(-9, 0.25) },
      'chomp-foot-near': { y: { 0: 0, 0.25: 0, 0.375: 12, 0.499: 0 }, x: wave(9, 0.25) },
    },
    attack: {
      chomp: {
        squash: { 0: -0.05, 0.06: -0.1, 0.3: -0.08, 0.34: 0.15, 0.5: 0 },
        x: { 0: 0, 0.08: 6, 0.3: 4, 0.34: -10, 0.5: 0 },
      },
      'chomp-skull': {
        turn: { 0: -24, 0.05: -40, 0.1: -36, 0.15: -40, 0.2: -36, 0.25: -41, 0.3: -42, 0.34: hit(3), 0.4: -3, 0.5: 0 },
      },
      'chomp-jaw': { turn: { 0: 10, 0.05: 20, 0.1: 17, 0.15: 20, 0.2: 17, 0.3: 21, 0.34: hit(-2), 0.5: 0 } },
      'chomp-tongue': { y: { 0: 0, 0.1: 8, 0.3: 8, 0.34: 0 }, width: { 0: 1, 0.1: 1.12, 0.3: 1.12, 0.34: 1 } },
      'chomp-brows': { y: { 0: 0, 0.06: -7, 0.4: -7, 0.5: 0 } },
    },
    spawn: {
      chomp: {
        height: { 0: 0, 0.1: 0, 0.26: 1.2, 0.36: 0.88, 0.46: 1.05, 0.56: 1 },
        width: { 0: 0.7, 0.26: 0.86, 0.36: 1.12, 0.46: 0.97, 0.56: 1 },
        turn: shake(8, 0.34, 0.6, 3),
      },
      'chomp-skull': { turn: { 0: 0, 0.2: 0, 0.3: -30, 0.42: hit(0), 0.48: -6, 0.56: 0 } },
      'chomp-jaw': { turn: { 0: 0, 0.2: 0, 0.3: 12, 0.42: hit(0) } },
      ...soil.moves,
    },
  },
};
