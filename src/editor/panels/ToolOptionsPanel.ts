/*
 * Describes, for each tool, the options that appear below the tool buttons, and renders both. A
 * tool's entry in one table gives its fields, note and buttons. Fields read and write properties
 * of the editor, not the level, and a change renders the editor again, so notes and conditional
 * fields follow the new values. Buttons only carry an action name in their markup; what they do is
 * decided elsewhere.
 */
import {
  BOUNDARY_DENSITY_MAX,
  BOUNDARY_DENSITY_MIN,
  GRASS_DENSITY_MAX,
  GRASS_DENSITY_MIN,
} from '../../game/levels/Strokes.ts';
import type { EditorContext } from '../EditorContext.ts';
import type { EditorTool } from '../tools/EditorCatalogs.ts';
import {
  CELL_BRUSHES,
  EDITOR_CROP_TYPES,
  EDITOR_DECOR_KINDS,
  EDITOR_ENEMY_KINDS,
  EDITOR_OBSTACLE_KINDS,
  EDITOR_TOOLS,
  GARDEN_BED_STYLE_NOTE,
  GRASS_DENSITY_REFUSAL,
  TREE_SKIN_OPTIONS,
} from '../tools/EditorCatalogs.ts';
import type { Choice, Field } from './PanelFields.ts';
import { choicesOf, colorField, rangeField, selectField, switchField } from './PanelFields.ts';
import type { BoundField } from './PanelForms.ts';
import { bindEditorFields, renderFields } from './PanelForms.ts';
import type { Html } from './PanelHtml.ts';
import { html } from './PanelHtml.ts';

/** A tool's options below the tool buttons: settings for what it does next, and actions on the whole level. */
interface ToolOptions {
  fields: readonly Field<EditorContext>[];
  /**
   * A function, because the text may depend on the editor's present state, such as the previewed
   * tier. It is called at each render.
   */
  note?: (editor: EditorContext) => string;
  buttons?: readonly { action: string; label: string; isDanger?: boolean }[];
}

/**
 * Labels are the brush names with a capital first letter, so 'abc' would be shown as 'Abc'. The
 * value keeps its spelling, since it is what gets stored.
 */
const BRUSH_CHOICES: readonly Choice<(typeof CELL_BRUSHES)[number]>[] = CELL_BRUSHES.map((value) => ({
  value,
  label: value.charAt(0).toUpperCase() + value.slice(1),
}));

/** Returns the parts of a field that shows and sets one of the editor's options. */
function optionOf<Key extends keyof EditorContext>(key: Key, label: string) {
  // Spread into a field, which adds its own parts. The id comes from the property name:
  // 'boundaryDensity' gives 'surface-boundary-density'. Renaming a property therefore changes the
  // id of its control too.
  return {
    id: `surface-${key.replaceAll(/[A-Z]/g, (letter) => `-${letter.toLowerCase()}`)}`,
    label,
    read: (editor: EditorContext): EditorContext[Key] => editor[key],
    // Only stores the value. The render that must follow comes from `bindEditorFields`.
    write: (editor: EditorContext, value: EditorContext[Key]): void => {
      editor[key] = value;
    },
  };
}

/** New things get the previewed tier, so they may not be there yet when a run begins. */
function joiningNote({ previewTier }: EditorContext): string {
  return `Joins a run at tier ${previewTier}, as previewed.`;
}

const DRAWN_BY_PULLING = 'Hold the left button to draw, the right one to erase.';

/**
 * Partial, because a tool may have no options. Fields that name no `canvas` get 'none' from
 * `bindEditorFields`, as these options concern what is drawn next. The obstacle kind is the
 * exception and asks for 'selection'.
 */
