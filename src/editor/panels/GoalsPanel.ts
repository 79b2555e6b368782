/*
 * Builds the panel in which the goals of a level are edited, and checks whether a run could meet
 * them. One set of field definitions, bound to a goal by its index, serves both the rendered rows
 * and the exported field list. For the checks, rendering takes the yield of the field from a cache
 * with a single entry and turns it into fault lines and a footer. Adding and removing go through
 * mutateLevel and render nothing themselves; rows are built anew from the current level.
 */
import type { FieldYield } from '../../game/levels/FieldYield.ts';
import { BACKPACK_CELLS, findFieldYield, WHEAT_PER_FLOUR } from '../../game/levels/FieldYield.ts';
import { hasGuidedPath } from '../../game/levels/FtueCropPositions.ts';
import type { CatalogLevel, GoalEntry } from '../../game/levels/LevelDefinition.ts';
import type { EditorContext } from '../EditorContext.ts';
import { mutateLevel } from '../history/LevelEdits.ts';
import { findReadOnlyReason } from '../manager/ReadOnlyLevels.ts';
import { firstUnusedGoalType, GOAL_ITEM_TYPES } from '../tools/EditorCatalogs.ts';
import { iconButton } from './PanelButtons.ts';
import type { Field } from './PanelFields.ts';
import { choicesOf, numberField, selectField } from './PanelFields.ts';
import type { BoundField } from './PanelForms.ts';
import { bindLevelFields } from './PanelForms.ts';
import type { Html } from './PanelHtml.ts';
import { html } from './PanelHtml.ts';

/**
 * The index is part of the ids, so that rows do not share them, while labels count from one: index
 * 0 gives "goal-0-type" and "Goal 1 crop".
 */
function goalRowFields(index: number): readonly Field<GoalEntry>[] {
  return [
    selectField({
      id: `goal-${index}-type`,
      label: `Goal ${index + 1} crop`,
      choices: choicesOf(GOAL_ITEM_TYPES),
      canvas: 'none',
      read: ({ cropType }) => cropType,
      write: (goal, cropType) => {
        goal.cropType = cropType;
      },
    }),
    numberField({
      id: `goal-${index}-count`,
      label: `Goal ${index + 1} count`,
      bounds: { min: 1 },
      canvas: 'none',
      read: ({ count }) => count,
      write: (goal, count) => {
        // Goals count whole items, so a typed 2.6 is stored as 3.
        goal.count = Math.round(count);
      },
    }),
  ];
}

/**
 * A row finds its goal by index in the level that the binding passes in, and does not hold on to
 * the goal object. Once a goal has been removed, the same index can mean the next goal or none.
 */
function goalRows(editor: EditorContext): BoundField[][] {
  return editor.currentLevel.goal.map((_, index) =>
    bindLevelFields(editor, goalRowFields(index), (level) => level.goal[index]),
  );
}

export function goalFields(editor: EditorContext): BoundField[] {
  return goalRows(editor).flat();
}

export function renderGoalsHtml(editor: EditorContext): Html {
  const rows = goalRows(editor).map((fields, index) => {
    const number = index + 1;
    const removal = { action: 'remove-goal', title: 'Remove goal', label: `Remove goal ${number}`, icon: html`x` };
    return html`<li class="goal">
      <span class="goal-number">${number}</span>${fields.map(({ render }) => render())}
      ${iconButton({ ...removal, style: 'danger quiet', data: html` data-goal-index="${index}"` })}
    </li>`;
  });
  const { currentLevel: level } = editor;
  // In some levels that are built in code, crops grow during the run.
  const fieldYield = findReadOnlyReason(level.id) === null ? readFieldYield(level) : null;
  // A level with a read-only reason has no yield here, so it shows neither faults nor the footer.
  const faults = fieldYield ? findFaults(level, fieldYield) : [];
  // The panel is anchored at its lower edge. Faults are listed above the rows, so that the rows stay in place.
  return html`
    <div class="panel-head"><h2>Goals</h2><button class="small" data-action="add-goal">+ Add</button></div>
    <ol class="goal-list">
      ${faults.map((fault) => html`<li class="fault">${fault}</li>`)}
      ${rows.length > 0 ? rows : html`<li class="note">No goals. Add one for extraction requirements.</li>`}
    </ol>
    ${fieldYield && html`<p class="goal-foot note">${describeHarvest(level, fieldYield)}</p>`}`;
}

