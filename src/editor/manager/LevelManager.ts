/*
 * Carries out the designer's actions on whole levels. Renames and the play-order draft change only
 * the editor's state and leave an undo record. File changes go through changeLevelFiles, whose
 * `show` callback runs after the server has answered and brings the page into step with the files.
 * Levels are listed by their id in the page but savedLevels by the id of the file, and
 * pendingRenames leads from the first to the second. Actions that need consent store a
 * levelConfirmation first, and a later call carries it out.
 */
import type { CatalogLevel } from '../../game/levels/LevelDefinition.ts';
import type { LevelReorderEntry } from '../../game/levels/LevelIds.ts';
import { isCanonicalLevelId } from '../../game/levels/LevelIds.ts';
import { isAiEditBlockingLevelChanges, requireNoStagedAiEdits } from '../ai/AiEditBlocking.ts';
import type { EditorContext, LevelConfirmation } from '../EditorContext.ts';
import { captureUndoSnapshot, recordUndoIfChanged } from '../history/UndoHistory.ts';
import {
  changeLevelFiles,
  fileIdOf,
  isUnsaved,
  loadChangedFiles,
  showLevel,
  successorIds,
} from './LevelFileChanges.ts';
import {
  copyLevelName,
  createNewLevel,
  createReorderedLevels,
  getLevelOrderDraft,
  getLevelReorderState,
  renumberLevel,
} from './LevelOrder.ts';
import { deleteLevel, duplicateLevel, reorderLevels, saveLevel } from './LevelServerClient.ts';
import { findFixedReason, requireSavableLevel } from './ReadOnlyLevels.ts';

// Actions on whole levels. Edits stay in the page until the level is saved. All other actions change the files at once,
// and the list of levels is updated when the server has answered.

export function selectLevel(editor: EditorContext, id: string): void {
  if (!requireNoStagedAiEdits(editor, 'changing levels')) return;
  editor.finishGesture();
  editor.currentLevelId = id;
  // The selection refers to a thing in the level that is being left.
  editor.selection = null;
  editor.renderAll();
}

/** Asks for confirmation if the new id removes the level from the play order. */
export function requestRename(editor: EditorContext, newId: string): void {
  if (isCanonicalLevelId(editor.currentLevelId) && !isCanonicalLevelId(newId)) {
    openLevelConfirmation(editor, 'rename', newId);
  } else {
    renameCurrentLevel(editor, newId);
  }
}

/** Renames the level in the page. Its file keeps the old name until the level is saved. */
export function renameCurrentLevel(editor: EditorContext, newId: string): void {
  const { currentLevelId: oldId, pendingRenames, levelOrderDraft } = editor;
  // While files are being written, a rename is ignored without a message, so the id that a running
  // save works with stays the same until the answer is shown.
  if (newId === oldId || editor.isChangingLevelFiles) return;
  if (!requireSavableLevel(editor) || !requireNoStagedAiEdits(editor, 'renaming the level')) return;
  const fixedReason = findFixedReason(oldId);
  if (fixedReason !== null) {
    editor.refuse(fixedReason);
    return;
  }
  // Finished before the snapshot is taken, so that the gesture's change does not become part of
  // the rename's undo record.
  editor.finishGesture();
  const before = captureUndoSnapshot(editor);
  editor.replaceCurrentLevel(renumberLevel(before.level, newId));
  editor.currentLevelId = newId;
  // With the old id left in it, the draft would no longer fit the levels, and getLevelOrderDraft
  // would fall back to their present order.
  editor.levelOrderDraft = levelOrderDraft?.map((id) => (id === oldId ? newId : id)) ?? null;
  // Maps the new id straight to the file, however many renames came before. Renaming level-3 to
  // level-7 stores level-7 → level-3, and going on to level-9 replaces that with level-9 →
  // level-3. Going back to level-3 leaves no entry.
  const fileId = fileIdOf(editor, oldId);
  const renames = new Map(pendingRenames);
  renames.delete(oldId);
  if (fileId !== newId) renames.set(newId, fileId);
  editor.pendingRenames = renames;
  recordUndoIfChanged(editor, before);
  editor.renderAll();
  editor.toast(`Renamed ${oldId} → ${newId} (save to commit)`);
}

