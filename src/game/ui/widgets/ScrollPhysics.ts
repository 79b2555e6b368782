import { clamp } from '../../core/Numbers.ts';

/** Maximum time step, so that the content does not jump after a slow frame. */
const SHOP_SCROLL_MAX_STEP_S = 0.05;
const SHOP_SCROLL_MAX_VELOCITY = 2600;
const SHOP_SCROLL_MIN_VELOCITY = 10;
/** Exponential decay of the velocity, per second. */
const FRICTION = 4.8;
/** Weight of the newest sample in the velocity of a drag. */
const SHOP_SCROLL_VELOCITY_SMOOTHING = 0.68;

/** Beyond an end, the content moves less than the finger, only as far as `reach`, and springs back. */
const TOP = { follow: 0.66, reach: 220, stiffness: 26, damping: 9 };
const BOTTOM = { follow: 0.38, reach: 118, stiffness: 96, damping: 15 };
/** The spring stops if the content is this close to the end and this slow. */
const SHOP_SCROLL_SETTLE_DISTANCE = 0.35;
const SHOP_SCROLL_SETTLE_VELOCITY = 6;
/** Time without movement after which a finger counts as resting. */
const REST_MS = 90;

/** Moves a list during and after a drag. All lengths must be in the same unit. */
export class ScrollPhysics {
  /** Distance from the top of the list. Beyond an end, it is below 0 or above `maxOffset`. */
  offset = 0;
  isDragging = false;
  /** Largest distance of the finger from its start in the last drag. Distinguishes drags from taps. */
  dragDistance = 0;
  /** Per second, and above 0 while the content moves up. */
  velocity = 0;
  private maxOffset = 0;
  /** The velocity at which the last drag has caught the content. */
  private caughtVelocity = 0;
  private readonly dragStart = { y: 0, offset: 0 };
  private readonly lastSample = { offset: 0, timeMs: 0 };

  setMaxOffset(maxOffset: number): void {
    this.maxOffset = Math.max(0, maxOffset);
    this.snapTo(this.offset);
  }

  snapTo(offset: number): void {
    this.offset = clamp(offset, 0, this.maxOffset);
    this.velocity = 0;
  }

  /** Scrolls with the mouse wheel, which never goes beyond an end. */
  scrollBy(distance: number): void {
    this.isDragging = false;
    this.snapTo(this.offset + distance);
  }

  beginDrag(y: number, timeMs: number): void {
    this.isDragging = true;
    this.dragDistance = 0;
    this.caughtVelocity = this.velocity;
    this.velocity = 0;
    Object.assign(this.dragStart, { y, offset: this.undoResistance(this.offset) });
    Object.assign(this.lastSample, { offset: this.offset, timeMs });
  }

  dragTo(y: number, timeMs: number): void {
    // A list that shows everything stays where it is, and every touch is a tap.
    if (!this.isDragging || this.maxOffset === 0) return;
    const { dragStart, lastSample } = this;
    const travel = y - dragStart.y;
    this.dragDistance = Math.max(this.dragDistance, Math.abs(travel));
    this.offset = this.resist(dragStart.offset - travel);
    const seconds = (timeMs - lastSample.timeMs) / 1000;
    // The renderer repeats the last move event while the finger rests.
    if (seconds <= 0 || this.offset === lastSample.offset) return;
    const sample = (this.offset - lastSample.offset) / seconds;
    const velocity = this.velocity * (1 - SHOP_SCROLL_VELOCITY_SMOOTHING) + sample * SHOP_SCROLL_VELOCITY_SMOOTHING;
    this.velocity = clamp(velocity, -SHOP_SCROLL_MAX_VELOCITY, SHOP_SCROLL_MAX_VELOCITY);
    lastSample.offset = this.offset;
    lastSample.timeMs = timeMs;
  }

  /**
   * The content stops at once if the finger rested before it was lifted. A tap does not throw it either, and beyond an
   * end it springs back as fast as before the tap.
   */
  endDrag(timeMs: number, isTap = false): void {
    this.isDragging = false;
    const isBeyondEnd = this.offset !== clamp(this.offset, 0, this.maxOffset);
    if (isTap) this.velocity = isBeyondEnd ? this.caughtVelocity : 0;
    else if (timeMs - this.lastSample.timeMs > REST_MS) this.velocity = 0;
  }

  /** Returns whether the content has moved. */
  update(dt: number): boolean {
    if (this.isDragging || dt <= 0) return false;
    const seconds = Math.min(dt, SHOP_SCROLL_MAX_STEP_S);
    const before = this.offset;
    if (before < 0) this.springBack(0, TOP, seconds);
    else if (before > this.maxOffset) this.springBack(this.maxOffset, BOTTOM, seconds);
    else this.glide(seconds);
    return Math.abs(this.offset - before) > 0.001;
  }

  private resist(offset: number): number {
    const { maxOffset } = this;
    if (offset < 0) return overscrollResistance(offset, TOP);
    if (offset <= maxOffset) return offset;
    return maxOffset + overscrollResistance(offset - maxOffset, BOTTOM);
  }

  /** Reverses `resist`, so that the content does not jump if a finger catches it beyond an end. */
  private undoResistance(offset: number): number {
    const { maxOffset } = this;
    if (offset < 0) return offset / TOP.follow;
    return offset <= maxOffset ? offset : maxOffset + (offset - maxOffset) / BOTTOM.follow;
  }

  private springBack(edge: number, { stiffness, damping }: typeof TOP, seconds: number): void {
    const distance = edge - this.offset;
    this.velocity = (this.velocity + distance * stiffness * seconds) * Math.exp(-damping * seconds);
    this.offset += this.velocity * seconds;
    const left = edge - this.offset;
    const hasCrossed = left * distance <= 0;
    const hasArrived =
      Math.abs(left) <= SHOP_SCROLL_SETTLE_DISTANCE && Math.abs(this.velocity) <= SHOP_SCROLL_SETTLE_VELOCITY;
    if (hasCrossed || hasArrived) this.stopAt(edge);
  }

  private glide(seconds: number): void {
    if (Math.abs(this.velocity) <= SHOP_SCROLL_MIN_VELOCITY) {
      this.velocity = 0;
      return;
    }
    this.offset += this.velocity * seconds;
    this.velocity *= Math.exp(-FRICTION * seconds);
    const farthest = clamp(this.offset, -TOP.reach, this.maxOffset + BOTTOM.reach);
    if (farthest !== this.offset) this.stopAt(farthest);
  }

  private stopAt(offset: number): void {
    this.offset = offset;
    this.velocity = 0;
  }
}

function overscrollResistance(overscroll: number, { follow, reach }: typeof TOP): number {
  return clamp(overscroll * follow, -reach, reach);
}