/** The result of the last search, which takes too long to repeat whenever the panels are rendered. */
let lastSearch: { field: string; fieldYield: FieldYield } | null = null;

/** Searches the field only if something on it has changed. */
function readFieldYield(level: CatalogLevel): FieldYield {
  // The fields taken out here are not part of the cache key, so typing a name or moving a star
  // threshold reuses the last result. Goals stay in the key, so a new count does search again. A
  // field that influences the search must not be added to this list, or the panel would show a
  // stale yield.
  const { name, durationSeconds, starThresholds, groundColor, ...rest } = level;
  const field = JSON.stringify(rest);
  // Only the latest field is remembered: going from one level to another and back searches the
  // first one again.
  if (lastSearch?.field !== field) lastSearch = { field, fieldYield: findFieldYield(level) };
  return lastSearch.fieldYield;
}

/** Tells whose crops the player harvests, and which of the later tiers they will see. */
function describeHarvest(level: CatalogLevel, { awakening: { byGoals, byAll } }: FieldYield): string {
  // Asked before the goals are looked at, so a tutorial gets this sentence even if its goal list
  // is empty.
  if (hasGuidedPath(level)) {
    return `In this tutorial, the crops of its guide take the place of those on the field. They wake it to ${byAll}.`;
  }
  if (level.goal.length === 0) return `The whole harvest wakes the field to ${byAll}.`;
  return `The goals alone wake the field to ${byGoals}, the whole harvest to ${byAll}.`;
}

/** Returns why no run can meet the goals. */
function findFaults(level: CatalogLevel, { countOf, isGateBlocked }: FieldYield): string[] {
  // A blocked gate defeats every goal, so it is reported alone and the other checks are skipped.
  if (isGateBlocked) return ['Nobody can leave: the gate cannot be reached.'];
  // A goal that takes exactly what the field yields is fine: with 8 to harvest, a count of 8
  // passes and 9 is a fault.
  const faults = level.goal
    .filter(({ cropType, count }) => countOf(cropType) < count)
    .map(({ cropType }) => {
      if (cropType === 'Flour') {
        if (!level.windmill) return 'Flour takes a windmill that turns wheat into it.';
        return `The wheat makes only ${countOf(cropType)} Flour, as each takes ${WHEAT_PER_FLOUR}.`;
      }
      return `${countOf(cropType) > 0 ? `Only ${countOf(cropType)}` : 'No'} ${cropType} can be harvested.`;
    });
  // Explains why the numbers above can be lower than the crops seen on the field. It is added only
  // after a goal has failed, and not in a guided level, where the guide's crops replace the placed
  // ones.
  if (faults.length > 0 && level.cropPlacements.length > 0 && !hasGuidedPath(level)) {
    faults.push('Crops that are out of reach, or that join later than the harvest can wake the field, do not count.');
  }
  // Counts are added up across all crops, as they share one backpack: goals of 20 and 15 need 35
  // cells. A sum equal to the capacity still fits.
  const size = level.goal.reduce((sum, { count }) => sum + count, 0);
  if (size > BACKPACK_CELLS) faults.push(`The backpack holds only ${BACKPACK_CELLS} items.`);
  const { threeStarsRemainingSeconds: seconds } = level.starThresholds;
  // Equality is a fault too, because time runs from the start: in a run of 60 s, a threshold of 60
  // cannot be exceeded or kept, while 59 passes this check.
  if (seconds >= level.durationSeconds) faults.push(`No run has more than ${seconds} s left for 3 stars.`);
  return faults;
}

export function addGoal(editor: EditorContext): void {
  // Looks for a crop that no goal asks for yet. If none is left, the level is not touched and the
  // designer gets a message instead.
  const cropType = firstUnusedGoalType(new Set(editor.currentLevel.goal.map((goal) => goal.cropType)));
  if (!cropType) {
    editor.refuse('All goal item types already have goals.');
    return;
  }
  mutateLevel(editor, (level) => level.goal.push({ cropType, count: 1 }), { canvas: 'none' });
}

/** Does nothing if there is no goal with this index. */
export function removeGoal(editor: EditorContext, index: number): void {
  // The test also turns away -1 and NaN, with which splice would not fail but remove the last or
  // the first goal.
  if (index in editor.currentLevel.goal)
    mutateLevel(editor, (level) => level.goal.splice(index, 1), { canvas: 'none' });
}
