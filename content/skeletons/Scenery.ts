import { firefly } from '../drawings/HomeScene.ts';
import type { Moves, Piece, Pieces } from './rig/Figure.ts';
import { wave } from './rig/Motion.ts';

/** Shared parts of the two large animated pictures, the home screen and the loading screen. */

export interface Scenery {
  pieces: Pieces;
  moves: Moves;
}

/** Places a piece at a point of the 390 x 844 screen. The joint "screen" lies at its upper left corner. */
export const spot = (x: number, y: number): Pick<Piece, 'on' | 'at'> => ({ on: 'screen', at: [x, -y] });

/** Creates scenery for each item and merges it. Names are numbered: "cloud-1", "cloud-2". */
export function several<Item>(
  name: string,
  items: readonly Item[],
  make: (item: Item, name: string, index: number) => Scenery,
): Scenery {
  const made = items.map((item, index) => make(item, `${name}-${index + 1}`, index));
  return {
    pieces: Object.assign({}, ...made.map(({ pieces }) => pieces)),
    moves: Object.assign({}, ...made.map(({ moves }) => moves)),
  };
}

/**
 * Returns the pieces of another skeleton for use in a picture: pieces on its root are attached to `place`, and skins
 * are removed. Hidden pieces and tools are left out.
 */
export const moveIn = (pieces: Readonly<Pieces>, place: string): Pieces =>
  Object.fromEntries(
    Object.entries(pieces)
      .filter(([, { hidden, skin }]) => !hidden && !skin?.includes('axe'))
      .map(([name, { skin: _, ...piece }]) => [name, { ...piece, on: piece.on === 'root' ? place : piece.on }]),
  );

export interface Tuft {
  x: number;
  y: number;
  size: number;
  seed: number;
}

/** Grass that sways in the wind, `gusts` times per loop. */
export const tufts = (name: string, places: readonly Tuft[], gusts: number, draw: (tuft: Tuft) => string): Scenery =>
  several(name, places, (tuft, foot, index) => {
    const tip = `${foot}-tip`;
    return {
      pieces: {
        [foot]: { ...spot(tuft.x, tuft.y), size: tuft.size, draw: draw(tuft), bend: [foot, tip] },
        [tip]: { on: foot, at: [0, 16] },
      },
      moves: { [tip]: { turn: wave(9, index * 0.17, gusts) } },
    };
  });

/** Fireflies that wander around their places and light up one after another. */
export const fireflies = (seconds: number, places: readonly (readonly [x: number, y: number])[]): Scenery =>
  several('firefly', places, ([x, y], name, index) => ({
    pieces: { [name]: { ...spot(x, y), glows: true, alpha: 0, draw: firefly() } },
    moves: {
      [name]: {
        late: (index * seconds) / places.length,
        x: wave(index % 2 === 0 ? 16 : -16),
        y: wave(9, 0.2, 2),
        alpha: { 0: 0, [seconds * 0.12]: 1, [seconds * 0.25]: 0.5, [seconds * 0.45]: 0 },
      },
    },
  }));
