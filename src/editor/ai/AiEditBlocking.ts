import type { EditorContext } from '../EditorContext.ts';

/** What an AI edit may hold up, as its refusal names it. */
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
 * Until an AI edit is applied or dropped, the level may be neither changed nor left: its layers must stay on the level
 * that they were made from.
 */
export function isBlockedByAiEdit(editor: Readonly<EditorContext>, work: BlockedWork = 'changing levels'): boolean {
  return findPendingStep(editor, work) !== null;
}

/** Refuses the work with a toast while an AI edit is pending. */
export function requireNoStagedAiEdits(editor: EditorContext, work: BlockedWork): boolean {
  const pending = findPendingStep(editor, work);
  if (pending) editor.refuse(`${pending} before ${work}.`);
  return pending === null;
}

/** What the designer must do first. A request works on a copy, so the level can be saved meanwhile. */
function findPendingStep(
  { aiEditRequest, aiEditDraftJson, aiEditSession }: Readonly<EditorContext>,
  work: BlockedWork,
): string | null {
  if (aiEditRequest && work !== 'saving') return 'Wait for the AI edit to finish';
  if (aiEditDraftJson !== null) return 'Stage or discard the AI draft';
  return aiEditSession ? 'Apply or revert AI edits' : null;
}
