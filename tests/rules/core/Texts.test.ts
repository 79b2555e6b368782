import { expect, test } from 'vitest';
import { formatCompactNumber, formatGroupedNumber, formatWholeNumber } from '../../../src/game/core/NumberTexts.ts';
import {
  formatMinutesSeconds,
  formatResetCountdown,
  isDateKey,
  localDateKey,
} from '../../../src/game/core/TimeTexts.ts';

test.each([
  [formatWholeNumber, [999.9, -3], ['999', '0']],
  [formatGroupedNumber, [999.9, 10_000, 1_234_567, -3], ['999', '10 000', '1 234 567', '0']],
  [formatCompactNumber, [999, 1000, 1234, 1250, 15_000, 999_999], ['999', '1k', '1.2k', '1.3k', '15k', '1000k']],
  [formatCompactNumber, [2_500_000, -5], ['2.5m', '0']],
  [formatMinutesSeconds, [1, 61_001, 7_500_000, -5, Number.NaN], ['0:01', '1:02', '125:00', '0:00', '0:00']],
  [formatResetCountdown, [90_061_000, 3_900_999, 3_599_000, 59_000, -5], ['1d 1h', '1h 5m', '59m', '0m', '0m']],
])('%o of %j', (format, values, texts) => {
  expect(values.map(format)).toEqual(texts);
});

test('day keys follow the clock of the device', () => {
  expect(localDateKey(new Date(2026, 0, 5, 23, 59).getTime())).toBe('2026-01-05');
  expect(['2026-13-45', '2026-1-05', ' 2026-01-05', 20260105].map(isDateKey)).toEqual([true, false, false, false]);
});
