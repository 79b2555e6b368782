import { pictureTable } from '../../engine/pictures/Pictures.ts';

/** Pictures of the forest. The kinds of a level's ground decor are keys of this table. */
export type BiomeDecorTextures = ReturnType<typeof getBiomeDecorTextures>;

export const getBiomeDecorTextures = pictureTable({
  flower1: 'biome/location-forest-ground-decor-flower-1',
  flower2: 'biome/location-forest-ground-decor-flower-2',
  grass1: 'biome/location-forest-ground-decor-grass-1',
  grass2: 'biome/location-forest-ground-decor-grass-2',
  grass3: 'biome/location-forest-ground-decor-grass-3',
  grass4: 'biome/location-forest-ground-decor-grass-4',
  // The same picture as `thornyBushHorizontalMiddle`, used as ground decor.
  bush: 'biome/thorny-bush-horizontal-middle',
  bush1: 'biome/location-forest-ground-decor-bush-1',
  bush2: 'biome/location-forest-ground-decor-bush-2',
  rock1: 'biome/location-forest-ground-decor-rock-1',
  rock2: 'biome/location-forest-ground-decor-rock-2',
  reactiveGrass1: 'biome/reactive-grass-1',
  reactiveGrass2: 'biome/reactive-grass-2',
  reactiveGrass3: 'biome/reactive-grass-3',
  reactiveGrass4: 'biome/reactive-grass-4',
  reactiveGrass5: 'biome/reactive-grass-5',
  reactiveGrass6: 'biome/reactive-grass-6',
  lantern3: 'biome/ground-decor-light-3',
  tree2: 'biome/location-forest-ground-decor-tree-2',
  treetop: 'biome/location-forest-ground-decor-treetop',
  canopy: 'biome/forest-canopy',
  thornyBushBottom: 'biome/thorny-bush-bottom',
  thornyBushHorizontalMiddle: 'biome/thorny-bush-horizontal-middle',
  thornyBushHorizontalSide: 'biome/thorny-bush-horizontal-side',
  thornyBushVerticalMiddle: 'biome/thorny-bush-vertical-middle',
  thornyBushVerticalTop: 'biome/thorny-bush-vertical-top',
});
