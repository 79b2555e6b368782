import type { CatalogLevel } from '../../game/levels/LevelDefinition.ts';
import type { EditorContext } from '../EditorContext.ts';
import { adjustLevel, mutateLevel } from '../history/LevelEdits.ts';
import type { Field, FieldControl, FieldStyle } from './PanelFields.ts';
import type { Html } from './PanelHtml.ts';
import { html } from './PanelHtml.ts';

/** A field with its owner, ready to be rendered and changed. */
export interface BoundField {
  id: string;
  label: string;
  style: FieldStyle;
  isLive: boolean;
  note: string | null;
  tip: string | null;
  render: () => Html;
  change: (control: FieldControl) => void;
}

/** Binds fields to something in the current level. Each change is an edit, and does nothing if the owner is gone. */
export function bindLevelFields<Owner>(
  editor: EditorContext,
  fields: readonly Field<Owner>[],
  findOwner: (level: CatalogLevel) => Owner | undefined,
): BoundField[] {
  const owner = findOwner(editor.currentLevel);
  if (owner === undefined) return [];
  return bindFields(editor, fields, owner, ({ isLive, canvas, change }, control) => {
    const edit = isLive ? adjustLevel : mutateLevel;
    edit(
      editor,
      (level) => {
        const target = findOwner(level);
        if (target !== undefined) change(target, control, { editor, level });
      },
      { canvas },
    );
  });
}

/** Binds fields to the editor itself, such as the options of a tool. They do not change the level. */
export function bindEditorFields(editor: EditorContext, fields: readonly Field<EditorContext>[]): BoundField[] {
  return bindFields(editor, fields, editor, ({ canvas = 'none', change }, control) => {
    change(editor, control, { editor, level: editor.currentLevel });
    editor.renderAll(canvas);
  });
}

function bindFields<Owner>(
  editor: EditorContext,
  fields: readonly Field<Owner>[],
  owner: Owner,
  change: (field: Field<Owner>, control: FieldControl) => void,
): BoundField[] {
  return fields
    .filter(({ isShown }) => isShown?.(owner) ?? true)
    .map((field) => ({
      id: field.id,
      label: field.label,
      style: field.style,
      isLive: field.isLive ?? false,
      note: field.note?.(owner) ?? null,
      tip: field.tip ?? null,
      render: () => field.render(owner, editor.currentLevel),
      change: (control) => change(field, control),
    }));
}

/** Renders the fields below each other, with short ones in pairs. */
export function renderFields(fields: readonly BoundField[]): Html[] {
  const rows: Html[] = [];
  for (let index = 0; index < fields.length; index++) {
    const [field, next] = fields.slice(index);
    if (field?.style === 'short' && next?.style === 'short') {
      rows.push(html`<div class="pair short">${renderField(field)}${renderField(next)}</div>`);
      index++;
    } else if (field) {
      rows.push(renderField(field));
    }
  }
  return rows;
}

export function renderField({ label, style, note, tip, render }: BoundField): Html {
  return html`<label class="field ${style}"${tip !== null && html` title="${tip}"`}><span>${label}</span>${render()}</label>${note !== null && html`<p class="note">${note}</p>`}`;
}
