import type { Point, Rect } from '../core/Geometry.ts';
import { clamp } from '../core/Numbers.ts';
import type { GateRect } from './LevelDefinition.ts';

/** Obstacle width of a tree of size 1. */
const TREE_OBSTACLE_WIDTH = 100;
/**
 * A tree of size 1 in field pixels: its foot is this far below its obstacle's centre, and its crown extends from the
 * foot.
 */
const FOOT_OFFSET = 29;
export const TREE_CROWN = { halfWidth: 47, height: 112 };

/** Extent of the burrow in field pixels, measured from the middle of its gate's lower edge. */
const BURROW = { halfWidth: 91, above: 50, below: 24 };
/** Smallest size to which a tree is reduced so that it hides nothing. */
const LEAST_SIZE = 0.42;

/** Extent of a cuttable tree of size 1, measured from its position. */
const TREE_CROP = { halfWidth: 44, height: 98 };
/**
 * Crops must stay visible down to `below` pixels under their position. A crop is behind a tree if it is at least
 * `behind` pixels above the tree's foot; otherwise it is beside the tree.
 */
const CROP = { below: 10, behind: 20 };

/** Position of a tree's foot, and the size of the tree. */
export interface TreePlan extends Point {
  size: number;
}

/** Plans how a tree is drawn on its obstacle. With a gate, trees that would hide the burrow are drawn smaller. */
export function planTree({ x, y, width, height }: Readonly<Rect>, gate?: Readonly<GateRect>): TreePlan {
  const size = width / TREE_OBSTACLE_WIDTH;
  const tree = { x: x + width / 2, y: y + height / 2 + FOOT_OFFSET * size, size };
  if (!gate || !isBurrowHidden(tree, gate)) return tree;
  const room = tree.y - (gate.y + gate.height + BURROW.below);
  return { ...tree, size: clamp(room / TREE_CROWN.height, LEAST_SIZE, size) };
}

/** Whether the tree's crown overlaps the burrow on the screen. */
export function isBurrowHidden({ x, y, size }: Readonly<TreePlan>, gate: Readonly<GateRect>): boolean {
  const burrowFoot = gate.y + gate.height;
  return (
    Math.abs(x - (gate.x + gate.width / 2)) < BURROW.halfWidth + TREE_CROWN.halfWidth * size &&
    y > burrowFoot - BURROW.above &&
    y - TREE_CROWN.height * size < burrowFoot + BURROW.below
  );
}

/** Returns the largest size at which a tree crop does not hide the wanted crops right behind it. */
export function largestTreeBefore(wantedCrops: readonly Readonly<Point>[], { x, y }: Readonly<Point>): number {
  let largest = Number.POSITIVE_INFINITY;
  for (const crop of wantedCrops) {
    const isBehind = Math.abs(crop.x - x) < TREE_CROP.halfWidth && crop.y < y - CROP.behind;
    if (isBehind) largest = Math.min(largest, (y - crop.y - CROP.below) / TREE_CROP.height);
  }
  return Math.max(LEAST_SIZE, largest);
}
