import type { CropType } from '../../src/game/levels/CropCatalog.ts';
import type { GroundRegion } from '../../src/game/levels/LevelDefinition.ts';

/**
 * The letters of a crop picture, one line of text a row. Capitals fill the ground between the beds,
 * small letters stand on garden beds, and a dot is bare ground.
 */
const CROP_TYPES: Readonly<Record<string, CropType>> = {
  T: 'Tree',
  W: 'Wheat',
  B: 'Bush',
  c: 'Corn',
  m: 'Mushroom',
  p: 'Potato',
  t: 'Tomato',
  r: 'Carrot',
};

/** Where the columns and rows of a picture stand in the world. */
export interface Lattice {
  x: readonly number[];
  y: readonly number[];
}

export interface PictureCell {
  cropType: CropType;
  /** From 1, as in the crops' ids. */
  row: number;
  column: number;
  x: number;
  y: number;
  isOnBed: boolean;
}

export function cropTypeOf(letter: string): CropType {
  const cropType = CROP_TYPES[letter];
  if (!cropType) throw new Error(`A crop picture has no letter "${letter}".`);
  return cropType;
}

export function evenSteps(first: number, step: number, count: number): number[] {
  return Array.from({ length: count }, (_, index) => first + step * index);
}

/** The rows of a picture, whatever the indentation of its text. */
export function pictureRows(picture: string): string[] {
  return picture.trim().split(/\s+/);
}

/** The planted cells of a picture, row by row. */
export function readPicture(picture: string, lattice: Lattice): PictureCell[] {
  const rows = pictureRows(picture);
  if (rows.length !== lattice.y.length) throw new Error(`A picture has ${rows.length} rows, not ${lattice.y.length}.`);
  return lattice.y.flatMap((y, rowIndex) => {
    const letters = [...(rows[rowIndex] ?? '')];
    if (letters.length !== lattice.x.length)
      throw new Error(`Picture row ${rowIndex + 1} has ${letters.length} cells, not ${lattice.x.length}.`);
    return lattice.x.flatMap((x, columnIndex) => {
      const letter = letters[columnIndex] ?? '.';
      if (letter === '.') return [];
      const isOnBed = letter === letter.toLowerCase();
      return { cropType: cropTypeOf(letter), row: rowIndex + 1, column: columnIndex + 1, x, y, isOnBed };
    });
  });
}

export function byColumn(cells: readonly PictureCell[]): PictureCell[] {
  return [...cells].sort((a, b) => a.column - b.column || a.row - b.row);
}

interface BedForm {
  width: number;
  /** How far a bed reaches beyond the middle of its first and last crop. */
  reach: number;
}

/** One bed under every unbroken run of bed crops in a column, column by column. */
export function bedsUnder(
  cells: readonly PictureCell[],
  { width, reach }: BedForm,
): Pick<GroundRegion, 'x' | 'y' | 'width' | 'height'>[] {
  const beds: Pick<GroundRegion, 'x' | 'y' | 'width' | 'height'>[] = [];
  let above: PictureCell | undefined;
  for (const cell of byColumn(cells.filter(({ isOnBed }) => isOnBed))) {
    const bed = beds.at(-1);
    if (bed && above?.column === cell.column && above.row === cell.row - 1) bed.height += cell.y - above.y;
    else beds.push({ x: cell.x - width / 2, y: cell.y - reach, width, height: 2 * reach });
    above = cell;
  }
  return beds;
}
