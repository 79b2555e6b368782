import { bootGame } from './startup/GameBoot.ts';
import { installViewportHeightVariable } from './startup/ViewportHeight.ts';

const root = document.getElementById('app');
if (!root) throw new Error('Root element #app was not found.');

installViewportHeightVariable();
bootGame(root).catch((error: unknown) => {
  console.error('Burrowlark failed to start.', error);
  // While this attribute is set, the page shows its error message over the startup picture.
  root.dataset.startupError = String(error);
  root.querySelector('canvas')?.remove();
});
