/*
 * Turns a press and a drag into one fence obstacle. The shortest fence enters the level at the
 * press, and each move then recalculates its rectangle from the fixed start corner. The fence is
 * found again by its id at every move and at the end. The snapshot taken before the fence was
 * added serves both the undo step and a cancelled drag.
 */
import { errorMessage } from '../../game/core/ErrorMessages.ts';
import type { Point } from '../../game/core/Geometry.ts';
import type { CatalogLevel, ObstaclePlacement } from '../../game/levels/LevelDefinition.ts';
import type { EditorContext } from '../EditorContext.ts';
import { startGestureEdit } from '../history/LevelEdits.ts';
import { recordUndoIfChanged } from '../history/UndoHistory.ts';
import { findItem, isFence } from '../LevelItems.ts';
import { canPlaceItem, changeItem } from '../rules/PlacementRules.ts';
import { nextEditorUid } from '../tools/EditorUids.ts';
import { computeFencePaintRect, requireRoomForFence, snapFenceStartCorner } from './FenceGeometry.ts';

export function startFencePaint(editor: EditorContext, press: Readonly<Point>, pointerId: number): void {
  const { currentLevel, currentLevelId, previewTier } = editor;
  try {
    requireRoomForFence(currentLevel);
  } catch (error) {
    editor.refuse(errorMessage(error));
    return;
  }
  const id = `${currentLevelId}-fence-${nextEditorUid()}`;
  const startCorner = snapFenceStartCorner(currentLevel, press);
  // Pointer and corner are equal here, so neither axis wins: the first fence is horizontal and has
  // no middle piece.
  const fence: ObstaclePlacement = {
    id,
    kind: 'fence',
    ...computeFencePaintRect({ startCorner, pointer: startCorner, level: currentLevel }),
    awakeningTier: previewTier,
  };
  if (!canPlaceItem(editor, currentLevel, 'obstacle', fence)) return;
  // Must come before the push, or a cancelled drag would restore a level that still holds the
  // fence.
  const before = startGestureEdit(editor);
  editor.currentLevel.obstacles.push(fence);
  editor.selection = { kind: 'obstacle', id };
  editor.renderCanvas('entities');
  editor.gesture = {
    pointerId,
    isPainting: true,
    move: (pointer) => {
      const level = editor.currentLevel;
      const painted = requirePaintedFence(level, id);
      // Leaves out the painted fence, which would otherwise snap to its own corners.
      const others = level.obstacles.filter((other) => other !== painted);
      const rect = computeFencePaintRect({ startCorner, pointer, level, others });
      if (changeItem(editor, level, 'obstacle', painted, rect)) {
        editor.scheduleEntityCanvasRender();
        return;
      }
      // A fence that reaches the windmill's zones is cancelled.
      editor.replaceCurrentLevel(before.level);
      editor.selection = null;
      // Without a gesture, later events of this pointer reach neither move nor finish, so no undo
      // step is recorded for the cancelled fence.
      editor.gesture = null;
      editor.renderAll('entities');
    },
    finish: () => {
      requirePaintedFence(editor.currentLevel, id);
      recordUndoIfChanged(editor, before);
      editor.renderAll('entities');
    },
  };
}

function requirePaintedFence(level: CatalogLevel, id: string): ObstaclePlacement {
  const obstacle = findItem(level, 'obstacle', id);
  if (!obstacle) throw new Error(`Fence paint obstacle ${id} was not found.`);
  if (!isFence(obstacle)) throw new Error(`Fence paint obstacle ${id} is ${obstacle.kind}, not fence.`);
  return obstacle;
}
