/*
 * Checks when the game points the way, home to the gate or to the windmill. The gate rule is a
 * plain function of the moment, while the windmill rules remember the items that were collected.
 */
import { expect, it } from 'vitest';
import { gateArrowVisibility, WindmillPointerRules } from '../../../src/game/screens/run/rules/PointerRules.ts';

it.each([
  ['goals open', { goalsMet: false, gateOnScreen: false }, [false, false, false]],
  ['gate out of view', { gateOnScreen: false }, [true, false, true]],
  ['gate in view', {}, [false, true, false]],
  ['gate in view, arrow forced', { forceGateArrow: true }, [true, false, true]],
  ['in the gate, arrow forced', { forceGateArrow: true, playerInGate: true }, [false, true, true]],
])('leads home: %s', (_, input, expected) => {
  // A row names just what differs from this state. A forced arrow takes the place of the timer,
  // except in the gate, where it is laid out but stays hidden.
  const calm = { goalsMet: true, gateOnScreen: true, forceGateArrow: false, playerInGate: false };
  const { showArrow, showTimer, shouldLayoutArrow } = gateArrowVisibility({ ...calm, ...input });
  expect([showArrow, showTimer, shouldLayoutArrow]).toEqual(expected);
});

it('leads to the new windmill from the first wheat to the last flour', () => {
  const rules = new WindmillPointerRules();
  const flour = (met: boolean) => [{ cropType: 'Flour', held: 0, required: 12, met }];
  rules.recordCollectedItem({ name: 'Carrot' });
  expect(rules.shouldShow('level-7', true, flour(false))).toBe(false);
  rules.recordCollectedItem({ name: 'Sheaf', cropType: 'Wheat' });
  expect(rules.shouldShow('level-7', true, flour(false))).toBe(true);
  expect(rules.shouldShow('level-7', true, flour(true))).toBe(false);
  // A missing flour goal is an error on level-7 alone; here it just means no pointer.
  expect(rules.shouldShow('level-8', true, [])).toBe(false);
  expect(() => rules.shouldShow('level-7', true, [])).toThrow('must have a Flour goal');
});
