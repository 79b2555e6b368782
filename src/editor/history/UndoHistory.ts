/*
 * Keeps undo as snapshots of the editor's state. An edit captures a snapshot, changes the editor
 * and passes the snapshot back, which adds a record only if something differs. Undoing looks up
 * the changed level and puts the snapshot's values back.
 */
import type { CatalogLevel } from '../../game/levels/LevelDefinition.ts';
import type { EditorContext } from '../EditorContext.ts';
import type { UndoRecord, UndoSnapshot } from './UndoRecord.ts';

const UNDO_HISTORY_LIMIT = 100;

export function captureUndoSnapshot(editor: Readonly<EditorContext>): UndoSnapshot {
  const { currentLevel, currentLevelId, selection, levelOrderDraft, pendingRenames } = editor;
  return { level: currentLevel, currentLevelId, selection, levelOrderDraft, pendingRenames };
}

/** Adds one undo record for everything that changed since the snapshot, if anything did. */
export function recordUndoIfChanged(editor: EditorContext, before: UndoSnapshot): void {
  if (undoSnapshotsEqual(before, captureUndoSnapshot(editor))) return;
  const record = { snapshot: before, restoreLevelId: editor.currentLevelId };
  editor.undoHistory = [...editor.undoHistory, record].slice(-UNDO_HISTORY_LIMIT);
}

/** Opens the level that the undone edit has changed. A move in the play order has changed none. */
export function restoreUndoRecord(editor: EditorContext, { snapshot, restoreLevelId }: UndoRecord): void {
  // A rename gives the level another id than the snapshot has, so it is found by its id after the
  // edit.
  const edited = editor.findLevel(restoreLevelId);
  if (!edited) {
    throw new Error(`Cannot restore undo snapshot because level ${restoreLevelId} is missing.`);
  }
  // Must be worked out before the next line overwrites the draft. A rename can change the draft
  // too, but then the levels differ as well.
  const isMove = editor.levelOrderDraft !== snapshot.levelOrderDraft && levelsEqual(edited, snapshot.level);
  editor.levelOrderDraft = snapshot.levelOrderDraft;
  if (isMove) return;
  editor.levels = editor.levels.map((level) => (level.id === restoreLevelId ? snapshot.level : level));
  editor.currentLevelId = snapshot.currentLevelId;
  editor.selection = snapshot.selection;
  editor.pendingRenames = snapshot.pendingRenames;
}

function undoSnapshotsEqual(a: UndoSnapshot, b: UndoSnapshot): boolean {
  return levelsEqual(a.level, b.level) && stateText(a) === stateText(b);
}

/**
 * The text depends on the order of keys, so the same values in another key order count as
 * different.
 */
export function levelsEqual(a: CatalogLevel, b: CatalogLevel): boolean {
  return a === b || JSON.stringify(a) === JSON.stringify(b);
}

/**
 * JSON would write any Map as {}, so the renames are spread into pairs.
 */
function stateText({ currentLevelId, selection, levelOrderDraft, pendingRenames }: UndoSnapshot): string {
  return JSON.stringify([currentLevelId, selection, levelOrderDraft, [...pendingRenames]]);
}
