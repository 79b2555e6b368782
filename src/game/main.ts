import { bootGame } from './startup/GameBoot.ts';
import { installViewportHeightVariable } from './startup/ViewportHeight.ts';

const root = document.getElementById('app');
if (!root) throw new Error('Root element #app was not found.');

installViewportHeightVariable();
bootGame(root).catch((error: unknown) => {
  console.error('Burrowlark failed to start.', error);
  // The page says so in words, over its first picture.
  root.dataset.startupError = String(error);
  root.querySelector('canvas')?.remove();
});
