import type { Point, Rect } from '../../core/Geometry.ts';
import { circleIntersectsRect, rectsOverlap } from '../../core/Geometry.ts';
import { clamp01 } from '../../core/Numbers.ts';

export const COMPASS_HIGHLIGHT_RADIUS = 56;
export const COMPASS_ARROW_SIZE = 42;
export const COMPASS_ARROW_HALF_SIZE = COMPASS_ARROW_SIZE / 2;
/** Largest scale of a mark while it pulses. */
const LARGEST_SIZE = 1.1;
const RING_REACH = COMPASS_HIGHLIGHT_RADIUS * LARGEST_SIZE;
/** Radius around a ring's middle that the HUD must not cover, because a rim alone does not show the target. */
const RING_CORE = 26;
/** Vertical offsets of the distance label from a ring's middle, and from an arrow's tip. */
const COMPASS_RING_LABEL_Y = COMPASS_HIGHLIGHT_RADIUS + 16;
const COMPASS_ARROW_LABEL_Y = -30;
const LABEL_SIZE = { width: 28, height: 10 };
/** Half the size of the visible arrow, which does not fill its picture. */
const ARROW_REACH = 17;
/** Overlap with another mark, in pixels, at which an arrow has faded out. */
const FADE_DEPTH = 4;

/** The area on the screen that a compass ring or arrow takes up, including its distance label. */
export class CompassMark {
  isRing = false;
  /** The middle of a ring, or the tip of an arrow. */
  readonly place: Point = { x: 0, y: 0 };
  /** Direction of an arrow in radians, clockwise from the right. */
  direction = 0;
  /** Vertical offset from `place` to the middle of the distance label. */
  labelY = 0;
  private readonly picture: Rect = { x: 0, y: 0, width: 0, height: 0 };
  private readonly label: Rect = { x: 0, y: 0, ...LABEL_SIZE };

  setRing(x: number, y: number): void {
    this.isRing = true;
    this.direction = 0;
    this.set(x, y, COMPASS_RING_LABEL_Y);
    writeSquare(this.picture, x, y, RING_REACH);
  }

  setArrow({ x, y }: Readonly<Point>, direction: number): void {
    const middle = COMPASS_ARROW_HALF_SIZE;
    this.isRing = false;
    this.direction = direction;
    // An arrow that points down extends up from its tip, so its label must be higher.
    this.set(x, y, COMPASS_ARROW_LABEL_Y - Math.max(0, Math.sin(direction)) * middle);
    writeSquare(this.picture, x - Math.cos(direction) * middle, y - Math.sin(direction) * middle, ARROW_REACH);
  }

  /** Whether one of these areas covers the middle of the ring or its distance label. */
  isCovered(areas: readonly Readonly<Rect>[]): boolean {
    const { x, y } = this.place;
    for (const area of areas) {
      if (circleIntersectsRect(x, y, RING_CORE, area) || rectsOverlap(this.label, area)) return true;
    }
    return false;
  }

  /** Returns the alpha of this mark beside another one. Arrows fade where they overlap; rings are visible or hidden. */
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

/** Returns the gap between two rectangles. If they overlap, it is negative and tells how deep. */
function gapBetween(a: Readonly<Rect>, b: Readonly<Rect>): number {
  return Math.max(a.x - b.x - b.width, b.x - a.x - a.width, a.y - b.y - b.height, b.y - a.y - a.height);
}
