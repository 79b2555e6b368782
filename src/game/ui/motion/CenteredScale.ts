import type { Container, PointData } from 'pixi.js';

/** Scales an object about a point of its own, on top of whatever place and scale its owner gave it. */
export class CenteredScale {
  private factor = 1;
  private readonly base = { x: 0, y: 0, scaleX: 1, scaleY: 1 };

  /** The centre is in the object's own units and asked for on every step, since contents may change. */
  constructor(
    private readonly target: Container,
    private readonly findCenter: () => PointData,
  ) {}

  get current(): number {
    return this.factor;
  }

  /** Takes over what the owner changed since the last animation. To be called before each one. */
  captureBase(): void {
    const { target, base, factor } = this;
    const center = this.findCenter();
    base.scaleX = target.scale.x / factor;
    base.scaleY = target.scale.y / factor;
    base.x = target.x - center.x * base.scaleX * (1 - factor);
    base.y = target.y - center.y * base.scaleY * (1 - factor);
  }

  apply(factor: number): void {
    const { target, base } = this;
    const center = this.findCenter();
    this.factor = factor;
    target.scale.set(base.scaleX * factor, base.scaleY * factor);
    target.position.set(base.x + center.x * base.scaleX * (1 - factor), base.y + center.y * base.scaleY * (1 - factor));
  }
}
