import { readPageSize } from '../engine/page/PageSize.ts';

/**
 * Sets the page's height to the one that the canvas is fitted into. The inline script of the page sets the first value.
 */
export function installViewportHeightVariable(): void {
  const update = (): void => {
    document.documentElement.style.setProperty('--app-viewport-height', `${readPageSize().height}px`);
  };
  update();
  window.addEventListener('resize', update);
}
