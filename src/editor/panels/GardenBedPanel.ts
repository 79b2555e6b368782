/*
 * Builds the controls for the garden bed settings of a level from two tables, one of switches and
 * one of numbers. When the module loads, each table entry becomes a field that knows how to read
 * and write its setting on a level that it is given. `gardenBedFields` binds these fields to the
 * editor, both for drawing them and for handling input. Reading fills in defaults, while writing
 * stores just the setting that was changed. Drawing tells switches from numbers by their position
 * alone, so the order of the combined list must be kept.
 */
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

/**
 * `Key` limits a table to one kind of setting, so a number cannot end up among the switches by
 * mistake.
 */
interface Setting<Key> {
  key: Key;
  /**
   * Id of the control in the page. Input events are matched to a field by this id across all
   * panels, and the first match wins, so it must be unique in the whole editor.
   */
  id: string;
  label: string;
  tip: string;
}

/**
 * The type checks that each key exists, not that each existing key is listed. A new flag gets a
 * control only when it is added here. The controls appear in this order.
 */
const SWITCHES: readonly Setting<GardenBedFlag>[] = [
  { key: 'enabled', id: 'gb-enabled', label: 'Enabled', tip: 'Allows the chase. The crops look the same without it.' },
  {
    key: 'spiderChaseEnabled',
    id: 'gb-spider-chase',
    label: 'Spider trail chase',
    tip: 'Spiderlings follow the worker along his trail.',
  },
  {
    key: 'reinforcementEnabled',
    id: 'gb-reinforcement',
    label: 'Row reinforcements',
    tip: 'More spiderlings join after each row that is harvested completely.',
  },
  {
    key: 'dynamicSpawnSideEnabled',
    id: 'gb-dynamic-side',
    label: 'Dynamic spawn side',
    tip: 'Reinforcements come from the side of the nearest spiderling, not always from the bottom.',
  },
  {
    key: 'pauseResistantTrailEnabled',
    id: 'gb-pause-resistant',
    label: 'Ignore player stop',
    tip: 'Spiderlings hardly wait where the worker stood still.',
  },
  {
    key: 'dangerFeedbackEnabled',
    id: 'gb-danger-feedback',
    label: 'Danger feedback',
    tip: 'The player hears spiderlings that are near, and sees a hint.',
  },
  {
    key: 'hideInitialSpidersUntilSpawnDelay',
    id: 'gb-hide-initial',
    label: 'Delayed spider entrance',
    tip: "The level's own spiderlings appear only after the spawn delay.",
  },
];

/**
 * As with the switches, a new number needs an entry here to appear. Only the step is given: the
 * lowest and highest value come from `GARDEN_BED_NUMBERS`.
 */
const NUMBERS: readonly (Setting<GardenBedNumber> & { step: number })[] = [
  { key: 'poolCount', id: 'gb-pool-count', label: 'Pool count', step: 1, tip: 'Number of plants in one place.' },
  { key: 'cropScale', id: 'gb-crop-scale', label: 'Crop scale', step: 0.01, tip: 'Size of the crops.' },
  {
    key: 'harvestSpeedMultiplier',
    id: 'gb-harvest-speed',
    label: 'Harvest x',
    step: 0.01,
    tip: 'How many times as fast crops are harvested.',
  },
  {
    key: 'progressColor',
    id: 'gb-progress-color',
    label: 'Progress color',
    step: 1,
    tip: 'Color of the ring that fills during a harvest.',
  },
  {
    key: 'spiderSpeedMultiplier',
    id: 'gb-spider-speed',
    label: 'Spider speed x',
    step: 0.01,
    tip: "Speed of the spiderlings, relative to the worker's.",
  },
  {
    key: 'spiderSpawnDelaySeconds',
    id: 'gb-spawn-delay',
    label: 'Spawn delay',
    step: 0.01,
    tip: 'Seconds until spiderlings appear.',
  },
  {
    key: 'spiderTrailDelaySeconds',
    id: 'gb-trail-delay',
    label: 'Trail delay',
    step: 0.01,
    tip: 'Seconds by which the first spiderling is behind the worker.',
  },
  {
    key: 'spiderTrailStaggerSeconds',
    id: 'gb-trail-stagger',
    label: 'Trail stagger',
    step: 0.01,
    tip: 'Seconds between two spiderlings on the trail.',
  },
  {
    key: 'reinforcementSpidersPerRow',
    id: 'gb-reinforce-count',
    label: 'Spiders / row',
    step: 1,
    tip: 'Number of spiderlings that join after each harvested row.',
  },
  {
    key: 'reinforcementSpeedMultiplier',
    id: 'gb-reinforce-speed',
    label: 'Reinforce speed x',
    step: 0.01,
    tip: "Speed at which reinforcements run to the others, relative to the worker's.",
  },
  {
    key: 'biteRadius',
    id: 'gb-bite-radius',
    label: 'Bite radius',
    step: 1,
    tip: 'Distance in pixels at which they bite.',
  },
  {
    key: 'rowGroupingTolerancePx',
    id: 'gb-row-tolerance',
    label: 'Row x tolerance',
    step: 1,
    tip: 'Crops whose x differs by at most this many pixels are in one row.',
  },
];

