import type { Point } from '../../game/core/Geometry.ts';
import type { CatalogLevel, GridCell } from '../../game/levels/LevelDefinition.ts';
import {
  createRoadGrid,
  hasGridCell,
  paintGridCell,
  roadCellAtPoint,
  roadCellKey,
  roadCellRect,
  sortRoadCells,
} from '../../game/levels/LevelGrid.ts';
import { generateRoadGridCells } from '../../game/levels/RoadGenerator.ts';
import type { EditorContext } from '../EditorContext.ts';
import { mutateLevel } from '../history/LevelEdits.ts';
import type { CellKind } from '../LevelItems.ts';
import { rectFootprint } from '../rules/Footprints.ts';
import { canPlaceAwayFromFarmingWindmill, doesWaterCellOverlapCrop } from '../rules/PlacementRules.ts';
import type { CellBrush } from '../tools/EditorCatalogs.ts';

/** A cell is road or water, never both: each takes from the other. */
const CELL_FIELDS = {
  road: { own: 'roadCells', other: 'waterCells' },
  water: { own: 'waterCells', other: 'roadCells' },
} as const;

/** One touch of the brush. It paints one cell, and selects it. */
export function applyTerrainCellAt(
  editor: EditorContext,
  kind: CellKind,
  point: Readonly<Point>,
  brush: CellBrush,
): void {
  const { worldWidth, worldHeight } = editor.currentLevel;
  const cell = roadCellAtPoint(createRoadGrid(worldWidth, worldHeight), point.x, point.y);
  if (!cell) return;
  mutateLevel(
    editor,
    (level) => {
      const { own, other } = CELL_FIELDS[kind];
      const isNew = !hasGridCell(createRoadGrid(worldWidth, worldHeight, level[own]), cell.column, cell.row);
      const isRefused =
        isNew && brush !== 'erase' && !canPaintCell(editor, level, kind, cell, 'Water cannot be placed under crops.');
      if (isRefused) return;
      const painted = paintGridCell(level[own], level[other], cell, brush);
      level[own] = painted.primaryCells;
      level[other] = painted.secondaryCells;
      editor.selection = { kind, id: painted.selectedKey };
    },
    { canvas: 'terrain' },
  );
}

/** The road network that belongs to the level's id. Water under it goes. */
export function resetRoad(editor: EditorContext): void {
  mutateLevel(editor, (level) => {
    editor.selection = null;
    const { id, worldWidth, worldHeight } = level;
    const road = generateRoadGridCells(id, worldWidth, worldHeight);
    if (!road.every((cell) => canPaintCell(editor, level, 'road', cell))) return;
    const { cells: water } = createRoadGrid(worldWidth, worldHeight, level.waterCells);
    for (const { column, row } of road) water.delete(roadCellKey(column, row));
    level.roadCells = road;
    level.waterCells = sortRoadCells(water);
  });
}

/** Covers the whole grid, or nothing of it. */
export function fillTerrain(editor: EditorContext, kind: CellKind): void {
  mutateLevel(editor, (level) => {
    editor.selection = null;
    const { minColumn, maxColumn, minRow, maxRow } = createRoadGrid(level.worldWidth, level.worldHeight);
    const cells: GridCell[] = [];
    for (let row = minRow; row <= maxRow; row++) {
      for (let column = minColumn; column <= maxColumn; column++) cells.push({ column, row });
    }
    if (!cells.every((cell) => canPaintCell(editor, level, kind, cell, 'Water fill blocked by crop placements.')))
      return;
    const { own, other } = CELL_FIELDS[kind];
    level[own] = cells;
    level[other] = [];
  });
}

export function clearTerrain(editor: EditorContext, kind: CellKind): void {
  mutateLevel(editor, (level) => {
    editor.selection = null;
    level[CELL_FIELDS[kind].own] = [];
  });
}

/** Water must not lie under crops; the refusal says so in the caller's words. */
function canPaintCell(
  editor: EditorContext,
  level: CatalogLevel,
  kind: CellKind,
  { column, row }: GridCell,
  refusalUnderCrops = '',
): boolean {
  const cell = roadCellRect(createRoadGrid(level.worldWidth, level.worldHeight), column, row);
  if (!canPlaceAwayFromFarmingWindmill(editor, level, rectFootprint(cell))) return false;
  const isUnderCrops = kind === 'water' && doesWaterCellOverlapCrop(level, cell);
  if (isUnderCrops) editor.toastPlacementBlocked(refusalUnderCrops);
  return !isUnderCrops;
}
