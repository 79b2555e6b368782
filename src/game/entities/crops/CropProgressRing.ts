import { Container, Sprite } from 'pixi.js';
import type { Point } from '../../core/Geometry.ts';
import { getCropIndicatorTexture, getCropProgressTexture } from './CropTextures.ts';

/** Distance from a plant's position down to the centre of its ring. */
const OFFSET_Y = 10;
const SCALE = 1.3;
/** Height of the worker's face above his position, and the minimum distance from it to the ring's centre. */
const FACE_HEIGHT = 16;
const FACE_CLEARANCE = 36;

/** Shows the harvest progress of a crop, in a layer above the world so that nothing covers it. */
export class CropProgressRing extends Container {
  private fill: Sprite | null = null;

  constructor() {
    super({ label: 'crop-progress-overlay', scale: SCALE, visible: false, renderable: false, eventMode: 'none' });
  }

  show(fraction: number, place: Readonly<Point>, color: number, worker: Readonly<Point> | null): void {
    this.fill ??= this.addSprites();
    this.pivot.set(-place.x / SCALE, -this.findY(place, worker) / SCALE);
    this.fill.texture = getCropProgressTexture(fraction);
    this.fill.tint = color;
    this.visible = true;
    this.renderable = true;
  }

  hide(): void {
    this.visible = false;
    this.renderable = false;
  }

  /** Moves the ring above or below the worker's face where the two would overlap. */
  private findY({ x, y }: Readonly<Point>, worker: Readonly<Point> | null): number {
    const ringY = y + OFFSET_Y;
    if (!worker) return ringY;
    const sideways = this.x + x - worker.x;
    const faceY = worker.y - FACE_HEIGHT - this.y;
    const apart = Math.sqrt(Math.max(0, FACE_CLEARANCE ** 2 - sideways ** 2));
    if (Math.abs(ringY - faceY) >= apart) return ringY;
    return ringY < faceY ? faceY - apart : faceY + apart;
  }

  private addSprites(): Sprite {
    const frame = new Sprite({ texture: getCropIndicatorTexture('progressFrame'), anchor: 0.5 });
    const fill = new Sprite({ texture: getCropProgressTexture(0), anchor: 0.5 });
    this.addChild(frame, fill);
    return fill;
  }
}
