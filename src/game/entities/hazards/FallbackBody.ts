import { FillGradient, Graphics } from 'pixi.js';
import type { HazardHide } from '../../levels/HazardLook.ts';

const INK = 0x2b1230;
const MOUTH = 0x7a1f35;
const HORN = 0xffe9c9;

const HIDE: HazardHide = ['#C79BFF', '#8A56E0', '#4E2BA6'];

/** Draws a horned beast in a frame of 200 around its centre: the guardian, and any enemy whose art is missing. */
export function createFallbackBody([light, base, shade]: HazardHide = HIDE): Graphics {
  const hide = new FillGradient({
    end: { x: 0, y: 1 },
    colorStops: [
      { offset: 0, color: light },
      { offset: 0.55, color: base },
      { offset: 1, color: shade },
    ],
  });
  const drawing = new Graphics();
  for (const side of [-1, 1]) {
    drawing.ellipse(side * 38, 84, 24, 14).fill(shade);
    drawing.moveTo(side * 34, -62).quadraticCurveTo(side * 82, -64, side * 74, -104);
    drawing.quadraticCurveTo(side * 98, -50, side * 58, -34).fill(HORN);
  }
  drawing.roundRect(-80, -76, 160, 162, 74).fill(hide);
  for (const side of [-1, 1]) {
    const x = side * 32 - 8;
    drawing.ellipse(x, -16, 21, 24).fill(0xffffff);
    drawing.ellipse(x - 4, -10, 9, 12).fill(INK);
    drawing
      .moveTo(x - side * 26, -22)
      .lineTo(x + side * 22, -42)
      .stroke({ width: 13, color: INK, cap: 'round' });
  }
  drawing.roundRect(-52, 28, 88, 30, 15).fill(MOUTH);
  for (const x of [-42, -18, 6]) drawing.poly([x, 28, x + 20, 28, x + 10, 46]).fill(0xffffff);
  return drawing;
}
