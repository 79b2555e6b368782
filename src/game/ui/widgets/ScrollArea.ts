import type { FederatedPointerEvent, FederatedWheelEvent } from 'pixi.js';
import { Container, Graphics, Rectangle } from 'pixi.js';
import { ScrollPhysics } from './ScrollPhysics.ts';

/** Height of a line for mouse wheels that count in lines. */
const WHEEL_LINE_PIXELS = 18;
/** Length of a drag, in design pixels, beyond which it scrolls the list and taps nothing. */
export const SHOP_TAP_DRAG_TOLERANCE = 8;
/** Speed, in design pixels per second, above which a list visibly moves. A touch then stops it and taps nothing. */
const VISIBLE_SPEED = 30;

export interface ScrollAreaOptions {
  tapTolerance?: number;
  /** Distance that the list moves for each pixel of the mouse wheel. */
  wheelFactor?: number;
}

/** Sizes are in the area's own units. */
export interface ScrollAreaSize {
  width: number;
  height: number;
  contentHeight: number;
  /** Larger than `height` if the content goes on behind whatever covers the end of the list. */
  drawnHeight?: number;
}

/** A list that is moved by dragging, by flinging, or with the mouse wheel. If all of it is visible, it does not move. */
export class ScrollArea extends Container {
  /** Parent of the list's content. Only the part inside the area is drawn. */
  readonly content = new Container({ label: 'scroll-area-content' });
  private readonly physics = new ScrollPhysics();
  private readonly window = new Graphics();
  private readonly tapTolerance: number;
  private areaHeight = 0;
  /** Whether the last touch has stopped a moving list. */
  private hasStoppedList = false;

  constructor({ tapTolerance = SHOP_TAP_DRAG_TOLERANCE, wheelFactor = 1 }: ScrollAreaOptions = {}) {
    super({ label: 'scroll-area', eventMode: 'static', cursor: 'grab' });
    this.tapTolerance = tapTolerance;
    this.content.mask = this.window;
    this.addChild(this.content, this.window);

    const readY = (event: FederatedPointerEvent) => event.getLocalPosition(this).y;
    const endDrag = ({ timeStamp }: FederatedPointerEvent) => {
      this.cursor = 'grab';
      this.physics.endDrag(timeStamp, this.isTap);
    };
    this.on('pointerdown', (event) => {
      this.cursor = 'grabbing';
      this.hasStoppedList = Math.abs(this.physics.velocity) * this.worldTransform.d > VISIBLE_SPEED;
      this.physics.beginDrag(readY(event), event.timeStamp);
    });
    this.on('globalpointermove', (event) => {
      if (this.physics.isDragging) this.physics.dragTo(readY(event), event.timeStamp);
    });
    for (const type of ['pointerup', 'pointerupoutside', 'pointercancel'] as const) this.on(type, endDrag);
    this.addEventListener('pointertap', (event) => this.cancelTapOfScrolling(event), { capture: true });
    this.on('wheel', (event) => {
      const scale = this.worldTransform.d;
      this.physics.scrollBy((wheelFactor * wheelDeltaPixels(event, this.areaHeight * scale)) / scale);
    });
  }

  get offset(): number {
    return this.physics.offset;
  }

  layOut({ width, height, contentHeight, drawnHeight = height }: ScrollAreaSize): void {
    this.window.clear().rect(0, 0, width, drawnHeight).fill(0xffffff);
    this.hitArea = new Rectangle(0, 0, width, height);
    this.areaHeight = height;
    this.physics.setMaxOffset(contentHeight - height);
  }

  scrollToTop(): void {
    this.physics.snapTo(0);
  }

  update(dt: number): void {
    this.physics.update(dt);
    this.content.y = -this.offset;
  }

  /** Whether the finger has moved too little to scroll in the current or last touch. */
  private get isTap(): boolean {
    return this.physics.dragDistance * this.worldTransform.d <= this.tapTolerance;
  }

  /**
   * Cancels the tap of a touch that has scrolled or stopped the list. A pressed button is released without its action.
   */
  private cancelTapOfScrolling(event: FederatedPointerEvent): void {
    if (this.isTap && !this.hasStoppedList) return;
    event.stopPropagation();
    event.target.emit('pointerupoutside', event);
  }
}

/** Returns the vertical movement of a mouse wheel in pixels. Some wheels count in lines or pages. */
function wheelDeltaPixels({ deltaY, deltaMode }: FederatedWheelEvent, pageHeight: number): number {
  if (deltaMode === WheelEvent.DOM_DELTA_LINE) return deltaY * WHEEL_LINE_PIXELS;
  return deltaMode === WheelEvent.DOM_DELTA_PAGE ? deltaY * pageHeight : deltaY;
}
