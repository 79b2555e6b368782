import { existsSync } from 'node:fs';
import { afterEach, beforeEach, describe, expect, test } from 'vitest';
import { mutateLevel } from '../../../src/editor/history/LevelEdits.ts';
import { undoLastEdit } from '../../../src/editor/history/UndoCommand.ts';
import { resumeWork, writeWork } from '../../../src/editor/manager/KeptWork.ts';
import { forceFileChange, loadChangedFiles } from '../../../src/editor/manager/LevelFileChanges.ts';
import {
  applyLevelOrder,
  canPlay,
  confirmLevelAction,
  createLevel,
  dropLevelInDraft,
  hasUnsavedChanges,
  moveLevelInDraft,
  openLevelConfirmation,
  renameCurrentLevel,
  saveAndPlay,
  saveCurrent,
  selectLevel,
} from '../../../src/editor/manager/LevelManager.ts';
import { describeLevelReorderImpacts } from '../../../src/editor/manager/ReorderImpacts.ts';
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
  await saveCurrent(editor);
  moveLevelInDraft(editor, 'level-2', 1);
  expect(hasUnsavedChanges(editor)).toBe(true);
  moveLevelInDraft(editor, 'level-2', -1);
  expect(hasUnsavedChanges(editor)).toBe(false);
});

test('levels change places, with what is not saved yet', async () => {
  selectLevel(editor, 'level-3');
  editor.use('crop', [300, 300]);
  moveLevelInDraft(editor, 'level-3', -1);
  dropLevelInDraft(editor, 'level-1', 'level-4', 'after');
  moveLevelInDraft(editor, 'level-4', -1);
  selectLevel(editor, 'level-2');
  undoLastEdit(editor);
  expect(editor.currentLevelId).toBe('level-2');
  selectLevel(editor, 'level-3');
  await applyLevelOrder(editor);
  // Nothing can be undone now: it would end up in the level that has the old number.
  undoLastEdit(editor);
  expect(ids()).toEqual(['level-1 Field 3', 'level-2 Field 2', 'level-3 Field 4', 'level-4 Field 1']);
  expect(Object.entries(server.readNames())).toEqual(ids().map((text) => text.replace(' ', '.json,').split(',')));
  expect(editor.currentLevelId).toBe('level-1');
  expect(hasUnsavedChanges(editor)).toBe(true);
  await saveCurrent(editor);
  expect(hasUnsavedChanges(editor)).toBe(false);
});

test('a copy stands right after its source, and a gap in the numbers takes up what moves', async () => {
  openLevelConfirmation(editor, 'delete', 'level-3');
  await confirmLevelAction(editor);
  editor.use('crop', [300, 300]);
  openLevelConfirmation(editor, 'duplicate', 'level-1');
  await confirmLevelAction(editor);
  expect(ids()).toEqual(['level-1 Field 1', 'level-2 Field 1 Copy', 'level-3 Field 2', 'level-4 Field 4']);
  expect(Object.keys(server.readNames())).toEqual(['level-1.json', 'level-2.json', 'level-3.json', 'level-4.json']);
  expect(editor.currentLevelId).toBe('level-2');
  // The copy has the edits that its source has not saved yet.
  expect(server.readLevels()[1]?.cropPlacements).toMatchObject([{ x: 300, y: 300 }]);
  selectLevel(editor, 'level-1');
  await saveCurrent(editor);
  expect(hasUnsavedChanges(editor)).toBe(false);
});

test('the next order closes the gap that a deleted level left, and names that only tell the number go along', async () => {
  await createLevel(editor);
  openLevelConfirmation(editor, 'delete', 'level-2');
  await confirmLevelAction(editor);
  moveLevelInDraft(editor, 'level-5', -1);
  await applyLevelOrder(editor);
  expect(ids()).toEqual(['level-1 Field 1', 'level-2 Field 3', 'level-3 Level 3', 'level-4 Field 4']);
  expect(Object.entries(server.readNames())).toEqual(ids().map((text) => text.replace(' ', '.json,').split(',')));
  expect(hasUnsavedChanges(editor)).toBe(false);
});

