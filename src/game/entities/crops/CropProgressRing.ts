import { Container, Sprite } from 'pixi.js';
import type { Point } from '../../core/Geometry.ts';
import { getCropIndicatorTexture, getCropProgressTexture } from './CropTextures.ts';

/** The ring lies round the plant that is being harvested, this far below its point: off the worker's face. */
const OFFSET_Y = 10;
const SCALE = 1.3;

/** Shows how far a crop's harvest is. It lies above the world, so that nothing hides it. */
export class CropProgressRing extends Container {
  private fill: Sprite | null = null;

  constructor() {
    super({ label: 'crop-progress-overlay', scale: SCALE, visible: false, renderable: false, eventMode: 'none' });
  }

  show(fraction: number, { x, y }: Readonly<Point>, color: number): void {
    this.fill ??= this.addSprites();
    this.pivot.set(-x / SCALE, -(y + OFFSET_Y) / SCALE);
    this.fill.texture = getCropProgressTexture(fraction);
    this.fill.tint = color;
    this.visible = true;
    this.renderable = true;
  }

  hide(): void {
    this.visible = false;
    this.renderable = false;
  }

  private addSprites(): Sprite {
    const frame = new Sprite({ texture: getCropIndicatorTexture('progressFrame'), anchor: 0.5 });
    const fill = new Sprite({ texture: getCropProgressTexture(0), anchor: 0.5 });
    this.addChild(frame, fill);
    return fill;
  }
}
