import type { Point, Rect } from '../core/Geometry.ts';
import { clamp } from '../core/Numbers.ts';
import type { GateRect } from './LevelDefinition.ts';

/** The obstacle width of a tree of size 1. */
const TREE_OBSTACLE_WIDTH = 100;
/** A tree of size 1 in field pixels: its foot below its obstacle's middle, its crown around its foot. */
const FOOT_OFFSET = 29;
export const TREE_CROWN = { halfWidth: 47, height: 112 };

/** The burrow in field pixels, around the middle of its gate's lower edge. */
const BURROW = { halfWidth: 91, above: 50, below: 24 };
/** However near it stands to what must be seen, a tree stays a tree. */
const LEAST_SIZE = 0.42;

/** A tree that can be cut, of size 1, around its point. */
const TREE_CROP = { halfWidth: 44, height: 98 };
/** So far below its point a crop should be seen. One that stands less far behind a tree stands beside it. */
const CROP = { below: 10, behind: 20 };

/** Where the foot of a tree's trunk stands, and how large the tree is. */
export interface TreePlan extends Point {
  size: number;
}

/** How a tree is drawn on its obstacle. Given the gate, trees that would hide the burrow stay low. */
export function planTree({ x, y, width, height }: Readonly<Rect>, gate?: Readonly<GateRect>): TreePlan {
  const size = width / TREE_OBSTACLE_WIDTH;
  const tree = { x: x + width / 2, y: y + height / 2 + FOOT_OFFSET * size, size };
  if (!gate || !isBurrowHidden(tree, gate)) return tree;
  const room = tree.y - (gate.y + gate.height + BURROW.below);
  return { ...tree, size: clamp(room / TREE_CROWN.height, LEAST_SIZE, size) };
}

/** Whether any part of the crown stands before the burrow. */
export function isBurrowHidden({ x, y, size }: Readonly<TreePlan>, gate: Readonly<GateRect>): boolean {
  const burrowFoot = gate.y + gate.height;
  return (
    Math.abs(x - (gate.x + gate.width / 2)) < BURROW.halfWidth + TREE_CROWN.halfWidth * size &&
    y > burrowFoot - BURROW.above &&
    y - TREE_CROWN.height * size < burrowFoot + BURROW.below
  );
}

/** How large a tree crop may be so that it leaves the wanted crops in view that stand right behind it. */
export function largestTreeBefore(wantedCrops: readonly Readonly<Point>[], { x, y }: Readonly<Point>): number {
  let largest = Number.POSITIVE_INFINITY;
  for (const crop of wantedCrops) {
    const isBehind = Math.abs(crop.x - x) < TREE_CROP.halfWidth && crop.y < y - CROP.behind;
    if (isBehind) largest = Math.min(largest, (y - crop.y - CROP.below) / TREE_CROP.height);
  }
  return Math.max(LEAST_SIZE, largest);
}
