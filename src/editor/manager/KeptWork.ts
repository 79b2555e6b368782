import type { CatalogLevel } from '../../game/levels/LevelDefinition.ts';
import { sortLevelsForCatalog } from '../../game/levels/LevelIds.ts';
import type { EditorContext } from '../EditorContext.ts';
import { fileIdOf, isUnsaved } from './LevelFileChanges.ts';

/** The parts of the editor's state that are restored when the designer returns from playing. */
const KEPT_FIELDS = [
  'currentLevelId',
  'selection',
  'undoHistory',
  'tool',
  'roadBrush',
  'waterBrush',
  'boundaryDensity',
  'grassDensity',
  'obstacleKind',
  'cropType',
  'cropGardenBedStyle',
  'cropTreeSkin',
  'cropBlocksMovementUntilCut',
  'enemyKind',
  'decorKind',
  'decorScale',
  'regionColor',
  'regionRadius',
  'previewTier',
  'levelOrderDraft',
  'pendingRenames',
  'fileVersions',
  'aiEditPrompt',
  'aiEditModelId',
  'aiEditDraftJson',
  'aiEditSession',
] as const satisfies readonly (keyof EditorContext)[];

/** Number of undo records that are kept. Each holds a whole level, and the browser stores 5 MB at most. */
const KEPT_EDITS = 30;

interface KeptWork extends Pick<EditorContext, (typeof KEPT_FIELDS)[number]> {
  unsavedLevels: readonly CatalogLevel[];
}

/** Returns everything that would be lost when the page is left, as text. */
export function writeWork(editor: Readonly<EditorContext>): string {
  const work = {
    ...Object.fromEntries(KEPT_FIELDS.map((field) => [field, editor[field]])),
    undoHistory: editor.undoHistory.slice(-KEPT_EDITS),
    unsavedLevels: editor.levels.filter((level) => isUnsaved(editor, level)),
  };
  return JSON.stringify(work, (_, value) => (value instanceof Map ? [...value] : value));
}

/** Restores the work in a page that has just read the level files. */
export function resumeWork(editor: EditorContext, text: string): void {
  const work: KeptWork = JSON.parse(text, (key, value) => (key === 'pendingRenames' ? new Map(value) : value));
  const { unsavedLevels, fileVersions: knownVersions, undoHistory, ...state } = work;
  const { fileVersions } = editor;
  Object.assign(editor, state);
  const unsavedIds = new Set(unsavedLevels.map(({ id }) => fileIdOf(editor, id)));
  editor.levels = sortLevelsForCatalog([...editor.levels.filter(({ id }) => !unsavedIds.has(id)), ...unsavedLevels]);
  // If somebody else has changed a file meanwhile, saving must detect it, and an undo could bring back a lost level.
  const changedIds = Object.keys(knownVersions).filter((id) => knownVersions[id] !== fileVersions[id]);
  const known = Object.entries(knownVersions).filter(([id]) => unsavedIds.has(id));
  editor.fileVersions = { ...fileVersions, ...Object.fromEntries(known) };
  editor.undoHistory = changedIds.length === 0 ? undoHistory : [];
}