export function moveLevelInDraft(editor: EditorContext, id: string, step: 1 | -1): void {
  const order = getLevelOrderDraft(editor);
  // Beyond either end there is no neighbour, so nothing happens. An id outside the order has index
  // -1, and a step down then finds the first level, but dropLevelInDraft ignores such an id.
  const neighbour = order[order.indexOf(id) + step];
  if (neighbour) dropLevelInDraft(editor, id, neighbour, step > 0 ? 'after' : 'before');
}

export function dropLevelInDraft(editor: EditorContext, id: string, targetId: string, side: 'before' | 'after'): void {
  if (!requireNoStagedAiEdits(editor, 'reordering levels')) return;
  const order = getLevelOrderDraft(editor);
  if (id === targetId || !order.includes(id) || !order.includes(targetId)) return;
  const others = order.filter((other) => other !== id);
  // The place is counted without the moved level. Dropping A after C in A, B, C, D leaves B, C, D,
  // where C is at 1, so the place is 2 and the result is B, C, A, D.
  const place = others.indexOf(targetId) + (side === 'after' ? 1 : 0);
  setLevelOrderDraft(editor, [...others.slice(0, place), id, ...others.slice(place)]);
}

export function resetLevelOrder(editor: EditorContext): void {
  setLevelOrderDraft(editor, null);
}

/**
 * Changes nothing but the draft, which is how restoreUndoRecord recognises a move and leaves the
 * open level alone. Resetting the order can be undone in the same way.
 */
function setLevelOrderDraft(editor: EditorContext, order: readonly string[] | null): void {
  const before = captureUndoSnapshot(editor);
  editor.levelOrderDraft = order;
  recordUndoIfChanged(editor, before);
  editor.renderSidebar();
}

export async function applyLevelOrder(editor: EditorContext): Promise<void> {
  if (!requireNoStagedAiEdits(editor, 'reordering levels')) return;
  const order = getLevelOrderDraft(editor);
  const { mapping, changedMapping } = getLevelReorderState(order);
  if (changedMapping.length === 0) {
    editor.toast('Level order is unchanged.');
    return;
  }
  if (!requireSavedRenames(editor)) return;
  await changeLevelFiles(editor, {
    name: 'Reorder',
    request: (known) => reorderLevels(known, order),
    show: () => {
      // Read when the answer arrives, because the designer may have selected another level
      // meanwhile. It is still an old id, so the mapping is searched by sourceId, and a level
      // outside the mapping keeps its id.
      const { currentLevelId } = editor;
      showMovedLevels(editor, mapping);
      showLevel(editor, mapping.find(({ sourceId }) => sourceId === currentLevelId)?.targetId ?? currentLevelId);
      editor.toast('Reordered levels.');
    },
  });
}

export async function createLevel(editor: EditorContext): Promise<void> {
  if (!requireNoStagedAiEdits(editor, 'creating levels')) return;
  // Saved levels count too: a level that was renamed but not saved still has its old file.
  const level = createNewLevel([...editor.levels, ...editor.savedLevels.values()]);
  await changeLevelFiles(editor, {
    name: 'Create',
    request: (known) => saveLevel(known, level, null),
    show: () => {
      editor.levels = [...editor.levels, level];
      noteSaved(editor, level);
      editor.previewTier = 0;
      showLevel(editor, level.id);
      editor.toast(`Created ${level.id}.json`);
    },
  });
  // A conflict does not throw; changeLevelFiles leaves it in pendingFileChange.
  if (editor.pendingFileChange?.name !== 'Create') return;
  // Another window has created a level with this number. After it is loaded, the new level gets the next number.
  loadChangedFiles(editor);
  // If level-13 was taken, it is now loaded and the next attempt uses level-14. If loading failed,
  // no level has this id, and stopping here avoids asking for the same number again and again.
  if (editor.findLevel(level.id)) await createLevel(editor);
}

