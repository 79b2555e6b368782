import type { Point } from '../../../core/Geometry.ts';
import { PointGrid } from '../../../core/PointGrid.ts';
import type { ReactiveGrass } from '../../../world/decor/ReactiveGrass.ts';
import type { WorldViewport } from '../../../world/WorldViewport.ts';

const CELL_SIZE = 128;

/** Updates only the grass clumps in view, because a field may contain thousands. */
export class ReactiveGrassSpatialIndex {
  private readonly grid = new PointGrid<ReactiveGrass>(CELL_SIZE);
  /** Clumps that the last update left visible, and new ones. All others are hidden. */
  private readonly active: ReactiveGrass[] = [];
  private readonly found: ReactiveGrass[] = [];
  private readonly area: WorldViewport = { left: 0, right: 0, top: 0, bottom: 0 };
  /** Largest distance from any clump to the edge of its update bounds. */
  private reach = 0;

  add(clump: ReactiveGrass): void {
    const { left, right, top, bottom } = clump.getUpdateBounds();
    this.reach = Math.max(this.reach, clump.x - left, right - clump.x, clump.y - top, bottom - clump.y);
    this.grid.add(clump);
    this.active.push(clump);
  }

  remove(clump: ReactiveGrass): void {
    this.grid.remove(clump);
    const index = this.active.indexOf(clump);
    if (index >= 0) this.active.splice(index, 1);
  }

  update(dt: number, player: Readonly<Point>, view: Readonly<WorldViewport>, windSpeedMultiplier: number): void {
    const { active, area, reach } = this;
    let activeCount = 0;
    for (let i = 0; i < active.length; i++) {
      const clump = active[i];
      clump?.update(dt, player, view, windSpeedMultiplier);
      if (clump?.isRenderActive()) active[activeCount++] = clump;
    }
    active.length = activeCount;

    area.left = view.left - reach;
    area.right = view.right + reach;
    area.top = view.top - reach;
    area.bottom = view.bottom + reach;
    for (const clump of this.grid.findIn(area, this.found)) {
      if (clump.isRenderActive()) continue;
      clump.update(dt, player, view, windSpeedMultiplier);
      if (clump.isRenderActive()) active.push(clump);
    }
  }

  /** Returns all clumps within the distance, and some that are further away. The list is reused by the next call. */
  findAround(point: Readonly<Point>, distance: number): readonly ReactiveGrass[] {
    return this.grid.findAround(point, distance, this.found);
  }
}
