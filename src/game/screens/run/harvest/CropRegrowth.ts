import type { Point } from '../../../core/Geometry.ts';
import type { CropPoolNode } from '../../../entities/crops/CropPoolNode.ts';
import { distanceToPool } from './CropFinder.ts';

const CROP_POOL_ABANDON_RESET_SECONDS = 1;

/** Restores a crop completely when the worker leaves it half harvested. */
export class CropRegrowth {
  private readonly started: { crop: CropPoolNode; secondsLeft: number }[] = [];

  constructor(private readonly onRegrown: (crop: CropPoolNode) => void) {}

  /** Called for every harvested piece. From then on, the crop regrows if the worker leaves it. */
  watch(crop: CropPoolNode): void {
    if (!this.started.some((entry) => entry.crop === crop))
      this.started.push({ crop, secondsLeft: CROP_POOL_ABANDON_RESET_SECONDS });
  }

  update(dt: number, worker: Readonly<Point>): void {
    for (let i = this.started.length - 1; i >= 0; i--) {
      const entry = this.started[i];
      if (!entry) continue;
      const { crop } = entry;
      if (crop.isFullyHarvested()) {
        this.started.splice(i, 1);
        continue;
      }
      const isDeserted = distanceToPool(worker, crop) > crop.getPoolRadius();
      entry.secondsLeft = isDeserted ? entry.secondsLeft - dt : CROP_POOL_ABANDON_RESET_SECONDS;
      crop.setAbandonedCooldownProgress(isDeserted ? entry.secondsLeft / CROP_POOL_ABANDON_RESET_SECONDS : 0);
      if (entry.secondsLeft > 0) continue;
      this.started.splice(i, 1);
      crop.resetHarvestedPieces();
      this.onRegrown(crop);
    }
  }
}
