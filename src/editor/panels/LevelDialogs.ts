/*
 * Builds the dialogs that ask the designer before a level action goes ahead. The state of the
 * editor decides which one is shown: a pending file change comes first, then a level confirmation,
 * whose action picks a writer from CONFIRMATIONS. Writers and the conflict function only describe
 * a dialog, and renderDialog turns that description into HTML. Nothing is carried out here: the
 * buttons name an action, which is handled elsewhere.
 */
import { countOf } from '../ai/AiEdits.ts';
import type { EditorContext, LevelConfirmation } from '../EditorContext.ts';
import type { PendingFileChange } from '../manager/FileConflict.ts';
import { canForceFileChange, fileNames } from '../manager/LevelFileChanges.ts';
import { buildLevelCopyMapping, COPY_ID, getLevelOrderDraft } from '../manager/LevelOrder.ts';
import { renderReorderImpacts } from './LevelManagerPanel.ts';
import type { Html } from './PanelHtml.ts';
import { html } from './PanelHtml.ts';

/**
 * "Cancel" is kept out of the buttons because its action depends on which question is asked, and
 * renderDialog adds it.
 */
interface Dialog {
  title: string;
  text: Html;
  /** List items below the text. */
  warnings?: readonly Html[];
  /** The buttons besides "Cancel". */
  buttons: readonly { action: string; label: string; style?: string }[];
}

/**
 * The name arrives as finished HTML in bold, so writers insert it without markup of their own.
 */
type ConfirmationWriter = (editor: EditorContext, levelId: string, levelName: Html) => Dialog;

/**
 * The record type requires a writer for each action, so the lookup when rendering needs no
 * fallback.
 */
const CONFIRMATIONS: Readonly<Record<LevelConfirmation['action'], ConfirmationWriter>> = {
  delete: (_, levelId, name) => ({
    title: 'Delete level?',
    text: html`Delete ${name} (<code>${levelId}.json</code>) from the editor files.`,
    buttons: [{ action: 'confirm-level-action', label: 'Delete level', style: 'danger filled' }],
  }),

  duplicate: (editor, levelId, name) => {
    // Keeps the existing levels that get another number. The copy is left out, as it had no number
    // before. With four levels, a copy of the second moves the third and the fourth, so two are
    // counted.
    const moved = buildLevelCopyMapping(getLevelOrderDraft(editor), levelId).filter(
      ({ sourceId, targetId }) => sourceId !== targetId && sourceId !== COPY_ID,
    );
    return {
      title: 'Duplicate level?',
      text: html`Duplicate ${name} and place the copy directly under <code>${levelId}</code> in Play Order.${moved.length > 0 && ` ${countOf(moved.length, 'later level')} will have the next number.`}`,
      warnings: renderReorderImpacts(moved),
      buttons: [{ action: 'confirm-level-action', label: 'Duplicate level', style: 'primary' }],
    };
  },

  // Here the level ID is the new one that was asked for, and the current ID is the one the level
  // still has. The name is not used, since no level is found under the new ID.
  rename: ({ currentLevelId }, levelId) => ({
    title: 'Leave the play order?',
    text: html`Players meet only levels whose ID is "level-" and a number. As <code>${levelId}</code>, <code>${currentLevelId}</code> can be played from the editor alone.`,
    buttons: [{ action: 'confirm-level-action', label: 'Rename level', style: 'danger filled' }],
  }),

  // There are two ways to go on, so each button has an action of its own instead of the shared
  // "confirm-level-action".
  play: (_, levelId, name) => ({
    title: 'Save before playing?',
    text: html`The game plays what is saved, and ${name} (<code>${levelId}</code>) has unsaved edits. They are still here when you come back.`,
    buttons: [
      { action: 'play-saved', label: 'Play what is saved' },
      { action: 'save-and-play', label: 'Save and play', style: 'primary' },
    ],
  }),
};

/** Shows the question that the designer must answer; null if there is none. */
export function renderLevelConfirmationHtml(editor: EditorContext): Html | null {
  const { levelConfirmation, pendingFileChange } = editor;
  // A conflict hides a level confirmation that is open at the same time. That one is not cleared
  // here and shows once the conflict is settled.
  if (pendingFileChange) return renderDialog(fileConflictDialog(editor, pendingFileChange), 'cancel-file-change');
  if (!levelConfirmation) return null;
  const { action, levelId } = levelConfirmation;
  // Falls back to the ID if no level has it, as for the new ID of a rename.
  const name = html`<strong>${editor.findLevel(levelId)?.name ?? levelId}</strong>`;
  return renderDialog(CONFIRMATIONS[action](editor, levelId, name), 'cancel-level-confirmation');
}

