import type { Application } from 'pixi.js';

/**
 * Releases the targets of past touches. The renderer keeps one for every touch id, which would hold destroyed screens
 * in memory.
 */
export function forgetPressedTargets(application: Application): void {
  const trackingData = readTrackingData(application);
  for (const pointerId of Object.keys(trackingData)) delete trackingData[pointerId];
}

/** Releases touches that the system has taken away. The renderer misses those, and their button would stay pressed. */
export function releaseLostTouches(application: Application): void {
  const release = (pointerId: number) => window.dispatchEvent(new PointerEvent('pointerup', { pointerId }));
  const releaseAll = () => {
    for (const pointerId of Object.keys(readTrackingData(application))) release(Number(pointerId));
  };
  application.canvas.addEventListener('pointercancel', ({ pointerId }) => release(pointerId));
  window.addEventListener('blur', releaseAll);
  document.addEventListener('visibilitychange', releaseAll);
}

function readTrackingData({ renderer }: Application): Record<string, unknown> {
  return Reflect.get(renderer.events.rootBoundary, 'mappingState').trackingData;
}
