/*
 * Takes back at most one thing per call, trying the AI draft first, then the staged AI edits, and
 * only then the newest undo record.
 */
import { discardEditorAiDraft, revertLatestEditorAiEdit } from '../ai/AiEdits.ts';
import type { EditorContext } from '../EditorContext.ts';
import { restoreUndoRecord } from './UndoHistory.ts';

/** Undoes the last action, which may be a step of an AI edit or an unfinished drag. */
export function undoLastEdit(editor: EditorContext): void {
  if (editor.aiEditRequest) {
    editor.refuse('Wait for the AI edit to finish before undoing.');
    return;
  }
  if (editor.hasAiEditDraft) {
    discardEditorAiDraft(editor);
    return;
  }
  if (editor.hasStagedAiEdits) {
    revertLatestEditorAiEdit(editor);
    return;
  }
  editor.finishGesture();
  const record = editor.undoHistory.at(-1);
  if (!record) {
    editor.refuse('Nothing to undo.');
    return;
  }
  const { currentLevelId } = editor;
  editor.undoHistory = editor.undoHistory.slice(0, -1);
  restoreUndoRecord(editor, record);
  editor.renderAll();
  // After undoing a rename from level-3 to level-4, the id open before was level-4, which equals
  // restoreLevelId, so the level does not count as elsewhere.
  const isElsewhere = ![editor.currentLevelId, record.restoreLevelId].includes(currentLevelId);
  editor.toast(isElsewhere ? `Undid last edit, which was in ${editor.currentLevel.name}.` : 'Undid last edit.');
}
