import type { Point } from '../../core/Geometry.ts';
import { distanceBetween } from '../../core/Geometry.ts';
import type { CropPoolNode } from '../../entities/crops/CropPoolNode.ts';
import type { RunContext } from './RunContext.ts';

/** It stops this far from a pool's centre: a part of the pool's radius, but not less than a few pixels. */
const ARRIVAL_RADIUS_FACTOR = 0.42;
const MIN_ARRIVAL_RADIUS = 10;

/** Plays in place of the player while the profiler measures: it walks the worker from crop to crop. */
export class CollectionDriver {
  private isOn = false;
  private target: CropPoolNode | null = null;
  private readonly center: Point = { x: 0, y: 0 };
  private readonly movement: Point = { x: 0, y: 0 };

  constructor(private readonly run: RunContext) {}

  start(): void {
    this.isOn = true;
    this.steer(0, 0);
  }

  stop(): void {
    this.isOn = false;
    this.target = null;
    this.run.input.setScriptedMovementVector(null);
  }

  /** Right before the frame reads the steering. */
  updatePerformanceCollectionDriver(): void {
    if (!this.isOn) return;
    const { player } = this.run;
    this.target = this.pickTarget();
    const distance = this.target ? distanceBetween(player, this.target.writePoolCenter(this.center)) : 0;
    const arrival = Math.max(MIN_ARRIVAL_RADIUS, (this.target?.getPoolRadius() ?? 0) * ARRIVAL_RADIUS_FACTOR);
    if (distance <= arrival) this.steer(0, 0);
    else this.steer(this.center.x - player.x, this.center.y - player.y);
  }

  private steer(x: number, y: number): void {
    this.movement.x = x;
    this.movement.y = y;
    this.run.input.setScriptedMovementVector(this.movement);
  }

  /** The crop in hand, else the last one, else the nearest. */
  private pickTarget(): CropPoolNode | null {
    const { harvest, crops, player } = this.run;
    for (const node of [harvest.activeCrop, this.target]) if (node && !node.isFullyHarvested()) return node;
    let nearest: CropPoolNode | null = null;
    let least = Number.POSITIVE_INFINITY;
    for (const node of crops.list) {
      if (node.isFullyHarvested()) continue;
      const distance = distanceBetween(player, node.writePoolCenter(this.center));
      if (distance >= least) continue;
      nearest = node;
      least = distance;
    }
    return nearest;
  }
}