describe('while the designer plays', () => {
  function comeBack(): TestEditor {
    const page = new TestEditor();
    page.levels = server.readLevels();
    page.savedLevels = new Map(page.levels.map((level) => [level.id, level]));
    page.fileVersions = server.readVersions();
    resumeWork(page, writeWork(editor));
    return page;
  }

  test('unsaved edits, new ids and the undo history wait for them', async () => {
    editor.use('crop', [300, 300]);
    await saveCurrent(editor);
    selectLevel(editor, 'level-4');
    renameCurrentLevel(editor, 'spare');
    editor.use('crop', [500, 500]);
    const page = comeBack();
    await saveCurrent(page);
    expect(server.readNames()).toMatchObject({ 'level-3.json': 'Field 3', 'spare.json': 'Field 4' });
    expect(page.findLevel('spare')?.cropPlacements).toMatchObject([{ x: 500 }]);
  });

  test('designers undo the last of many edits that they saved and then played', async () => {
    for (let seconds = 1; seconds <= 120; seconds++)
      mutateLevel(editor, (level) => {
        level.durationSeconds = seconds;
      });
    await saveCurrent(editor);
    const page = comeBack();
    expect(hasUnsavedChanges(page)).toBe(false);
    undoLastEdit(page);
    expect(page.currentLevel.durationSeconds).toBe(119);
  });

  test('nothing is written over what somebody else changes meanwhile', async () => {
    editor.use('crop', [300, 300]);
    const other = new TestEditor({}, 4);
    other.fileVersions = server.readVersions();
    other.use('crop', [500, 500]);
    await saveCurrent(other);
    const page = comeBack();
    expect(page.undoHistory).toEqual([]);
    await saveCurrent(page);
    expect(page.pendingFileChange?.blocking).toEqual(['level-1']);
  });
});

test('the game opens at once when everything is saved, else after the question', async () => {
  expect(canPlay(editor)).toBe(true);
  editor.use('crop', [300, 300]);
  expect(canPlay(editor)).toBe(false);
  expect(editor.levelConfirmation).toEqual({ action: 'play', levelId: 'level-1' });
  await saveAndPlay(editor);
  expect(editor.toasts.at(-1)).toBe('Playing');
  expect(hasUnsavedChanges(editor)).toBe(false);

  // A level that cannot be saved is not played either.
  editor.replaceCurrentLevel({ ...editor.currentLevel, waterCells: [{ column: 3, row: 2 }] });
  await saveAndPlay(editor);
  expect(editor.toasts.at(-1)).toMatch(/^Save failed/);
});

test('a renamed level keeps its file until it is saved, and two that change names lose nothing', async () => {
  renameCurrentLevel(editor, 'spare');
  moveLevelInDraft(editor, 'level-3', -1);
  await applyLevelOrder(editor);
  selectLevel(editor, 'level-2');
  renameCurrentLevel(editor, 'level-1');
  await saveCurrent(editor);
  expect(editor.toasts.at(-1)).toMatch('level-1.json belongs to another level');
  expect(server.readNames()).toMatchObject({ 'level-1.json': 'Field 1', 'level-2.json': 'Field 2' });

  // Deleting a renamed level deletes the file that still has the old name.
  openLevelConfirmation(editor, 'delete', 'spare');
  await confirmLevelAction(editor);
  await saveCurrent(editor);
  expect(server.readNames()).toEqual({
    'level-1.json': 'Field 2',
    'level-3.json': 'Field 3',
    'level-4.json': 'Field 4',
  });
});

test('a new level does not take the file of one that was renamed and not saved', async () => {
  selectLevel(editor, 'level-4');
  renameCurrentLevel(editor, 'spare');
  await createLevel(editor);
  selectLevel(editor, 'spare');
  await saveCurrent(editor);
  expect(server.readNames()).toMatchObject({ 'level-5.json': 'Level 5', 'spare.json': 'Field 4' });
});

