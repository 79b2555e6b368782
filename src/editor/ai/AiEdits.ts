/*
 * Runs AI edits on the open level and keeps their state in the editor context: the running
 * request, the draft text and the session with its layers. Submitting fills the draft, staging
 * checks it and moves it into the session, and reverting or applying shortens or ends the session.
 * Failures are caught here and shown as a refusal and a log line.
 */
import { errorMessage } from '../../game/core/ErrorMessages.ts';
import type { CatalogLevel } from '../../game/levels/LevelDefinition.ts';
import type { EditorContext } from '../EditorContext.ts';
import { captureUndoSnapshot, recordUndoIfChanged } from '../history/UndoHistory.ts';
import { requireSavableLevel } from '../manager/ReadOnlyLevels.ts';
import type { AiEditEvent } from './AiEditClient.ts';
import { requestEditorAiEdit } from './AiEditClient.ts';
import {
  createAiEditSession,
  formatAiDraftJson,
  popAiEditLayer,
  pushAiEditLayer,
  validateAiEditDraft,
} from './AiEditSession.ts';

// An AI edit begins as a request, comes back as a draft for the designer's review, and then becomes a layer on the
// level. Layers are reverted one by one, or applied together as one edit.

const AI_LOG_LINES = 8;
const AI_LOG_LINE_LIMIT = 360;

export async function submitEditorAiEdit(editor: EditorContext): Promise<void> {
  const prompt = editor.aiEditPrompt.trim();
  if (editor.aiEditRequest || !requireSavableLevel(editor)) return;
  if (editor.hasAiEditDraft) {
    editor.refuse('Stage or discard the AI draft first.');
    return;
  }
  if (!prompt) {
    editor.refuse('Describe the level edit first.');
    return;
  }
  // The controller is also the mark of a running request: a second submit returns early while it
  // is set, and cancelling aborts it.
  const request = new AbortController();
  editor.aiEditRequest = request;
  editor.aiEditStatus = 'Preparing level';
  editor.aiEditLogLines = [];
  editor.renderSidebar();
  try {
    const level = await requestEditorAiEdit({
      prompt,
      level: editor.currentLevel,
      modelId: editor.aiEditModelId,
      signal: request.signal,
      onEvent: (event) => handleEditorAiEditEvent(editor, event),
    });
    // The result is stored as text without a check. Validation waits until the draft is staged.
    editor.aiEditDraftJson = formatAiDraftJson(level);
    editor.aiEditPrompt = '';
    editor.toast('AI edit ready to review.');
  } catch (error) {
    // The signal tells a cancelled request from a failed one, whatever error the abort caused.
    if (request.signal.aborted) {
      editor.aiEditStatus = 'Ready';
      editor.toast('AI edit cancelled.');
    } else {
      editor.aiEditStatus = 'Failed';
      appendEditorAiLogLine(editor, errorMessage(error));
      editor.refuse(`AI edit failed: ${errorMessage(error)}`);
    }
  } finally {
    editor.aiEditRequest = null;
    editor.renderSidebar();
  }
}

export function cancelEditorAiEdit(editor: EditorContext): void {
  // Only aborts. The pending submit then rejects, and its `catch` and `finally` blocks reset the
  // status and the request.
  editor.aiEditRequest?.abort();
}

export function handleEditorAiEditEvent(editor: EditorContext, event: AiEditEvent): void {
  if (event.type === 'status') editor.aiEditStatus = event.message;
  if (event.type === 'result') editor.aiEditStatus = 'Validating result';
  if (event.type === 'log') appendEditorAiLogLine(editor, event.message);
  // An error event changes nothing here, because the client throws its message next and the submit
  // reports it.
  editor.renderSidebar();
}