export async function saveCurrent(editor: EditorContext): Promise<void> {
  if (!requireNoStagedAiEdits(editor, 'saving')) return;
  editor.finishGesture();
  // The level is taken once, before the request. Edits made while the server is writing are not in
  // this object, so the level still counts as unsaved afterwards.
  const { currentLevel: level } = editor;
  const previousId = editor.pendingRenames.get(level.id);
  await changeLevelFiles(editor, {
    name: 'Save',
    request: (known) => saveLevel(known, level, previousId ?? null),
    show: () => {
      editor.savedLevels = withoutKey(editor.savedLevels, previousId);
      noteSaved(editor, level);
      if (previousId !== undefined) {
        editor.pendingRenames = withoutKey(editor.pendingRenames, level.id);
        // Older records could bring back the previous id, which is no longer among the saved
        // levels.
        editor.undoHistory = [];
      }
      editor.renderSidebar();
      editor.toast(`Saved ${level.id}.json`);
    },
  });
}

/** Asks for confirmation, unless the action would be refused anyway. */
export function openLevelConfirmation(
  editor: EditorContext,
  action: LevelConfirmation['action'],
  levelId: string,
): void {
  if (!requireNoStagedAiEdits(editor, 'changing levels')) return;
  const refusal = findRefusal(editor, { action, levelId });
  if (refusal) {
    editor.refuse(refusal);
    return;
  }
  // For a rename, levelId is the new id and not that of an existing level.
  editor.levelConfirmation = { action, levelId };
  editor.renderSidebar();
}

export function closeLevelConfirmation(editor: EditorContext): void {
  if (!editor.levelConfirmation) return;
  editor.levelConfirmation = null;
  editor.renderSidebar();
}

/**
 * Handles every action except 'play', which is answered through playSaved or saveAndPlay. The
 * confirmation is read before it is closed, since closing sets it to null.
 */
export async function confirmLevelAction(editor: EditorContext): Promise<void> {
  const { levelConfirmation } = editor;
  if (!levelConfirmation || !requireNoStagedAiEdits(editor, 'changing levels')) return;
  closeLevelConfirmation(editor);
  const { action, levelId } = levelConfirmation;
  if (action === 'delete') await deleteLevelById(editor, levelId);
  if (action === 'duplicate') await duplicateLevelById(editor, levelId);
  if (action === 'rename') renameCurrentLevel(editor, levelId);
}

/** Whether the game may open at once. If the level has unsaved edits, asks the designer first and returns false. */
export function canPlay(editor: EditorContext): boolean {
  if (!requireNoStagedAiEdits(editor, 'playing')) return false;
  // The gesture's change must be in the level before it is compared with the saved one.
  editor.finishGesture();
  if (!isUnsaved(editor, editor.currentLevel)) return true;
  openLevelConfirmation(editor, 'play', editor.currentLevelId);
  return false;
}

export function playSaved(editor: EditorContext): void {
  closeLevelConfirmation(editor);
  editor.openGame();
}

export async function saveAndPlay(editor: EditorContext): Promise<void> {
  closeLevelConfirmation(editor);
  await saveCurrent(editor);
  // A failed save does not throw, so success is judged by the state: after a refusal or a conflict
  // the level is still unsaved and the game stays closed.
  if (!isUnsaved(editor, editor.currentLevel)) editor.openGame();
}

