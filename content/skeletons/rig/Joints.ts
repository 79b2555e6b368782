/*
 * Works out where each joint lies in the skeleton and converts points between a joint and the
 * whole. `orderJoints` starts with the root and hangs pieces on joints that are already placed, so
 * each transform builds on a finished parent. `outOf` and `into` then apply such a transform
 * forwards and backwards.
 */
import type { Piece, Pieces } from './Figure.ts';
import type { Bone } from './Skeleton.ts';

/** Transform of a joint in its skeleton: x' = a x + b y + tx, y' = c x + d y + ty. */
export interface Place {
  a: number;
  b: number;
  c: number;
  d: number;
  tx: number;
  ty: number;
}

export interface Joint extends Bone {
  place: Place;
}

export type Point = readonly [x: number, y: number];

export const ROOT = 'root';

/** Returns all joints of a figure, each after its parent. */
export function orderJoints(pieces: Readonly<Pieces>): Joint[] {
  const place = { a: 1, b: 0, c: 0, d: 1, tx: 0, ty: 0 };
  const joints: Joint[] = [{ name: ROOT, parent: -1, x: 0, y: 0, turn: 0, width: 1, height: 1, place }];
  let waiting = Object.entries(pieces).filter(([, piece]) => piece.at);
  while (waiting.length > 0) {
    // `joints` grows during the pass, so a child listed after its parent is placed at once, and
    // one listed before it waits for the next pass.
    const later = waiting.filter(([name, piece]) => {
      const parent = joints.findIndex((joint) => joint.name === (piece.on ?? ROOT));
      const holder = joints[parent];
      if (holder) joints.push(hang(name, piece, parent, holder.place));
      return !holder;
    });
    // A pass that places nothing would repeat forever. This happens if a parent is unknown, has no
    // `at`, or hangs on its own child.
    if (later.length === waiting.length)
      throw new Error(`These hang on nothing: ${later.map(([name, { on }]) => `"${name}" on "${on}"`).join(', ')}.`);
    waiting = later;
  }
  return joints;
}

function hang(name: string, piece: Piece, parent: number, holder: Place): Joint {
  const { at: [x, y] = [0, 0], turn = 0, size = 1 } = piece;
  const [width, height] = typeof size === 'number' ? [size, size] : size;
  const angle = (turn * Math.PI) / 180;
  const [cos, sin] = [Math.cos(angle), Math.sin(angle)];
  // Size applies first, then turn, then the parent's transform. The joint's own size does not
  // shift it, only what hangs on it: at [34, 8] on a parent of size 0.87 at [-1, -96] gives tx
  // 28.58 and ty -89.04.
  const place = {
    a: (holder.a * cos + holder.b * sin) * width,
    b: (holder.b * cos - holder.a * sin) * height,
    c: (holder.c * cos + holder.d * sin) * width,
    d: (holder.d * cos - holder.c * sin) * height,
    tx: holder.a * x + holder.b * y + holder.tx,
    ty: holder.c * x + holder.d * y + holder.ty,
  };
  return { name, parent, x, y, turn, width, height, place };
}

export const outOf = ({ a, b, c, d, tx, ty }: Place, [x, y]: Point): Point => [a * x + b * y + tx, c * x + d * y + ty];

export function into({ a, b, c, d, tx, ty }: Place, [x, y]: Point): Point {
  // The determinant, negative for mirrored joints. It must not be 0, so a joint needs a width and
  // height other than 0.
  const size = a * d - b * c;
  return [(d * (x - tx) - b * (y - ty)) / size, (a * (y - ty) - c * (x - tx)) / size];
}
