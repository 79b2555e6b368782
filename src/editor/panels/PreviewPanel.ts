/*
 * Shows the awakening tier of the preview with a slider that changes it. The tier is stored on the
 * editor and not in the level, so moving the slider is no level edit. Each change ends in a render
 * of the editor, which brings the heading up to date.
 */
import { AWAKENING_TIERS } from '../../game/levels/LevelDefinition.ts';
import type { EditorContext } from '../EditorContext.ts';
import { AWAKENING_TIER_LABELS } from '../tools/EditorCatalogs.ts';
import type { Field } from './PanelFields.ts';
import type { BoundField } from './PanelForms.ts';
import { bindEditorFields, renderField } from './PanelForms.ts';
import type { Html } from './PanelHtml.ts';
import { html } from './PanelHtml.ts';

/** Sets the awakening tier at which the canvas shows the level. */
const TIER: Field<EditorContext> = {
  id: 'preview-tier',
  label: 'Tier',
  style: 'row',
  isLive: true,
  canvas: 'entities',
  render: ({ previewTier }) =>
    html`<input type="range" id="preview-tier" class="tier" min="0" max="100" step="25" value="${previewTier}" />`,
  change: (editor, { value }) => {
    // The slider delivers text, so it is matched as a number against the known tiers. A value
    // outside that list sets tier 0.
    editor.previewTier = AWAKENING_TIERS.find((tier) => tier === Number(value)) ?? 0;
  },
};

export function previewFields(editor: EditorContext): BoundField[] {
  return bindEditorFields(editor, [TIER]);
}

export function renderPreviewPanelHtml(editor: EditorContext): Html {
  const { previewTier } = editor;
  return html`
    <div class="panel-head"><h2>Awakening Preview</h2><span class="note">Tier ${previewTier} · ${AWAKENING_TIER_LABELS[previewTier]}</span></div>
    ${previewFields(editor).map(renderField)}`;
}
