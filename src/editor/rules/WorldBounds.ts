import { PLAYER_RADIUS } from '../../game/core/GameConstants.ts';
import type { Point, Rect } from '../../game/core/Geometry.ts';
import { clampWithMargin } from '../../game/levels/WorldSize.ts';

export interface WorldSize {
  worldWidth: number;
  worldHeight: number;
}

export function clampToWorld(
  { worldWidth, worldHeight }: Readonly<WorldSize>,
  { x, y }: Readonly<Point>,
  margin: number,
): Point {
  return { x: clampWithMargin(x, worldWidth, margin), y: clampWithMargin(y, worldHeight, margin) };
}

/**
 * Returns the position nearest to the target at which the thing is on the field. A thing with a size must lie inside
 * completely; any other thing must be far enough from the edge for the worker to reach it.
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
