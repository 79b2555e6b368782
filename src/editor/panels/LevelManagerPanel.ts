/*
 * Renders the play order with the settings of the current level, and the controls in the header.
 * Rows follow the order draft, and the difference between that order and the present numbers
 * decides which warnings appear and whether the order can be applied or reset. Name and size are
 * written to the level itself, whereas a new ID or another active level is passed on to the level
 * manager. While an AI edit blocks level changes, the whole panel and the level picker are
 * disabled.
 */
import type { CatalogLevel } from '../../game/levels/LevelDefinition.ts';
import { RECORD_ID_PATTERN } from '../../game/levels/LevelDefinition.ts';
import type { LevelReorderEntry } from '../../game/levels/LevelIds.ts';
import { formatLevelId, parseLevelNumber } from '../../game/levels/LevelIds.ts';
import { clampWorldSize, MAX_WORLD_SIZE, MIN_WORLD_SIZE } from '../../game/levels/WorldSize.ts';
import { isAiEditBlockingLevelChanges } from '../ai/AiEditBlocking.ts';
import { countOf } from '../ai/AiEdits.ts';
import type { EditorContext } from '../EditorContext.ts';
import { isCellKind, KIND_NAMES } from '../LevelItems.ts';
import { isUnsaved } from '../manager/LevelFileChanges.ts';
import { requestRename, selectLevel } from '../manager/LevelManager.ts';
import { getLevelOrderDraft, getLevelReorderState } from '../manager/LevelOrder.ts';
import { findReadOnlyReason } from '../manager/ReadOnlyLevels.ts';
import { describeLevelReorderImpacts, formatReorderWarning } from '../manager/ReorderImpacts.ts';
import { resizeWorld } from '../terrain/WorldResize.ts';
import { disabledIf, iconButton } from './PanelButtons.ts';
import type { Field } from './PanelFields.ts';
import { numberField, renderChoices, textField } from './PanelFields.ts';
import type { BoundField } from './PanelForms.ts';
import { bindEditorFields, bindLevelFields, renderField, renderFields } from './PanelForms.ts';
import type { Html } from './PanelHtml.ts';
import { html } from './PanelHtml.ts';
import { copyIconSvg, trashIconSvg } from './PanelIcons.ts';

const UNSAVED = 'Has unsaved edits';

const NAME_FIELD: Field<CatalogLevel> = textField({
  id: 'level-name',
  label: 'Name',
  canvas: 'none',
  read: ({ name }) => name,
  write: (level, name) => {
    // An emptied name is replaced, so that the level still has something to show in lists and
    // dialogs.
    level.name = name || 'Untitled';
  },
});

const SIZE_FIELDS = (['worldWidth', 'worldHeight'] as const).map((side) =>
  numberField<CatalogLevel>({
    id: side === 'worldWidth' ? 'level-width' : 'level-height',
    label: side === 'worldWidth' ? 'W' : 'H',
    bounds: { min: MIN_WORLD_SIZE, max: MAX_WORLD_SIZE, step: 1 },
    read: (level) => Math.round(level[side]),
    write: (level, size, { editor }) => {
      // Resizing changes the level and also returns how many things of each kind were outside the
      // new edge. Kinds with a count of 0 are dropped, so the list is empty if nothing was
      // affected.
      const outside = [...resizeWorld(level, { [side]: clampWorldSize(size) })].filter(([, count]) => count > 0);
      const list = outside.map(([kind, count]) => `${KIND_NAMES[kind].toLowerCase()} (${count})`).join(', ');
      // Resizing renumbers the cells, so the selection would refer to another cell.
      if (editor.selection && isCellKind(editor.selection.kind)) editor.selection = null;
      // The new size is already in place here. The message takes nothing back; it only tells what
      // the resize did to the items.
      if (list) editor.refuse(`Moved in or cut off at the new edge: ${list}. Ctrl+Z undoes it.`);
    },
  }),
);

