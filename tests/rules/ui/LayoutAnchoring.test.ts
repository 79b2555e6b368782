/*
 * Works through the geometry that places a drawn layout on a real screen. A scale and offset fit
 * the design into the view, the safe part of the view is mapped back into design units, and from
 * it comes the rectangle for the content. Nodes are then anchored in a parent whose size differs
 * from the drawn one. Sizes are chosen so that the results can be worked out by hand.
 */
import { describe, expect, it } from 'vitest';
import type { LayoutMeta } from '../../../src/game/ui/layout/LayoutAnchoring.ts';
import {
  anchoredBox,
  computeContentRect,
  computeLayoutScale,
  mapSafeRectToDesign,
  rootAlignOffset,
} from '../../../src/game/ui/layout/LayoutAnchoring.ts';

const DESIGN = { width: 1080, height: 2400 };
const PHONE = { width: 390, height: 844 };

describe('fitting a design into the view', () => {
  it('keeps the whole design visible and centred', () => {
    const { scale, offsetX, offsetY } = computeLayoutScale('fit', PHONE, DESIGN);
    expect(scale).toBeCloseTo(844 / 2400);
    // The height decides the scale, as 844 / 2400 is less than 390 / 1080. The design is then
    // 379.8 wide, and half of the remaining 10.2 lies on either side.
    expect(offsetX).toBeCloseTo(5.1);
    expect(offsetY).toBe(0);
  });

  it('covers a wide view evenly, or only downwards when aligned to the top', () => {
    const wide = { width: 1080, height: 1000 };
    const { scale } = computeLayoutScale('cover', wide, DESIGN);
    const scaled = { width: DESIGN.width * scale, height: DESIGN.height * scale };
    // Covering takes the larger ratio, here 1, so 1400 of the height do not fit and half of them
    // go above the view.
    expect(rootAlignOffset(undefined, wide, scaled)).toEqual({ x: 0, y: -700 });
    expect(rootAlignOffset('top', wide, scaled)).toEqual({ x: 0, y: 0 });
  });

  it('finds the safe part of the view in the design', () => {
    const fit = computeLayoutScale('fit', { width: 540, height: 1200 }, DESIGN);
    const notched = { x: 0, y: 50, width: 540, height: 1100 };
    // At a scale of 0.5 the 50 pixels of the notch are 100 units of the design.
    expect(mapSafeRectToDesign(DESIGN, undefined, notched, fit)).toEqual({ x: 0, y: 100, width: 1080, height: 2200 });
    expect(mapSafeRectToDesign(DESIGN, undefined, null, fit)).toEqual({ x: 0, y: 0, ...DESIGN });
  });

  it('lets padding win over bounds, and bounds over the safe rectangle', () => {
    const safe = { x: 0, y: 100, width: 1080, height: 2200 };
    const contentBounds = { x: -50, y: 0, width: 5000, height: 2400 };
    const padding = { left: 10, top: 20, right: 30, bottom: 40 };
    expect(computeContentRect(DESIGN, safe, {})).toEqual(safe);
    // The bounds reach beyond the design on both sides and are cut to it.
    expect(computeContentRect(DESIGN, safe, { contentBounds })).toEqual({ x: 0, y: 0, ...DESIGN });
    // Padding is taken off the safe rectangle, not the bounds: y is 100 + 20 and the height 2200 -
    // 20 - 40.
    expect(computeContentRect(DESIGN, safe, { contentBounds, padding })).toEqual({
      x: 10,
      y: 120,
      width: 1040,
      height: 2140,
    });
  });
});

describe('anchoring a node in a parent 200 wider and 100 higher than drawn', () => {
  const parent = { x: 0, y: 0, width: 1200, height: 600 };
  const meta: LayoutMeta = {
    baseX: 100,
    baseY: 50,
    baseWidth: 300,
    baseHeight: 80,
    parentBaseWidth: 1000,
    parentBaseHeight: 500,
    allowResizeX: true,
    allowResizeY: true,
  };

  // Centring moves a node by half of the growth, the far edges by all of it, and stretching adds
  // it to the size instead. A single side such as 'right' moves one axis only, and an unknown name
  // acts like 'top-left'.
  it.each([
    ['top-left', 100, 50, 300, 80],
    ['center', 200, 100, 300, 80],
    ['bottom-right', 300, 150, 300, 80],
    ['right', 300, 50, 300, 80],
    ['stretch-width', 100, 50, 500, 80],
    ['stretch-full', 100, 50, 500, 180],
    ['somewhere', 100, 50, 300, 80],
  ])('%s', (align, x, y, width, height) => {
    expect(anchoredBox({ ...meta, align }, parent)).toEqual({ x, y, width, height });
  });
});
