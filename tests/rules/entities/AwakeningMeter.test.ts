/*
 * Checks that a meter keeps its points from 0 to 100, and that the reward grows with them.
 */
import { expect, it } from 'vitest';
import { AwakeningMeter, awakeningExtractionReward } from '../../../src/game/entities/mechanics/AwakeningMeter.ts';

it('stays between calm and wide awake, and says how the field feels', () => {
  const meter = new AwakeningMeter();
  // One meter takes the amounts in turn, so their order matters: -5 stops at 0, and 75 + 90 stops
  // at 100.
  const messages = [-5, 25, 49.9, 0.1, 90].map((amount) => {
    meter.add(amount);
    return `${meter.getPoints()} ${meter.getState().message}`;
  });
  expect(messages).toEqual([
    '0 Safe field.',
    '25 The field grows thorns.',
    '74.9 Chomps are loose.',
    '75 High danger.',
    '100 Guardian awakened!',
  ]);
});

it('pays for a harvest from an awake field', () => {
  const reward = (points: number) => awakeningExtractionReward({ points, progress: points / 100, message: '' });
  // Rewards are whole numbers rounded down: 99.9 points still pay 19.
  expect([0, 99.9, 100].map(reward)).toEqual([0, 19, 20]);
  for (const points of [-1, 101, Number.NaN]) expect(() => reward(points)).toThrow('from 0 to 100');
});
