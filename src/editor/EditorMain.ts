import { errorMessage } from '../game/core/ErrorMessages.ts';

const root = document.querySelector<HTMLElement>('#editor-root');
if (!root) throw new Error('#editor-root not found');

start(root).catch((error: unknown) => {
  console.error(error);
  const details = error instanceof Error && error.cause ? ` ${errorMessage(error.cause)}` : '';
  root.textContent = `Editor failed to start. ${errorMessage(error)}${details}`;
});

/** A broken level file makes this import fail, because the editor's modules parse all level files when they load. */
async function start(page: HTMLElement): Promise<void> {
  const { LevelEditor } = await import('./LevelEditor.ts');
  await new LevelEditor(page).start();
}
