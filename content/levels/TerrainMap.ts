import type { GridCell } from '../../src/game/levels/LevelDefinition.ts';
import { pictureRows } from './CropPicture.ts';

/**
 * The road (=) and water (~) cells of a map: one line a row of the level grid, one character a cell.
 * `first` is the cell of the map's top left character.
 */
export function readTerrain(map: string, first: GridCell = { column: 0, row: 0 }) {
  const cellsOf = (mark: string): GridCell[] =>
    pictureRows(map).flatMap((line, row) =>
      [...line].flatMap((found, column) =>
        found === mark ? { column: first.column + column, row: first.row + row } : [],
      ),
    );
  return { roadCells: cellsOf('='), waterCells: cellsOf('~') };
}
