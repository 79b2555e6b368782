/*
 * Changes the road and water cells of a level, either cell by cell under a held pointer or all at
 * once. A drag settles at the press whether it draws or erases, then sends points along its path
 * to one function that updates the cell lists and the selection. The commands for the whole grid
 * run inside mutateLevel instead and check all their cells before they write any. New cells must
 * pass canPaintCell; erasing and clearing need no such check.
 */
import type { Point } from '../../game/core/Geometry.ts';
import { rectsOverlap } from '../../game/core/Geometry.ts';
import type { CatalogLevel, GridCell } from '../../game/levels/LevelDefinition.ts';
import {
  isOnGridCell,
  paintGridCell,
  roadCellAtPoint,
  roadCellKey,
  roadCellRect,
  sortRoadCells,
} from '../../game/levels/LevelGrid.ts';
import { generateRoadGridCells } from '../../game/levels/RoadGenerator.ts';
import type { EditorContext } from '../EditorContext.ts';
import { mutateLevel, startGestureEdit } from '../history/LevelEdits.ts';
import { recordUndoIfChanged } from '../history/UndoHistory.ts';
import type { CellKind } from '../LevelItems.ts';
import { CELL_FIELDS, gridOf } from '../LevelItems.ts';
import { rectFootprint } from '../rules/Footprints.ts';
import { canPlaceAwayFromFarmingWindmill, canPlaceWater } from '../rules/PlacementRules.ts';
import type { CellBrush } from '../tools/EditorCatalogs.ts';
import { pointsBetween } from './StrokePainting.ts';

/** Paints every cell under the pointer while it is held, and selects the last one. */
export function startCellPaint(
  editor: EditorContext,
  kind: CellKind,
  brush: CellBrush,
  press: Readonly<Point>,
  pointerId: number,
): void {
  // "toggle" is decided by the pressed cell alone. If that cell is filled, the whole drag erases,
  // even where it crosses empty cells.
  const isErasing = brush === 'erase' || (brush === 'toggle' && hasCellAt(editor.currentLevel, kind, press));
  const mode = isErasing ? 'erase' : 'draw';
  const before = startGestureEdit(editor);
  let last = press;
  paintCellAt(editor, kind, mode, press);
  editor.gesture = {
    pointerId,
    isPainting: true,
    move: (pointer) => {
      // Fills the gaps of a quick move. The first point repeats the previous position, where
      // paintCellAt returns early if its cell is already done and selected.
      for (const point of pointsBetween(last, pointer)) paintCellAt(editor, kind, mode, point);
      last = pointer;
    },
    finish: () => {
      recordUndoIfChanged(editor, before);
      editor.renderSidebar();
    },
  };
}

function paintCellAt(editor: EditorContext, kind: CellKind, mode: 'draw' | 'erase', point: Readonly<Point>): void {
  const { currentLevel: level, selection } = editor;
  const cell = roadCellAtPoint(gridOf(level), point.x, point.y);
  if (!cell) return;
  const id = roadCellKey(cell.column, cell.row);
  // True if the cell already is as wanted: filled when drawing, empty when erasing (false ===
  // false).
  const isDone = hasCellAt(level, kind, point) === (mode === 'draw');
  // A cell that is done but not selected goes on, so that the selection follows the pointer.
  if (isDone && selection?.kind === kind && selection.id === id) return;
  if (!isDone && mode === 'draw' && !canPaintCell(editor, level, kind, cell)) return;
  const { own, other } = CELL_FIELDS[kind];
  // Both lists go in and both are replaced by the result, so road and water are updated together.
  const painted = paintGridCell(level[own], level[other], cell, mode);
  level[own] = painted.primaryCells;
  level[other] = painted.secondaryCells;
  editor.selection = { kind, id };
  editor.renderCanvas('terrain');
}

function hasCellAt(level: CatalogLevel, kind: CellKind, { x, y }: Readonly<Point>): boolean {
  return isOnGridCell(gridOf(level, kind), x, y);
}

/** Replaces the road with the one that is generated from the level's id. Removes water under it. */
export function resetRoad(editor: EditorContext): void {
  mutateLevel(editor, (level) => {
    editor.selection = null;
    const { id, worldWidth, worldHeight } = level;
    const road = generateRoadGridCells(id, worldWidth, worldHeight);
    // One refused cell keeps the old road and water, but the selection is already cleared by then.
    if (!road.every((cell) => canPaintCell(editor, level, 'road', cell))) return;
    const { cells: water } = gridOf(level, 'water');
    // Road and water must not share a cell, so each road cell is taken out of the water before its
    // list is rebuilt.
    for (const { column, row } of road) water.delete(roadCellKey(column, row));
    level.roadCells = road;
    level.waterCells = sortRoadCells(water);
  });
}

/** Fills the whole grid, or nothing if one cell is refused. Water leaves out the cells under the gate. */
export function fillTerrain(editor: EditorContext, kind: CellKind): void {
  mutateLevel(editor, (level) => {
    editor.selection = null;
    const grid = gridOf(level);
    const cells: GridCell[] = [];
    // Both limits belong to the grid, hence the <= in both loops. From row 0 to 2 and column 0 to
    // 3, this visits 12 cells.
    for (let row = grid.minRow; row <= grid.maxRow; row++) {
      for (let column = grid.minColumn; column <= grid.maxColumn; column++) {
        const isUnderGate = rectsOverlap(roadCellRect(grid, column, row), level.gate);
        if (kind === 'road' || !isUnderGate) cells.push({ column, row });
      }
    }
    if (!cells.every((cell) => canPaintCell(editor, level, kind, cell, true))) return;
    const { own, other } = CELL_FIELDS[kind];
    level[own] = cells;
    // The filled kind replaces the other one, so a full road leaves no water, and water leaves no
    // road even under the gate.
    level[other] = [];
  });
}

export function clearTerrain(editor: EditorContext, kind: CellKind): void {
  mutateLevel(editor, (level) => {
    editor.selection = null;
    // Empties just this kind; the cells of the other kind stay.
    level[CELL_FIELDS[kind].own] = [];
  });
}

/** Refuses cells on the windmill's zones, and water under things that must stay dry. */
function canPaintCell(
  editor: EditorContext,
  level: CatalogLevel,
  kind: CellKind,
  { column, row }: GridCell,
  isFilling = false,
): boolean {
  const cell = roadCellRect(gridOf(level), column, row);
  if (!canPlaceAwayFromFarmingWindmill(editor, level, rectFootprint(cell))) return false;
  // Road needs no check beyond the windmill's zones. Water must also pass canPlaceWater, which is
  // told whether the whole grid is being filled.
  return kind === 'road' || canPlaceWater(editor, level, cell, isFilling);
}
