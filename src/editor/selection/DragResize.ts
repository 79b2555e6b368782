import { PLAYER_RADIUS } from '../../game/core/GameConstants.ts';
import type { Point, Rect } from '../../game/core/Geometry.ts';
import type { CatalogLevel } from '../../game/levels/LevelDefinition.ts';
import type { EditorContext } from '../EditorContext.ts';
import { startGestureEdit } from '../history/LevelEdits.ts';
import { recordUndoIfChanged, restoreUndoRecord } from '../history/UndoHistory.ts';
import type { UndoSnapshot } from '../history/UndoRecord.ts';
import type { SelectionRef } from '../LevelItems.ts';
import { findItem, isFence } from '../LevelItems.ts';
import { canPlaceFarmingWindmill, changeItem } from '../rules/PlacementRules.ts';
import { clampFarmingWindmillToWorld } from '../rules/WindmillZones.ts';
import { clampToWorld } from '../rules/WorldBounds.ts';
import { isPaintingTool } from '../tools/EditorCatalogs.ts';
import type { ResizeHandle } from './HitTest.ts';
import { hitResizeHandleAt } from './HitTest.ts';
import type { MovableRef } from './SelectionEdits.ts';
import { moveSelectionTo } from './SelectionEdits.ts';

export const MIN_SIZES = { gate: 20, obstacle: 8, region: 4 };
export type ResizableKind = keyof typeof MIN_SIZES;

function isResizableKind(kind: SelectionRef['kind']): kind is ResizableKind {
  return Object.hasOwn(MIN_SIZES, kind);
}

/**
 * Whether the selected thing shows its resize handles. Fences hide them while fences are painted: the next fence often
 * begins where the last one ends, and the handles would be in the way.
 */
export function hasResizeHandles(editor: Readonly<EditorContext>): boolean {
  const { selection, tool, currentLevel } = editor;
  if (!selection || !isResizableKind(selection.kind) || isPaintingTool(tool)) return false;
  const item = findItem(currentLevel, selection.kind, selection.id);
  return item !== undefined && !(isFence(item) && isPaintingFences(editor));
}

export function isPaintingFences({ tool, obstacleKind }: Readonly<EditorContext>): boolean {
  return tool === 'obstacle' && obstacleKind === 'fence';
}

export function startDrag(editor: EditorContext, ref: MovableRef, press: Readonly<Point>, pointerId: number): void {
  editor.selection = ref;
  const before = startGestureEdit(editor);
  const item = findItem(editor.currentLevel, ref.kind, ref.id);
  if (!item) return;
  const offset = { x: press.x - item.x, y: press.y - item.y };
  editor.gesture = {
    pointerId,
    isPainting: false,
    move: (point) => {
      const pointer = clampToWorld(editor.currentLevel, point, PLAYER_RADIUS);
      const target = { x: pointer.x - offset.x, y: pointer.y - offset.y };
      if (ref.kind === 'windmill') moveFarmingWindmillDragPreviewTo(editor.currentLevel, target);
      else moveSelectionTo(editor, ref, target);
      editor.scheduleEntityCanvasRender();
    },
    finish: () => {
      if (ref.kind === 'windmill') finishFarmingWindmillDrag(editor, before);
      else recordUndoIfChanged(editor, before);
      editor.renderAll('entities');
    },
  };
}

/** While it is dragged, the windmill may pass over everything. */
export function moveFarmingWindmillDragPreviewTo(level: CatalogLevel, target: Readonly<Point>): void {
  if (level.windmill) level.windmill = clampFarmingWindmillToWorld({ ...level.windmill, ...target }, level);
}

/** Returns the windmill to its old position if it cannot stay where it was dropped. */
export function finishFarmingWindmillDrag(editor: EditorContext, before: UndoSnapshot): void {
  const { currentLevel, currentLevelId } = editor;
  const { windmill } = currentLevel;
  if (!windmill || canPlaceFarmingWindmill(editor, currentLevel, windmill)) recordUndoIfChanged(editor, before);
  else restoreUndoRecord(editor, { snapshot: before, restoreLevelId: currentLevelId });
}

/** Starts to resize the selected thing if the point is on one of its handles. Returns whether it is. */
export function startResize(editor: EditorContext, point: Readonly<Point>, pointerId: number): boolean {
  const { selection, currentLevel } = editor;
  if (!selection || !isResizableKind(selection.kind) || !hasResizeHandles(editor)) return false;
  const { kind, id } = selection;
  const start = findItem(currentLevel, kind, id);
  const handle = start && hitResizeHandleAt(start, point);
  if (!handle) return false;
  const before = startGestureEdit(editor);
  editor.gesture = {
    pointerId,
    isPainting: false,
    move: (pointer) => {
      const level = editor.currentLevel;
      const item = findItem(level, kind, id);
      if (!item) return;
      const pull = { x: pointer.x - point.x, y: pointer.y - point.y };
      const rect = getResizedRect({ start, handle, pull, minSize: MIN_SIZES[kind], level });
      changeItem(editor, level, kind, item, rect);
      editor.scheduleEntityCanvasRender();
    },
    finish: () => {
      recordUndoIfChanged(editor, before);
      editor.renderAll('entities');
    },
  };
  return true;
}

interface Resize {
  start: Readonly<Rect>;
  handle: ResizeHandle;
  pull: Readonly<Point>;
  minSize: number;
  level: CatalogLevel;
}

/** Moves only the edges that belong to the handle, inside the world and no closer together than `minSize`. */
export function getResizedRect({ start, handle, pull, minSize, level }: Resize): Rect {
  const [x, right] = pullSpan({
    span: [start.x, start.x + start.width],
    moves: [handle.includes('w'), handle.includes('e')],
    pull: pull.x,
    minSize,
    worldSize: level.worldWidth,
  });
  const [y, bottom] = pullSpan({
    span: [start.y, start.y + start.height],
    moves: [handle.includes('n'), handle.includes('s')],
    pull: pull.y,
    minSize,
    worldSize: level.worldHeight,
  });
  return { x: Math.round(x), y: Math.round(y), width: Math.round(right - x), height: Math.round(bottom - y) };
}

interface SpanPull {
  span: readonly [start: number, end: number];
  moves: readonly [start: boolean, end: boolean];
  pull: number;
  minSize: number;
  worldSize: number;
}

function pullSpan({ span: [start, end], moves, pull, minSize, worldSize }: SpanPull): [start: number, end: number] {
  if (moves[0]) return [Math.max(0, Math.min(start + pull, end - minSize)), end];
  if (moves[1]) return [start, Math.max(start + minSize, Math.min(end + pull, worldSize))];
  return [start, end];
}
