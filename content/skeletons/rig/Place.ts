/** Where a joint stands and how it is turned and sized: x' = a x + b y + tx, y' = c x + d y + ty. */
export interface Place {
  a: number;
  b: number;
  c: number;
  d: number;
  tx: number;
  ty: number;
}

export interface Joint {
  x: number;
  y: number;
  turn: number;
  width: number;
  height: number;
}

export const ORIGIN: Place = { a: 1, b: 0, c: 0, d: 1, tx: 0, ty: 0 };

/** The place of a joint that hangs on another one. */
export function placeOn(parent: Place, { x, y, turn, width, height }: Joint): Place {
  const angle = (turn * Math.PI) / 180;
  const [cos, sin] = [Math.cos(angle), Math.sin(angle)];
  const own = { a: cos * width, b: -sin * height, c: sin * width, d: cos * height };
  return {
    a: parent.a * own.a + parent.b * own.c,
    b: parent.a * own.b + parent.b * own.d,
    c: parent.c * own.a + parent.d * own.c,
    d: parent.c * own.b + parent.d * own.d,
    tx: parent.a * x + parent.b * y + parent.tx,
    ty: parent.c * x + parent.d * y + parent.ty,
  };
}

export type Point = readonly [x: number, y: number];

export const outOf = ({ a, b, c, d, tx, ty }: Place, [x, y]: Point): Point => [a * x + b * y + tx, c * x + d * y + ty];

export function into({ a, b, c, d, tx, ty }: Place, [x, y]: Point): Point {
  const size = a * d - b * c;
  return [(d * (x - tx) - b * (y - ty)) / size, (a * (y - ty) - c * (x - tx)) / size];
}
