import type { Container } from 'pixi.js';
import { DESIGN_HEIGHT, DESIGN_WIDTH } from '../../../core/GameConstants.ts';
import type { CullBounds, CullViewport, DepthItem } from '../../../world/DepthSorter.ts';
import { CULL_PADDINGS, DepthSorter } from '../../../world/DepthSorter.ts';
import { StaticCuller } from '../../../world/StaticCuller.ts';
import { writeCameraWorldViewport } from '../../../world/WorldViewport.ts';
import type { RunCamera } from '../RunCamera.ts';
import type { RunContext } from '../RunContext.ts';
import { DEPTH_SORT_PLAYER_OFFSET, WorkerCover } from './WorkerCover.ts';

interface WorldCullingNeeds extends Pick<RunContext, 'state' | 'worker' | 'layers'> {
  camera: RunCamera;
}

/** Hides everything out of view, and draws the things on the field in front of the worker or behind him. */
export class WorldCulling {
  /** A separate system for flat things, which `RunFrame` updates and times on its own. */
  readonly flat = { update: () => this.flatCuller.update(this.getScreenView()) };
  private readonly flatCuller = new StaticCuller();
  private readonly sorter: DepthSorter;
  private readonly cover = new WorkerCover();
  private readonly screenView: CullViewport = { ...CULL_PADDINGS, left: 0, right: 0, top: 0, bottom: 0 };

  constructor(private readonly needs: WorldCullingNeeds) {
    this.sorter = new DepthSorter(needs.layers.depthBack, needs.layers.depthFront);
  }

  /** Registers a flat thing that never moves. */
  registerStaticCullItem(view: Container, bounds: Readonly<CullBounds>): void {
    this.flatCuller.add(view, bounds);
  }

  /** Adds the view to the field, where it stays until `removeDepthItem` is called. */
  registerDepthItem(item: DepthItem): void {
    this.sorter.register(item, this.findWorkerDepth());
    this.cover.add(item);
  }

  removeDepthItem(view: Container): void {
    this.sorter.remove(view);
    this.cover.remove(view);
  }

  /** Must run after the camera and the plants have been updated. */
  update(dt: number): void {
    const { worker, state } = this.needs;
    // While the field appears, the sizes and positions of things differ from those in the index.
    this.sorter.update(this.findWorkerDepth(), this.getScreenView(), !state.isFieldGrowing);
    this.cover.update(dt, worker);
  }

  /** A knocked-out worker is drawn in front of everything, so that the player sees what has happened. */
  private findWorkerDepth(): number {
    const { worker } = this.needs;
    return worker.isKnockedOut ? Number.POSITIVE_INFINITY : worker.y + DEPTH_SORT_PLAYER_OFFSET;
  }

  /**
   * Returns the part of the world on the whole screen, including the area under the lower HUD. The record is reused by
   * the next call.
   */
  getScreenView(): Readonly<CullViewport> {
    return writeCameraWorldViewport(this.screenView, this.needs.camera, DESIGN_WIDTH, DESIGN_HEIGHT);
  }
}
