import type { CatalogLevel } from '../../game/levels/LevelDefinition.ts';
import { boundaryTreesClearOfGate } from '../../game/levels/Strokes.ts';
import type { EditorContext } from '../EditorContext.ts';
import { footprintsOf } from '../rules/Footprints.ts';

const COVERED_KINDS = ['crop', 'enemy', 'grassClump', 'decor', 'lantern', 'obstacle'] as const;

/** Warns when the trees that the game will grow along the level's border cover something. */
export function noteGeneratedBoundaryOverlaps(editor: EditorContext, level: CatalogLevel): void {
  const trees = boundaryTreesClearOfGate(level);
  if (trees.length === 0) return;
  const things = COVERED_KINDS.flatMap((kind) => footprintsOf(level, kind));
  if (things.some((thing) => trees.some((tree) => thing.overlaps(tree)))) {
    editor.toastOverlapAllowed('Boundary tree overlap allowed; check future pathing/collision.');
  }
}
