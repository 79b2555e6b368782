import { errorMessage } from '../../game/core/ErrorMessages.ts';
import type { CatalogLevel } from '../../game/levels/LevelDefinition.ts';
import { parseLevelFile } from '../../game/levels/LevelFile.ts';
import { sortLevelsForCatalog } from '../../game/levels/LevelIds.ts';
import { normalizeLevelDefinition } from '../../game/levels/LevelNormalizer.ts';
import type { EditorContext } from '../EditorContext.ts';
import { levelsEqual } from '../history/UndoHistory.ts';
import type { ChangedFiles, FileChangeName, PendingFileChange } from './FileConflict.ts';
import { FileConflict } from './FileConflict.ts';
import { showLevelFault } from './LevelFaults.ts';
import type { FilesWritten, FileVersions } from './LevelServerClient.ts';
import { fileVersionOf, RequestRefusal } from './LevelServerClient.ts';

/** Number of files that a message lists by name; it only counts the others. */
const NAMED_FILES = 3;

interface FileChange<Answer extends FilesWritten> {
  name: FileChangeName;
  request: (known: FileVersions) => Promise<Answer>;
  /** Updates the page after the files have changed. */
  show: (answer: Answer) => void;
}

/** Runs one change of the files at a time, so that a second click does not repeat it. */
export async function changeLevelFiles<Answer extends FilesWritten>(
  editor: EditorContext,
  change: FileChange<Answer>,
): Promise<void> {
  const { name, request, show } = change;
  if (editor.isChangingLevelFiles) {
    editor.refuse('Wait until the level files are written.');
    return;
  }
  editor.isChangingLevelFiles = true;
  try {
    const answer = await request(editor.fileVersions);
    editor.finishGesture();
    noteVersions(editor, answer.versions);
    show(answer);
  } catch (error) {
    if (error instanceof FileConflict) {
      editor.pendingFileChange = { ...error.files, name, repeat: () => changeLevelFiles(editor, change) };
      editor.renderSidebar();
    } else {
      const status = error instanceof RequestRefusal ? ` (${error.status})` : '';
      const reason = error instanceof RequestRefusal ? error.reason : errorMessage(error);
      editor.refuse(`${name} failed${status}: ${showLevelFault(editor, reason)}`);
    }
  } finally {
    editor.isChangingLevelFiles = false;
  }
}

export function cancelFileChange(editor: EditorContext): void {
  editor.pendingFileChange = null;
  editor.renderSidebar();
}

/**
 * Whether the pending change can still be carried out. Reorder and Duplicate rename files, so every level that they
 * touch must exist both in this page and on the server.
 */
export function canForceFileChange(
  { savedLevels }: Readonly<EditorContext>,
  { name, blocking, texts }: PendingFileChange,
): boolean {
  const isRenumbering = name === 'Reorder' || name === 'Duplicate';
  return !isRenumbering || blocking.every((id) => savedLevels.has(id) && texts[id] !== null);
}

/** Carries out the pending change. This overwrites what somebody else has changed in its files. */
export async function forceFileChange(editor: EditorContext): Promise<void> {
  const { pendingFileChange } = editor;
  if (!pendingFileChange) return;
  const { blocking, texts, repeat } = pendingFileChange;
  cancelFileChange(editor);
  noteVersions(editor, Object.fromEntries(blocking.map((id) => [id, versionOf(texts[id])])));
  await repeat();
}

/**
 * Drops the pending change and loads the files that somebody else has changed. Levels with unsaved edits are loaded
 * only if their files blocked the change.
 */
