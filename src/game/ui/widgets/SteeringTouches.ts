import type { Container, FederatedPointerEvent } from 'pixi.js';
import { releasePointer } from '../../engine/input/PointerMemory.ts';

/** Distance in CSS pixels from which a touch steers the worker and presses nothing. */
const STEERING_DISTANCE = 25;

/**
 * Releases the pressed button as soon as the touch steers the worker, because the player may steer anywhere. Works for an
 * interactive node and everything in it.
 */
export function keepFromSteeringTouches(node: Container): void {
  const starts = new Map<number, Pick<FederatedPointerEvent, 'clientX' | 'clientY'>>();
  const forget = ({ pointerId }: FederatedPointerEvent) => void starts.delete(pointerId);
  node.on('pointerdown', ({ pointerId, clientX, clientY }) => void starts.set(pointerId, { clientX, clientY }));
  node.on('globalpointermove', ({ pointerId, clientX, clientY }) => {
    const start = starts.get(pointerId);
    if (start && Math.hypot(clientX - start.clientX, clientY - start.clientY) >= STEERING_DISTANCE) {
      releasePointer(pointerId);
    }
  });
  node.on('pointerup', forget).on('pointerupoutside', forget);
}
