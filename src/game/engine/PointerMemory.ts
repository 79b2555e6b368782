import type { Application } from 'pixi.js';

/**
 * Lets go of what was pressed. Every touch has a number of its own, and for each number the renderer remembers its
 * target with all that holds it: whole screens, long after they were destroyed.
 */
export function forgetPressedTargets(application: Application): void {
  const trackingData = readTrackingData(application);
  for (const pointerId of Object.keys(trackingData)) delete trackingData[pointerId];
}

/**
 * The renderer hears nothing of a touch that the system takes away, and would keep its button pressed. It is told that
 * the finger was lifted beside the canvas.
 */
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