export function loadChangedFiles(editor: EditorContext): void {
  const { pendingFileChange, levels, savedLevels, pendingRenames, currentLevelId } = editor;
  if (!pendingFileChange) return;
  cancelFileChange(editor);
  const { blocking, texts } = pendingFileChange;
  const edited = levels.filter((level) => isUnsaved(editor, level)).map(({ id }) => fileIdOf(editor, id));
  const ids = new Set(Object.keys(texts).filter((id) => blocking.includes(id) || !edited.includes(id)));
  try {
    const loaded = [...ids].flatMap((id) => readLevel(id, texts[id]));
    // An unsaved rename is taken back if a loaded level has the new id.
    const others = levels
      .filter(({ id }) => !ids.has(fileIdOf(editor, id)))
      .map((level) => (ids.has(level.id) ? { ...level, id: fileIdOf(editor, level.id) } : level));
    const nextId = ids.has(fileIdOf(editor, currentLevelId)) ? fileIdOf(editor, currentLevelId) : currentLevelId;
    editor.levels = sortLevelsForCatalog([...others, ...loaded]);
    editor.savedLevels = new Map([
      ...[...savedLevels].filter(([id]) => !ids.has(id)),
      ...loaded.map((level) => [level.id, level] as const),
    ]);
    editor.pendingRenames = new Map([...pendingRenames].filter((renaming) => !renaming.some((id) => ids.has(id))));
    editor.levelOrderDraft = null;
    noteVersions(editor, Object.fromEntries([...ids].map((id) => [id, versionOf(texts[id])])));
    showLevel(editor, [nextId, ...successorIds(levels, currentLevelId)].find((id) => editor.findLevel(id)) ?? '');
    editor.toast(describeLoaded(pendingFileChange));
  } catch (error) {
    editor.refuse(`Load failed: ${errorMessage(error)}`);
  }
}

function describeLoaded({ blocking, texts }: ChangedFiles): string {
  const removed = blocking.filter((id) => texts[id] === null);
  const changed = blocking.filter((id) => texts[id] !== null);
  const sentences = [
    ...(changed.length > 0 ? [`Loaded ${fileNames(changed)}`] : []),
    ...(removed.length > 0 ? [`Removed ${fileNames(removed)}`] : []),
  ];
  return sentences.join('. ');
}

/** Shows a level after the files have changed. Clears the undo history, which could restore levels without a file. */
export function showLevel(editor: EditorContext, id: string): void {
  if (id !== editor.currentLevelId) editor.selection = null;
  editor.currentLevelId = id;
  editor.undoHistory = [];
  editor.renderAll();
}

/** Returns the ids of all levels, first this one, then those that take its place if it is gone, nearest first. */
export function successorIds(levels: readonly CatalogLevel[], id: string): string[] {
  const place = levels.findIndex((level) => level.id === id);
  return [...levels.slice(place), ...levels.slice(0, place).reverse()].map((level) => level.id);
}

/** Returns the id of the level's file, which keeps the old id until a renamed level is saved. */
export function fileIdOf({ pendingRenames }: Readonly<EditorContext>, id: string): string {
  return pendingRenames.get(id) ?? id;
}

export function isUnsaved(editor: Readonly<EditorContext>, level: CatalogLevel): boolean {
  const saved = editor.savedLevels.get(fileIdOf(editor, level.id));
  return !saved || !levelsEqual(saved, level);
}

/** Returns a text such as "level-3.json, level-4.json and 12 more". */
export function fileNames(ids: readonly string[]): string {
  const names = ids.slice(0, NAMED_FILES).map((id) => `${id}.json`);
  const others = ids.length - names.length;
  return `${names.join(', ')}${others > 0 ? ` and ${others} more` : ''}`;
}

/** Returns no level for a deleted file. */
function readLevel(id: string, text: string | null | undefined): CatalogLevel[] {
  return typeof text === 'string' ? [normalizeLevelDefinition(parseLevelFile(id, text), id)] : [];
}

function versionOf(text: string | null | undefined): number | null {
  return typeof text === 'string' ? fileVersionOf(text) : null;
}

function noteVersions(editor: EditorContext, versions: FilesWritten['versions']): void {
  const known = new Map(Object.entries(editor.fileVersions));
  for (const [id, version] of Object.entries(versions)) {
    if (version === null) known.delete(id);
    else known.set(id, version);
  }
  editor.fileVersions = Object.fromEntries(known);
}
