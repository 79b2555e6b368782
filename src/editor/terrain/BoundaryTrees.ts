import { sameRect } from '../../game/core/Geometry.ts';
import type { CatalogLevel, GateRect } from '../../game/levels/LevelDefinition.ts';
import type { BoundaryTree } from '../../game/levels/Strokes.ts';
import { boundaryTreesClearOfGate } from '../../game/levels/Strokes.ts';
import type { EditorContext } from '../EditorContext.ts';
import { isAnythingCovered } from '../rules/Footprints.ts';

interface BoundaryTreeObstacleCache {
  strokes: CatalogLevel['boundaryStrokes'];
  gate: GateRect;
  obstacles: readonly BoundaryTree[];
}

/** The trees of each level, because a drag asks for them at every move of the pointer. */
const caches = new WeakMap<CatalogLevel, BoundaryTreeObstacleCache>();

/** Returns the trees that the game generates along the level's border, without those that would stand on the gate. */
export function getBoundaryTreeObstacles(level: CatalogLevel): readonly BoundaryTree[] {
  const { boundaryStrokes: strokes, gate } = level;
  const cached = caches.get(level);
  if (cached?.strokes === strokes && sameRect(cached.gate, gate)) return cached.obstacles;
  const obstacles = boundaryTreesClearOfGate(level);
  caches.set(level, { strokes, gate: { ...gate }, obstacles });
  return obstacles;
}

/** Must be called when a line of the level's border is changed in place. */
export function invalidateBoundaryTreeObstacleCache(level: CatalogLevel): void {
  caches.delete(level);
}

/** Warns if the trees that the game generates along the level's border cover something. */
export function noteGeneratedBoundaryOverlaps(editor: EditorContext, level: CatalogLevel): void {
  if (isAnythingCovered(level, getBoundaryTreeObstacles(level))) {
    editor.toastOverlapAllowed('Boundary tree overlap allowed; check future pathing/collision.');
  }
}
