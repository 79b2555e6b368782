/*
 * Lists the settings of a whole level as fields, and renders them as one section. Each field reads
 * from the level and writes to the level passed to it by the edit that `bindLevelFields` starts.
 * Star thresholds are checked together before they are stored, while the other fields write
 * straight away.
 */
import { errorMessage } from '../../game/core/ErrorMessages.ts';
import type { CatalogLevel } from '../../game/levels/LevelDefinition.ts';
import type { StarThresholds } from '../../game/levels/StarThresholds.ts';
import { validateStarThresholds } from '../../game/levels/StarThresholds.ts';
import type { EditorContext } from '../EditorContext.ts';
import type { Field } from './PanelFields.ts';
import { colorField, numberField, rangeField, switchField } from './PanelFields.ts';
import type { BoundField } from './PanelForms.ts';
import { bindLevelFields, renderField } from './PanelForms.ts';
import type { Html } from './PanelHtml.ts';
import { html } from './PanelHtml.ts';

const SETTINGS: readonly Field<CatalogLevel>[] = [
  rangeField({
    id: 'level-duration',
    label: 'Duration (s)',
    bounds: { min: 1, max: 600, step: 1 },
    canvas: 'none',
    read: ({ durationSeconds }) => durationSeconds,
    write: (level, seconds) => {
      // Keeps whole seconds and at least one: 12.6 becomes 13, and 0.4 rounds to 0 and is then
      // raised to 1.
      level.durationSeconds = Math.max(1, Math.round(seconds));
    },
  }),
  starThresholdField('level-star-three-threshold', '3 stars >', 'threeStarsRemainingSeconds'),
  starThresholdField('level-star-two-threshold', '2 stars >=', 'twoStarsRemainingSeconds'),
  colorField({
    id: 'level-color',
    label: 'Ground',
    canvas: 'terrain',
    read: ({ groundColor }) => groundColor,
    write: (level, color) => {
      level.groundColor = color;
    },
  }),
  switchField({
    id: 'level-tutorial',
    label: 'Tutorial',
    canvas: 'none',
    read: ({ isTutorial }) => isTutorial,
    write: (level, isTutorial) => {
      level.isTutorial = isTutorial;
    },
  }),
];

/**
 * Must stay a function declaration: SETTINGS calls it above, while the module is still loading,
 * and a `const` would not be ready yet.
 */
function starThresholdField(id: string, label: string, key: keyof StarThresholds): Field<CatalogLevel> {
  return numberField({
    id,
    label,
    style: 'row',
    unit: 's left',
    bounds: { min: 0, step: 1 },
    hasOwnCheck: true,
    canvas: 'none',
    read: ({ starThresholds }) => starThresholds[key],
    write: (level, seconds, { editor }) => {
      // The check needs both thresholds, so the typed one is merged into a copy. The level keeps
      // its old thresholds if the check throws. Because of `hasOwnCheck`, the number arrives here
      // unclamped, and as NaN if the field was emptied.
      const starThresholds = { ...level.starThresholds, [key]: seconds };
      try {
        validateStarThresholds(level.id, starThresholds);
        level.starThresholds = starThresholds;
      } catch (error) {
        editor.refuse(errorMessage(error));
      }
    },
  });
}

export function settingsFields(editor: EditorContext): BoundField[] {
  // The level itself is the owner of these fields, so it is always found.
  return bindLevelFields(editor, SETTINGS, (level) => level);
}

export function renderSettingsHtml(editor: EditorContext): Html {
  const fields = settingsFields(editor).map(renderField);
  // The last two entries of SETTINGS, ground color and tutorial, share a row. This goes by
  // position, so a field added at the end of the list would move into the pair.
  return html`<section class="settings"><h2>Settings</h2><div class="fields">${fields.slice(0, -2)}<div class="pair">${fields.slice(-2)}</div></div></section>`;
}
