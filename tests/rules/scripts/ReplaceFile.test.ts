import { expect, it } from 'vitest';
import { retryWhileInUse } from '../../../scripts/ReplaceFile.ts';

it('waits until another program lets go of a file, but not for ever', () => {
  let refusals = 2;
  const change = () => {
    if (refusals-- > 0) throw new Error('EBUSY');
  };
  retryWhileInUse(change, 3);
  expect(refusals).toBe(-1);
  refusals = 3;
  expect(() => retryWhileInUse(change, 3)).toThrow('EBUSY');
});
