import type { EditorContext } from './EditorContext.ts';
import { undoLastEdit } from './history/UndoCommand.ts';
import { closeLevelConfirmation } from './manager/LevelManager.ts';
import { deleteSelection, nudgeSelectionFromKey } from './selection/SelectionEdits.ts';
import { setTool } from './tools/CanvasPointer.ts';
import { EDITOR_TOOLS } from './tools/EditorCatalogs.ts';

/** Keys work all over the page, but not where somebody types. */
export function handleEditorKey(editor: EditorContext, event: KeyboardEvent): void {
  const { key } = event;
  if (key === 'Escape' && editor.levelConfirmation) {
    event.preventDefault();
    closeLevelConfirmation(editor);
    return;
  }
  if (document.activeElement?.matches('input, select, textarea')) return;
  if (isUndoChord(event)) {
    event.preventDefault();
    undoLastEdit(editor);
    return;
  }
  if (nudgeSelectionFromKey(editor, event)) return;
  if (key === 'Delete' || key === 'Backspace') deleteSelection(editor);
  const tool = EDITOR_TOOLS.find((entry) => entry.key === key.toUpperCase());
  if (tool) setTool(editor, tool.mode);
}

function isUndoChord({ key, ctrlKey, metaKey, shiftKey, altKey }: KeyboardEvent): boolean {
  return key.toUpperCase() === 'Z' && (ctrlKey || metaKey) && !shiftKey && !altKey;
}