function fileConflictDialog(editor: EditorContext, change: PendingFileChange): Dialog {
  const { name, blocking, texts } = change;
  // A null text stands for a file that no longer exists; other blocking files count as changed.
  const deleted = blocking.filter((id) => texts[id] === null);
  const changed = blocking.filter((id) => texts[id] !== null);
  // True only if no blocking file has merely changed. One changed file among several deleted ones
  // is enough for the wording and buttons of a change.
  const isLost = changed.length === 0;
  // The recommended choice depends on the case: if the files are gone, keeping the level of this
  // page is primary, since it is the last copy. Otherwise forcing would overwrite somebody's
  // edits, so it is marked as dangerous.
  const force = { action: 'force-file-change', label: `${name} all the same`, style: isLost ? 'primary' : 'danger' };
  const load = isLost
    ? { action: 'load-changed-files', label: 'Remove here too', style: 'danger' }
    : { action: 'load-changed-files', label: `Load the ${blocking.length === 1 ? 'file' : 'files'}`, style: 'primary' };
  // Puts the primary button last in both cases.
  const buttons = isLost ? [load, force] : [force, load];
  return {
    title: `${isLost ? 'Deleted' : 'Changed'} by somebody else`,
    text: html`
      ${changed.length > 0 && html`${describeFiles(changed, 'changed')} ${describeNewLevel(editor, changed, texts)} Loading drops your unsaved edits there.`}
      ${deleted.length > 0 && html`${describeFiles(deleted, 'been deleted')} Only this page still has the level: ${isLost ? 'removing' : 'loading'} drops it for good.`}`,
    buttons: canForceFileChange(editor, change) ? buttons : [load],
  };
}

/**
 * The fate completes "has" or "have", so it is passed as "changed" or "been deleted".
 */
function describeFiles(ids: readonly string[], fate: string): Html {
  const [have, them] = ids.length === 1 ? ['has', 'it'] : ['have', 'them'];
  return html`<code>${fileNames(ids)}</code> ${have} ${fate} since this page read ${them}: by hand, by a pull or in another window.`;
}

/** Names the level that the file now holds if it is another one, as after a reorder in another window. */
function describeNewLevel(
  { savedLevels }: EditorContext,
  changed: readonly string[],
  texts: PendingFileChange['texts'],
): Html | false {
  // Takes the first name found in the raw text, without parsing the JSON. This counts on one space
  // after the colon and on the name having a line to itself, as the match runs to the last quote
  // of the line. Names equal to the saved one are dropped, since they tell nothing new.
  const newNames = changed.flatMap((id) => {
    const levelName = /"name": "(.*)"/.exec(texts[id] ?? '')?.[1];
    return levelName === undefined || levelName === savedLevels.get(id)?.name ? [] : [levelName];
  });
  // The sentence speaks of one file, so it is left out if there are several new names or none.
  return newNames.length === 1 && html`It now holds <strong>${newNames[0]}</strong>.`;
}

/**
 * The backdrop and the "Cancel" button share one action, so a click beside the dialog cancels as
 * well. The heading has a fixed id for the label, which works because only one dialog is rendered
 * at a time.
 */
function renderDialog({ title, text, warnings = [], buttons }: Dialog, cancelAction: string): Html {
  return html`
    <button class="confirmation-backdrop" data-action="${cancelAction}" aria-label="Cancel level action"></button>
    <div class="dialog" role="dialog" aria-modal="true" aria-labelledby="confirmation-title">
      <h2 id="confirmation-title">${title}</h2>
      <p>${text}</p>
      ${warnings.length > 0 && html`<ul class="level-warnings scroll">${warnings}</ul>`}
      <div class="dialog-buttons">
        <button data-action="${cancelAction}">Cancel</button>
        ${buttons.map(({ action, label, style = '' }) => html`<button class="${style}" data-action="${action}">${label}</button>`)}
      </div>
    </div>`;
}