export function appendEditorAiLogLine(editor: EditorContext, text: string): void {
  const line = text.replaceAll(/\s+/g, ' ').trim();
  if (!line) return;
  // The dots count towards the limit: a line of 400 characters keeps its first 357 and ends up
  // with 360.
  const shortened = line.length > AI_LOG_LINE_LIMIT ? `${line.slice(0, AI_LOG_LINE_LIMIT - 3)}...` : line;
  // Keeps the newest lines, so a ninth line pushes out the first.
  editor.aiEditLogLines = [...editor.aiEditLogLines, shortened].slice(-AI_LOG_LINES);
}

/** Adds the draft to the level as a layer if it is valid. */
export function stageEditorAiDraft(editor: EditorContext): void {
  const { aiEditDraftJson: draft, currentLevel: originalLevel } = editor;
  if (draft === null) return;
  try {
    // The draft is compared with the level now shown, which includes earlier layers, so a second
    // layer must keep the fields of the first. If a check throws, the draft stays in place and can
    // be staged again.
    stageEditorAiEdit(editor, validateAiEditDraft({ draft, originalLevel }));
  } catch (error) {
    appendEditorAiLogLine(editor, errorMessage(error));
    editor.refuse(`AI draft invalid: ${errorMessage(error)}`);
    editor.renderSidebar();
  }
}

export function stageEditorAiEdit(editor: EditorContext, level: CatalogLevel): void {
  const { currentLevelId } = editor;
  // The snapshot is taken for the first layer only, and before the level is replaced. Later layers
  // reuse the session, so its `before` stays the state without any AI edit.
  const session = editor.aiEditSession ?? createAiEditSession(captureUndoSnapshot(editor));
  // Both checks come before the first change to the editor, so a throw leaves the draft, the
  // session and the level as they were.
  if (level.id !== currentLevelId) throw new Error(`AI edit level id must remain ${currentLevelId}.`);
  if (session.before.currentLevelId !== currentLevelId) throw new Error('AI edit session level mismatch.');
  editor.aiEditSession = pushAiEditLayer(session, level);
  editor.aiEditDraftJson = null;
  editor.selection = null;
  editor.replaceCurrentLevel(level);
  editor.renderAll();
  editor.toast(`AI edit staged (${countOf(editor.aiEditLayerCount, 'layer')}).`);
}

export function discardEditorAiDraft(editor: EditorContext): void {
  if (!editor.hasAiEditDraft) return;
  editor.aiEditDraftJson = null;
  editor.aiEditStatus = 'Ready';
  editor.toast('Discarded AI draft.');
  editor.renderSidebar();
}

export function revertLatestEditorAiEdit(editor: EditorContext): void {
  if (!editor.aiEditSession) return;
  // With two layers, the first revert shows layer one with nothing selected. The second brings
  // back the level and selection from before the AI edits and returns a null session.
  const { level, selection, session } = popAiEditLayer(editor.aiEditSession);
  editor.replaceCurrentLevel(level);
  editor.selection = selection;
  editor.aiEditSession = session;
  if (!session) editor.aiEditStatus = 'Ready';
  const remaining = `Reverted latest AI layer. ${editor.aiEditLayerCount} remaining.`;
  editor.toast(session ? remaining : 'Reverted all staged AI edits.');
  editor.renderAll();
}

/** Turns all layers into one edit that can be undone. Saving the level is up to the designer. */
export function applyEditorAiEdits(editor: EditorContext): void {
  if (!editor.aiEditSession) return;
  const { before, layers } = editor.aiEditSession;
  editor.aiEditSession = null;
  editor.aiEditStatus = 'Ready';
  // The level on screen already is the last layer, so only the history is updated. As `before`
  // precedes the first layer, one undo step covers three layers as well as one.
  recordUndoIfChanged(editor, before);
  editor.renderAll();
  editor.toast(`Applied ${countOf(layers.length, 'AI layer')}. Save level to persist.`);
}

/**
 * Gives "1 layer", but "0 layers" and "2 layers".
 */
export function countOf(count: number, noun: string): string {
  return `${count} ${noun}${count === 1 ? '' : 's'}`;
}
