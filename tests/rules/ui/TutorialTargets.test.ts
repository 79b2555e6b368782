import { describe, expect, it } from 'vitest';
import { TutorialBlockerHitArea } from '../../../src/game/ui/tutorial/TutorialBlockerHitArea.ts';
import { TutorialTargetRegistry } from '../../../src/game/ui/tutorial/TutorialTargetRegistry.ts';
import type { TutorialTargetShape } from '../../../src/game/ui/tutorial/TutorialTargetShape.ts';

const BUTTON: TutorialTargetShape = { kind: 'rect', rect: { x: 100, y: 700, width: 60, height: 60 } };

describe('the blocker of a spotlight', () => {
  it.each<[string, TutorialTargetShape | null, number, number, number, boolean]>([
    ['swallows taps beside the target', BUTTON, 18, 40, 400, true],
    ['lets taps on the target through', BUTTON, 18, 130, 730, false],
    ['swallows them in the cut corner', BUTTON, 18, 85, 685, true],
    ['has a round hole for a point', { kind: 'point', point: { x: 50, y: 50 } }, 18, 63, 63, true],
    ['has no hole for a bare point', { kind: 'point', point: { x: 50, y: 50 } }, 0, 50, 51, true],
    [
      'swallows all while the target is off screen',
      { kind: 'circle', center: { x: 500, y: 9 }, radius: 20 },
      18,
      380,
      9,
      true,
    ],
    ['swallows all without a target', null, 18, 130, 730, true],
    ['ends at the edge of the screen', null, 18, 391, 10, false],
  ])('%s', (_, shape, padding, x, y, isBlocked) => {
    expect(new TutorialBlockerHitArea(shape, padding).contains(x, y)).toBe(isBlocked);
  });
});

it('keeps the newer target when the older one is taken back', () => {
  const registry = new TutorialTargetRegistry();
  const unregisterOld = registry.register('gate', () => null);
  registry.register('gate', () => BUTTON);
  unregisterOld();
  expect(registry.resolve('gate')).toBe(BUTTON);
  expect(registry.resolve('')).toBeNull();
});
