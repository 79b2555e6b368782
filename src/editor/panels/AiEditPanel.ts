/*
 * Draws the AI section of the tool panel and ties its model choice and text box to the editor's
 * state. One of two boxes is shown: the prompt, or the draft once there is one. What is typed goes
 * straight into the `EditorContext`, and the next rendering reads it from there, so the panel
 * keeps no state of its own. The buttons only carry action names, which are carried out elsewhere.
 * A running request takes precedence over a draft, and a draft over staged edits, both in the
 * status and in the choice of buttons.
 */
import { AI_EDIT_MODELS } from '../ai/AiEditSession.ts';
import { countOf } from '../ai/AiEdits.ts';
import type { EditorContext } from '../EditorContext.ts';
import { disabledIf, iconButton } from './PanelButtons.ts';
import type { Field } from './PanelFields.ts';
import { selectField } from './PanelFields.ts';
import type { BoundField } from './PanelForms.ts';
import { bindEditorFields } from './PanelForms.ts';
import type { Html } from './PanelHtml.ts';
import { html } from './PanelHtml.ts';
import {
  checkIconSvg,
  closeIconSvg,
  revertIconSvg,
  sparkleIconSvg,
  spinnerIconSvg,
  trashIconSvg,
} from './PanelIcons.ts';

/**
 * The order matters: `renderEditorAiHtml` takes the model choice from the first place and the text
 * box from the second.
 */
const FIELDS: readonly Field<EditorContext>[] = [
  selectField({
    id: 'editor-ai-model',
    label: 'AI edit model',
    choices: AI_EDIT_MODELS.map(({ id, label }) => ({ value: id, label })),
    read: ({ aiEditModelId }) => aiEditModelId,
    write: (editor, id) => {
      editor.aiEditModelId = id;
    },
  }),
  // The text of both boxes begins with a line feed, because HTML drops the first one in a textarea.
  {
    id: 'editor-ai-prompt',
    label: 'AI edit prompt',
    style: 'row',
    isLive: true,
    // The exact opposite of the condition of the draft box below, so that one of the two is shown
    // at any time, never both.
    isShown: ({ hasAiEditDraft }) => !hasAiEditDraft,
    render: ({ aiEditPrompt }) =>
      html`<textarea id="editor-ai-prompt" class="scroll" aria-label="AI edit prompt" placeholder="AI edit prompt" rows="4">${`\n${aiEditPrompt}`}</textarea>`,
    // The field is live, so this runs on each input event and not just when the box loses focus. A
    // rendering in the middle of typing thus finds the current text in the state.
    change: (editor, { value }) => {
      editor.aiEditPrompt = value;
    },
  },
  {
    id: 'editor-ai-draft',
    label: 'AI edit draft',
    style: 'row',
    isLive: true,
    isShown: ({ hasAiEditDraft }) => hasAiEditDraft,
    render: ({ aiEditDraftJson }) =>
      html`<textarea id="editor-ai-draft" class="scroll" aria-label="AI edit draft" rows="12" spellcheck="false">${`\n${aiEditDraftJson}`}</textarea>`,
    change: (editor, { value }) => {
      editor.aiEditDraftJson = value;
    },
  },
];

export function aiEditFields(editor: EditorContext): BoundField[] {
  return bindEditorFields(editor, FIELDS);
}

export function renderEditorAiHtml(editor: EditorContext): Html {
  const { aiEditRequest, aiEditLogLines } = editor;
  // Relies on hidden fields being left out of the bound ones. The second is then the prompt or the
  // draft, whichever is shown.
  const [model, text] = aiEditFields(editor);
  const log = aiEditLogLines.map((line) => html`<li>${line}</li>`);
  // A disabled fieldset disables every control inside it, so model and text cannot change during a
  // request. The buttons stand outside, or "Cancel AI edit" could not be pressed just when it is
  // needed.
  return html`<div class="ai-panel">
    <fieldset${disabledIf(aiEditRequest !== null)}>
      <div class="ai-toolbar">${sparkleIconSvg}${model?.render()}<span class="ai-status" aria-live="polite">${describeStatus(editor)}</span></div>
      ${text?.render()}
    </fieldset>
    ${log.length > 0 && html`<ul class="ai-log scroll" aria-live="polite">${log}</ul>`}
    <div class="ai-actions">${renderButtons(editor)}</div>
  </div>`;
}

/**
 * The first case that holds wins. With staged layers and a new request running, the progress of
 * the request is shown, and the number of layers only after it has ended without a draft.
 */
function describeStatus(editor: EditorContext): string {
  const { aiEditRequest, hasAiEditDraft, hasStagedAiEdits, aiEditLayerCount, aiEditStatus } = editor;
  if (aiEditRequest) return aiEditStatus;
  if (hasAiEditDraft) return 'Review draft';
  return hasStagedAiEdits ? countOf(aiEditLayerCount, 'staged layer') : aiEditStatus;
}

/**
 * The run button comes first in every state, so it keeps its place while the buttons after it
 * change. It is disabled during a request and also while a draft waits to be staged or discarded.
 */
function renderButtons({ aiEditRequest, hasAiEditDraft, hasStagedAiEdits }: EditorContext): Html[] {
  const isRunning = aiEditRequest !== null;
  const run = iconButton({
    action: 'editor-ai-submit',
    title: 'Run AI edit',
    icon: isRunning ? spinnerIconSvg : sparkleIconSvg,
    style: 'primary',
    isDisabled: isRunning || hasAiEditDraft,
  });
  if (isRunning) return [run, iconButton({ action: 'editor-ai-cancel', title: 'Cancel AI edit', icon: closeIconSvg })];
  if (hasAiEditDraft) {
    return [
      run,
      iconButton({ action: 'editor-ai-discard-draft', title: 'Discard AI draft', icon: trashIconSvg }),
      iconButton({ action: 'editor-ai-stage-draft', title: 'Stage AI draft', icon: checkIconSvg, style: 'primary' }),
    ];
  }
  // With nothing staged, the two buttons are still drawn but disabled.
  const isDisabled = !hasStagedAiEdits;
  return [
    run,
    iconButton({ action: 'editor-ai-revert', title: 'Revert AI edit', icon: revertIconSvg, isDisabled }),
    iconButton({
      action: 'editor-ai-apply',
      title: 'Apply staged AI edits',
      icon: checkIconSvg,
      style: 'primary',
      isDisabled,
    }),
  ];
}