const ID_FIELD: Field<EditorContext> = textField({
  id: 'level-id',
  label: 'ID',
  read: ({ currentLevelId }) => currentLevelId,
  write: (editor, text) => {
    // Text that parses as a level number is first brought to the standard form of an ID, so that
    // the checks below compare like with like. Other text is taken as typed.
    const levelNumber = parseLevelNumber(text);
    const id = levelNumber === null ? text : formatLevelId(levelNumber);
    // The level's own ID does not count as taken. Typing it again passes every branch below
    // without effect.
    const isTaken = id !== editor.currentLevelId && editor.findLevel(id) !== undefined;
    // The form is checked first, then uniqueness, and only then is the rename requested. IDs of
    // read-only levels count as taken even if the editor's list does not have them.
    if (!RECORD_ID_PATTERN.test(id)) editor.refuse('ID must match A-Z, 0-9, _ or -');
    else if (isTaken || findReadOnlyReason(id) !== null) editor.refuse('ID must be unique');
    else if (id !== editor.currentLevelId) requestRename(editor, id);
  },
});

/**
 * The two size fields must stay last: renderLevelManagerHtml cuts them off the end to show them as
 * a pair. A new field belongs before them.
 */
export function levelManagerFields(editor: EditorContext): BoundField[] {
  return [
    ...bindLevelFields(editor, [NAME_FIELD], (level) => level),
    ...bindEditorFields(editor, [ID_FIELD]),
    ...bindLevelFields(editor, SIZE_FIELDS, (level) => level),
  ];
}

export function renderLevelManagerHtml(editor: EditorContext): Html {
  const order = getLevelOrderDraft(editor);
  const { changedMapping } = getLevelReorderState(order);
  const isChanged = changedMapping.length > 0;
  // Without a draft, the order can still differ from the numbers. If only level-1 and level-3
  // exist, the second row should be number 2, so "Apply reorder" is enabled to close the gap,
  // while "Reset" stays disabled because nothing has been rearranged.
  const isArranged = editor.levelOrderDraft !== null;
  // The hint about a free number is false if it does not apply, and is filtered out so that the
  // length below counts real lines only.
  const warnings = [
    isChanged && !isArranged && html`<li>A number is free. "Apply reorder" closes the gap.</li>`,
    ...renderReorderImpacts(changedMapping),
  ].filter((line) => line !== false);
  const readOnlyReason = findReadOnlyReason(editor.currentLevelId);
  const fields = levelManagerFields(editor);
  return html`<fieldset${disabledIf(isAiEditBlockingLevelChanges(editor))}>
    <div class="panel-head">
      <h2>Play Order</h2>
      <button class="small" data-action="reset-level-order"${disabledIf(!isChanged || !isArranged)}>Reset</button>
    </div>
    <div class="level-fields fields">
      ${readOnlyReason !== null && html`<p class="fault">${readOnlyReason}</p>`}
      ${renderFields(fields.slice(0, -2))}
      <div class="pair short" role="group" aria-label="Level size">${fields.slice(-2).map(renderField)}</div>
    </div>
    <ol class="level-list scroll">${order.map((id, index) => renderLevelRow(editor, id, index, order.length))}</ol>
    ${warnings.length > 0 && html`<ul class="level-warnings scroll">${warnings}</ul>`}
    <div class="panel-foot">
      <button class="primary" data-action="apply-level-order"${disabledIf(!isChanged)}>Apply reorder</button>
    </div>
  </fieldset>`;
}

/** Lists the parts of the game that apply to another level after the reorder. */
export function renderReorderImpacts(changes: readonly LevelReorderEntry[]): Html[] {
  // Without impacts the result is empty, so the heading line never stands alone.
  const impacts = describeLevelReorderImpacts(changes);
  if (impacts.length === 0) return [];
  return [
    html`<li>These belong to a number, whichever level has it:</li>`,
    // The word joiner keeps the arrow from being split between two lines.
    ...impacts.map((impact) => html`<li>${formatReorderWarning(impact).replace('->', '-\u2060>')}</li>`),
  ];
}

