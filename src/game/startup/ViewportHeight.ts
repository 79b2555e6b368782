import { readPageSize } from '../engine/PageSize.ts';

/** Gives the page the height that the canvas is fitted into. A small script in the page writes the first value. */
export function installViewportHeightVariable(): void {
  const update = (): void => {
    document.documentElement.style.setProperty('--app-viewport-height', `${readPageSize().height}px`);
  };
  update();
  window.addEventListener('resize', update);
}
