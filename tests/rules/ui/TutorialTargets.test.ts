/*
 * Deals with the spotlight of the tutorial. Targets are registered under a name and looked up as
 * shapes when needed. The blocker swallows taps outside the shape, while the cutout lights a
 * slightly larger area that is trimmed to the screen and the HUD.
 */
import { describe, expect, it } from 'vitest';
import { TutorialBlockerHitArea } from '../../../src/game/ui/tutorial/TutorialBlockerHitArea.ts';
import { TutorialTargetRegistry } from '../../../src/game/ui/tutorial/TutorialTargetRegistry.ts';
import type { TutorialTargetShape } from '../../../src/game/ui/tutorial/TutorialTargetShape.ts';
import { trimBelowHud, tutorialCutout } from '../../../src/game/ui/tutorial/TutorialTargetShape.ts';

const BUTTON: TutorialTargetShape = { kind: 'rect', rect: { x: 100, y: 700, width: 60, height: 60 } };

describe('the blocker of a spotlight', () => {
  // The last column is true where a tap is swallowed. At (75, 75) the distance to the circle's
  // centre is about 35, more than its radius of 30, although the point lies within the square
  // around it. Beyond the screen nothing is blocked, even without a target.
  it.each<[string, TutorialTargetShape | null, number, number, boolean]>([
    ['lets taps on the target through', BUTTON, 130, 730, false],
    ['up to its edge', BUTTON, 100, 760, false],
    ['swallows them right beside it, though the ring lies around them', BUTTON, 99, 730, true],
    ['leaves a finger room around a point', { kind: 'point', point: { x: 50, y: 50 } }, 60, 60, false],
    ['has a round hole for a circle', { kind: 'circle', center: { x: 50, y: 50 }, radius: 30 }, 75, 75, true],
    ['swallows all without a target', null, 130, 730, true],
    ['ends at the edge of the screen', null, 391, 10, false],
  ])('%s', (_, shape, x, y, isBlocked) => {
    const area = new TutorialBlockerHitArea();
    area.target = shape;
    expect(area.contains(x, y)).toBe(isBlocked);
  });
});

it('keeps the newer target when the older one is taken back', () => {
  const registry = new TutorialTargetRegistry();
  const unregisterOld = registry.register('gate', () => null);
  registry.register('gate', () => BUTTON);
  // Must take back its own entry only. If it removed whatever is under the name, a late cleanup
  // would lose the target that replaced it.
  unregisterOld();
  expect(registry.resolve('gate')).toBe(BUTTON);
  expect(registry.resolve('')).toBeNull();
});

// A radius of 80 and a margin of 10 make 180 across. At x = 60 the left side would be -30 and is
// cut to 6, so 144 remain. The card ends at 107 + 73 = 180, hence a top of 186 and a height of 340
// - 186 = 154.
it.each([
  ['on the screen', 200, 400, { x: 110, y: 310, width: 180, height: 180 }],
  ['at the edge of the screen', 60, 400, { x: 6, y: 310, width: 144, height: 180 }],
  ['half under a card of the HUD', 200, 250, { x: 110, y: 186, width: 180, height: 154 }],
  ['beside the card', 290, 250, { x: 200, y: 160, width: 180, height: 180 }],
])('lights a target on the field that is %s', (_, x, y, lit) => {
  const cutout = tutorialCutout({ kind: 'circle', center: { x, y }, radius: 80 }, 10);
  trimBelowHud(cutout, y, [{ x: 96, y: 107, width: 67, height: 73 }]);
  expect(cutout).toEqual(lit);
});
