import type { FederatedPointerEvent } from 'pixi.js';
import { Container, Graphics, Rectangle } from 'pixi.js';
import { ScrollPhysics } from './ScrollPhysics.ts';

/** Part of the wheel's way that the content goes. */
const WHEEL_SHARE = 0.65;
/** In design pixels. A finger that moved farther has scrolled the list, and taps nothing in it. */
const TAP_TOLERANCE = 8;

/** In the area's own units. */
export interface ScrollAreaSize {
  width: number;
  height: number;
  contentHeight: number;
  /** How far below its height the content is still seen, behind whatever covers the list's lower end. */
  overhang?: number;
}

/** A window on a list that is longer: the player drags and throws it, or turns the wheel. */
export class ScrollArea extends Container {
  /** Only what lies inside the window is seen. */
  readonly content = new Container({ label: 'scroll-area-content' });
  private readonly physics = new ScrollPhysics();
  private readonly window = new Graphics();

  constructor() {
    super({ label: 'scroll-area', eventMode: 'static', cursor: 'grab' });
    this.content.mask = this.window;
    this.addChild(this.content, this.window);

    const readY = (event: FederatedPointerEvent) => event.getLocalPosition(this).y;
    const endDrag = ({ timeStamp }: FederatedPointerEvent) => this.physics.endDrag(timeStamp);
    this.on('pointerdown', (event) => this.physics.beginDrag(readY(event), event.timeStamp));
    this.on('globalpointermove', (event) => {
      if (this.physics.isDragging) this.physics.dragTo(readY(event), event.timeStamp);
    });
    for (const type of ['pointerup', 'pointerupoutside', 'pointercancel'] as const) this.on(type, endDrag);
    this.addEventListener('pointertap', (event) => this.cancelTapOfScrolling(event), { capture: true });
    this.on('wheel', ({ deltaY }) => this.physics.scrollBy((deltaY * WHEEL_SHARE) / this.worldTransform.d));
  }

  get offset(): number {
    return this.physics.offset;
  }

  layOut({ width, height, contentHeight, overhang = 0 }: ScrollAreaSize): void {
    this.window
      .clear()
      .rect(0, 0, width, height + overhang)
      .fill(0xffffff);
    this.hitArea = new Rectangle(0, 0, width, height);
    this.physics.setMaxOffset(contentHeight - height);
  }

  scrollToTop(): void {
    this.physics.snapTo(0);
  }

  update(dt: number): void {
    this.physics.update(dt);
    this.content.y = -this.offset;
  }

  /**
   * Keeps a touch that has scrolled or stopped the list from tapping what lies under it. The button there comes up
   * again, as if the finger had left it.
   */
  private cancelTapOfScrolling(event: FederatedPointerEvent): void {
    const { hasStoppedGlide, dragDistance } = this.physics;
    if (!hasStoppedGlide && dragDistance * this.worldTransform.d <= TAP_TOLERANCE) return;
    event.stopPropagation();
    event.target.emit('pointerupoutside', event);
  }
}
