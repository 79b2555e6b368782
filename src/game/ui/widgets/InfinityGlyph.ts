import { Container, Graphics } from 'pixi.js';

const SEGMENTS = 72;

export interface InfinityGlyphOptions {
  /** The glyph is half as high. */
  width?: number;
  strokeWidth?: number;
  color?: number;
  outlineColor?: number;
  outlineWidth?: number;
}

/** Draws the sign for unlimited boosters, centred on its own origin. */
export function createInfinityGlyph(options: InfinityGlyphOptions = {}): Container {
  const { width = 22, strokeWidth = 3, color = 0xffffff, outlineColor = 0x1b130e } = options;
  const { outlineWidth = strokeWidth + 2 } = options;
  const radius = width / 2;
  const curve = Array.from({ length: SEGMENTS + 1 }, (_, k) => {
    const angle = (2 * Math.PI * k) / SEGMENTS;
    return { x: radius * Math.cos(angle), y: radius * Math.sin(angle) * Math.cos(angle) };
  });
  const line = (lineColor: number, lineWidth: number) =>
    new Graphics().poly(curve).stroke({ color: lineColor, width: lineWidth, join: 'round', cap: 'round' });
  const glyph = new Container({ label: 'infinity-glyph' });
  glyph.addChild(line(outlineColor, outlineWidth), line(color, strokeWidth));
  return glyph;
}
