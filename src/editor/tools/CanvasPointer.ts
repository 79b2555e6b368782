/*
 * Passes pointer events on the canvas to the current tool. A press first has to pass the checks
 * for editing; then it either takes hold of an existing thing or runs the tool's entry in a table.
 * Handlers that need the pointer to be held leave a gesture on the editor, and later moves and
 * releases reach it only if they come from the same pointer. Tools that act at once leave no
 * gesture.
 */
import { PLAYER_RADIUS } from '../../game/core/GameConstants.ts';
import type { Point } from '../../game/core/Geometry.ts';
import { requireNoStagedAiEdits } from '../ai/AiEditBlocking.ts';
import type { EditorContext } from '../EditorContext.ts';
import type { SelectionRef } from '../LevelItems.ts';
import { requireSavableLevel } from '../manager/ReadOnlyLevels.ts';
import { clampToWorld } from '../rules/WorldBounds.ts';
import { isPaintingFences, startDrag, startResize } from '../selection/DragResize.ts';
import { hitTestAt } from '../selection/HitTest.ts';
import { deleteSelection, isDraggableSelection } from '../selection/SelectionEdits.ts';
import { findFenceCornerNear } from '../terrain/FenceGeometry.ts';
import { startFencePaint } from '../terrain/FencePainting.ts';
import { startStroke, startStrokeEraser } from '../terrain/StrokePainting.ts';
import { startCellPaint } from '../terrain/TerrainBrush.ts';
import type { EditorTool } from './EditorCatalogs.ts';
import { isPaintingTool } from './EditorCatalogs.ts';
import { moveGateTo, placeItem, placeOrSelectFarmingWindmill } from './PlacingTools.ts';

/**
 * The numbers are those of PointerEvent.button. The middle button, 1, is ignored.
 */
const LEFT_BUTTON = 0;
const RIGHT_BUTTON = 2;

/** A press on the canvas, in world pixels. */
interface CanvasPress {
  /**
   * The position as it was pressed, which can lie at the very edge of the world or beyond it.
   */
  point: Readonly<Point>;
  /** Position for a new thing, slightly inside the world. */
  place: Readonly<Point>;
  /**
   * Kept by the gesture, so that a second finger or pen cannot move or finish it.
   */
  pointerId: number;
}

interface ToolPresses {
  /** Called for the left button if it did not take hold of anything. */
  left: (editor: EditorContext, press: CanvasPress) => void;
  /** Called for the right button. By default, the thing under the pointer is deleted. */
  right?: (editor: EditorContext, press: CanvasPress) => void;
}

/**
 * Tools that paint cells or lines get the exact point, as they deal with positions outside the
 * world themselves. Tools that put down a thing get the place. Road, water, boundary and grass
 * erase with the right button; the others fall back to deleting.
 */
const TOOL_PRESSES: Readonly<Record<EditorTool, ToolPresses>> = {
  select: { left: (editor, { point }) => selectAt(editor, point) },
  gate: { left: (editor, { place }) => moveGateTo(editor, place) },
  road: {
    left: (editor, { point, pointerId }) => startCellPaint(editor, 'road', editor.roadBrush, point, pointerId),
    right: (editor, { point, pointerId }) => startCellPaint(editor, 'road', 'erase', point, pointerId),
  },
  water: {
    left: (editor, { point, pointerId }) => startCellPaint(editor, 'water', editor.waterBrush, point, pointerId),
    right: (editor, { point, pointerId }) => startCellPaint(editor, 'water', 'erase', point, pointerId),
  },
  windmill: { left: (editor, { place }) => placeOrSelectFarmingWindmill(editor, place) },
  boundary: {
    left: (editor, { point, pointerId }) => startStroke(editor, 'boundary', point, pointerId),
    right: (editor, { point, pointerId }) => startStrokeEraser(editor, 'boundary', point, pointerId),
  },
  obstacle: {
    // A fence is drawn by dragging and needs the pointer's id, while other obstacles are placed by
    // the press alone.
    left: (editor, { place, pointerId }) => {
      if (editor.obstacleKind === 'fence') startFencePaint(editor, place, pointerId);
      else placeItem(editor, 'obstacle', place);
    },
  },
  crop: { left: (editor, { place }) => placeItem(editor, 'crop', place) },
  enemy: { left: (editor, { place }) => placeItem(editor, 'enemy', place) },
  region: { left: (editor, { place }) => placeItem(editor, 'region', place) },
  decor: { left: (editor, { place }) => placeItem(editor, 'decor', place) },
  grass: {
    left: (editor, { point, pointerId }) => startStroke(editor, 'grass', point, pointerId),
    right: (editor, { point, pointerId }) => startStrokeEraser(editor, 'grass', point, pointerId),
  },
  lantern: { left: (editor, { place }) => placeItem(editor, 'lantern', place) },
};

