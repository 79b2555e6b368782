import { DEFAULT_WORLD_HEIGHT, DEFAULT_WORLD_WIDTH } from '../../core/GameConstants.ts';
import { circleOverlapsRect } from '../../core/Geometry.ts';
import { hashString32, hashToUnit } from '../../core/Hashing.ts';
import { lerp } from '../../core/Numbers.ts';
import type { LevelDefinition, StrokePoint } from '../../levels/LevelDefinition.ts';
import { grassStrokeClumps } from '../../levels/Strokes.ts';
import { waterCellRects } from '../../levels/WaterCells.ts';
import type { DepthItem } from '../DepthSorter.ts';
import type { BiomeDecorTextures } from './BiomeDecorTextures.ts';
import { ReactiveGrass } from './ReactiveGrass.ts';

/** Smallest and largest scale of a clump. */
type ScaleRange = readonly [number, number];

/** Clumps that a level names or draws with a stroke. */
const AUTHORED_GRASS_SCALES: ScaleRange = [0.29, 0.42];
/** Clumps that grow by themselves among the trees. */
export const FOREST_GRASS_SCALES: ScaleRange = [0.24, 0.38];

/** Sand and wet earth round a pond. */
const BANK_WIDTH = 38;
/** A clump this near below a pond's bank would hide the bank, and seem to stand in the water. */
const BLADE_REACH = 24;

const TEXTURE_KEYS = [
  'reactiveGrass1',
  'reactiveGrass2',
  'reactiveGrass3',
  'reactiveGrass4',
  'reactiveGrass5',
  'reactiveGrass6',
] as const;

export interface GrassClumpLook {
  textures: BiomeDecorTextures;
  /** The clump's own seed, or the forest's with the number of the first draw for this clump. */
  seed: number;
  firstDraw?: number;
  scales?: ScaleRange;
}

/** A grass clump that looks the same in every run and on the home screen. */
export function createGrassClump({ x, y }: Readonly<StrokePoint>, look: GrassClumpLook): ReactiveGrass {
  const { textures, seed, firstDraw = 0, scales = AUTHORED_GRASS_SCALES } = look;
  const key = TEXTURE_KEYS[Math.floor(hashToUnit(seed, firstDraw) * TEXTURE_KEYS.length)] ?? TEXTURE_KEYS[0];
  const scale = lerp(...scales, hashToUnit(seed, firstDraw + 1));
  const clump = new ReactiveGrass(textures[key], { x, y, scale, mirrored: hashToUnit(seed, firstDraw + 2) > 0.5 });
  clump.alpha = 0.96;
  return clump;
}

/** The grass that a level names or draws with strokes. Where a stroke runs into a pond, none grows. */
export function createLevelGrass(level: Readonly<LevelDefinition>, textures: BiomeDecorTextures): ReactiveGrass[] {
  const { id, grassStrokes, grassClumps = [], waterCells } = level;
  const { worldWidth = DEFAULT_WORLD_WIDTH, worldHeight = DEFAULT_WORLD_HEIGHT } = level;
  const water = waterCellRects(worldWidth, worldHeight, waterCells);
  return [...grassStrokeClumps(id, grassStrokes), ...grassClumps]
    .filter(({ x, y }) => {
      const isWetAt = (height: number) => water.some((rect) => circleOverlapsRect(x, y - height, BANK_WIDTH, rect));
      return !isWetAt(0) && !isWetAt(BLADE_REACH);
    })
    .map((clump) => createGrassClump(clump, { textures, seed: hashString32(`${id}:${clump.id}`) }));
}

export function standingClump(view: ReactiveGrass): DepthItem {
  return {
    view,
    getDepthY: () => view.getDepthY(),
    cullBounds: view.getCullBounds(),
    isRenderable: () => view.isRenderActive(),
    indexedCull: true,
  };
}
