import type { Container, PointData } from 'pixi.js';

/** Scales an object about one of its own points, on top of the position and scale that its owner has set. */
export class CenteredScale {
  private factor = 1;
  private readonly base = { x: 0, y: 0, scaleX: 1, scaleY: 1 };

  /** `findCenter` returns a point in the object's own units. It is called on every step, because it may change. */
  constructor(
    private readonly target: Container,
    private readonly findCenter: () => PointData,
  ) {}

  get current(): number {
    return this.factor;
  }

  /** Reads the position and scale that the owner has set. Must be called before each animation. */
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
