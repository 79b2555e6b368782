import { cacti } from './enemies/Cacti.ts';
import { chomp } from './enemies/Chomp.ts';
import type { EnemyAnimation } from './enemies/Creature.ts';
import { ENEMY_ANIMATIONS } from './enemies/Creature.ts';
import { furball } from './enemies/Furball.ts';
import { spider } from './enemies/Spider.ts';
import type { Animation, Figure, Pieces } from './rig/Figure.ts';
import { loop, once } from './rig/Figure.ts';

const CREATURES = [...cacti, chomp, furball, spider];
const LOOPS: readonly EnemyAnimation[] = ['idle', 'walking', 'rolling'];

const animation = (name: EnemyAnimation, length: number): Animation =>
  (LOOPS.includes(name) ? loop : once)(length, Object.assign({}, ...CREATURES.map(({ moves }) => moves[name])));

/** A name that two enemies share would silently take a piece from one of them. */
function joinPieces(): Pieces {
  const joined: Pieces = {};
  for (const [name, piece] of CREATURES.flatMap(({ pieces }) => Object.entries(pieces))) {
    if (joined[name]) throw new Error(`Two enemies have a piece "${name}". Begin the names with that of the enemy.`);
    joined[name] = piece;
  }
  return joined;
}

/** All enemies share one skeleton with a skin for each kind. Every animation contains the moves of all kinds. */
export const ENEMIES: Figure = {
  file: 'enemies/all-enemies',
  density: 0.7,
  header: { x: -100, y: -100, w: 200, h: 200 },
  pieces: joinPieces(),
  animations: Object.fromEntries(
    Object.entries(ENEMY_ANIMATIONS).map(([name, length]) => [name, animation(name as EnemyAnimation, length)]),
  ),
};
