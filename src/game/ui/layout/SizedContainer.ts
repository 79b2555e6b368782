import { Container } from 'pixi.js';

/** A container with a size of its own. Only the parts that `placeParts` places are stretched, not the other children. */
export abstract class SizedContainer extends Container {
  private layoutWidth = 0;
  private layoutHeight = 0;

  override get width(): number {
    return this.layoutWidth;
  }

  override set width(value: number) {
    this.setSize(value, this.layoutHeight);
  }

  override get height(): number {
    return this.layoutHeight;
  }

  override set height(value: number) {
    this.setSize(this.layoutWidth, value);
  }

  override setSize(value: number | { width: number; height?: number }, height?: number): void {
    const size = typeof value === 'number' ? { width: value, height } : value;
    this.layoutWidth = lengthOf(size.width);
    this.layoutHeight = lengthOf(size.height ?? size.width);
    this.placeParts(this.layoutWidth, this.layoutHeight);
  }

  protected abstract placeParts(width: number, height: number): void;
}

const lengthOf = (value: number): number => (Number.isFinite(value) ? Math.max(0, value) : 0);
