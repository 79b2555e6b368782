import { cssColor } from '../../game/core/Colors.ts';
import { clamp } from '../../game/core/Numbers.ts';
import type { CatalogLevel } from '../../game/levels/LevelDefinition.ts';
import type { CanvasRedrawMode, EditorContext } from '../EditorContext.ts';
import type { Html } from './PanelHtml.ts';
import { html } from './PanelHtml.ts';

// Panels list their fields as data: what each field shows, and what a change of it does. To add a field, add an entry.

/** The editor and the level that a field's owner belongs to. */
export interface FieldScene {
  editor: EditorContext;
  level: CatalogLevel;
}

/**
 * Where the control is: beside its label, at the end of the row ('switch'), below it ('stacked'), or with another field
 * in one row ('short').
 */
export type FieldStyle = 'row' | 'stacked' | 'switch' | 'short';

interface FieldBasics<Owner> {
  id: string;
  label: string;
  style?: FieldStyle;
  /** The part of the canvas that shows a change; all of it by default. */
  canvas?: CanvasRedrawMode;
  isShown?: (owner: Owner) => boolean;
  /** Explanation that appears while the pointer rests on the field. */
  tip?: string;
  /** Text below the field. */
  note?: (owner: Owner) => string;
  /** Whether a change takes effect while the control is still being dragged. */
  isLive?: boolean;
  /** Message for an emptied number field. Without one, the field returns to its value in silence. */
  emptyRefusal?: string | undefined;
}

interface FieldRecord<Owner, Value> extends FieldBasics<Owner> {
  read: (owner: Owner) => Value;
  write: (owner: Owner, value: Value, scene: FieldScene) => void;
}

export type FieldControl = Pick<HTMLInputElement, 'value'> & Partial<Pick<HTMLInputElement, 'checked'>>;

export interface Field<Owner> extends FieldBasics<Owner> {
  style: FieldStyle;
  render: (owner: Owner, level: CatalogLevel) => Html;
  change: (owner: Owner, control: FieldControl, scene: FieldScene) => void;
}

export interface Bounds {
  min?: number;
  max?: number;
  step?: number;
}

interface NumberBounds extends Bounds {
  /** Highest number that can be typed, if the arrow keys stop earlier, at `max`. */
  typedMax?: number;
}

export function textField<Owner>(record: FieldRecord<Owner, string>): Field<Owner> {
  return {
    style: 'row',
    ...record,
    render: (owner) => html`<input type="text" id="${record.id}" value="${record.read(owner)}" />`,
    change: (owner, { value }, scene) => record.write(owner, value.trim(), scene),
  };
}

interface NumberRecord<Owner> extends FieldRecord<Owner, number> {
  bounds?: NumberBounds | ((owner: Owner, level: CatalogLevel) => NumberBounds);
  unit?: string;
  /** Whether `write` checks the number itself. It then gets whatever was typed, and NaN for an empty field. */
  hasOwnCheck?: boolean;
}

/** Creates a number field. Typed values are clamped to the bounds, and an empty field keeps its value. */
export function numberField<Owner>(options: NumberRecord<Owner>): Field<Owner> {
  const { bounds = {}, unit, hasOwnCheck = false, ...record } = options;
  const boundsOf = (owner: Owner, level: CatalogLevel): NumberBounds =>
    typeof bounds === 'function' ? bounds(owner, level) : bounds;
  return {
    style: 'short',
    ...record,
    render: (owner, level) => {
      const input = html`<input type="number" id="${record.id}" value="${record.read(owner)}"${boundsHtml(boundsOf(owner, level))} />`;
      return unit === undefined ? input : html`<span class="with-unit">${input}${unit}</span>`;
    },
    change: (owner, { value }, scene) => {
      const typed = value === '' ? Number.NaN : Number(value);
      const { min = -Infinity, max = Infinity, typedMax = max } = boundsOf(owner, scene.level);
      if (hasOwnCheck) record.write(owner, typed, scene);
      else if (!Number.isNaN(typed)) record.write(owner, clamp(typed, min, typedMax), scene);
      else if (record.emptyRefusal !== undefined) scene.editor.refuse(record.emptyRefusal);
    },
  };
}

/** Creates a slider with a number field beside it. Typed values go through the slider, which enforces the bounds. */
export function rangeField<Owner>({
  bounds,
  ...record
}: FieldRecord<Owner, number> & { bounds: Required<Bounds> }): Field<Owner> {
  const { id, label } = record;
  return {
    style: 'row',
    ...record,
    render: (owner) => renderRangeNumberHtml(id, label, record.read(owner), bounds),
    change: (owner, { value }, scene) => {
      if (value !== '') record.write(owner, Number(value), scene);
      else if (record.emptyRefusal !== undefined) scene.editor.refuse(record.emptyRefusal);
    },
  };
}

export function renderRangeNumberHtml(id: string, label: string, value: number, bounds: Required<Bounds>): Html {
  const limits = boundsHtml(bounds);
  const shown = Number.isInteger(bounds.step) ? Math.round(value) : value;
  return html`<span class="range-number"><input type="range" id="${id}"${limits} value="${shown}" /><input type="number" data-range-number-for="${id}" aria-label="${label}"${limits} value="${shown}" /></span>`;
}

export function colorField<Owner>(record: FieldRecord<Owner, number>): Field<Owner> {
  return {
    style: 'row',
    isLive: true,
    ...record,
    render: (owner) => html`<input type="color" id="${record.id}" value="${cssColor(record.read(owner))}" />`,
    change: (owner, { value }, scene) => record.write(owner, hexInputToColor(value), scene),
  };
}

export function switchField<Owner>(record: FieldRecord<Owner, boolean>): Field<Owner> {
  return {
    style: 'switch',
    ...record,
    render: (owner) => html`<input type="checkbox" id="${record.id}"${record.read(owner) && html` checked`} />`,
    change: (owner, { checked = false }, scene) => record.write(owner, checked, scene),
  };
}

export interface Choice<Value> {
  value: Value;
  label: string;
}

export function choicesOf<Value extends string>(values: readonly Value[]): Choice<Value>[] {
  return values.map((value) => ({ value, label: value }));
}

export function selectField<Owner, Value extends string | number>({
  choices,
  ...record
}: FieldRecord<Owner, Value> & { choices: readonly Choice<Value>[] }): Field<Owner> {
  return {
    style: 'row',
    ...record,
    render: (owner) =>
      html`<select id="${record.id}" aria-label="${record.label}">${renderChoices(choices, record.read(owner))}</select>`,
    change: (owner, control, scene) => {
      const choice = choices.find(({ value }) => String(value) === control.value);
      if (choice) record.write(owner, choice.value, scene);
    },
  };
}

export function renderChoices<Value extends string | number>(choices: readonly Choice<Value>[], chosen: Value): Html[] {
  return choices.map(
    ({ value, label }) => html`<option value="${value}"${value === chosen && html` selected`}>${label}</option>`,
  );
}

function boundsHtml({ min, max, step }: Bounds): Html {
  return html`${min !== undefined && html` min="${min}"`}${max !== undefined && html` max="${max}"`}${step !== undefined && html` step="${step}"`}`;
}

function hexInputToColor(text: string): number {
  return Number.parseInt(text.slice(1), 16) || 0;
}