function renderLevelRow(editor: EditorContext, id: string, index: number, count: number): Html {
  const level = editor.findLevel(id);
  // A row whose level is not found shows its ID as the name and is not marked as edited.
  const name = level?.name ?? id;
  const isEdited = level !== undefined && isUnsaved(editor, level);
  // The index counts from zero and level numbers from one: level-3 at index 2 is in its place, at
  // index 1 it has moved. An ID that is not numbered gives null and is therefore marked as moved
  // at any position.
  const isMoved = parseLevelNumber(id) !== index + 1;
  // Repeated on the row and on each of its buttons, so that the level can be read from whichever
  // element is clicked or dragged.
  const data = html` data-level-id="${id}"`;
  const style = 'quiet';
  // The draggable attribute needs the words "true" or "false", hence the conversion to a string.
  // The first row cannot move up, the last cannot move down, and the only remaining level cannot
  // be deleted.
  return html`<li class="level-row${id === editor.currentLevelId && html` is-current`}${isMoved && html` is-moved`}${isEdited && html` is-unsaved`}" draggable="${String(!isAiEditBlockingLevelChanges(editor))}"${data}>
    <span class="drag-handle" aria-hidden="true">↕</span>
    <button class="level-pick" data-action="select-level"${isEdited && html` title="${UNSAVED}"`}${data}>
      <span class="level-number">#${index + 1}</span><span class="level-name">${name}</span><span class="level-id">${id}</span>
    </button>
    <span class="row-actions">
      ${iconButton({ action: 'move-level-up', title: 'Move level up', label: `Move ${name} up`, icon: html`↑`, style, data, isDisabled: index === 0 })}
      ${iconButton({ action: 'move-level-down', title: 'Move level down', label: `Move ${name} down`, icon: html`↓`, style, data, isDisabled: index === count - 1 })}
      ${iconButton({ action: 'request-duplicate-level', title: 'Duplicate level', label: `Duplicate ${name}`, icon: copyIconSvg, style, data })}
      ${iconButton({ action: 'request-delete-level', title: 'Delete level', label: `Delete ${name}`, icon: trashIconSvg, style: 'danger quiet', data, isDisabled: editor.levels.length === 1 })}
    </span>
  </li>`;
}

/**
 * Written out by hand instead of through a field maker, because its choices are the editor's
 * levels and it must be disabled during a blocking AI edit.
 */
const ACTIVE_LEVEL: Field<EditorContext> = {
  id: 'active-level',
  label: 'Active level',
  style: 'row',
  render: (editor) => {
    const levels = editor.levels.map((level) => {
      const { id, name } = level;
      // A dot after the ID marks a level with unsaved edits, as an option holds only plain text.
      return { value: id, label: `${name} (${id})${isUnsaved(editor, level) ? ' •' : ''}` };
    });
    const options = renderChoices(levels, editor.currentLevelId);
    return html`<select id="active-level" aria-label="Active level"${disabledIf(isAiEditBlockingLevelChanges(editor))}>${options}</select>`;
  },
  change: (editor, { value }) => selectLevel(editor, value),
};

export function headerFields(editor: EditorContext): BoundField[] {
  return bindEditorFields(editor, [ACTIVE_LEVEL]);
}

export function renderHeaderControlsHtml(editor: EditorContext): Html {
  const isEdited = isUnsaved(editor, editor.currentLevel);
  // Saving is asked about separately from other level changes, so "Save level" and "+ New" can be
  // disabled independently. A level with a read-only reason cannot be saved at all. The absence of
  // edits does not disable saving; it only removes the mark and the tooltip.
  const isSavingBlocked =
    isAiEditBlockingLevelChanges(editor, 'saving') || findReadOnlyReason(editor.currentLevelId) !== null;
  return html`${headerFields(editor).map(({ render }) => render())}
    ${editor.hasStagedAiEdits && html`<span class="ai-badge" title="AI edits are staged, not saved">AI edited · ${countOf(editor.aiEditLayerCount, 'AI layer')}</span>`}
    <button data-action="new-level"${disabledIf(isAiEditBlockingLevelChanges(editor))}>+ New</button>
    <button class="primary${isEdited && html` is-unsaved`}" data-action="save"${isEdited && html` title="${UNSAVED}"`}${disabledIf(isSavingBlocked)}>Save level</button>`;
}
