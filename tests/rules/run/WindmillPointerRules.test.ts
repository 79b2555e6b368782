import { expect, it } from 'vitest';
import { WindmillPointerRules } from '../../../src/game/screens/run/rules/WindmillPointerRules.ts';

it('leads to the new windmill from the first wheat to the last flour', () => {
  const rules = new WindmillPointerRules();
  const flour = (met: boolean) => [{ cropType: 'Flour' as const, held: 0, required: 12, met }];
  rules.recordCollectedItem({ name: 'Carrot' });
  expect(rules.shouldShow('level-7', true, flour(false))).toBe(false);
  rules.recordCollectedItem({ name: 'Wheat' });
  expect(rules.shouldShow('level-7', true, flour(false))).toBe(true);
  expect(rules.shouldShow('level-7', true, flour(true))).toBe(false);
  expect(rules.shouldShow('level-8', true, [])).toBe(false);
  expect(() => rules.shouldShow('level-7', true, [])).toThrow('must have a Flour goal');
});
