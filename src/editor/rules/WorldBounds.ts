import { PLAYER_RADIUS } from '../../game/core/GameConstants.ts';
import type { Point, Rect } from '../../game/core/Geometry.ts';
import { clampWithMargin } from '../../game/levels/WorldSize.ts';

export interface WorldSize {
  worldWidth: number;
  worldHeight: number;
}

/** Keeps a point this far inside the world. */
export function clampToWorld(
  { worldWidth, worldHeight }: Readonly<WorldSize>,
  { x, y }: Readonly<Point>,
  margin: number,
): Point {
  return { x: clampWithMargin(x, worldWidth, margin), y: clampWithMargin(y, worldHeight, margin) };
}

/**
 * The place nearest to the target where the thing is on the field: all of it if it has a size, else so far from the edge
 * that the worker can come to it.
 */
export function placeInWorld(
  world: Readonly<WorldSize>,
  item: Readonly<Point> | Readonly<Rect>,
  target: Readonly<Point> = item,
): Point {
  if (!('width' in item)) return clampToWorld(world, target, PLAYER_RADIUS);
  const room = { worldWidth: world.worldWidth - item.width, worldHeight: world.worldHeight - item.height };
  return clampToWorld(room, target, 0);
}