describe('a file that somebody else has changed', () => {
  /** Makes the change in another window, which has read the current files. */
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
    expect(ids()).toEqual(['level-1 Field 1', 'level-2 Field 2', 'level-3 Field 4', 'level-4 Field 3']);
    expect(editor.findLevel('level-1')?.cropPlacements).toMatchObject([{ x: 300 }]);
    await saveCurrent(editor);
    expect(editor.toasts.at(-1)).toBe('Saved level-4.json');
    selectLevel(editor, 'level-1');
    await saveCurrent(editor);
    expect(editor.pendingFileChange?.blocking).toEqual(['level-1']);
  });

  test('and takes the number of a new level leaves it the next one', async () => {
    await changeElsewhere(createLevel);
    await createLevel(editor);
    expect(editor.currentLevelId).toBe('level-6');
    expect(ids().slice(4)).toEqual(['level-5 Level 5', 'level-6 Level 6']);
    expect(Object.keys(server.readNames())).toHaveLength(6);
  });

  test('and is gone can be saved again, or go here too', async () => {
    selectLevel(editor, 'level-4');
    await changeElsewhere(async (other) => {
      for (const id of ['level-3', 'level-4']) {
        openLevelConfirmation(other, 'delete', id);
        await confirmLevelAction(other);
      }
    });
    await saveCurrent(editor);
    await forceFileChange(editor);
    openLevelConfirmation(editor, 'delete', 'level-3');
    await confirmLevelAction(editor);
    expect(ids()).toEqual(['level-1 Field 1', 'level-2 Field 2', 'level-4 Field 4']);
    expect(Object.keys(server.readNames())).toEqual(['level-1.json', 'level-2.json', 'level-4.json']);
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
    expect([editor.currentLevelId, editor.toasts.at(-1)]).toEqual(['level-3', 'Removed level-4.json']);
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
  expect(editor.toasts.at(-1)).toBe('Save failed (400): the selected crop cannot be placed on water.');
  expect(editor.selection).toEqual({ kind: 'crop', id: editor.currentLevel.cropPlacements[0]?.id });
});

test('a level that has no file of its own is refused before the first edit', () => {
  editor.levels = [...editor.levels, { ...editor.currentLevel, id: 'water-level' }];
  selectLevel(editor, 'water-level');
  editor.use('crop', [300, 300]);
  expect(editor.toasts.at(-1)).toMatch('built in code');
  expect(editor.currentLevel.cropPlacements).toEqual([]);
});

test("the home screen's level is edited like any other, but keeps its file", async () => {
  editor.levels = [...editor.levels, { ...editor.currentLevel, id: 'menu' }];
  selectLevel(editor, 'menu');
  editor.use('lantern', [300, 300]);
  await saveCurrent(editor);
  expect(server.readText('menu.json')).toContain('"lanterns": [\n');
  renameCurrentLevel(editor, 'spare');
  openLevelConfirmation(editor, 'delete', 'menu');
  expect(editor.toasts.slice(-2)).toEqual(Array(2).fill(expect.stringMatching('neither deleted nor renamed')));
  expect([editor.currentLevelId, editor.levelConfirmation]).toEqual(['menu', null]);
});

test('two clicks make one level', async () => {
  await Promise.all([createLevel(editor), createLevel(editor)]);
  expect(ids()).toHaveLength(5);
  expect(editor.currentLevelId).toBe('level-5');
  expect(Object.keys(server.readNames())).toHaveLength(5);
});

test('the modules exist that the editor names for what belongs to the number of a level', () => {
  const swaps = [1, 2, 3, 4].map((number) => ({ sourceId: `level-${number}`, targetId: `level-${number + 5}` }));
  const modules = describeLevelReorderImpacts(swaps).flatMap(({ references }) => references);
  expect(modules).toContain('src/game/tutorials/Level4FreezeTutorial');
  expect(modules.filter((module) => !existsSync(`${module}.ts`))).toEqual([]);
});