const TOOL_OPTIONS: Readonly<Partial<Record<EditorTool, ToolOptions>>> = {
  road: {
    fields: [selectField({ ...optionOf('roadBrush', 'Brush'), choices: BRUSH_CHOICES })],
    buttons: [
      { action: 'road-reset', label: 'Crossroad' },
      { action: 'road-center-gate', label: 'Center gate' },
      { action: 'road-fill', label: 'Fill grid' },
      { action: 'road-clear', label: 'Clear road', isDanger: true },
    ],
  },
  water: {
    fields: [selectField({ ...optionOf('waterBrush', 'Brush'), choices: BRUSH_CHOICES })],
    buttons: [
      { action: 'water-fill', label: 'Fill grid' },
      { action: 'water-clear', label: 'Clear water', isDanger: true },
    ],
  },
  boundary: {
    fields: [
      rangeField({
        ...optionOf('boundaryDensity', 'Density'),
        bounds: { min: BOUNDARY_DENSITY_MIN, max: BOUNDARY_DENSITY_MAX, step: 1 },
        isLive: true,
        // Worked out when the fields are bound, so it shows the new density only after the next
        // render.
        note: ({ boundaryDensity }) => `Boundary density ${boundaryDensity}`,
      }),
    ],
    note: () => DRAWN_BY_PULLING,
    buttons: [{ action: 'boundary-clear', label: 'Clear boundaries', isDanger: true }],
  },
  grass: {
    fields: [
      rangeField({
        ...optionOf('grassDensity', 'Density'),
        bounds: { min: GRASS_DENSITY_MIN, max: GRASS_DENSITY_MAX, step: 1 },
        isLive: true,
        emptyRefusal: GRASS_DENSITY_REFUSAL,
        note: ({ grassDensity }) => `Grass density ${grassDensity}`,
      }),
    ],
    note: () => `${DRAWN_BY_PULLING} Thick grass hides the worker.`,
    buttons: [{ action: 'grass-clear', label: 'Clear grass strokes', isDanger: true }],
  },
  obstacle: {
    fields: [
      selectField({
        ...optionOf('obstacleKind', 'Kind'),
        choices: choicesOf(EDITOR_OBSTACLE_KINDS),
        canvas: 'selection',
      }),
    ],
    // The hint about posts appears for fences only; the note about the tier follows for all kinds.
    note: (editor) =>
      `${editor.obstacleKind === 'fence' ? 'Pull a fence from post to post. ' : ''}${joiningNote(editor)}`,
  },
  crop: {
    fields: [
      selectField({ ...optionOf('cropType', 'Type'), choices: choicesOf(EDITOR_CROP_TYPES) }),
      switchField({ ...optionOf('cropGardenBedStyle', 'Garden bed style'), note: () => GARDEN_BED_STYLE_NOTE }),
      selectField({
        ...optionOf('cropTreeSkin', 'Tree skin'),
        choices: TREE_SKIN_OPTIONS,
        // Hiding the field does not reset it: the chosen skin stays on the editor and is shown
        // again when the type returns to 'Tree'.
        isShown: ({ cropType }) => cropType === 'Tree',
      }),
      switchField({
        ...optionOf('cropBlocksMovementUntilCut', 'Blocks movement until cut'),
        // Trees and bushes both get this switch, while the skin above is for trees alone.
        isShown: ({ cropType }) => cropType === 'Tree' || cropType === 'Bush',
      }),
    ],
    note: joiningNote,
  },
  enemy: {
    fields: [selectField({ ...optionOf('enemyKind', 'Kind'), choices: choicesOf(EDITOR_ENEMY_KINDS) })],
    note: joiningNote,
  },
  region: {
    fields: [
      colorField(optionOf('regionColor', 'Color')),
      rangeField({ ...optionOf('regionRadius', 'Radius'), bounds: { min: 0, max: 120, step: 1 }, isLive: true }),
    ],
    note: () => 'A garden bed, or any other patch of ground.',
  },
  decor: {
    fields: [
      selectField({ ...optionOf('decorKind', 'Kind'), choices: choicesOf(EDITOR_DECOR_KINDS) }),
      rangeField({ ...optionOf('decorScale', 'Scale'), bounds: { min: 0.2, max: 2, step: 0.01 }, isLive: true }),
    ],
  },
};

export function toolOptionFields(editor: EditorContext): BoundField[] {
  // Binds afresh at each call, so that `isShown` and the notes are judged by the editor's present
  // values. A tool without an entry gives an empty list.
  return bindEditorFields(editor, TOOL_OPTIONS[editor.tool]?.fields ?? []);
}

export function renderToolButtonsHtml({ tool }: EditorContext): Html[] {
  // `String` is needed around the comparison for aria-pressed: the `html` tag turns booleans into
  // empty text, so a bare `true` or `false` would vanish from the attribute.
  return EDITOR_TOOLS.map(
    ({ mode, label, icon, key }) =>
      html`<button class="tool" data-action="choose-tool" data-tool="${mode}" aria-pressed="${String(mode === tool)}"${key !== null && html` aria-keyshortcuts="${key}"`}><span class="tool-icon" aria-hidden="true">${icon}</span>${label}</button>`,
  );
}

export function renderToolOptionsHtml(editor: EditorContext): Html | null {
  const options = TOOL_OPTIONS[editor.tool];
  // Null instead of an empty box, so the caller can tell that the tool has no options.
  if (!options) return null;
  const buttons = options.buttons?.map(
    ({ action, label, isDanger }) =>
      html`<button class="small${isDanger && html` danger`}" data-action="${action}">${label}</button>`,
  );
  // Note and buttons are optional. If one is missing, its expression is undefined, which `html`
  // renders as nothing, so no empty paragraph or grid is left behind.
  return html`<div class="tool-options fields">${renderFields(toolOptionFields(editor))}${options.note && html`<p class="note">${options.note(editor)}</p>`}${buttons && html`<div class="button-grid">${buttons}</div>`}</div>`;
}
