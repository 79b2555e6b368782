import type { Point, Rect } from '../../core/Geometry.ts';
import { circleOverlapsRect, rectsOverlap } from '../../core/Geometry.ts';
import { clamp01 } from '../../core/Numbers.ts';

export const RING_RADIUS = 56;
export const ARROW_SIZE = 42;
/** Marks swell a little with each beat, up to this. */
const LARGEST_SIZE = 1.1;
const RING_REACH = RING_RADIUS * LARGEST_SIZE;
/** So much of a ring's middle must be in view: a rim alone says nothing. */
const RING_CORE = 26;
/** The distance stands this far below the middle of a ring, and over the tip of an arrow. */
const LABEL_BELOW_RING = RING_RADIUS + 16;
const LABEL_OVER_ARROW = 30;
const LABEL_SIZE = { width: 28, height: 10 };
/** The arrow does not fill its picture. */
const ARROW_REACH = 17;
/** A mark that lies on another one by this much is gone. */
const FADE_DEPTH = 4;

/** The place that a ring or an arrow of the compass takes on the screen, with its distance. */
export class CompassMark {
  isRing = false;
  /** The middle of a ring, or the tip of an arrow. */
  readonly place: Point = { x: 0, y: 0 };
  /** Of an arrow, in radians, clockwise from the right. */
  direction = 0;
  /** How far below the place the middle of the distance label is. */
  labelY = 0;
  private readonly picture: Rect = { x: 0, y: 0, width: 0, height: 0 };
  private readonly label: Rect = { x: 0, y: 0, ...LABEL_SIZE };

  setRing(x: number, y: number): void {
    this.isRing = true;
    this.direction = 0;
    this.set(x, y, LABEL_BELOW_RING);
    writeSquare(this.picture, x, y, RING_REACH);
  }

  setArrow({ x, y }: Readonly<Point>, direction: number): void {
    const middle = ARROW_SIZE / 2;
    this.isRing = false;
    this.direction = direction;
    // The arrow lies behind its tip: one that points down would lie on the number.
    this.set(x, y, -LABEL_OVER_ARROW - Math.max(0, Math.sin(direction)) * middle);
    writeSquare(this.picture, x - Math.cos(direction) * middle, y - Math.sin(direction) * middle, ARROW_REACH);
  }

  /** Whether one of these areas lies over the middle of the ring, or over its distance. */
  isCovered(areas: readonly Readonly<Rect>[]): boolean {
    const { x, y } = this.place;
    for (const area of areas) {
      if (circleOverlapsRect(x, y, RING_CORE, area) || rectsOverlap(this.label, area)) return true;
    }
    return false;
  }

  /** How much of this mark shows beside another one. A ring stands still, so it shows whole or not at all. */
  findRoomBeside({ picture, label }: CompassMark): number {
    const gap = Math.min(
      gapBetween(this.picture, picture),
      gapBetween(this.picture, label),
      gapBetween(this.label, picture),
      gapBetween(this.label, label),
    );
    return this.isRing ? Number(gap >= 0) : clamp01(1 + gap / FADE_DEPTH);
  }

  private set(x: number, y: number, labelY: number): void {
    this.place.x = x;
    this.place.y = y;
    this.labelY = labelY;
    this.label.x = x - LABEL_SIZE.width / 2;
    this.label.y = y + labelY - LABEL_SIZE.height / 2;
  }
}

function writeSquare(out: Rect, x: number, y: number, reach: number): void {
  out.x = x - reach;
  out.y = y - reach;
  out.width = out.height = 2 * reach;
}

/** Below 0 as deep as they lie on each other. */
function gapBetween(a: Readonly<Rect>, b: Readonly<Rect>): number {
  return Math.max(a.x - b.x - b.width, b.x - a.x - a.width, a.y - b.y - b.height, b.y - a.y - a.height);
}
