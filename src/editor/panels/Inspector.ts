/*
 * Shows what is selected: a short summary, and below it the editable fields of the item with a
 * button to delete it. Fields are chosen by kind from ITEM_FIELDS and look their item up by id in
 * the level, so no item is held between renders. Road and other cells have no fields and are
 * described by the column and row in their key. If the selected item is gone, the summary stays
 * and the section with the fields is left out.
 */
import type { CatalogLevel } from '../../game/levels/LevelDefinition.ts';
import { parseRoadCellKey } from '../../game/levels/LevelGrid.ts';
import { clampBoundaryDensity, clampGrassDensity } from '../../game/levels/Strokes.ts';
import type { EditorContext } from '../EditorContext.ts';
import type { ItemKind, SelectionRef } from '../LevelItems.ts';
import { findItem, isCellKind, KIND_NAMES } from '../LevelItems.ts';
import { ITEM_FIELDS } from './ItemFields.ts';
import type { BoundField } from './PanelForms.ts';
import { bindLevelFields, renderFields } from './PanelForms.ts';
import type { Html } from './PanelHtml.ts';
import { html } from './PanelHtml.ts';
import { closeIconSvg } from './PanelIcons.ts';

/**
 * Gives an empty list both without a selection and for a cell, so callers need not tell the two
 * apart.
 */
export function selectionFields(editor: EditorContext): BoundField[] {
  const { selection } = editor;
  return selection && !isCellKind(selection.kind) ? itemFields(editor, selection.kind, selection.id) : [];
}

/**
 * The type parameter ties the list of fields to the item that is looked up, so that fields of one
 * kind are not bound to an item of another.
 */
function itemFields<Kind extends ItemKind>(editor: EditorContext, kind: Kind, id: string | undefined): BoundField[] {
  return bindLevelFields(editor, ITEM_FIELDS[kind], (level) => findItem(level, kind, id));
}

/**
 * Null means that nothing is selected. A selection whose item is gone still gets the summary and
 * the close button.
 */
export function renderContextHtml(editor: EditorContext): Html | null {
  const { selection, currentLevel } = editor;
  if (!selection) return null;
  return html`
    <button class="icon-button quiet" data-action="close-selection" title="Close selection" aria-label="Close selection">${closeIconSvg}</button>
    <section class="selection-summary"><h2>Selection</h2><p>${describeSelection(currentLevel, selection)}</p></section>
    ${isThere(currentLevel, selection) && renderItemHtml(editor, selection)}`;
}

/** Whether the selected thing still exists. A cell exists even if it is empty. */
function isThere(level: CatalogLevel, { kind, id }: SelectionRef): boolean {
  return isCellKind(kind) || findItem(level, kind, id) !== undefined;
}

/**
 * The gate has fields but no delete button; all other kinds have one, cells included.
 */
function renderItemHtml(editor: EditorContext, { kind, id }: SelectionRef): Html {
  const isCell = isCellKind(kind);
  const name = isCell ? describeCell(id ?? '') : (id ?? 'Extraction zone');
  return html`<section class="selection-item">
    <header><h2>Selected ${KIND_NAMES[kind]}</h2><p class="note">${name}</p></header>
    <div class="fields">
      ${renderFields(selectionFields(editor))}
      ${kind !== 'gate' && html`<button class="danger" data-action="delete-selection">${isCell ? 'Delete cell' : 'Delete'}</button>`}
    </div>
  </section>`;
}

/**
 * Cells are handled first because they have no item to find. For a missing item, the id, or else
 * the kind, is all that can be told.
 */
export function describeSelection(level: CatalogLevel, { kind, id }: SelectionRef): string {
  if (isCellKind(kind)) return `${kind} ${describeCell(id ?? '')}`;
  const item = findItem(level, kind, id);
  if (!item) return id ?? kind;
  // Having points marks a stroke. Its density is clamped as in the density fields, so summary and
  // slider agree even if the stored value is out of range.
  if ('points' in item) {
    const density = kind === 'grass' ? clampGrassDensity(item.density) : clampBoundaryDensity(item.density);
    return `${id} · density ${density} · ${item.points.length} points`;
  }
  // False for an item without a width; the filter at the end then drops it.
  const size = 'width' in item && `${item.width} x ${item.height}`;
  if (kind === 'gate') return `gate x ${item.x}, y ${item.y}, ${size}`;
  if (kind === 'windmill') return `windmill x ${item.x}, y ${item.y}`;
  const place = `x ${Math.round(item.x)}, y ${Math.round(item.y)}`;
  const decorKind = kind === 'decor' && 'kind' in item && item.kind;
  // Parts that do not apply are dropped before joining, so no stray separators appear: an item
  // without a size at x 12.4, y 40 ends in "x 12, y 40".
  return [id, decorKind, place, size].filter(Boolean).join(' · ');
}

function describeCell(key: string): string {
  const { column, row } = parseRoadCellKey(key);
  return `column ${column}, row ${row}`;
}
