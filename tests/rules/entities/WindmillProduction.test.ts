import { expect, it } from 'vitest';
import { stepWindmillProduction } from '../../../src/game/entities/mechanics/WindmillProduction.ts';

const PACE = { wheatPerFlour: 5, processIntervalSeconds: 0.5 };

it.each([
  { name: 'never grinds too little wheat', wheat: 4, steps: [2], flour: 0, left: 4, time: 0 },
  { name: 'takes its time for one flour', wheat: 5, steps: [0.25, 0.24], flour: 0, left: 5, time: 0.49 },
  { name: 'catches up after a long frame', wheat: 10, steps: [1.2], flour: 2, left: 0, time: 0 },
  {
    name: 'keeps the time left over for the next flour',
    wheat: 12,
    steps: [0.25, 0.375],
    flour: 1,
    left: 7,
    time: 0.125,
  },
  { name: 'forgets it when the wheat runs out', wheat: 9, steps: [0.75, 3], flour: 1, left: 4, time: 0 },
])('the windmill $name', ({ wheat, steps, flour, left, time }) => {
  let production = { wheatQueued: wheat, processingElapsedSeconds: 0 };
  let made = 0;
  for (const dt of steps) {
    const step = stepWindmillProduction(production, dt, PACE);
    made += step.flourProduced;
    production = step;
  }
  expect(made).toBe(flour);
  expect(production.wheatQueued).toBe(left);
  expect(production.processingElapsedSeconds).toBeCloseTo(time);
});
