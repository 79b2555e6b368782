import { CACTUS_PARTS } from '../../drawings/Creatures.ts';
import type { Pieces } from '../rig/Figure.ts';
import { blink, hit, shake, wave } from '../rig/Motion.ts';
import type { Creature } from './Creature.ts';
import { brokenSoil, ENEMY_ANIMATIONS } from './Creature.ts';

const { pad, needles, arm, flower, eyes, brows, mouth } = CACTUS_PARTS;
const RIBS = [-0.55, -0.1, 0.38] as const;

interface Build {
  skin: string;
  width: number;
  height: number;
  /** Position of the foot. Together with `size` it makes the plant fill the frame. */
  foot: readonly [x: number, y: number];
  size?: number;
  /** Parts of the stem besides face, flower and needles. The skin's name is added in front of their names. */
  limbs: Readonly<Pieces>;
}

const BUILDS: readonly Build[] = [
  {
    skin: 'cacti-1',
    width: 92,
    height: 164,
    foot: [-1, -88],
    size: 0.95,
    limbs: {
      'arm-far': { at: [-34, 62], size: [-0.96, 0.96], draw: arm() },
      'arm-near': { at: [34, 44], draw: arm() },
    },
  },
  {
    skin: 'cacti-2',
    width: 158,
    height: 146,
    foot: [-6, -80],
    limbs: { 'arm-near': { at: [70, 8], turn: -14, size: 0.9, draw: pad(54, 74, [-0.2, 0.3]) } },
  },
  {
    skin: 'cacti-3',
    width: 116,
    height: 122,
    foot: [6, -83],
    limbs: {
      'arm-far': { at: [-38, 100], turn: 34, draw: pad(62, 72, [-0.3, 0.25]) },
      'arm-near': { at: [34, 104], turn: -26, draw: pad(66, 66, [-0.3, 0.25]) },
    },
  },
];

const cactus = ({ skin, width, height, foot, size = 1, limbs }: Build): Creature => {
  const name = (part: string): string => `${skin}-${part}`;
  const tip = name('tip');
  const soil = brokenSoil(skin, width + 60, ENEMY_ANIMATIONS['spawn-cacti']);
  const onTip = (y: number): number => y - height / 2;
  return {
    pieces: {
      [skin]: { on: 'root', at: foot, size },
      [tip]: { on: skin, at: [0, height / 2] },
      [name('needles')]: { on: tip, at: [0, 0], skin, draw: needles(width, height, 15) },
      ...Object.fromEntries(
        Object.entries(limbs).map(([limb, piece]) => {
          const [x, y] = piece.at ?? [0, 0];
          return [name(limb), { ...piece, on: tip, at: [x, onTip(y)], skin }];
        }),
      ),
      [name('stem')]: { on: skin, skin, draw: pad(width, height, RIBS), bend: [skin, tip] },
      [name('flower')]: { on: tip, at: [width * 0.1, onTip(height - 4)], turn: -8, skin, draw: flower() },
      [name('mouth')]: { on: tip, at: [-6, onTip(height * 0.36)], skin, draw: mouth() },
      [name('eyes')]: { on: tip, at: [-6, onTip(height * 0.58)], skin, draw: eyes() },
      [name('brows')]: { on: tip, at: [-6, onTip(height * 0.58 + 20)], skin, draw: brows() },
      ...soil.pieces,
    },
    moves: {
      idle: {
        [tip]: { turn: wave(3), squash: wave(0.02, 0.2) },
        [name('flower')]: { turn: wave(7, 0.3) },
        [name('arm-near')]: { turn: wave(4, 0.25) },
        ...(limbs['arm-far'] && { [name('arm-far')]: { turn: wave(-4, 0.25) } }),
        [name('eyes')]: { ...blink(0.95), x: { 0: 0, 0.3: -4, 0.6: -4, 0.9: 5, 1.2: 5 } },
        [name('brows')]: { y: { 0: 0, 0.5: 3, 1: -1 } },
      },
      'attack-cacti': {
        [skin]: { squash: { 0: 0, 0.07: 0.14, 0.14: hit(-0.12), 0.26: 0.05, 0.4: 0 } },
        [name('needles')]: { size: { 0: 1, 0.07: 0.82, 0.13: hit(1.32), 0.22: 1.24, 0.4: 1 } },
        [name('brows')]: { y: { 0: 0, 0.07: -5, 0.26: -5, 0.4: 0 } },
        [name('mouth')]: { size: { 0: 1, 0.12: 1.35, 0.3: 1.2, 0.4: 1 } },
        [name('flower')]: { turn: shake(20, 0.08, 0.4, 3) },
        [name('arm-near')]: { turn: { 0: 0, 0.07: -12, 0.14: 20, 0.4: 0 } },
        ...(limbs['arm-far'] && { [name('arm-far')]: { turn: { 0: 0, 0.07: 12, 0.14: -20, 0.4: 0 } } }),
      },
      'spawn-cacti': {
        [skin]: {
          height: { 0: 0, 0.14: 0, 0.42: 1.12, 0.56: 0.94, 0.68: 1 },
          width: { 0: 0.5, 0.14: 0.5, 0.42: 0.9, 0.56: 1.06, 0.68: 1 },
        },
        [tip]: { turn: shake(9, 0.2, 0.7, 3) },
        [name('needles')]: { size: { 0: 0.6, 0.72: 0.6, 0.82: hit(1.25), 0.9: 0.94, 1: 1 } },
        [name('flower')]: { size: { 0: 0, 0.5: 0, 0.66: 1.2, 0.78: 1 } },
        [name('brows')]: { y: { 0: 8, 0.7: 8, 0.8: -4, 1: 0 } },
        [name('eyes')]: { height: { 0: 0.08, 0.5: 0.08, 0.62: 1 } },
        ...soil.moves,
      },
    },
  };
};

export const cacti: readonly Creature[] = BUILDS.map(cactus);
