import { hashString32, hashToUnit } from '../../../core/Hashing.ts';
import type { DepthItem } from '../../../world/DepthSorter.ts';
import type { BiomeDecorTextures } from '../../../world/decor/BiomeDecorTextures.ts';
import { createStandingSprite, standingItem } from '../../../world/decor/DecorSprites.ts';
import type { ForestFloor, ForestSpot } from './ForestFloor.ts';

const SCATTER = { perTree: 0.72, triesEach: 9, cropClearance: 42, firstDraw: 23, drawsPerTry: 17 };

/**
 * Kinds of decor. A random number selects the first kind whose `upTo` exceeds it; `draw` is the index of the random
 * number that selects one of its keys.
 */
const KINDS = [
  { upTo: 0.74, keys: ['grass1', 'grass2', 'grass3', 'grass4'], draw: 6 },
  { upTo: 0.88, keys: ['flower1', 'flower2'], draw: 7 },
  { upTo: 1, keys: ['bush1', 'bush2', 'rock1', 'rock2'], draw: 8 },
] as const;

/** Creates grass, flowers, bushes and rocks around the trees of a level. */
export function createForestDecor(levelId: string, floor: ForestFloor, textures: BiomeDecorTextures): DepthItem[] {
  const seed = hashString32(`${levelId}:tree-crop-forest-decor`);
  return floor.scatter({ seed, ...SCATTER }).map((spot) => createDecor(spot, seed, textures));
}

function createDecor({ x, y, draw }: ForestSpot, seed: number, textures: BiomeDecorTextures): DepthItem {
  const unit = (index: number) => hashToUnit(seed, draw + index);
  const kind = KINDS.find(({ upTo }) => unit(5) < upTo) ?? KINDS[0];
  const key = kind.keys[Math.floor(unit(kind.draw) * kind.keys.length)] ?? 'grass1';
  const scale = 0.38 + unit(6) * 0.26;
  const sprite = createStandingSprite(textures[key], `tree-forest-decor-${key}`, x, y + 18 * scale);
  sprite.scale.set(unit(7) > 0.5 ? -scale : scale, scale);
  sprite.rotation = (unit(8) - 0.5) * 0.28;
  sprite.alpha = 0.84 + unit(9) * 0.14;
  return standingItem(sprite);
}
