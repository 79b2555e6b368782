import { afterEach, beforeEach, describe, expect, test } from 'vitest';
import { undoLastEdit } from '../../../src/editor/history/UndoCommand.ts';
import { forceFileChange, loadChangedFiles } from '../../../src/editor/manager/LevelFileChanges.ts';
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
  editor.fileVersions = server.readVersions();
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
  expect(server.readText('level-1.json')).toContain('"cropType": "Carrot", "x": 300, "y": 300, "awakeningTier": 0 }');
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

describe('a file that somebody else has changed', () => {
  /** In another window, which has read the files as they are. */
  async function changeElsewhere(change: (other: TestEditor) => Promise<void>): Promise<void> {
    const other = new TestEditor({}, 4);
    other.fileVersions = server.readVersions();
    await change(other);
    expect(other.pendingFileChange).toBeNull();
  }

  const swapLast = (other: TestEditor): Promise<void> => {
    moveLevelInDraft(other, 'level-4', -1);
    return applyLevelOrder(other);
  };

  test.each([
    { what: 'saved', act: saveCurrent },
    { what: 'deleted', act: () => confirm('delete') },
    { what: 'copied', act: () => confirm('duplicate') },
    { what: 'moved', act: swapLast },
  ])('is not $what until the designer says so', async ({ act }) => {
    selectLevel(editor, 'level-4');
    await changeElsewhere(swapLast);
    const before = server.readNames();
    await act(editor);
    expect(editor.pendingFileChange?.blocking).toContain('level-4');
    expect(server.readNames()).toEqual(before);
    await forceFileChange(editor);
    expect(editor.pendingFileChange).toBeNull();
    expect(server.readNames()).not.toEqual(before);
  });

  test('is loaded, and unsaved edits of other levels stay', async () => {
    editor.use('crop', [300, 300]);
    selectLevel(editor, 'level-4');
    await changeElsewhere(async (other) => {
      other.use('crop', [500, 500]);
      await saveCurrent(other);
      await swapLast(other);
    });
    await saveCurrent(editor);
    loadChangedFiles(editor);
    expect(ids()).toEqual(['level-1 Level 1', 'level-2 Level 2', 'level-3 Level 4', 'level-4 Level 3']);
    expect(editor.findLevel('level-1')?.cropPlacements).toMatchObject([{ x: 300 }]);
    await saveCurrent(editor);
    expect(editor.toasts.at(-1)).toBe('Saved level-4.json');
    selectLevel(editor, 'level-1');
    await saveCurrent(editor);
    expect(editor.pendingFileChange?.blocking).toEqual(['level-1']);
  });

  test('may be gone, or new', async () => {
    selectLevel(editor, 'level-4');
    await changeElsewhere(async (other) => {
      await createLevel(other);
      openLevelConfirmation(other, 'delete', 'level-4');
      await confirmLevelAction(other);
    });
    await saveCurrent(editor);
    loadChangedFiles(editor);
    expect(ids().at(-1)).toBe('level-5 Level 5');
    expect(editor.findLevel(editor.currentLevelId)).toBeDefined();
  });

  async function confirm(action: 'delete' | 'duplicate'): Promise<void> {
    openLevelConfirmation(editor, action, 'level-4');
    await confirmLevelAction(editor);
  }
});

test('a level that cannot be saved shows why', async () => {
  editor.use('crop', [100, 130]);
  editor.replaceCurrentLevel({ ...editor.currentLevel, waterCells: [{ column: 1, row: 1 }] });
  editor.selection = null;
  await saveCurrent(editor);
  expect(editor.toasts.at(-1)).toBe('Save failed: the selected crop cannot be placed on water.');
  expect(editor.selection).toEqual({ kind: 'crop', id: editor.currentLevel.cropPlacements[0]?.id });
});

test('a level that has no file of its own is refused before the first edit', () => {
  editor.levels = [...editor.levels, { ...editor.currentLevel, id: 'menu' }];
  selectLevel(editor, 'menu');
  editor.use('crop', [300, 300]);
  expect(editor.toasts.at(-1)).toMatch('changed by hand');
  expect(editor.currentLevel.cropPlacements).toEqual([]);
});

test('two clicks make one level', async () => {
  await Promise.all([createLevel(editor), createLevel(editor)]);
  expect(ids()).toHaveLength(5);
  expect(editor.currentLevelId).toBe('level-5');
  expect(Object.keys(server.readNames())).toHaveLength(5);
});
