import type { Container } from 'pixi.js';
import { followShare } from '../../../core/Easing.ts';
import type { Point } from '../../../core/Geometry.ts';
import { PointGrid } from '../../../core/PointGrid.ts';
import type { CoverShape, DepthItem } from '../../../world/DepthSorter.ts';

/** Distance from the worker's position down to his feet. */
export const DEPTH_SORT_PLAYER_OFFSET = 22;
/** Area around the worker's position that must stay visible: his face and shoulders. */
const FACE = { halfWidth: 12, bottom: 4 };
/** Alpha of things that hide the worker, and the rate per second at which they fade. */
const FADED = 0.3;
const FADE_RATE = 11;
/** Greater than the extent of the largest tree. */
const SEARCH_DISTANCE = 150;

interface Cover extends Point {
  view: Container;
  shape: Readonly<CoverShape>;
  /** World y of the foot. */
  depthY: number;
  alpha: number;
}

/** Makes things transparent while they stand in front of the worker and hide him. */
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

  /** Must run after the update of the plants, which set their own alpha while they appear. */
  update(dt: number, worker: Readonly<Point>): void {
    for (const cover of this.grid.findAround(worker, SEARCH_DISTANCE, this.found)) {
      if (hides(cover, worker)) this.faded.add(cover);
    }
    const step = followShare(FADE_RATE, dt);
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
    depthY > worker.y + DEPTH_SORT_PLAYER_OFFSET &&
    Math.abs(x - worker.x) < shape.halfWidth + FACE.halfWidth &&
    depthY - shape.height < worker.y + FACE.bottom
  );
}
