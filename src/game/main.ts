import { removeEditorPlayLevelId } from './levels/EditorPlayLink.ts';
import { UnknownLevelError } from './levels/UnknownLevelError.ts';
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
  if (error instanceof UnknownLevelError) offerGameWithoutLevel();
});

/** The page's button loads the page again, which then opens the game instead of the level. */
function offerGameWithoutLevel(): void {
  history.replaceState(null, '', removeEditorPlayLevelId(location.href));
  document.querySelector('#trouble .when-failed')?.replaceChildren('This level does not exist.');
  document.querySelector('#trouble button')?.replaceChildren('Open the game');
}
