import type { CatalogLevel } from '../../game/levels/LevelDefinition.ts';
import { requireNoStagedAiEdits } from '../ai/AiEditBlocking.ts';
import type { CanvasRedrawMode } from '../canvas/EditorCanvasRenderer.ts';
import type { EditorContext } from '../EditorContext.ts';
import { requireSavableLevel } from '../manager/ReadOnlyLevels.ts';
import { captureUndoSnapshot, recordUndoIfChanged } from './UndoHistory.ts';
import type { UndoSnapshot } from './UndoRecord.ts';

export interface LevelEditOptions {
  /** What of the canvas shows the change. */
  canvas?: CanvasRedrawMode | undefined;
}

/** Of a gesture that is made with a control beside the canvas. */
const NO_POINTER = -1;

/**
 * One edit of the current level, which can be undone as one. The function gets a copy that it may change as it likes;
 * it may also set the selection. If it throws, nothing has happened.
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
  editor.renderCanvas(canvas);
  editor.renderSidebar();
}

/**
 * One of the many small changes that a control makes while it is pulled. They count as one edit, which ends when the
 * control is let go, or when anything else is done.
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
    edit(editor.currentLevel);
    editor.renderCanvas(canvas);
  }
  editor.renderSidebar();
}

function canEdit(editor: EditorContext): boolean {
  return requireSavableLevel(editor) && requireNoStagedAiEdits(editor, 'manual editing');
}

/** For a gesture: from here on it may change the current level in place. Its end records all that as one edit. */
export function startGestureEdit(editor: EditorContext): UndoSnapshot {
  editor.finishGesture();
  const before = captureUndoSnapshot(editor);
  editor.replaceCurrentLevel(structuredClone(before.level));
  return before;
}
