import { Container, Graphics, GraphicsContext, Sprite } from 'pixi.js';
import type { Point } from '../../core/Geometry.ts';
import { getPicture } from '../../engine/Pictures.ts';
import { setSpriteWidthKeepAspect } from '../layout/SpriteFit.ts';
import { formatCompassDistance } from './CompassTargets.ts';
import { createWorldLabel } from './WorldLabel.ts';

const RING_RADIUS = 56;
/** Marks swell a little with each beat, up to this. */
const LARGEST_SIZE = 1.1;
/** From the middle of a ring to its outermost. */
export const RING_REACH = RING_RADIUS * LARGEST_SIZE;
const RING_COLOR = 0xffe85c;
export const ARROW_SIZE = 42;
const ARROW_LABEL_Y = -30;
const RING_LABEL_Y = RING_RADIUS + 16;

// Drawn once, for all entries.
const OUTER_RING = new GraphicsContext().circle(0, 0, RING_RADIUS).stroke({ color: RING_COLOR, width: 3 });
const INNER_RING = new GraphicsContext().circle(0, 0, RING_RADIUS - 4).stroke({ color: 0xffffff, width: 1 });

/** One target of the compass: a ring round it, or an arrow towards it, and how far it is. */
export class CompassEntry extends Container {
  isRinged = false;
  /** Of the ring, or of the arrow, which lies behind its tip. */
  readonly middle: Point = { x: 0, y: 0 };
  private readonly marks = new Container({ label: 'compass-arrow-scale' });
  private readonly outerRing = new Graphics({ context: OUTER_RING, label: 'compass-highlight-outer' });
  private readonly innerRing = new Graphics({ context: INNER_RING, label: 'compass-highlight-inner' });
  private readonly arrow: Sprite;
  private readonly distance = createWorldLabel(13, { color: 0x101013, width: 3 });

  constructor(key: string) {
    super({ label: `compass-entry-${key}` });
    // The picture points down.
    this.arrow = new Sprite({
      texture: getPicture('extract_arrow'),
      label: 'compass-arrow-visual',
      anchor: 0.5,
      rotation: Math.PI,
      y: ARROW_SIZE / 2,
    });
    setSpriteWidthKeepAspect(this.arrow, ARROW_SIZE);
    this.marks.addChild(this.outerRing, this.innerRing, this.arrow);
    this.addChild(this.marks, this.distance);
  }

  showRing(place: Readonly<Point>, distance: number, size: number, ringAlpha: number): void {
    this.show(place, distance, size, false);
    this.marks.rotation = 0;
    this.outerRing.alpha = ringAlpha;
    this.innerRing.alpha = 0.6 * ringAlpha;
  }

  /** The direction is in radians, clockwise from the right. */
  showArrow(place: Readonly<Point>, distance: number, size: number, direction: number): void {
    this.show(place, distance, size, true);
    this.marks.rotation = direction + Math.PI / 2;
    // The arrow lies behind its tip: one that points down would lie on the number.
    this.distance.y -= Math.max(0, Math.sin(direction)) * (ARROW_SIZE / 2);
  }

  private show({ x, y }: Readonly<Point>, distance: number, size: number, isArrow: boolean): void {
    this.visible = true;
    this.isRinged = !isArrow;
    this.position.set(x, y);
    this.marks.scale.set(size);
    this.arrow.visible = isArrow;
    this.outerRing.visible = !isArrow;
    this.innerRing.visible = !isArrow;
    this.distance.text = formatCompassDistance(distance);
    this.distance.y = isArrow ? ARROW_LABEL_Y : RING_LABEL_Y;
  }
}