/** Binds a control to one setting. The level stores only changed settings; all others keep their default. */
function settingOf<Key extends GardenBedFlag | GardenBedNumber>({ key, ...texts }: Setting<Key>) {
  // The `as const` at the end keeps `canvas` a choice of two literals; otherwise its type would
  // widen to any string.
  return {
    ...texts,
    // The number of plants in one place is the only setting that the canvas shows.
    canvas: key === 'poolCount' ? 'entities' : 'none',
    // Reads the resolved settings and not `level.gardenBedMode` itself, which can be absent or
    // lack this key. The control then shows the default.
    read: (level: CatalogLevel) => resolveGardenBedMode(level)[key],
    // Copies the stored settings and replaces one. With { poolCount: 3 }, writing 1.2 to
    // `cropScale` gives { poolCount: 3, cropScale: 1.2 }. If nothing was stored yet, spreading
    // undefined adds nothing and the result holds just the new key. A value equal to the default
    // is stored like any other, and so is false.
    write: (level: CatalogLevel, value: boolean | number) => {
      // An emptied field sends NaN and keeps its value.
      if (!Number.isNaN(value)) level.gardenBedMode = { ...level.gardenBedMode, [key]: value };
    },
  } as const;
}

/**
 * Built once, which is possible because a field holds no level: it is handed one on each read and
 * write.
 */
const SWITCH_FIELDS: readonly Field<CatalogLevel>[] = SWITCHES.map((entry) => switchField(settingOf(entry)));

/**
 * Takes `step` out of the entry, since it belongs to the bounds of the number box and not to the
 * setting.
 */
const NUMBER_FIELDS: readonly Field<CatalogLevel>[] = NUMBERS.map(({ step, ...entry }) => {
  const { key } = entry;
  const setting = { ...settingOf(entry), style: 'stacked' } as const;
  // A color is stored as a number but chosen with a color control, so it leaves here, before
  // bounds and step come into play.
  if (key === 'progressColor') return colorField(setting);
  const { min, max } = GARDEN_BED_NUMBERS[key];
  // Numbers are stored as typed. The game, like this panel, clamps them when it reads them.
  return numberField({ ...setting, bounds: { min, max, step }, hasOwnCheck: true });
});

/**
 * Switches must come before numbers, because `renderGardenBedHtml` separates them by index. The
 * settings are looked up from the level itself, so the last function returns it unchanged.
 */
export function gardenBedFields(editor: EditorContext): BoundField[] {
  return bindLevelFields(editor, [...SWITCH_FIELDS, ...NUMBER_FIELDS], (level) => level);
}

export function renderGardenBedHtml(editor: EditorContext): Html {
  // There are seven switches and twelve numbers: indexes 0 to 6 go into the first group below, and
  // 7 to 18 into the second. Both cuts use `SWITCHES.length`, so they follow when an entry is
  // added to either table. A field that was left out of the list would shift the groups.
  const fields = gardenBedFields(editor).map(renderField);
  // The title button needs no `data-action`: the browser itself opens the popover whose id equals
  // `popovertarget`, so the two must stay the same.
  return html`<section>
    <h2>Garden Bed Mode</h2>
    <button class="garden-bed-title quiet" popovertarget="garden-bed-fields">Garden Bed Mode ▾</button>
    <div id="garden-bed-fields" class="scroll" popover>
      <p class="note">How spiders hunt and crops are picked. The beds themselves are drawn with the tool Region.</p>
      <div class="switches">${fields.slice(0, SWITCHES.length)}</div>
      <div class="pair">${fields.slice(SWITCHES.length)}</div>
      <p class="note">Crop style values apply to crops with Garden bed style enabled.</p>
    </div>
  </section>`;
}
