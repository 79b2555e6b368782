/*
 * Draws and erases freehand lines of grass and boundary, with the differences between the two kept
 * in one table of rules. A new line enters the level with a single point, grows while the pointer
 * moves, and is dropped at the end if it never got a second point. The eraser takes away whole
 * lines, not parts of them. Both gestures take a snapshot before their first change and compare
 * with it at the end, so one drag makes at most one undo step.
 */
import type { Point } from '../../game/core/Geometry.ts';
import { distanceBetween } from '../../game/core/Geometry.ts';
import { lerp } from '../../game/core/Numbers.ts';
import {
  BOUNDARY_POINT_MIN_SPACING,
  GRASS_POINT_MIN_SPACING,
  grassSideSpread,
  isPointNearStroke,
  STROKE_HIT_RADIUS,
} from '../../game/levels/Strokes.ts';
import type { EditorContext } from '../EditorContext.ts';
import { mutateLevel, startGestureEdit } from '../history/LevelEdits.ts';
import { recordUndoIfChanged } from '../history/UndoHistory.ts';
import type { StrokeKind } from '../LevelItems.ts';
import { findItem, itemLists } from '../LevelItems.ts';
import { boundaryStrokeWidth, strokeFootprint } from '../rules/Footprints.ts';
import { canPlaceAwayFromFarmingWindmill } from '../rules/PlacementRules.ts';
import { clampToWorld } from '../rules/WorldBounds.ts';
import { nextEditorUid } from '../tools/EditorUids.ts';
import { noteGeneratedBoundaryOverlaps } from './BoundaryTrees.ts';

interface StrokeRules {
  idWord: string;
  /**
   * Names the editor field that holds the density for new lines.
   */
  density: 'grassDensity' | 'boundaryDensity';
  /**
   * Turns the density into the width that is checked against the windmill.
   */
  widthOf: (density: number) => number;
  /** Points closer than this to the previous one are skipped. */
  minSpacing: number;
  /** Whether the eraser also removes lines between two positions of the pointer. */
  isSwept: boolean;
}

const STROKE_RULES: Readonly<Record<StrokeKind, StrokeRules>> = {
  grass: {
    idWord: 'grass-stroke',
    density: 'grassDensity',
    widthOf: grassSideSpread,
    minSpacing: GRASS_POINT_MIN_SPACING,
    isSwept: true,
  },
  boundary: {
    idWord: 'boundary',
    density: 'boundaryDensity',
    widthOf: boundaryStrokeWidth,
    minSpacing: BOUNDARY_POINT_MIN_SPACING,
    isSwept: false,
  },
};

/**
 * Density and width are read once at the press, so a line keeps them to its end even if the
 * editor's setting changes meanwhile.
 */
export function startStroke(editor: EditorContext, kind: StrokeKind, press: Readonly<Point>, pointerId: number): void {
  const { idWord, density: densityField, widthOf, minSpacing } = STROKE_RULES[kind];
  const density = editor[densityField];
  const width = widthOf(density);
  const start = strokePoint(editor, press);
  // A refused press returns before the snapshot and the new id, so it leaves no trace in the
  // level.
  if (!canPlaceAwayFromFarmingWindmill(editor, editor.currentLevel, strokeFootprint([start], width))) return;
  const before = startGestureEdit(editor);
  const id = `${editor.currentLevelId}-${idWord}-${nextEditorUid()}`;
  itemLists(editor.currentLevel)[kind].push({ id, points: [start], density });
  editor.selection = { kind, id };
  editor.renderCanvas('entities');
  editor.gesture = {
    pointerId,
    isPainting: true,
    move: (pointer) => {
      const points = findItem(editor.currentLevel, kind, id)?.points;
      const last = points?.at(-1);
      const next = strokePoint(editor, pointer);
      // The distance counts from the last stored point, not from the last pointer position, so
      // slow moves add up. With a spacing of 10, steps of 4 pixels in one direction would store a
      // point at the third step, 12 pixels away.
      if (!last || distanceBetween(last, next) < minSpacing) return;
      // Checks the whole segment, because both of its ends can be allowed while the middle is not.
      // A refused point is skipped and the line goes on from the same last point.
      if (!canPlaceAwayFromFarmingWindmill(editor, editor.currentLevel, strokeFootprint([last, next], width))) return;
      points?.push(next);
      editor.scheduleEntityCanvasRender();
    },
    finish: () => {
      // The short line must be dropped first: overlaps are noted just for a boundary that stays.
      // The undo comparison follows both, so it sees the final level.
      if (!dropShortStroke(editor, kind, id) && kind === 'boundary') {
        noteGeneratedBoundaryOverlaps(editor, editor.currentLevel);
      }
      recordUndoIfChanged(editor, before);
      editor.renderAll('entities');
    },
  };
}

