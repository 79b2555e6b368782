/*
 * Tests scrolling by finger and the lifting of a dialog above the keyboard. The list is driven
 * with made-up times: drags give it an offset and a speed, and updates then let it glide or spring
 * back. Calls follow the order begin, move, end, update.
 */
import { expect, it } from 'vitest';
import { computeKeyboardLiftY } from '../../../src/game/ui/profile/KeyboardLift.ts';
import { ScrollPhysics } from '../../../src/game/ui/widgets/ScrollPhysics.ts';

/** Drags the list by this distance in 100 ms, holds it for `restMs`, and waits until it has come to rest. */
function drag(list: ScrollPhysics, distance: number, restMs = 0): { released: number; resting: number } {
  list.beginDrag(500, 0);
  for (let step = 1; step <= 10; step++) {
    list.dragTo(500 - (distance * step) / 10, step * 10);
    // The renderer repeats the last move while no new one comes.
    list.dragTo(500 - (distance * step) / 10, step * 10 + 4);
  }
  list.endDrag(100 + restMs);
  const released = list.offset;
  // Five seconds of frames, enough for gliding and springing to finish.
  for (let frame = 0; frame < 300; frame++) list.update(1 / 60);
  return { released, resting: list.offset };
}

it('lets a thrown list glide on, and one that was held lie still', () => {
  const list = new ScrollPhysics();
  list.setMaxOffset(1000);
  const thrown = drag(list, 100);
  expect(thrown.released).toBe(100);
  expect(thrown.resting).toBeGreaterThan(200);
  list.snapTo(0);
  // The rest of 200 ms before the release uses up the speed, so the list stays where it was left.
  expect(drag(list, 100, 200)).toEqual({ released: 100, resting: 100 });
});

it('follows reluctantly past an end, and springs back to it', () => {
  const list = new ScrollPhysics();
  list.setMaxOffset(300);
  // Beyond an end the list gives way less and less: 100 too far moves it by 66, and 1000 by just
  // 118.
  expect(drag(list, -100)).toEqual({ released: -66, resting: 0 });
  list.snapTo(300);
  expect(drag(list, 1000)).toEqual({ released: 418, resting: 300 });
  list.scrollBy(5000);
  // Scrolling by a step stops at the end at once, without overshoot.
  expect(list.offset).toBe(300);
});

it('stops where a finger catches it, and springs back from beyond an end as fast as before', () => {
  const list = new ScrollPhysics();
  list.setMaxOffset(1000);
  // The second round goes on from where the first stopped, somewhat past 100, so pulling back by
  // 300 takes the list beyond its start.
  for (const [distance, goesOn] of [
    [100, false],
    [-300, true],
  ] as const) {
    list.beginDrag(500, 0);
    list.dragTo(500 - distance, 50);
    list.endDrag(50);
    list.update(1 / 60);
    const { offset, velocity } = list;
    list.beginDrag(500, 1000);
    list.dragTo(500, 1010);
    list.endDrag(1020, true);
    expect(list.offset).toBeCloseTo(offset);
    expect(list.velocity).toBe(goesOn ? velocity : 0);
  }
});

// Content down to 620 needs 16 of space: with the keyboard at 500 the lift is 620 + 16 - 500 =
// 136. With it at 200 that would be 436, but the lift stops at 212, which leaves the top at 220 -
// 212 = 8.
it.each([
  ['no keyboard', 844, 0],
  ['one below all that is needed', 660, 0],
  ['one that hides the button', 500, 136],
  ['one that leaves too little room: the field stays in sight', 200, 212],
])('raises a dialog for %s', (_what, keyboardTop, lift) => {
  const canvas = { top: 0, height: 844 };
  expect(computeKeyboardLiftY({ canvas, keyboardTop, top: 220, bottom: 620 })).toBe(lift);
});
