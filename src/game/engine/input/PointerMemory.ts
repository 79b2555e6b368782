import type { Application } from 'pixi.js';

/**
 * Releases the targets of past touches. The renderer keeps one for every touch id, which would hold destroyed screens
 * in memory.
 */
export function forgetPressedTargets(application: Application): void {
  const trackingData = readTrackingData(application);
  for (const pointerId of Object.keys(trackingData)) delete trackingData[pointerId];
}

/** Releases whatever this touch presses, without a tap. */
export function releasePointer(pointerId: number): void {
  window.dispatchEvent(new PointerEvent('pointerup', { pointerId }));
}

/** Releases touches that the system has taken away. The renderer misses those, and their button would stay pressed. */
export function releaseLostTouches(application: Application): void {
  const releaseAll = () => {
    for (const pointerId of Object.keys(readTrackingData(application))) releasePointer(Number(pointerId));
  };
  application.canvas.addEventListener('pointercancel', ({ pointerId }) => releasePointer(pointerId));
  window.addEventListener('blur', releaseAll);
  document.addEventListener('visibilitychange', releaseAll);
}

function readTrackingData({ renderer }: Application): Record<string, unknown> {
  return Reflect.get(renderer.events.rootBoundary, 'mappingState').trackingData;
}
