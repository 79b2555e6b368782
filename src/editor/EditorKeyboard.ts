/*
 * Routes keydown events from the whole window to editor actions, by priority. An open confirmation
 * or pending file change takes the key first, then Escape during a gesture, then undo, and last
 * the shortcuts without modifiers. Each stage returns once it has used the key, so the order of
 * the checks decides what a key means.
 */
import type { EditorContext } from './EditorContext.ts';
import { undoLastEdit } from './history/UndoCommand.ts';
import { cancelFileChange } from './manager/LevelFileChanges.ts';
import { closeLevelConfirmation } from './manager/LevelManager.ts';
import { deleteSelection, nudgeSelectionFromKey } from './selection/SelectionEdits.ts';
import { setTool } from './tools/CanvasPointer.ts';
import { EDITOR_TOOLS } from './tools/EditorCatalogs.ts';

export function attachGlobalKeyboard(editor: EditorContext): void {
  window.addEventListener('keydown', (event) => handleEditorKey(editor, event));
}

/** Handles keys anywhere on the page, except in a focused control. An open dialog only reacts to Escape. */
function handleEditorKey(editor: EditorContext, event: KeyboardEvent): void {
  const { key } = event;
  if (editor.levelConfirmation || editor.pendingFileChange) {
    if (key !== 'Escape') return;
    event.preventDefault();
    closeLevelConfirmation(editor);
    cancelFileChange(editor);
    return;
  }
  if (key === 'Escape' && editor.gesture) {
    const { undoHistory } = editor;
    editor.finishGesture();
    // A gesture that leaves the same history object has recorded nothing, and undoing then would
    // take back an older edit.
    if (editor.undoHistory !== undoHistory) undoLastEdit(editor);
    return;
  }
  // Undo must be tried before the modifier check below, which would drop Ctrl+Z.
  if (document.activeElement?.matches('input, select, textarea') || undoFromKey(editor, event)) return;
  // These are shortcuts of the browser, such as its zoom.
  if (event.ctrlKey || event.metaKey || event.altKey) return;
  if (nudgeSelectionFromKey(editor, event)) return;
  if (key === 'Delete' || key === 'Backspace') deleteSelection(editor);
  // Upper case makes "g" and "G" the same key, so Caps Lock does not matter.
  const tool = EDITOR_TOOLS.find((entry) => entry.key === key.toUpperCase());
  if (tool) setTool(editor, tool.mode);
}

/** Returns whether the key was the undo shortcut. */
export function undoFromKey(editor: EditorContext, event: KeyboardEvent): boolean {
  const { key, ctrlKey, metaKey, shiftKey, altKey } = event;
  if (key.toUpperCase() !== 'Z' || !(ctrlKey || metaKey) || shiftKey || altKey) return false;
  event.preventDefault();
  undoLastEdit(editor);
  return true;
}
