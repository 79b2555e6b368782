/*
 * Checks how the backpack dialog lays items out in six slots, and the short texts beside them. A
 * drop is first announced to the slots and then made in the backpack; the gap appears once the
 * item is gone from the list that is arranged. Capture and restore carry this state over to a new
 * object.
 */
import { expect, it } from 'vitest';
import { Backpack } from '../../../src/game/entities/backpack/Backpack.ts';
import { createBlankHarvestItem } from '../../../src/game/entities/backpack/BackpackItem.ts';
import { backpackGoalAmountText, formatWeightKg, ManualDropSlots } from '../../../src/game/ui/dialogs/BackpackSlots.ts';

const SLOTS = 6;

function packed(...ids: string[]): Backpack {
  const backpack = new Backpack({ columns: 3, rows: 2 });
  for (const id of ids) backpack.tryAddItem({ ...createBlankHarvestItem(), id, name: id });
  return backpack;
}

function show(slots: ManualDropSlots, backpack: Backpack): string {
  return slots
    .arrange(backpack.getLiveState().items, SLOTS)
    .map((item) => item?.id ?? '.')
    .join('');
}

it('leaves the slot of a dropped item empty until the dialog closes', () => {
  const backpack = packed('A', 'B', 'C', 'D');
  let slots = new ManualDropSlots();
  slots.drop('B', 1);
  expect(show(slots, backpack)).toBe('ABCD..');
  backpack.dropItem('B');
  expect(show(slots, backpack)).toBe('A.CD..');

  // The HUD may be rebuilt in between.
  slots.drop('C', 2);
  // At this point slot 1 is reserved and the drop of C is still pending, so the memory must hold
  // both.
  const memory = slots.capture();
  slots = new ManualDropSlots();
  slots.restore(memory);
  backpack.dropItem('C');
  expect(show(slots, backpack)).toBe('A..D..');

  slots.clear();
  expect(show(slots, backpack)).toBe('AD....');
});

it('shows every item even where empty slots would leave no room', () => {
  const slots = new ManualDropSlots();
  // Two reserved slots of six leave four for five items, so the reservations give way.
  slots.restore({ pendingManualDropSlot: null, reservedSlotIndexes: [0, 1] });
  expect(show(slots, packed('A', 'B', 'C', 'D', 'E'))).toBe('ABCDE.');
});

it('tells what a goal still wants of an item, and its weight', () => {
  const goals = [{ cropType: 'Carrot' as const, held: 3, required: 10, met: false }];
  // An item without a crop type is matched to a goal by its name.
  expect(backpackGoalAmountText({ name: 'Carrot' }, goals)).toBe('3/10');
  expect(backpackGoalAmountText({ name: 'Golden corn', cropType: 'Corn' }, goals)).toBe('');
  expect([2, 0.5, 1.25].map(formatWeightKg)).toEqual(['2kg', '0.5kg', '1.3kg']);
});
