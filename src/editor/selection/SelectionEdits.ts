import type { Point } from '../../game/core/Geometry.ts';
import { roundToHundredths } from '../../game/core/Numbers.ts';
import type { CatalogLevel } from '../../game/levels/LevelDefinition.ts';
import { sortRoadCells } from '../../game/levels/LevelGrid.ts';
import { requireNoStagedAiEdits } from '../ai/AiEditBlocking.ts';
import type { EditorContext } from '../EditorContext.ts';
import { mutateLevel, startGestureEdit } from '../history/LevelEdits.ts';
import { recordUndoIfChanged } from '../history/UndoHistory.ts';
import type { CellKind, SelectionRef } from '../LevelItems.ts';
import { CELL_FIELDS, findItem, gridOf, isCellKind, itemLists } from '../LevelItems.ts';
import type { PlaceableKind } from '../rules/PlacementRules.ts';
import { changeItem, trySetFarmingWindmillPlacement } from '../rules/PlacementRules.ts';
import { placeInWorld } from '../rules/WorldBounds.ts';

const ARROWS: Readonly<Record<string, Readonly<Point>>> = {
  ArrowLeft: { x: -1, y: 0 },
  ArrowRight: { x: 1, y: 0 },
  ArrowUp: { x: 0, y: -1 },
  ArrowDown: { x: 0, y: 1 },
};
const LONG_STEP = 10;

/** Things that can be dragged and nudged: everything except cells and lines, which are painted. */
export type MovableRef = SelectionRef & { readonly kind: PlaceableKind | 'windmill' };

export function isDraggableSelection(ref: SelectionRef): ref is MovableRef {
  return !isCellKind(ref.kind) && ref.kind !== 'grass' && ref.kind !== 'boundary';
}

/** Moves the thing's position or top left corner as near to the target as the world allows, unless a rule refuses. */
export function moveSelectionTo(editor: EditorContext, { kind, id }: MovableRef, target: Readonly<Point>): void {
  const level = editor.currentLevel;
  if (kind === 'windmill') {
    if (level.windmill) trySetFarmingWindmillPlacement(editor, level, { ...level.windmill, ...target });
    return;
  }
  const item = findItem(level, kind, id);
  if (!item) return;
  const place = placeInWorld(level, item, target);
  changeItem(editor, level, kind, item, { x: roundToHundredths(place.x), y: roundToHundredths(place.y) });
}

/** Returns whether the key was an arrow key and has been handled. */
export function nudgeSelectionFromKey(editor: EditorContext, event: KeyboardEvent): boolean {
  const { selection } = editor;
  const direction = ARROWS[event.key];
  if (!direction || !selection || !isDraggableSelection(selection)) return false;
  if (!requireNoStagedAiEdits(editor, 'nudging selection')) {
    event.preventDefault();
    return true;
  }
  const item = findItem(editor.currentLevel, selection.kind, selection.id);
  if (!item) return false;
  event.preventDefault();
  const step = event.shiftKey ? LONG_STEP : 1;
  const before = startGestureEdit(editor);
  moveSelectionTo(editor, selection, { x: item.x + direction.x * step, y: item.y + direction.y * step });
  recordUndoIfChanged(editor, before);
  editor.renderAll('entities');
  return true;
}

export function deleteSelection(editor: EditorContext): void {
  const { selection } = editor;
  if (!selection || !requireNoStagedAiEdits(editor, 'deleting selection')) return;
  const { kind, id } = selection;
  if (kind === 'gate') {
    // A right press has just selected it.
    editor.renderAll('selection');
    editor.refuse('Gate cannot be deleted — move it instead.');
    return;
  }
  // Cleared before the edit, so that an undo restores the thing without selecting it.
  editor.selection = null;
  mutateLevel(
    editor,
    (level) => {
      if (isCellKind(kind)) deleteCell(level, kind, id);
      else if (kind === 'windmill') delete level.windmill;
      else removeItem(itemLists(level)[kind], id);
    },
    { canvas: isCellKind(kind) ? 'terrain' : 'entities' },
  );
}

export function closeSelection(editor: EditorContext): void {
  if (!editor.selection) return;
  const { kind } = editor.selection;
  editor.selection = null;
  editor.renderAll(kind === 'windmill' ? 'entities' : 'selection');
}

function removeItem(items: { id?: string | undefined }[], id: string): void {
  const index = items.findIndex((item) => item.id === id);
  if (index >= 0) items.splice(index, 1);
}

function deleteCell(level: CatalogLevel, kind: CellKind, key: string): void {
  const { cells } = gridOf(level, kind);
  cells.delete(key);
  level[CELL_FIELDS[kind].own] = sortRoadCells(cells);
}
