import type { EditorContext } from './EditorContext.ts';
import { undoLastEdit } from './history/UndoCommand.ts';
import { cancelFileChange } from './manager/LevelFileChanges.ts';
import { closeLevelConfirmation } from './manager/LevelManager.ts';
import { deleteSelection, nudgeSelectionFromKey } from './selection/SelectionEdits.ts';
import { setTool } from './tools/CanvasPointer.ts';
import { EDITOR_TOOLS } from './tools/EditorCatalogs.ts';

/** A focused text control handles every key itself; a list or slider handles only the arrow keys. */
const TEXT_CONTROLS = 'textarea, [type="text"], [type="number"]';
const ARROW_CONTROLS = 'select, [type="range"]';

/** Handles keys anywhere on the page, except while the designer types. An open dialog only reacts to Escape. */
export function handleEditorKey(editor: EditorContext, event: KeyboardEvent): void {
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
    if (editor.undoHistory !== undoHistory) undoLastEdit(editor);
    return;
  }
  const control = document.activeElement;
  if (control?.matches(TEXT_CONTROLS)) return;
  if (isUndoChord(event)) {
    event.preventDefault();
    undoLastEdit(editor);
    return;
  }
  // These are shortcuts of the browser, such as its zoom.
  if (event.ctrlKey || event.metaKey || event.altKey) return;
  if (key === 'Delete' || key === 'Backspace') deleteSelection(editor);
  const tool = EDITOR_TOOLS.find((entry) => entry.key === key.toUpperCase());
  if (tool) {
    // Otherwise a focused list would select the option that begins with this letter.
    event.preventDefault();
    setTool(editor, tool.mode);
  }
  if (!control?.matches(ARROW_CONTROLS)) nudgeSelectionFromKey(editor, event);
}

function isUndoChord({ key, ctrlKey, metaKey, shiftKey, altKey }: KeyboardEvent): boolean {
  return key.toUpperCase() === 'Z' && (ctrlKey || metaKey) && !shiftKey && !altKey;
}
