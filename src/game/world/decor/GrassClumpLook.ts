import { DEFAULT_WORLD_HEIGHT, DEFAULT_WORLD_WIDTH } from '../../core/GameConstants.ts';
import { circleIntersectsRect } from '../../core/Geometry.ts';
import { hashString32, hashToUnit } from '../../core/Hashing.ts';
import { lerp } from '../../core/Numbers.ts';
import type { GrassClump, LevelDefinition, StrokePoint } from '../../levels/LevelDefinition.ts';
import { grassStrokeClumps } from '../../levels/Strokes.ts';
import { waterCellRects } from '../../levels/WaterCells.ts';
import type { DepthItem } from '../DepthSorter.ts';
import type { BiomeDecorTextures } from './BiomeDecorTextures.ts';
import { ReactiveGrass } from './ReactiveGrass.ts';

type ScaleRange = readonly [number, number];

/** Scales of clumps that a level lists or draws with a stroke. */
const AUTHORED_GRASS_SCALES: ScaleRange = [0.29, 0.42];
const AUTHORED_GRASS_WIND: ScaleRange = [0.035, 0.073];
/** Scales and wind strengths of clumps that the game adds among the trees. */
export const FOREST_GRASS: Pick<GrassClumpLook, 'scales' | 'windStrengths'> = {
  scales: [0.24, 0.38],
  windStrengths: [0.032, 0.072],
};

const BANK_WIDTH = 38;
/** Height of the blades: a clump this close below a pond's bank would hide it and seem to stand in the water. */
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
  /** Seed of this clump, or of the whole forest with `firstDraw` as the index of this clump's first random number. */
  seed: number;
  firstDraw?: number;
  scales?: ScaleRange;
  windStrengths?: ScaleRange;
}

/** The clump looks the same in every run and on the home screen. */
export function createGrassClump({ x, y }: Readonly<StrokePoint>, look: GrassClumpLook): ReactiveGrass {
  const { textures, seed, firstDraw = 0, scales = AUTHORED_GRASS_SCALES, windStrengths = AUTHORED_GRASS_WIND } = look;
  const key = TEXTURE_KEYS[Math.floor(hashToUnit(seed, firstDraw) * TEXTURE_KEYS.length)] ?? TEXTURE_KEYS[0];
  const clump = new ReactiveGrass(textures[key], {
    x,
    y,
    scale: lerp(...scales, hashToUnit(seed, firstDraw + 1)),
    mirrored: hashToUnit(seed, firstDraw + 2) > 0.5,
    windPhase: hashToUnit(seed, firstDraw + 3) * 2 * Math.PI,
    windStrength: lerp(...windStrengths, hashToUnit(seed, firstDraw + 4)),
  });
  clump.alpha = 0.96;
  return clump;
}

/** Returns the clumps that a level lists or draws with strokes, except those that would stand in water. */
export function listLevelGrass(level: Readonly<LevelDefinition>): GrassClump[] {
  const { id, grassStrokes, grassClumps = [], waterCells } = level;
  const { worldWidth = DEFAULT_WORLD_WIDTH, worldHeight = DEFAULT_WORLD_HEIGHT } = level;
  const water = waterCellRects(worldWidth, worldHeight, waterCells);
  return [...grassStrokeClumps(id, grassStrokes), ...grassClumps].filter(({ x, y }) => {
    const isWetAt = (height: number) => water.some((rect) => circleIntersectsRect(x, y - height, BANK_WIDTH, rect));
    return !isWetAt(0) && !isWetAt(BLADE_REACH);
  });
}

export function createLevelGrassClump(
  levelId: string,
  clump: Readonly<GrassClump>,
  textures: BiomeDecorTextures,
): ReactiveGrass {
  return createGrassClump(clump, { textures, seed: hashString32(`${levelId}:${clump.id}`) });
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
