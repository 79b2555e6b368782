/*
 * Checks how the free part of a 390 by 844 design follows from the insets of a window. An inset
 * costs the design just what reaches past the bar beside the centred canvas. What a phone app
 * reports in physical pixels is turned into CSS pixels first, and then merged side by side with
 * what the page says.
 */
import { describe, expect, it } from 'vitest';
import {
  computeSafeAreaRect,
  mergeSafeAreaInsets,
  physicalInsetsToCss,
  ZERO_INSETS,
} from '../../../src/game/engine/page/SafeArea.ts';

const FULL = { x: 0, y: 0, width: 390, height: 844 };

describe('safe area', () => {
  // At 780 by 844 the scale is 1 and a bar is (780 - 390) / 2 = 195 wide, so a left inset of 205
  // takes 10. A window without width must still give a finite rect.
  it.each([
    { name: 'no insets', viewport: [1280, 720], insets: {}, expected: FULL },
    {
      name: 'a notch over a full-size canvas',
      viewport: [390, 844],
      insets: { top: 47 },
      expected: { ...FULL, y: 47, height: 797 },
    },
    {
      name: 'insets inside the bars beside the canvas',
      viewport: [1000, 1000],
      insets: { left: 44, right: 44 },
      expected: FULL,
    },
    {
      name: 'an inset that reaches past the bar',
      viewport: [780, 844],
      insets: { left: 205 },
      expected: { ...FULL, x: 10, width: 380 },
    },
    { name: 'a window without width', viewport: [0, 844], insets: { bottom: 34 }, expected: { ...FULL, height: 810 } },
    { name: 'insets that are no numbers', viewport: [390, 844], insets: { top: Number.NaN, left: -5 }, expected: FULL },
  ])('$name', ({ viewport: [viewportWidth = 0, viewportHeight = 0], insets, expected }) => {
    const rect = computeSafeAreaRect({
      designWidth: 390,
      designHeight: 844,
      viewportWidth,
      viewportHeight,
      insets: { ...ZERO_INSETS, ...insets },
    });
    expect(rect).toEqual(expected);
  });

  it('takes the larger of what the page and the phone app say', () => {
    const fromPhone = physicalInsetsToCss({ top: 141, right: 0, bottom: 102, left: -3 }, 3);
    expect(fromPhone).toEqual({ top: 47, right: 0, bottom: 34, left: 0 });
    expect(mergeSafeAreaInsets({ ...ZERO_INSETS, top: 50 }, fromPhone)).toEqual({
      top: 50,
      right: 0,
      bottom: 34,
      left: 0,
    });
  });
});
