import type { Container, PointData } from 'pixi.js';
import { Bounds, Point, Rectangle } from 'pixi.js';
import { rectCenter } from '../../core/Geometry.ts';

/** Returns the width of the hit area, or of the local bounds without one, in the node's own units. */
export function getHitAreaWidth(node: Container): number {
  return node.hitArea instanceof Rectangle ? node.hitArea.width : Math.max(1, node.getLocalBounds().width);
}

export function getHitAreaHeight(node: Container): number {
  return node.hitArea instanceof Rectangle ? node.hitArea.height : Math.max(1, node.getLocalBounds().height);
}

export function getGlobalCenter(node: Container): PointData {
  return rectCenter(node.getBounds());
}

/** Returns the centre that the node's box would have at scale 1, in the coordinates of its parent. */
export function localBoxCenter(node: Container): Point {
  const width = node.width / Math.max(0.0001, Math.abs(node.scale.x));
  const height = node.height / Math.max(0.0001, Math.abs(node.scale.y));
  return new Point(node.x + width / 2, node.y + height / 2);
}

/** Returns a rectangle around all nodes, in the target's own units. The label is used in error messages. */
export function unionHitArea(target: Container, nodes: readonly Container[], label: string): Rectangle {
  if (nodes.length === 0) throw new Error(`${label} hit area requires at least one node.`);
  if (!target.parent) throw new Error(`${label} hit target is missing a parent.`);
  const toTarget = target.getGlobalTransform().invert();
  const area = new Bounds();
  for (const node of nodes) {
    const fail = (what: string) =>
      new Error(`${label} hit area node "${node.label || '(unnamed)'}" has invalid ${what}.`);
    if (!(node.width > 0 && node.height > 0)) throw fail('bounds');
    const bounds = node.getBounds();
    if (!(bounds.width > 0 && bounds.height > 0)) throw fail('world bounds');
    area.addBounds(bounds, toTarget);
  }
  if (!(area.width > 0 && area.height > 0)) throw new Error(`${label} hit area has invalid bounds.`);
  return area.rectangle;
}
