/*
 * Describes a creature that can also roll up, as pieces and their moves. Body, face, ears and tail
 * hang on a trunk while the feet hang on the outer joint, so the trunk can bob without lifting the
 * feet. The ball is a hidden piece that takes the place of the others while rolling. As with the
 * other creatures, prepared soil is merged into the pieces and into the spawn.
 */
import { FURBALL } from '../../drawings/Creatures.ts';
import type { Moves } from '../rig/Figure.ts';
import { blink, hit, shake, wave } from '../rig/Motion.ts';
import type { Creature } from './Creature.ts';
import { brokenSoil, ENEMY_ANIMATIONS, GROUND } from './Creature.ts';

/**
 * Drawn pieces need this skin: `assemble` puts a picture without one into the default skin, which
 * is not tied to a creature.
 */
const skin = 'furball';
/**
 * The width scales where the crumbs start: 170 / 200 = 0.85 moves the outer left one from -62 to
 * -52.7. Their flight and height stay the same.
 */
const soil = brokenSoil(skin, 170, ENEMY_ANIMATIONS.spawn);

/**
 * Builds one movement per name, with a single key at time 0 that hides the piece. Each piece with
 * a picture has its own slot, so hiding the face does not hide the mouth, eyes and brows on it;
 * they must be named too.
 */
const hide = (...names: readonly string[]): Moves =>
  Object.fromEntries(names.map((name) => [name, { show: { 0: null } }]));

/**
 * A new drawn piece must also be added to the `hide` list of `rolling`, or it stays visible beside
 * the ball. The ball turns from 0 to 360 within the 0.5 s of the animation, so its last position
 * looks like its first. Keys may not lie beyond the length in `ENEMY_ANIMATIONS`, because
 * `resolveTrack` throws on them; the shakes of the spawn therefore end at exactly 0.6 s.
 */
export const furball: Creature = {
  pieces: {
    furball: { on: 'root', at: [-8, GROUND + 1], size: 1.68 },
    'furball-trunk': { on: 'furball', at: [0, 50] },
    'furball-tail': { on: 'furball-trunk', at: [32, -6], skin, draw: FURBALL.tail() },
    'furball-foot-far': { on: 'furball', at: [-14, 5], skin, draw: FURBALL.foot() },
    'furball-foot-near': { on: 'furball', at: [16, 5], skin, draw: FURBALL.foot() },
    'furball-ear-far': { on: 'furball-trunk', at: [-20, 32], turn: 18, skin, draw: FURBALL.ear() },
    'furball-ear-near': { on: 'furball-trunk', at: [20, 34], turn: -22, skin, draw: FURBALL.ear() },
    'furball-body': { on: 'furball-trunk', at: [0, 0], skin, draw: FURBALL.body() },
    'furball-face': { on: 'furball-trunk', at: [-13, 0], skin, draw: FURBALL.face() },
    'furball-mouth': { on: 'furball-face', at: [-1, -16], skin, draw: FURBALL.mouth() },
    'furball-eyes': { on: 'furball-face', at: [-1, 5], skin, draw: FURBALL.eyes() },
    'furball-brows': { on: 'furball-face', at: [0.5, 15.5], skin, draw: FURBALL.brows() },
    'furball-ball': { on: 'furball-trunk', at: [0, -3], skin, hidden: true, draw: FURBALL.ball() },
    ...soil.pieces,
  },
  moves: {
    idle: {
      furball: { squash: wave(0.025) },
      'furball-face': { x: { 0: 0, 0.3: -3, 0.6: -3, 0.8: 4, 1.1: 4 }, turn: wave(2, 0.3) },
      'furball-eyes': blink(0.7),
      'furball-brows': { y: { 0: 0, 0.5: 1.5, 0.9: -1 } },
      'furball-ear-far': { turn: { 0: 0, 0.16: 14, 0.24: -4, 0.32: 9, 0.42: 0 } },
      'furball-ear-near': { turn: { 0: 0, 0.86: 0, 0.94: -16, 1.02: 4, 1.1: -8, 1.2: 0 } },
      'furball-tail': { turn: wave(9, 0, 2) },
    },
    walking: {
      furball: { turn: wave(7), squash: wave(0.05, 0.1, 2) },
      'furball-trunk': { y: wave(2, -0.2, 2) },
      'furball-foot-far': { y: { 0: 0, 0.125: 7, 0.25: 0, 0.3: 0 }, x: wave(-5, 0.25) },
      'furball-foot-near': { y: { 0: 0, 0.25: 0, 0.375: 7, 0.499: 0 }, x: wave(5, 0.25) },
      'furball-ear-far': { turn: wave(9, 0.3, 2) },
      'furball-ear-near': { turn: wave(-9, 0.3, 2) },
      'furball-tail': { turn: wave(16, 0.2) },
      'furball-mouth': { height: wave(0.12, 0, 2) },
    },
    attack: {
      furball: {
        squash: { 0: 0.12, 0.08: -0.1, 0.34: -0.06, 0.38: 0.14, 0.5: 0 },
        turn: { 0: 0, 0.1: 10, 0.34: 12, 0.5: 0 },
      },
      'furball-mouth': { size: { 0: 1, 0.07: 1.6, 0.34: 1.55, 0.38: hit(0.8), 0.5: 1 } },
      'furball-brows': { y: { 0: 0, 0.07: -3, 0.4: -3, 0.5: 0 } },
      'furball-ear-far': { turn: { 0: 0, 0.1: 22, 0.36: 20, 0.5: 0 } },
      'furball-ear-near': { turn: { 0: 0, 0.1: -26, 0.36: -22, 0.5: 0 } },
    },
    rolling: {
      ...hide(
        'furball-tail',
        'furball-foot-far',
        'furball-foot-near',
        'furball-ear-far',
        'furball-ear-near',
        'furball-body',
        'furball-face',
        'furball-mouth',
        'furball-eyes',
        'furball-brows',
      ),
      'furball-ball': { show: { 0: 'furball-ball' }, turn: { 0: 0, 0.5: 360 } },
      furball: { squash: wave(0.05, 0, 2) },
    },
    spawn: {
      furball: {
        height: { 0: 0, 0.1: 0, 0.26: 1.22, 0.36: 0.88, 0.46: 1.06, 0.56: 1 },
        width: { 0: 0.7, 0.26: 0.86, 0.36: 1.12, 0.46: 0.97, 0.56: 1 },
        turn: shake(9, 0.34, 0.6, 3),
      },
      'furball-ear-far': { turn: shake(24, 0.3, 0.6) },
      'furball-ear-near': { turn: shake(-24, 0.3, 0.6) },
      'furball-tail': { turn: shake(26, 0.3, 0.6) },
      ...soil.moves,
    },
  },
};
