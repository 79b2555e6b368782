import { Preloaded } from '../Preloaded.ts';
import { loadAtlasTextures, loadTextureFile, loadTextures } from '../textures/TextureTables.ts';

const ATLAS_PATHS = {
  flower1: '/assets/biome/location-forest-ground-decor-flower-1.png',
  flower2: '/assets/biome/location-forest-ground-decor-flower-2.png',
  grass1: '/assets/biome/location-forest-ground-decor-grass-1.png',
  grass2: '/assets/biome/location-forest-ground-decor-grass-2.png',
  grass3: '/assets/biome/location-forest-ground-decor-grass-3.png',
  grass4: '/assets/biome/location-forest-ground-decor-grass-4.png',
  bush1: '/assets/biome/location-forest-ground-decor-bush-1.png',
  bush2: '/assets/biome/location-forest-ground-decor-bush-2.png',
  rock1: '/assets/biome/location-forest-ground-decor-rock-1.png',
  rock2: '/assets/biome/location-forest-ground-decor-rock-2.png',
  reactiveGrass1: '/assets/biome/reactive-grass-1.png',
  reactiveGrass2: '/assets/biome/reactive-grass-2.png',
  reactiveGrass3: '/assets/biome/reactive-grass-3.png',
  reactiveGrass4: '/assets/biome/reactive-grass-4.png',
  reactiveGrass5: '/assets/biome/reactive-grass-5.png',
  reactiveGrass6: '/assets/biome/reactive-grass-6.png',
  lantern3: '/assets/biome/ground-decor-light-3.png',
  tree2: '/assets/biome/location-forest-ground-decor-tree-2.png',
  treetop: '/assets/biome/location-forest-ground-decor-treetop.png',
};
const FILE_PATHS = {
  canopy: '/assets/biome/forest-canopy.png',
  thornyBushBottom: '/assets/biome/thorny-bush-bottom.png',
  thornyBushHorizontalMiddle: '/assets/biome/thorny-bush-horizontal-middle.png',
  thornyBushHorizontalSide: '/assets/biome/thorny-bush-horizontal-side.png',
  thornyBushVerticalMiddle: '/assets/biome/thorny-bush-vertical-middle.png',
  thornyBushVerticalTop: '/assets/biome/thorny-bush-vertical-top.png',
};

const biomeTextures = new Preloaded(async () => {
  const [atlas, files] = await Promise.all([
    loadAtlasTextures(ATLAS_PATHS),
    loadTextures(FILE_PATHS, (path) => loadTextureFile(path)),
  ]);
  // A piece of hedge also serves as decor of its own.
  return { ...atlas, ...files, bush: files.thornyBushHorizontalMiddle };
});

/** What grows and stands in the forest. The kinds of a level's ground decor are keys of it. */
export type BiomeDecorTextures = NonNullable<ReturnType<typeof biomeTextures.get>>;

export const loadBiomeDecorTextures = biomeTextures.load;

/** Null before loading. */
export function getBiomeDecorTextures(): BiomeDecorTextures | null {
  return biomeTextures.get();
}
