import type { CatalogLevel } from '../../game/levels/LevelDefinition.ts';
import { requireNoStagedAiEdits } from '../ai/AiEditBlocking.ts';
import type { CanvasRedrawMode, EditorContext } from '../EditorContext.ts';
import { requireSavableLevel } from '../manager/ReadOnlyLevels.ts';
import { invalidateBoundaryTreeObstacleCache } from '../terrain/BoundaryTrees.ts';
import { captureUndoSnapshot, recordUndoIfChanged } from './UndoHistory.ts';
import type { UndoSnapshot } from './UndoRecord.ts';

export interface LevelEditOptions {
  /** The part of the canvas that shows the change. */
  canvas?: CanvasRedrawMode | undefined;
}

/** Pointer id of a gesture that is made with a control beside the canvas. */
const NO_POINTER = -1;

/**
 * Applies an edit to the current level, which can be undone as one step. `edit` gets a copy that it may change freely,
 * and may also set the selection. If it throws, the level is unchanged.
 */
export function mutateLevel(
  editor: EditorContext,
  edit: (level: CatalogLevel) => void,
  { canvas = 'all' }: LevelEditOptions = {},
): void {
  if (!canEdit(editor)) {
    editor.renderSidebar();
    return;
  }
  editor.finishGesture();
  const before = captureUndoSnapshot(editor);
  const level = structuredClone(before.level);
  edit(level);
  editor.replaceCurrentLevel(level);
  recordUndoIfChanged(editor, before);
  editor.renderAll(canvas);
}

/**
 * Applies one of the many small changes that a control makes while it is dragged. They count as one edit, which ends
 * when the control is released or when anything else is done.
 */
export function adjustLevel(
  editor: EditorContext,
  edit: (level: CatalogLevel) => void,
  { canvas = 'all' }: LevelEditOptions = {},
): void {
  if (canEdit(editor)) {
    if (editor.gesture?.pointerId !== NO_POINTER) {
      const before = startGestureEdit(editor);
      const finish = (): void => recordUndoIfChanged(editor, before);
      editor.gesture = { pointerId: NO_POINTER, isPainting: false, move: () => {}, finish };
    }
    invalidateBoundaryTreeObstacleCache(editor.currentLevel);
    edit(editor.currentLevel);
    editor.renderCanvas(canvas);
  }
  editor.renderSidebar();
}

function canEdit(editor: EditorContext): boolean {
  return requireSavableLevel(editor) && requireNoStagedAiEdits(editor, 'manual editing');
}

/**
 * Replaces the current level with a copy that a gesture may change in place. At its end, the gesture records one edit
 * from the returned snapshot.
 */
export function startGestureEdit(editor: EditorContext): UndoSnapshot {
  editor.finishGesture();
  const before = captureUndoSnapshot(editor);
  editor.replaceCurrentLevel(structuredClone(before.level));
  return before;
}
