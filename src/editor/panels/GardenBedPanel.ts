import type { GardenBedFlag, GardenBedNumber } from '../../game/levels/GardenBeds.ts';
import { GARDEN_BED_NUMBERS, resolveGardenBedMode } from '../../game/levels/GardenBeds.ts';
import type { CatalogLevel } from '../../game/levels/LevelDefinition.ts';
import type { EditorContext } from '../EditorContext.ts';
import type { Field } from './PanelFields.ts';
import { colorField, numberField, switchField } from './PanelFields.ts';
import type { BoundField } from './PanelForms.ts';
import { bindLevelFields, renderField } from './PanelForms.ts';
import type { Html } from './PanelHtml.ts';
import { html } from './PanelHtml.ts';

const SWITCHES: readonly (readonly [key: GardenBedFlag, id: string, label: string])[] = [
  ['enabled', 'gb-enabled', 'Enabled'],
  ['spiderChaseEnabled', 'gb-spider-chase', 'Spider trail chase'],
  ['reinforcementEnabled', 'gb-reinforcement', 'Row reinforcements'],
  ['dynamicSpawnSideEnabled', 'gb-dynamic-side', 'Dynamic spawn side'],
  ['pauseResistantTrailEnabled', 'gb-pause-resistant', 'Ignore player stop'],
  ['dangerFeedbackEnabled', 'gb-danger-feedback', 'Danger feedback'],
  ['hideInitialSpidersUntilSpawnDelay', 'gb-hide-initial', 'Delayed spider entrance'],
];

const NUMBERS: readonly (readonly [key: GardenBedNumber, id: string, label: string, step: number])[] = [
  ['poolCount', 'gb-pool-count', 'Pool count', 1],
  ['cropScale', 'gb-crop-scale', 'Crop scale', 0.01],
  ['harvestSpeedMultiplier', 'gb-harvest-speed', 'Harvest x', 0.01],
  ['progressColor', 'gb-progress-color', 'Progress color', 1],
  ['spiderSpeedMultiplier', 'gb-spider-speed', 'Spider speed x', 0.01],
  ['spiderSpawnDelaySeconds', 'gb-spawn-delay', 'Spawn delay', 0.01],
  ['spiderTrailDelaySeconds', 'gb-trail-delay', 'Trail delay', 0.01],
  ['spiderTrailStaggerSeconds', 'gb-trail-stagger', 'Trail stagger', 0.01],
  ['reinforcementSpidersPerRow', 'gb-reinforce-count', 'Spiders / row', 1],
  ['reinforcementSpeedMultiplier', 'gb-reinforce-speed', 'Reinforce speed x', 0.01],
  ['biteRadius', 'gb-bite-radius', 'Bite radius', 1],
  ['rowGroupingTolerancePx', 'gb-row-tolerance', 'Row x tolerance', 1],
];

/** Binds a control to one setting. The level stores only changed settings; all others keep their default. */
function settingOf<Key extends GardenBedFlag | GardenBedNumber>(key: Key, id: string, label: string) {
  return {
    id,
    label,
    // The number of plants in one place is the only setting that the canvas shows.
    canvas: key === 'poolCount' ? 'entities' : 'none',
    read: (level: CatalogLevel) => resolveGardenBedMode(level)[key],
    write: (level: CatalogLevel, value: boolean | number) => {
      level.gardenBedMode = { ...level.gardenBedMode, [key]: value };
    },
  } as const;
}

const SWITCH_FIELDS: readonly Field<CatalogLevel>[] = SWITCHES.map((entry) => switchField(settingOf(...entry)));

const NUMBER_FIELDS: readonly Field<CatalogLevel>[] = NUMBERS.map(([key, id, label, step]) => {
  const setting = { ...settingOf(key, id, label), style: 'stacked' } as const;
  const { min, max } = GARDEN_BED_NUMBERS[key];
  return key === 'progressColor' ? colorField(setting) : numberField({ ...setting, bounds: { min, max, step } });
});

export function gardenBedFields(editor: EditorContext): BoundField[] {
  return bindLevelFields(editor, [...SWITCH_FIELDS, ...NUMBER_FIELDS], (level) => level);
}

export function renderGardenBedHtml(editor: EditorContext): Html {
  const fields = gardenBedFields(editor).map(renderField);
  return html`<section class="garden-bed">
    <h2>Garden Bed Mode</h2>
    <button class="garden-bed-title quiet" popovertarget="garden-bed-fields">Garden Bed Mode ▾</button>
    <div id="garden-bed-fields" popover>
      <p class="note">How spiders hunt and crops are picked. The beds themselves are drawn with the tool Region.</p>
      <div class="switches">${fields.slice(0, SWITCHES.length)}</div>
      <div class="pair">${fields.slice(SWITCHES.length)}</div>
      <p class="note">Crop style values apply to crops with Garden bed style enabled.</p>
    </div>
  </section>`;
}
