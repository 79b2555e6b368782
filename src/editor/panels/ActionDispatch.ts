/*
 * Connects the `data-action` name of a pressed button to the editor function that carries it out.
 * `handleAction` ends the current gesture, looks the name up in a table and calls the entry with
 * the editor and the button's data attributes. Entries that need a level id are wrapped by
 * `withLevel`, which does nothing when the id is missing. A new button needs an entry in the table
 * under exactly the name that its HTML carries, because an unknown name is ignored.
 */
import {
  applyEditorAiEdits,
  cancelEditorAiEdit,
  discardEditorAiDraft,
  revertLatestEditorAiEdit,
  stageEditorAiDraft,
  submitEditorAiEdit,
} from '../ai/AiEdits.ts';
import type { EditorContext } from '../EditorContext.ts';
import { cancelFileChange, forceFileChange, loadChangedFiles } from '../manager/LevelFileChanges.ts';
import {
  applyLevelOrder,
  closeLevelConfirmation,
  confirmLevelAction,
  createLevel,
  moveLevelInDraft,
  openLevelConfirmation,
  playSaved,
  resetLevelOrder,
  saveAndPlay,
  saveCurrent,
  selectLevel,
} from '../manager/LevelManager.ts';
import { closeSelection, deleteSelection } from '../selection/SelectionEdits.ts';
import { clearStrokes } from '../terrain/StrokePainting.ts';
import { clearTerrain, fillTerrain, resetRoad } from '../terrain/TerrainBrush.ts';
import { setTool } from '../tools/CanvasPointer.ts';
import { EDITOR_TOOLS } from '../tools/EditorCatalogs.ts';
import { centerGate } from '../tools/PlacingTools.ts';
import { addGoal, removeGoal } from './GoalsPanel.ts';

/** Data attributes that a button can have besides `data-action`. */
type ActionData = Readonly<Partial<Record<'levelId' | 'goalIndex' | 'tool', string>>>;
/**
 * Functions that need only the editor can stand in the table directly: they are passed the data
 * too, and ignore it.
 */
type Action = (editor: EditorContext, data: ActionData) => void | Promise<void>;

/** What the buttons of the panels do, by their `data-action`. */
const ACTIONS: Readonly<Record<string, Action>> = {
  save: saveCurrent,
  'new-level': createLevel,
  'select-level': withLevel(selectLevel),
  'move-level-up': withLevel((editor, id) => moveLevelInDraft(editor, id, -1)),
  'move-level-down': withLevel((editor, id) => moveLevelInDraft(editor, id, 1)),
  'reset-level-order': resetLevelOrder,
  'apply-level-order': applyLevelOrder,
  'request-duplicate-level': withLevel((editor, id) => openLevelConfirmation(editor, 'duplicate', id)),
  'request-delete-level': withLevel((editor, id) => openLevelConfirmation(editor, 'delete', id)),
  'confirm-level-action': confirmLevelAction,
  'cancel-level-confirmation': closeLevelConfirmation,
  'save-and-play': saveAndPlay,
  'play-saved': playSaved,
  'load-changed-files': loadChangedFiles,
  'force-file-change': forceFileChange,
  'cancel-file-change': cancelFileChange,

  'choose-tool': (editor, { tool }) => {
    // The attribute is an arbitrary string, so it is matched against the known tools and the typed
    // `mode` of the match is passed on. A missing or unknown tool leaves the current one selected.
    const entry = EDITOR_TOOLS.find(({ mode }) => mode === tool);
    if (entry) setTool(editor, entry.mode);
  },
  'delete-selection': deleteSelection,
  'close-selection': closeSelection,
  'add-goal': addGoal,
  'remove-goal': (editor, { goalIndex }) => removeGoal(editor, Number(goalIndex)),
  'road-reset': resetRoad,
  'road-center-gate': centerGate,
  'road-fill': (editor) => fillTerrain(editor, 'road'),
  'road-clear': (editor) => clearTerrain(editor, 'road'),
  'water-fill': (editor) => fillTerrain(editor, 'water'),
  'water-clear': (editor) => clearTerrain(editor, 'water'),
  'boundary-clear': (editor) => clearStrokes(editor, 'boundary'),
  'grass-clear': (editor) => clearStrokes(editor, 'grass'),

  'editor-ai-submit': submitEditorAiEdit,
  'editor-ai-cancel': cancelEditorAiEdit,
  'editor-ai-stage-draft': stageEditorAiDraft,
  'editor-ai-discard-draft': discardEditorAiDraft,
  'editor-ai-apply': applyEditorAiEdits,
  'editor-ai-revert': revertLatestEditorAiEdit,
};

/**
 * Adapts a function that needs a level id to the signature of the table. It has to remain a
 * function declaration: the table above calls it while the module loads, which works only because
 * declarations are hoisted.
 */
function withLevel(act: (editor: EditorContext, levelId: string) => void): Action {
  return (editor, { levelId }) => {
    if (levelId !== undefined) act(editor, levelId);
  };
}

export function handleAction(editor: EditorContext, name: string, data: ActionData): void {
  // Must come before the action, so that a change still in progress, such as text being typed into
  // a live field, is completed first and does not run into what the action does. This happens even
  // if the name has no entry.
  editor.finishGesture();
  // Some actions return a promise. It is not awaited, so this method can return before the action
  // has finished, and callers cannot rely on its result being there.
  void ACTIONS[name]?.(editor, data);
}
