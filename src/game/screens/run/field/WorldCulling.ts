import type { Container } from 'pixi.js';
import { DESIGN_HEIGHT, DESIGN_WIDTH } from '../../../core/GameConstants.ts';
import type { CullBounds, CullViewport, DepthItem } from '../../../world/DepthSorter.ts';
import { CULL_PADDINGS, DepthSorter } from '../../../world/DepthSorter.ts';
import { StaticCuller } from '../../../world/StaticCuller.ts';
import type { RunCamera } from '../RunCamera.ts';
import type { RunContext } from '../RunContext.ts';
import { writeCameraWorldViewport } from '../rules/RunViewports.ts';
import { FEET_OFFSET, WorkerCover } from './WorkerCover.ts';

interface WorldCullingNeeds extends Pick<RunContext, 'state' | 'worker' | 'layers'> {
  camera: RunCamera;
}

/** Draws only what the camera sees, and all that stands on the field either before the worker or behind him. */
export class WorldCulling {
  /** A step of its own, for the flat things. */
  readonly flat = { update: () => this.flatCuller.update(this.getScreenView()) };
  private readonly flatCuller = new StaticCuller();
  private readonly sorter: DepthSorter;
  private readonly cover = new WorkerCover();
  private readonly screenView: CullViewport = { ...CULL_PADDINGS, left: 0, right: 0, top: 0, bottom: 0 };

  constructor(private readonly needs: WorldCullingNeeds) {
    this.sorter = new DepthSorter(needs.layers.depthBack, needs.layers.depthFront);
  }

  /** For flat things that never move. */
  registerStaticCullItem(view: Container, bounds: Readonly<CullBounds>): void {
    this.flatCuller.add(view, bounds);
  }

  /** Puts the view on the field, to stay there until it is removed. */
  registerDepthItem(item: DepthItem): void {
    this.sorter.register(item, this.findWorkerDepth());
    this.cover.add(item);
  }

  removeDepthItem(view: Container): void {
    this.sorter.remove(view);
    this.cover.remove(view);
  }

  /** After the camera and all that stands on the field have moved. */
  update(dt: number): void {
    const { worker, state } = this.needs;
    // While the field grows in, things have other sizes than those by which they were indexed.
    this.sorter.update(this.findWorkerDepth(), this.getScreenView(), !state.isFieldGrowing);
    this.cover.update(dt, worker);
  }

  /** Once he lies knocked out, nobody stands before him: the player is to see what has happened. */
  private findWorkerDepth(): number {
    const { worker } = this.needs;
    return worker.isKnockedOut ? Number.POSITIVE_INFINITY : worker.y + FEET_OFFSET;
  }

  /** The part of the world on the whole screen, also under the lower HUD. One record, rewritten by every call. */
  getScreenView(): Readonly<CullViewport> {
    return writeCameraWorldViewport(this.screenView, this.needs.camera, DESIGN_WIDTH, DESIGN_HEIGHT);
  }
}
