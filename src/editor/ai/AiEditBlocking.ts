import type { EditorContext } from '../EditorContext.ts';

/** Work that an AI edit can block, in the words of the refusal message. */
export type BlockedWork =
  | 'canvas editing'
  | 'nudging selection'
  | 'deleting selection'
  | 'manual editing'
  | 'changing levels'
  | 'renaming the level'
  | 'reordering levels'
  | 'creating levels'
  | 'saving'
  | 'playing';

/**
 * Whether an AI edit blocks this work. Until the edit is applied or discarded, the designer can neither change nor
 * leave the level, because the edit's layers were made from it.
 */
export function isAiEditBlockingLevelChanges(
  editor: Readonly<EditorContext>,
  work: BlockedWork = 'changing levels',
): boolean {
  return findPendingStep(editor, work) !== null;
}

/** Refuses the work with a message while an AI edit is pending. Returns whether the work may go on. */
export function requireNoStagedAiEdits(editor: EditorContext, work: BlockedWork): boolean {
  const pending = findPendingStep(editor, work);
  if (pending) editor.refuse(`${pending} before ${work}.`);
  return pending === null;
}

/** Returns what the designer must do first, or null. A request works on a copy, so the level can be saved meanwhile. */
function findPendingStep(
  { aiEditRequest, hasAiEditDraft, hasStagedAiEdits }: Readonly<EditorContext>,
  work: BlockedWork,
): string | null {
  if (aiEditRequest && work !== 'saving') return 'Wait for the AI edit to finish';
  if (hasAiEditDraft) return 'Stage or discard the AI draft';
  return hasStagedAiEdits ? 'Apply or revert AI edits' : null;
}
