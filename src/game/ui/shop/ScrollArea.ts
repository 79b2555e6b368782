import type { FederatedPointerEvent } from 'pixi.js';
import { Container, Graphics, Rectangle } from 'pixi.js';
import { ScrollPhysics } from './ScrollPhysics.ts';

/** Part of the wheel's way that the content goes. */
const WHEEL_SHARE = 0.65;
/** Design pixels. A finger that went farther has scrolled, and taps nothing. */
const TAP_TOLERANCE = 8;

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
    this.addEventListener('pointertap', (event) => this.takeTapAfterDrag(event), { capture: true });
    this.on('wheel', ({ deltaY }) => this.physics.scrollBy((deltaY * WHEEL_SHARE) / this.worldTransform.d));
  }

  get offset(): number {
    return this.physics.offset;
  }

  /** In the area's own units. */
  layOut(size: { width: number; height: number; contentHeight: number }): void {
    const { width, height, contentHeight } = size;
    this.window.clear().rect(0, 0, width, height).fill(0xffffff);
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

  /** The button below the finger comes up again, as if the finger had left it. */
  private takeTapAfterDrag(event: FederatedPointerEvent): void {
    if (this.physics.dragDistance * this.worldTransform.d <= TAP_TOLERANCE) return;
    event.stopPropagation();
    event.target.emit('pointerupoutside', event);
  }
}