export async function deleteLevelById(editor: EditorContext, id: string): Promise<void> {
  // If level-3 was renamed to level-7 but not saved, the server deletes level-3. The page then
  // drops level-7 from its levels and renames, and level-3 from the saved levels.
  const fileId = fileIdOf(editor, id);
  await changeLevelFiles(editor, {
    name: 'Delete',
    request: (known) => deleteLevel(known, fileId),
    show: () => {
      // Must be listed before the level is removed, or the place of a deleted current level would
      // be lost. With level-4 open among 3, 4 and 5, the list is 4, 5, 3: deleting level-4 opens
      // level-5, and deleting another keeps level-4 open.
      const nearestIds = successorIds(editor.levels, editor.currentLevelId);
      editor.levels = editor.levels.filter((level) => level.id !== id);
      editor.savedLevels = withoutKey(editor.savedLevels, fileId);
      editor.pendingRenames = withoutKey(editor.pendingRenames, id);
      editor.levelOrderDraft = editor.levelOrderDraft?.filter((other) => other !== id) ?? null;
      const nextId = nearestIds.find((other) => editor.findLevel(other));
      if (nextId !== undefined) showLevel(editor, nextId);
      editor.toast(`Deleted ${fileId}.json`);
    },
  });
}

/** Copies the level including its unsaved edits. */
export async function duplicateLevelById(editor: EditorContext, id: string): Promise<void> {
  const source = editor.findLevel(id);
  if (!source || !requireSavedRenames(editor)) return;
  await changeLevelFiles(editor, {
    name: 'Duplicate',
    request: (known) => duplicateLevel(known, source),
    show: ({ duplicateSourceId, duplicateId, mapping }) => {
      // The copy goes in under duplicateSourceId so that the mapping can find it and give it its
      // number. An entry of the mapping without a level makes createReorderedLevels throw.
      showMovedLevels(editor, mapping, { ...source, id: duplicateSourceId, name: copyLevelName(source.name) });
      showLevel(editor, duplicateId);
      editor.toast(`Duplicated ${id} under itself.`);
    },
  });
}

function findRefusal(editor: EditorContext, { action, levelId }: LevelConfirmation): string | null {
  // These come first because the id of a rename need not belong to a level yet.
  if (action === 'rename' || action === 'play') return null;
  if (!editor.findLevel(levelId)) return `Level ${levelId} not found.`;
  if (action === 'delete')
    return editor.levels.length === 1 ? "Can't delete the last level." : findFixedReason(levelId);
  return getLevelOrderDraft(editor).includes(levelId) ? null : 'Only play-order levels can be duplicated.';
}

/** Refuses while a renamed level is unsaved, because the server moves files by their names. */
function requireSavedRenames(editor: EditorContext): boolean {
  const [renamed] = editor.pendingRenames.keys();
  if (renamed !== undefined) editor.refuse(`Save ${renamed} first: its file still has the old id.`);
  return renamed === undefined;
}

/** Applies new ids to the levels in the page after the server has renamed their files. Unsaved edits are kept. */
function showMovedLevels(editor: EditorContext, mapping: readonly LevelReorderEntry[], copy?: CatalogLevel): void {
  const added = copy ? [copy] : [];
  const saved = createReorderedLevels([...editor.savedLevels.values(), ...added], mapping);
  editor.levels = createReorderedLevels([...editor.levels, ...added], mapping);
  editor.savedLevels = new Map(saved.map((level) => [level.id, level]));
  editor.levelOrderDraft = null;
}

function noteSaved(editor: EditorContext, level: CatalogLevel): void {
  editor.savedLevels = new Map(editor.savedLevels).set(level.id, level);
}

export function hasUnsavedChanges(editor: EditorContext): boolean {
  const { changedMapping } = getLevelReorderState(getLevelOrderDraft(editor));
  // A draft that gives every level the id it already has is nothing to lose.
  const isArranged = editor.levelOrderDraft !== null && changedMapping.length > 0;
  return isArranged || isAiEditBlockingLevelChanges(editor) || editor.levels.some((level) => isUnsaved(editor, level));
}

/**
 * Returns a new map and leaves the given one as it was, which undo snapshots rely on for
 * pendingRenames. An undefined key removes nothing.
 */
function withoutKey<Value>(map: ReadonlyMap<string, Value>, key: string | undefined): ReadonlyMap<string, Value> {
  return new Map([...map].filter(([other]) => other !== key));
}
