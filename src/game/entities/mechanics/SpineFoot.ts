import type { Spine } from '@esotericsoftware/spine-pixi-v8';

/**
 * Places a figure with the middle of its lower edge at (0, `footY`), wherever its skeleton has its origin. `title` names
 * it in the error message.
 */
export function standSpineOnFoot(spine: Spine, footY: number, title: string): void {
  const { x, y, width, height } = spine.bounds;
  if (!(width > 0 && height > 0 && [x, y, width, height].every(Number.isFinite))) {
    throw new Error(`${title} Spine asset has invalid bounds.`);
  }
  spine.position.set(-(x + width / 2) * spine.scale.x, footY - (y + height) * spine.scale.y);
}
