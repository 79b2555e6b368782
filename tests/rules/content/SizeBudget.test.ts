import { expect, it } from 'vitest';
import { findExceededBudgets } from '../../../content/SizeBudget.ts';

it('keeps the built content within its size', () => {
  expect(findExceededBudgets()).toEqual([]);
});
