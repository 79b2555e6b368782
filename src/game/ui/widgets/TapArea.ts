import type { Container } from 'pixi.js';
import { Rectangle } from 'pixi.js';
import type { Rect } from '../../core/Geometry.ts';

/** Minimum size in design pixels, about that of a fingertip. */
const LEAST_TAP_SIZE = 44;

/** The hit area of a button. It extends beyond the button if that is drawn smaller than a fingertip. */
export class TapArea extends Rectangle {
  constructor(
    private readonly node: Container,
    { x, y, width, height }: Readonly<Rect>,
  ) {
    super(x, y, width, height);
  }

  override contains(x: number, y: number): boolean {
    const { a, b } = this.node.worldTransform;
    const least = LEAST_TAP_SIZE / (Math.hypot(a, b) || 1);
    const { x: left, y: top, width, height } = this;
    return isWithin(x - left, width, least) && isWithin(y - top, height, least);
  }
}

function isWithin(position: number, size: number, leastSize: number): boolean {
  const beside = Math.max(0, leastSize - size) / 2;
  return position >= -beside && position < size + beside;
}
