/*
 * Pins down the curves behind the HUD's movements at chosen moments. The card functions take a
 * time and a pose and return the pose for that time, while the bonus counter keeps its own time
 * and has to be advanced.
 */
import { describe, expect, it } from 'vitest';
import { BonusCountUp } from '../../../src/game/ui/hud/HudFeedback.ts';
import {
  COMPLETION_SECONDS,
  completionPose,
  createCardPose,
  introPose,
  questCardBounceCurve,
  REST_POSE,
} from '../../../src/game/ui/hud/QuestCardMotion.ts';

describe('a quest card in motion', () => {
  const pose = createCardPose();

  it('hops and comes to rest', () => {
    expect(questCardBounceCurve(0.42, pose)).toMatchObject({ scaleX: 1.16, scaleY: 1.18, offsetY: -5 });
    expect(questCardBounceCurve(1, pose)).toEqual(REST_POSE);
  });

  it('turns over and shrinks away when its goal is met', () => {
    expect(completionPose(0.43, pose)).toMatchObject({ textAlpha: 0, checkAlpha: 1, scaleX: 0.08 });
    expect(completionPose(COMPLETION_SECONDS, pose)).toMatchObject({ alpha: 0, scaleX: 0, offsetY: -12 });
  });

  it('overshoots a little on its way in', () => {
    const half = introPose(0.5, pose);
    // Halfway in, the card is already wider than at rest and 0.875 above its place, having started
    // 20 below it.
    expect([half.alpha, half.scaleX, half.scaleY, half.offsetY].map((n) => Number(n.toFixed(3)))).toEqual([
      0.969, 1.045, 0.98, -0.875,
    ]);
    expect(introPose(0, pose)).toMatchObject({ alpha: 0, offsetY: 20 });
    expect(introPose(1, pose)).toMatchObject({ alpha: 1, scaleX: 1, offsetY: 0 });
  });
});

it('counts a bonus up, then shows what is true', () => {
  const bonus = new BonusCountUp();
  expect(bonus.shownValue(75)).toBe(75);
  bonus.playFrom(60, 75);
  expect(bonus.shownValue(75)).toBe(60);
  bonus.advance(0.29);
  expect(bonus.amount).toBeCloseTo(1);
  // Half of the 0.58 seconds is over, but the count slows towards its end: 1 - 0.5 ** 3 = 0.875 of
  // the 15 is already added, which makes 73.125.
  expect(bonus.shownValue(75)).toBeCloseTo(60 + 15 * 0.875);
  bonus.advance(0.29);
  // After the end the value passed in wins, so 74 is shown although the count ran towards 75.
  expect([bonus.shownValue(74), bonus.amount]).toEqual([74, 0]);
});
