import { describe, expect, it } from 'vitest';
import { createDefaultPostProcessState } from '../../../src/game/engine/rendering/PostProcessState.ts';
import type { WeatherMoodState } from '../../../src/game/world/weather/WeatherMood.ts';
import { WeatherMood } from '../../../src/game/world/weather/WeatherMood.ts';

function moodIn(state: WeatherMoodState): WeatherMood {
  const mood = new WeatherMood();
  mood.snapToState(state);
  return mood;
}

it.each<[WeatherMoodState, number, WeatherMoodState]>([
  ['normal', 49.9, 'normal'],
  ['normal', 100, 'gettingBad'],
  ['gettingBad', 48, 'gettingBad'],
  ['gettingBad', 47.9, 'normal'],
  ['gettingBad', 75, 'veryBad'],
  ['veryBad', 73, 'veryBad'],
  ['veryBad', 0, 'gettingBad'],
])('turns from %s at %d points to %s', (from, points, to) => {
  const mood = moodIn(from);
  mood.update(points, 0.016);
  expect(mood.getState()).toBe(to);
});

describe('the grade', () => {
  it('eases alike at every frame rate', () => {
    const [coarse, fine] = [new WeatherMood(), new WeatherMood()];
    coarse.updateToState('veryBad', 1);
    for (let frame = 0; frame < 60; frame++) fine.updateToState('veryBad', 1 / 60);
    expect(coarse.getCurrentGrade().brightness).toBeCloseTo(1 - 0.21 * 0.9046, 4);
    expect(fine.getCurrentGrade().brightness).toBeCloseTo(coarse.getCurrentGrade().brightness, 6);
    expect(fine.getCurrentGrade().colorBalance.blue).toBeCloseTo(coarse.getCurrentGrade().colorBalance.blue, 6);
  });

  it('never flashes white when the weather clears', () => {
    const mood = moodIn('gettingBad');
    const stormColor = mood.getCurrentGrade().overlayColor;
    mood.update(0, 0.016);
    expect(mood.getCurrentGrade().overlayAlpha).toBeGreaterThan(0.1);
    expect(mood.getCurrentGrade().overlayColor).toBe(stormColor);
    const mixed = new WeatherMood();
    mixed.blendStates('gettingBad', 'normal', 0.5);
    expect(mixed.getCurrentGrade().overlayColor).toBe(stormColor);
  });

  it('brings the night with the worst weather', () => {
    const picture = createDefaultPostProcessState();
    moodIn('veryBad').writePostProcessState(picture);
    expect(picture).toMatchObject({ saturation: 0.72, vignetteAlpha: 0.22, nightStrength: 1 });
    expect(picture.lightCancelStrength).toBeCloseTo(0.8);
    moodIn('normal').writePostProcessState(picture);
    expect(picture).toMatchObject({ saturation: 1, nightStrength: 0, lightCancelStrength: 0.58 });
  });
});
