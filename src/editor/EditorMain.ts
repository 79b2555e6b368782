import { LevelEditor } from './LevelEditor.ts';

const root = document.querySelector<HTMLElement>('#editor-root');
if (!root) throw new Error('#editor-root not found');

new LevelEditor(root).start().catch((error: unknown) => {
  console.error(error);
  root.textContent = 'Editor failed to start.';
});
