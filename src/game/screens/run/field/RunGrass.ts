import type { Point, Rect } from '../../../core/Geometry.ts';
import { hashString32 } from '../../../core/Hashing.ts';
import type { BiomeDecorTextures } from '../../../world/decor/BiomeDecorTextures.ts';
import { getBiomeDecorTextures } from '../../../world/decor/BiomeDecorTextures.ts';
import {
  createGrassClump,
  createLevelGrassClump,
  FOREST_GRASS,
  listLevelGrass,
  standingClump,
} from '../../../world/decor/GrassClumpLook.ts';
import type { ReactiveGrass } from '../../../world/decor/ReactiveGrass.ts';
import type { WorldViewport } from '../../../world/WorldViewport.ts';
import type { RunBasics } from '../RunBasics.ts';
import { getReactiveGrassWindSpeedMultiplier } from '../rules/GrassWind.ts';
import { computeReactiveGrassViewport } from '../rules/RunViewports.ts';
import { isPointInsideExpandedRect } from './ForestFloor.ts';
import { ReactiveGrassSpatialIndex } from './ReactiveGrassSpatialIndex.ts';
import type { RunField } from './RunField.ts';

const FOREST_SCATTER = { perTree: 1.35, triesEach: 10, cropClearance: 48, firstDraw: 43, drawsPerTry: 19 };
/** Index of the first of a forest spot's random numbers that affects the look of its grass. */
const FOREST_LOOK_DRAW = 3;
/** Forest grass is added only up to this total; the level's own grass is never reduced. */
const MAX_REACTIVE_GRASS_CLUMPS = 820;
const CLEARED_MARGIN = 88;

interface RunGrassNeeds extends Pick<RunBasics, 'level' | 'worker' | 'awakening' | 'camera' | 'culling'> {
  field: RunField;
}

/** Owns the grass of the field, which bends away from the worker. */
export class RunGrass {
  private readonly clumps: ReactiveGrass[] = [];
  private readonly index = new ReactiveGrassSpatialIndex();
  private readonly view: WorldViewport = { left: 0, right: 0, top: 0, bottom: 0 };

  constructor(private readonly needs: RunGrassNeeds) {
    const textures = getBiomeDecorTextures();
    for (const clump of listLevelGrass(needs.level)) {
      this.addReactiveGrassClump(createLevelGrassClump(needs.level.id, clump, textures));
    }
    for (const clump of this.createForestGrass(textures)) this.addReactiveGrassClump(clump);
  }

  update(dt: number): void {
    if (this.clumps.length === 0) return;
    const { worker, camera, awakening } = this.needs;
    const wind = getReactiveGrassWindSpeedMultiplier(awakening.getPoints());
    this.index.update(dt, worker, computeReactiveGrassViewport(this.view, camera), wind);
  }

  /** Returns all clumps within the distance, and some that are further away. The list is reused by the next call. */
  findAround(place: Readonly<Point>, distance: number): readonly ReactiveGrass[] {
    return this.index.findAround(place, distance);
  }

  clearGrassInZone(zone: Readonly<Rect>): void {
    for (let i = this.clumps.length - 1; i >= 0; i--) {
      const clump = this.clumps[i];
      if (!clump || !isPointInsideExpandedRect(clump, zone, CLEARED_MARGIN)) continue;
      this.clumps.splice(i, 1);
      this.index.remove(clump);
      this.needs.culling.removeDepthItem(clump);
      clump.destroy({ children: true });
    }
  }

  private addReactiveGrassClump(clump: ReactiveGrass): void {
    this.clumps.push(clump);
    this.index.add(clump);
    this.needs.culling.registerDepthItem(standingClump(clump));
  }

  private createForestGrass(textures: BiomeDecorTextures): ReactiveGrass[] {
    const { level, field } = this.needs;
    const levelSeed = hashString32(`${level.id}:reactive-grass`);
    const seed = hashString32(`${level.id}:tree-crop-forest-reactive-grass:${levelSeed}`);
    const room = Math.max(0, MAX_REACTIVE_GRASS_CLUMPS - this.clumps.length);
    const spots = field.forestFloor.scatter({ seed, ...FOREST_SCATTER }).slice(0, room);
    return spots.map((spot) => {
      const look = { ...FOREST_GRASS, textures, seed, firstDraw: spot.draw + FOREST_LOOK_DRAW };
      return createGrassClump(spot, look);
    });
  }
}
