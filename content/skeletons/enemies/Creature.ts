import * as drawings from '../../drawings/Creatures.ts';
import type { Moves, Pieces } from '../rig/Figure.ts';
import { hit } from '../rig/Motion.ts';

/** One kind of enemy in the shared skeleton: its own pieces, and their moves in the common animations. */
export interface Creature {
  pieces: Pieces;
  moves: Partial<Record<EnemyAnimation, Moves>>;
}

/** Length of each animation in seconds. */
export const ENEMY_ANIMATIONS = {
  idle: 1.4,
  walking: 0.5,
  attack: 0.5,
  rolling: 0.5,
  spawn: 0.6,
  'attack-cacti': 0.4,
  'spawn-cacti': 1,
} as const;

export type EnemyAnimation = keyof typeof ENEMY_ANIMATIONS;

/** Height of the ground. The frame of every enemy is 200 units high and centred on the origin. */
export const GROUND = -96;

const CRUMBS = [
  { x: -62, flight: -46, height: 74 },
  { x: -20, flight: -16, height: 104 },
  { x: 24, flight: 22, height: 92 },
  { x: 64, flight: 50, height: 66 },
] as const;

/** Returns soil that breaks open while an enemy comes out of the ground. */
export function brokenSoil(skin: string, width: number, length: number): { pieces: Pieces; moves: Moves } {
  const soil = `${skin}-soil`;
  const [opens, closes] = [length * 0.16, length * 0.62];
  const pieces: Pieces = {
    [soil]: { on: 'root', at: [0, GROUND + 4], skin, hidden: true, draw: drawings.soilMound(width) },
  };
  const moves: Moves = {
    [soil]: {
      show: { 0: soil, [length]: null },
      width: { 0: 0.4, [opens]: 1.08, [closes]: 1, [length]: 0.7 },
      height: { 0: 0, [opens]: 1.25, [opens * 2]: 0.9, [closes]: 0.8, [length]: 0.5 },
      alpha: { [closes]: 1, [length]: 0 },
    },
  };
  for (const [index, { x, flight, height }] of CRUMBS.entries()) {
    const crumb = `${soil}-${index + 1}`;
    const lands = opens + length * 0.55;
    pieces[crumb] = {
      on: 'root',
      at: [x * (width / 200), GROUND + 10],
      skin,
      hidden: true,
      draw: drawings.soilCrumb(),
    };
    moves[crumb] = {
      show: { 0: null, [opens]: crumb, [length]: null },
      x: { [opens]: 0, [lands]: flight },
      y: { [opens]: hit(0), [(opens + lands) / 2]: height, [lands]: hit(-8), [length]: -8 },
      turn: { [opens]: 0, [lands]: flight * 5 },
      alpha: { [lands]: 1, [length]: 0 },
    };
  }
  return { pieces, moves };
}
