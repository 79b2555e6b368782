import { afterEach, beforeEach, expect, test } from 'vitest';
import { undoLastEdit } from '../../../src/editor/history/UndoCommand.ts';
import {
  applyLevelOrder,
  confirmLevelAction,
  createLevel,
  dropLevelInDraft,
  hasUnsavedChanges,
  moveLevelInDraft,
  openLevelConfirmation,
  renameCurrentLevel,
  saveCurrent,
  selectLevel,
} from '../../../src/editor/manager/LevelManager.ts';
import { LevelServer } from './LevelServer.ts';
import { TestEditor } from './TestEditor.ts';

let editor: TestEditor;
let server: LevelServer;

beforeEach(async () => {
  editor = new TestEditor({}, 4);
  server = await LevelServer.start(editor.levels);
});
afterEach(() => server.stop());

function ids(): string[] {
  return editor.levels.map(({ id, name }) => `${id} ${name}`);
}

test('saving is what the question before leaving waits for', async () => {
  editor.use('crop', [300, 300]);
  expect(hasUnsavedChanges(editor)).toBe(true);
  await saveCurrent(editor);
  expect(hasUnsavedChanges(editor)).toBe(false);
  expect(server.readText('level-1.json')).toContain('"cropType": "Carrot", "x": 300, "y": 300, "awakeningTier": 100 }');
  undoLastEdit(editor);
  expect(hasUnsavedChanges(editor)).toBe(true);
});

test('levels change places, with what is not saved yet', async () => {
  selectLevel(editor, 'level-3');
  editor.use('crop', [300, 300]);
  moveLevelInDraft(editor, 'level-3', -1);
  dropLevelInDraft(editor, 'level-1', 'level-4', 'after');
  await applyLevelOrder(editor);
  expect(ids()).toEqual(['level-1 Level 3', 'level-2 Level 2', 'level-3 Level 4', 'level-4 Level 1']);
  expect(Object.entries(server.readNames())).toEqual(ids().map((text) => text.replace(' ', '.json,').split(',')));
  expect(editor.currentLevelId).toBe('level-1');
  expect(hasUnsavedChanges(editor)).toBe(true);
  await saveCurrent(editor);
  expect(hasUnsavedChanges(editor)).toBe(false);
});

test('a copy stands right after its source, and a gap in the numbers takes up what moves', async () => {
  openLevelConfirmation(editor, 'delete', 'level-3');
  await confirmLevelAction(editor);
  openLevelConfirmation(editor, 'duplicate', 'level-1');
  await confirmLevelAction(editor);
  expect(ids()).toEqual(['level-1 Level 1', 'level-2 Level 1 Copy', 'level-3 Level 2', 'level-4 Level 4']);
  expect(Object.keys(server.readNames())).toEqual(['level-1.json', 'level-2.json', 'level-3.json', 'level-4.json']);
  expect(editor.currentLevelId).toBe('level-2');
  expect(hasUnsavedChanges(editor)).toBe(false);
});

test('a renamed level keeps its file until it is saved, and two that change names lose nothing', async () => {
  renameCurrentLevel(editor, 'spare');
  moveLevelInDraft(editor, 'level-3', -1);
  await applyLevelOrder(editor);
  selectLevel(editor, 'level-2');
  renameCurrentLevel(editor, 'level-1');
  await saveCurrent(editor);
  expect(editor.toasts.at(-1)).toMatch('level-1.json belongs to another level');
  expect(server.readNames()).toMatchObject({ 'level-1.json': 'Level 1', 'level-2.json': 'Level 2' });

  // A level is deleted by the name that its file has.
  openLevelConfirmation(editor, 'delete', 'spare');
  await confirmLevelAction(editor);
  await saveCurrent(editor);
  expect(server.readNames()).toEqual({
    'level-1.json': 'Level 2',
    'level-3.json': 'Level 3',
    'level-4.json': 'Level 4',
  });
});

test('a new level does not take the file of one that was renamed and not saved', async () => {
  selectLevel(editor, 'level-4');
  renameCurrentLevel(editor, 'spare');
  await createLevel(editor);
  selectLevel(editor, 'spare');
  await saveCurrent(editor);
  expect(server.readNames()).toMatchObject({ 'level-5.json': 'Level 5', 'spare.json': 'Level 4' });
});

test('two clicks make one level', async () => {
  await Promise.all([createLevel(editor), createLevel(editor)]);
  expect(ids()).toHaveLength(5);
  expect(editor.currentLevelId).toBe('level-5');
  expect(Object.keys(server.readNames())).toHaveLength(5);
});
