import type { CatalogLevel } from '../../game/levels/LevelDefinition.ts';
import type { SelectionRef } from '../LevelItems.ts';

/** Everything that an undo restores. Nothing in it is ever changed in place, so a snapshot needs no copies. */
export interface UndoSnapshot {
  readonly level: CatalogLevel;
  readonly currentLevelId: string;
  readonly selection: SelectionRef | null;
  readonly levelOrderDraft: readonly string[] | null;
  readonly pendingRenames: ReadonlyMap<string, string>;
}

export interface UndoRecord {
  /** The state before the change. */
  readonly snapshot: UndoSnapshot;
  /** The changed level's id after the change, which may have renamed it. */
  readonly restoreLevelId: string;
}
