import type { Container } from 'pixi.js';
import type { Point } from '../../../core/Geometry.ts';
import { PointGrid } from '../../../core/PointGrid.ts';
import type { CoverShape, DepthItem } from '../../../world/DepthSorter.ts';

/** The worker's feet are this far below his point. */
export const FEET_OFFSET = 22;
/** The part of him that must be seen, around his point: his face and his shoulders. */
const FACE = { halfWidth: 12, bottom: 4 };
/** What is left of a plant that hides it, and how fast it gets there, per second. */
const FADED = 0.3;
const FADE_RATE = 11;
/** The largest tree reaches no farther. */
const SEARCH_DISTANCE = 150;

interface Cover extends Point {
  view: Container;
  shape: Readonly<CoverShape>;
  /** Of its foot. */
  depthY: number;
  alpha: number;
}

/** Whatever stands before the worker and hides him turns glassy until he has come out. */
export class WorkerCover {
  private readonly grid = new PointGrid<Cover>(SEARCH_DISTANCE);
  private readonly found: Cover[] = [];
  private readonly covers = new Map<Container, Cover>();
  private readonly faded = new Set<Cover>();

  add({ view, cover: shape, getDepthY }: DepthItem): void {
    if (!shape) return;
    const cover = { view, shape, x: view.x, y: view.y, depthY: getDepthY(), alpha: 1 };
    this.covers.set(view, cover);
    this.grid.add(cover);
  }

  remove(view: Container): void {
    const cover = this.covers.get(view);
    if (!cover) return;
    this.covers.delete(view);
    this.faded.delete(cover);
    this.grid.remove(cover);
  }

  /** After the plants have moved: they write their own alpha while they come up. */
  update(dt: number, worker: Readonly<Point>): void {
    for (const cover of this.grid.findAround(worker, SEARCH_DISTANCE, this.found)) {
      if (hides(cover, worker)) this.faded.add(cover);
    }
    const step = 1 - Math.exp(-FADE_RATE * dt);
    for (const cover of this.faded) {
      const target = hides(cover, worker) ? FADED : 1;
      cover.alpha += (target - cover.alpha) * step;
      if (target === 1 && cover.alpha > 0.99) {
        cover.alpha = 1;
        this.faded.delete(cover);
      }
      cover.view.alpha = cover.alpha;
    }
  }
}

function hides({ x, depthY, shape }: Readonly<Cover>, worker: Readonly<Point>): boolean {
  return (
    depthY > worker.y + FEET_OFFSET &&
    Math.abs(x - worker.x) < shape.halfWidth + FACE.halfWidth &&
    depthY - shape.height < worker.y + FACE.bottom
  );
}
