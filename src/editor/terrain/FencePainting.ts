import type { Point } from '../../game/core/Geometry.ts';
import type { ObstaclePlacement } from '../../game/levels/LevelDefinition.ts';
import type { EditorContext } from '../EditorContext.ts';
import { startGestureEdit } from '../history/LevelEdits.ts';
import { recordUndoIfChanged } from '../history/UndoHistory.ts';
import { findItem } from '../LevelItems.ts';
import { rectFootprint } from '../rules/Footprints.ts';
import { canPlaceAwayFromFarmingWindmill, canPlaceItem, changeItem } from '../rules/PlacementRules.ts';
import { nextEditorUid } from '../tools/EditorUids.ts';
import { computeFencePaintRect, snapFenceStartCorner } from './FenceGeometry.ts';

export function startFencePaint(editor: EditorContext, press: Readonly<Point>, pointerId: number): void {
  const { currentLevel, currentLevelId, previewTier } = editor;
  const id = `${currentLevelId}-fence-${nextEditorUid()}`;
  const startCorner = snapFenceStartCorner(currentLevel, press);
  const fence: ObstaclePlacement = {
    id,
    kind: 'fence',
    ...computeFencePaintRect({ startCorner, pointer: startCorner, level: currentLevel }),
    awakeningTier: previewTier,
  };
  if (!canPlaceItem(editor, currentLevel, 'obstacle', fence)) return;
  const before = startGestureEdit(editor);
  editor.currentLevel.obstacles.push(fence);
  editor.selection = { kind: 'obstacle', id };
  editor.renderCanvas('entities');
  editor.gesture = {
    pointerId,
    isPainting: true,
    move: (pointer) => {
      const level = editor.currentLevel;
      const painted = findItem(level, 'obstacle', id);
      if (!painted) return;
      const others = level.obstacles.filter((other) => other !== painted);
      const rect = computeFencePaintRect({ startCorner, pointer, level, others });
      if (canPlaceAwayFromFarmingWindmill(editor, level, rectFootprint(rect))) {
        // Water and the gate only stop the fence from growing.
        changeItem(editor, level, 'obstacle', painted, rect);
        editor.scheduleEntityCanvasRender();
        return;
      }
      // A fence that reaches the windmill's zones is cancelled.
      editor.replaceCurrentLevel(before.level);
      editor.selection = null;
      editor.gesture = null;
      editor.renderCanvas('entities');
      editor.renderSidebar();
    },
    finish: () => {
      recordUndoIfChanged(editor, before);
      editor.renderCanvas('entities');
      editor.renderSidebar();
    },
  };
}
