import type { Application } from 'pixi.js';

/**
 * Lets go of what was pressed. Every touch has a number of its own, and for each number the renderer remembers its
 * target with all that holds it: whole screens, long after they were destroyed.
 */
export function forgetPressedTargets({ renderer }: Application): void {
  const { trackingData }: { trackingData: Record<string, unknown> } = Reflect.get(
    renderer.events.rootBoundary,
    'mappingState',
  );
  for (const pointerId of Object.keys(trackingData)) delete trackingData[pointerId];
}