type PointerFacts = Pick<PointerEvent, 'button' | 'pointerId'>;

export function handleCanvasPointerDown(editor: EditorContext, point: Readonly<Point>, event: PointerFacts): void {
  const { button, pointerId } = event;
  if (button !== LEFT_BUTTON && button !== RIGHT_BUTTON) return;
  // The second check runs only if the first one passes. Both come before any tool, so a refused
  // press changes nothing in the level.
  if (!requireSavableLevel(editor) || !requireNoStagedAiEdits(editor, 'canvas editing')) return;
  // If the radius were 20, a press at x = 3 would keep 3 in its point but get 20 in its place.
  const press = { point, place: clampToWorld(editor.currentLevel, point, PLAYER_RADIUS), pointerId };
  const { left, right = deleteAt } = TOOL_PRESSES[editor.tool];
  // The order matters for the left button, because grabAt starts a drag or resize as soon as it
  // succeeds. Painting tools must therefore skip it, and a press that begins a fence must be
  // recognised before it. The tool's own action runs if nothing was grabbed.
  if (button === RIGHT_BUTTON) right(editor, press);
  else if (isPaintingTool(editor.tool) || beginsFence(editor, press) || !grabAt(editor, press)) left(editor, press);
}

export function handleCanvasPointerMove(editor: EditorContext, point: Readonly<Point>, event: PointerFacts): void {
  // Without a gesture the left side is undefined, which equals no pointer id, so plain hovering
  // does nothing.
  if (editor.gesture?.pointerId === event.pointerId) editor.gesture.move(point);
}

export function handleCanvasPointerUp(editor: EditorContext, event: PointerFacts): void {
  if (editor.gesture?.pointerId === event.pointerId) editor.finishGesture();
}

export function setTool(editor: EditorContext, tool: EditorTool): void {
  // Ends the stroke, fence or cell painting under way before the tool changes, so that its finish
  // step still runs.
  if (editor.gesture?.isPainting) editor.finishGesture();
  editor.tool = tool;
  editor.renderAll('selection');
}

/** Whether the press begins a fence at the end of another one, which would otherwise be dragged away. */
function beginsFence(editor: EditorContext, { place }: CanvasPress): boolean {
  // Tests the place rather than the point, because startFencePaint looks for its start corner from
  // the place too.
  return isPaintingFences(editor) && findFenceCornerNear(editor.currentLevel, place) !== undefined;
}

/** Starts to resize the selected thing if a handle was pressed, or else to drag the thing under the pointer. */
function grabAt(editor: EditorContext, { point, place, pointerId }: CanvasPress): boolean {
  // Handles come first, so a handle of the selected thing wins over another thing that lies
  // beneath it.
  if (!startResize(editor, point, pointerId)) {
    const hit = findHold(editor, point);
    // Returning false lets the tool act instead, for example place a new crop on empty ground.
    if (!hit || !isDraggableSelection(hit)) return false;
    startDrag(editor, hit, place, pointerId);
  }
  editor.renderAll('selection');
  return true;
}

/**
 * Returns the thing that the tool can drag or delete at this point. Only "Select" and "Region" take hold of ground
 * regions, because other tools place things on them.
 */
function findHold(editor: EditorContext, point: Readonly<Point>): SelectionRef | null {
  const hit = hitTestAt(editor, point);
  // With the "Crop" tool, a press on a region counts as a press on nothing, so the crop is placed
  // there and a right click does not delete the region.
  const isGround = hit?.kind === 'region' && editor.tool !== 'select' && editor.tool !== 'region';
  return isGround ? null : hit;
}

/**
 * Reached when nothing could be grabbed: it selects things that cannot be dragged, and a press on
 * empty ground clears the selection.
 */
function selectAt(editor: EditorContext, point: Readonly<Point>): void {
  editor.selection = hitTestAt(editor, point);
  editor.renderAll('selection');
}

function deleteAt(editor: EditorContext, { point }: CanvasPress): void {
  const hit = findHold(editor, point);
  if (!hit) return;
  // deleteSelection gets no target of its own, so the hit has to be selected first. If nothing was
  // hit, the earlier selection stays.
  editor.selection = hit;
  deleteSelection(editor);
}
