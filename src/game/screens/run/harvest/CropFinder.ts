import type { Point } from '../../../core/Geometry.ts';
import { distanceBetween } from '../../../core/Geometry.ts';
import { PointGrid } from '../../../core/PointGrid.ts';
import { CROP_POOL_OFFSET_Y, CROP_POOL_RADIUS } from '../../../entities/crops/CropPoolLayout.ts';
import type { CropPoolNode } from '../../../entities/crops/CropPoolNode.ts';
import type { WorldViewport } from '../../../world/WorldViewport.ts';
import { RARE_CROP_TYPE } from '../rules/RunTuning.ts';

export const CROP_PREVIEW_RADIUS = CROP_POOL_RADIUS + 20;

/** Maximum distance between the worker and a crop that he can harvest or is about to reach. */
const REACH = CROP_PREVIEW_RADIUS + Math.abs(CROP_POOL_OFFSET_Y);

/** How far the pictures of crops extend from their position. */
const CROP_REACH = { up: 200, down: 80, side: 100 };
const NONE: ReadonlySet<CropPoolNode> = new Set();
const poolCenter: Point = { x: 0, y: 0 };

interface Nearest {
  crop: CropPoolNode | null;
  distance: number;
}

/** Finds crops by position, because a field has hundreds. Of two crops at the same distance, the older one counts. */
export class CropFinder {
  /** All crops, oldest first. */
  readonly list: CropPoolNode[] = [];
  private readonly grid = new PointGrid<CropPoolNode>(2 * CROP_POOL_RADIUS);
  private readonly rare: CropPoolNode[] = [];
  private readonly near: CropPoolNode[] = [];
  private readonly seen: CropPoolNode[] = [];
  private readonly area: WorldViewport = { left: 0, right: 0, top: 0, bottom: 0 };
  private readonly harvestable: Nearest = { crop: null, distance: 0 };
  private readonly preview: Nearest = { crop: null, distance: 0 };
  private readonly rarity: Nearest = { crop: null, distance: 0 };

  add(crop: CropPoolNode): void {
    this.list.push(crop);
    this.grid.add(crop);
    if (crop.spawn.crop.type === RARE_CROP_TYPE) this.rare.push(crop);
  }

  remove(crop: CropPoolNode): void {
    this.grid.remove(crop);
    this.list.splice(this.list.indexOf(crop), 1);
    if (this.rare.includes(crop)) this.rare.splice(this.rare.indexOf(crop), 1);
  }

  /** Returns the crop in whose pool the worker stands, unless it is locked. */
  findHarvestable(worker: Readonly<Point>, locked: ReadonlySet<CropPoolNode>): CropPoolNode | null {
    this.look(worker, locked);
    return this.harvestable.crop;
  }

  /** Returns the crop that the worker is about to reach. */
  findPreview(worker: Readonly<Point>): CropPoolNode | null {
    this.look(worker, NONE);
    return this.preview.crop;
  }

  /** Returns the nearest rare crop, at any distance. */
  findRare(worker: Readonly<Point>): CropPoolNode | null {
    const nearest = reset(this.rarity);
    for (const crop of this.rare) this.offer(nearest, crop, distanceBetween(crop, worker));
    return nearest.crop;
  }

  /** Returns all crops that extend into the view, and some around it. The list is reused by the next call. */
  findNearView({ left, right, top, bottom }: Readonly<WorldViewport>): readonly CropPoolNode[] {
    const { area } = this;
    area.left = left - CROP_REACH.side;
    area.right = right + CROP_REACH.side;
    area.top = top - CROP_REACH.down;
    area.bottom = bottom + CROP_REACH.up;
    return this.grid.findIn(area, this.seen);
  }

  private look(worker: Readonly<Point>, locked: ReadonlySet<CropPoolNode>): void {
    const harvestable = reset(this.harvestable);
    const preview = reset(this.preview);
    for (const crop of this.grid.findAround(worker, REACH, this.near)) {
      if (crop.isFullyHarvested()) continue;
      const distance = distanceToPool(worker, crop);
      if (distance > crop.getPoolRadius()) {
        if (distance <= CROP_PREVIEW_RADIUS) this.offer(preview, crop, distance);
      } else if (!locked.has(crop)) {
        this.offer(harvestable, crop, distance);
      }
    }
  }

  private offer(nearest: Nearest, crop: CropPoolNode, distance: number): void {
    if (distance > nearest.distance) return;
    const rival = distance === nearest.distance ? nearest.crop : null;
    if (rival && this.list.indexOf(rival) < this.list.indexOf(crop)) return;
    nearest.crop = crop;
    nearest.distance = distance;
  }
}

export function distanceToPool(worker: Readonly<Point>, crop: CropPoolNode): number {
  return distanceBetween(worker, crop.writePoolCenter(poolCenter));
}

function reset(nearest: Nearest): Nearest {
  nearest.crop = null;
  nearest.distance = Number.POSITIVE_INFINITY;
  return nearest;
}
