import type { EditorContext, LevelConfirmation } from '../EditorContext.ts';
import type { PendingFileChange } from '../manager/LevelFileChanges.ts';
import { fileNames } from '../manager/LevelFileChanges.ts';
import type { Html } from './PanelHtml.ts';
import { html } from './PanelHtml.ts';

interface Dialog {
  title: string;
  text: Html;
  cancelAction: string;
  /** Beside "Cancel". */
  buttons: readonly { action: string; label: string; style: string }[];
}

/** What the designer is asked before level files are changed; null while there is no question. */
export function renderLevelDialogHtml(editor: EditorContext): Html | null {
  const { levelConfirmation, pendingFileChange } = editor;
  if (pendingFileChange) return renderDialog(fileConflictDialog(editor, pendingFileChange));
  return levelConfirmation && renderDialog(confirmationDialog(editor, levelConfirmation));
}

function confirmationDialog(editor: EditorContext, { action, levelId }: LevelConfirmation): Dialog {
  const name = html`<strong>${editor.findLevel(levelId)?.name ?? levelId}</strong>`;
  const isDelete = action === 'delete';
  const verb = isDelete ? 'Delete' : 'Duplicate';
  return {
    title: `${verb} level?`,
    text: isDelete
      ? html`Delete ${name} (<code>${levelId}.json</code>) from the editor files.`
      : html`Duplicate ${name} and place the copy directly under <code>${levelId}</code> in Play Order.`,
    cancelAction: 'cancel-level-confirmation',
    buttons: [
      { action: 'confirm-level-action', label: `${verb} level`, style: isDelete ? 'danger filled' : 'primary' },
    ],
  };
}

function fileConflictDialog({ savedLevels }: EditorContext, { name, blocking, texts }: PendingFileChange): Dialog {
  const [files, have, them] = blocking.length === 1 ? ['file', 'has', 'it'] : ['files', 'have', 'them'];
  // After a reorder in another window a file holds another level, which must not be written over by mistake.
  const newNames = blocking.flatMap((id) => {
    const levelName = /"name": "(.*)"/.exec(texts[id] ?? '')?.[1];
    return levelName === undefined || levelName === savedLevels.get(id)?.name ? [] : [levelName];
  });
  return {
    title: 'Changed by somebody else',
    text: html`<code>${fileNames(blocking)}</code> ${have} changed since this page read ${them}: by hand, by a pull or in another window.${newNames.length === 1 && html` It now holds <strong>${newNames[0]}</strong>.`} Loading ${them} drops your unsaved edits of ${them}.`,
    cancelAction: 'cancel-file-change',
    buttons: [
      { action: 'force-file-change', label: `${name} all the same`, style: 'danger' },
      { action: 'load-changed-files', label: `Load the ${files}`, style: 'primary' },
    ],
  };
}

function renderDialog({ title, text, cancelAction, buttons }: Dialog): Html {
  return html`
    <button class="confirmation-backdrop" data-action="${cancelAction}" aria-label="Cancel level action"></button>
    <div class="dialog" role="dialog" aria-modal="true" aria-labelledby="confirmation-title">
      <h2 id="confirmation-title">${title}</h2>
      <p>${text}</p>
      <div class="dialog-buttons">
        <button data-action="${cancelAction}">Cancel</button>
        ${buttons.map(({ action, label, style }) => html`<button class="${style}" data-action="${action}">${label}</button>`)}
      </div>
    </div>`;
}
