import type { CatalogLevel } from '../../game/levels/LevelDefinition.ts';
import type { SelectionRef } from '../LevelItems.ts';

/** All that an undo brings back. Nothing in it is ever changed in place, so it costs no copy. */
export interface UndoSnapshot {
  readonly level: CatalogLevel;
  readonly currentLevelId: string;
  readonly selection: SelectionRef | null;
  readonly levelOrderDraft: readonly string[] | null;
  readonly pendingRenames: ReadonlyMap<string, string>;
}

export interface UndoRecord {
  /** From before the change. */
  readonly snapshot: UndoSnapshot;
  /** What the changed level is called after it: a rename is undone too. */
  readonly restoreLevelId: string;
}
