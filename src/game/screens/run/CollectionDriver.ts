import type { Point } from '../../core/Geometry.ts';
import { distanceBetween } from '../../core/Geometry.ts';
import type { CropPoolNode } from '../../entities/crops/CropPoolNode.ts';
import type { CropHarvest } from './harvest/CropHarvest.ts';
import type { CropSpawns } from './harvest/CropSpawns.ts';
import type { RunContext } from './RunContext.ts';

/** The driver stops this far from a pool's centre: a share of the pool's radius, but at least `PERF_DRIVER_MIN_ARRIVAL_RADIUS`. */
const PERF_DRIVER_ARRIVAL_RADIUS_FACTOR = 0.42;
const PERF_DRIVER_MIN_ARRIVAL_RADIUS = 10;

interface CollectionDriverNeeds extends Pick<RunContext, 'options' | 'worker'> {
  crops: CropSpawns;
  harvest: CropHarvest;
}

/** Steers the worker from crop to crop in place of the player while the profiler measures. */
export class CollectionDriver {
  private isOn = false;
  private target: CropPoolNode | null = null;
  private readonly center: Point = { x: 0, y: 0 };
  private readonly movement: Point = { x: 0, y: 0 };

  constructor(private readonly needs: CollectionDriverNeeds) {}

  startPerformanceCollectionDriver(): void {
    this.isOn = true;
    this.steer(0, 0);
  }

  stopPerformanceCollectionDriver(): void {
    this.isOn = false;
    this.target = null;
    this.needs.options.input.setScriptedMovementVector(null);
  }

  /** Must run before `WorkerSteering`, which reads the steering set here. */
  update(): void {
    if (!this.isOn) return;
    const { worker } = this.needs;
    this.target = this.getPerformanceCollectionTarget();
    const distance = this.target ? distanceBetween(worker, this.target.writePoolCenter(this.center)) : 0;
    const arrival = Math.max(
      PERF_DRIVER_MIN_ARRIVAL_RADIUS,
      (this.target?.getPoolRadius() ?? 0) * PERF_DRIVER_ARRIVAL_RADIUS_FACTOR,
    );
    if (distance <= arrival) this.steer(0, 0);
    else this.steer(this.center.x - worker.x, this.center.y - worker.y);
  }

  private steer(x: number, y: number): void {
    this.movement.x = x;
    this.movement.y = y;
    this.needs.options.input.setScriptedMovementVector(this.movement);
  }

  /** Returns the crop that is being harvested, else the previous target, else the nearest crop. */
  private getPerformanceCollectionTarget(): CropPoolNode | null {
    const { harvest, crops, worker } = this.needs;
    for (const node of [harvest.activeCrop, this.target]) if (node && !node.isFullyHarvested()) return node;
    let nearest: CropPoolNode | null = null;
    let least = Number.POSITIVE_INFINITY;
    for (const node of crops.list) {
      if (node.isFullyHarvested()) continue;
      const distance = distanceBetween(worker, node.writePoolCenter(this.center));
      if (distance >= least) continue;
      nearest = node;
      least = distance;
    }
    return nearest;
  }
}
