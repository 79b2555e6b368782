import type { Application, Container } from 'pixi.js';
import type { Point } from '../../core/Geometry.ts';

/** Whether a tap at this point of the screen would reach the node, and not something that covers it. */
export function isTouchedAt({ x, y }: Point, node: Container, { renderer, stage }: Application): boolean {
  const { rootBoundary } = renderer.events;
  rootBoundary.rootTarget = stage;
  let touched: Container | null = rootBoundary.hitTest(x, y);
  while (touched && touched !== node) touched = touched.parent;
  return touched !== null;
}
