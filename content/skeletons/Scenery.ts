import { firefly } from '../drawings/HomeScene.ts';
import type { Movement, Piece } from './rig/Figure.ts';
import { wave } from './rig/Motion.ts';

/** What the large pictures of the game are furnished with. */

export type Pieces = Record<string, Piece>;
export type Moves = Record<string, Movement>;

/** Pieces, and what they do while nothing happens. */
export interface Scenery {
  pieces: Pieces;
  moves: Moves;
}

/** A point of the 390 x 844 screen, counted from its upper left corner; the picture's joint "screen" lies there. */
export const spot = (x: number, y: number): Pick<Piece, 'on' | 'at'> => ({ on: 'screen', at: [x, -y] });

/** Makes something of every item and puts it all together; the names are counted: "cloud-1", "cloud-2". */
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
 * Puts a creature of the game into a picture: whatever hung on its root hangs on the new place, and no skin is asked
 * for. What it shows only at times, and what it holds in its hand, stays behind.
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

/** Grass that bends in the wind, a few times a round. */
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

/** Fireflies that stray about their places and light up one after the other. */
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
