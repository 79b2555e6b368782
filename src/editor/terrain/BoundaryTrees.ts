import type { CatalogLevel } from '../../game/levels/LevelDefinition.ts';
import { boundaryTreesClearOfGate } from '../../game/levels/Strokes.ts';
import type { EditorContext } from '../EditorContext.ts';
import { isAnythingCovered } from '../rules/Footprints.ts';

/** Warns if the trees that the game generates along the level's border cover something. */
export function noteGeneratedBoundaryOverlaps(editor: EditorContext, level: CatalogLevel): void {
  if (isAnythingCovered(level, boundaryTreesClearOfGate(level))) {
    editor.toastOverlapAllowed('Boundary tree overlap allowed; check future pathing/collision.');
  }
}