/** Removes every line near the pointer while it is held. */
export function startStrokeEraser(
  editor: EditorContext,
  kind: StrokeKind,
  press: Readonly<Point>,
  pointerId: number,
): void {
  const before = startGestureEdit(editor);
  let last = strokePoint(editor, press);
  eraseStrokesAlong(editor, kind, [last]);
  editor.gesture = {
    pointerId,
    isPainting: true,
    move: (pointer) => {
      const next = strokePoint(editor, pointer);
      // A swept kind is also tested between the two positions, so a quick move does not jump over
      // a line.
      eraseStrokesAlong(editor, kind, STROKE_RULES[kind].isSwept ? pointsBetween(last, next) : [next]);
      last = next;
    },
    finish: () => {
      recordUndoIfChanged(editor, before);
      editor.renderSidebar();
    },
  };
}

export function clearStrokes(editor: EditorContext, kind: StrokeKind): void {
  mutateLevel(editor, (level) => {
    editor.selection = null;
    itemLists(level)[kind].length = 0;
  });
}

/** Returns the point moved inside the world, in whole pixels. */
function strokePoint(editor: EditorContext, point: Readonly<Point>): Point {
  const { x, y } = clampToWorld(editor.currentLevel, point, 0);
  return { x: Math.round(x), y: Math.round(y) };
}

/** Removes the line if it has fewer than two points. Returns whether it did. */
function dropShortStroke(editor: EditorContext, kind: StrokeKind, id: string): boolean {
  const strokes = itemLists(editor.currentLevel)[kind];
  // The index is -1 both for a line that is long enough and for an id that is no longer in the
  // list.
  const index = strokes.findIndex((stroke) => stroke.id === id && stroke.points.length < 2);
  if (index < 0) return false;
  strokes.splice(index, 1);
  editor.selection = null;
  return true;
}

function eraseStrokesAlong(editor: EditorContext, kind: StrokeKind, path: readonly Point[]): void {
  const strokes = itemLists(editor.currentLevel)[kind];
  const kept = strokes.filter((stroke) => !path.some((point) => isPointNearStroke(point, stroke)));
  if (kept.length === strokes.length) return;
  // Replaces the contents but keeps the array, which belongs to the level.
  strokes.splice(0, Infinity, ...kept);
  if (editor.selection?.kind === kind) editor.selection = null;
  editor.renderCanvas('entities');
}

/** Returns both ends of a pointer move, with enough points between them that a brush or an eraser misses nothing. */
export function pointsBetween(from: Readonly<Point>, to: Readonly<Point>): Point[] {
  // A distance of 2.5 radii gives 3 steps and so 4 points, about 0.83 radii apart. The minimum of
  // 1 prevents 0 / 0 when both ends are equal; the same point is then returned twice.
  const steps = Math.max(1, Math.ceil(distanceBetween(from, to) / STROKE_HIT_RADIUS));
  return Array.from({ length: steps + 1 }, (_, step) => ({
    x: lerp(from.x, to.x, step / steps),
    y: lerp(from.y, to.y, step / steps),
  }));
}
