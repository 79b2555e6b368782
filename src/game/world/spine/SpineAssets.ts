import { loadFile } from '../../engine/pictures/AssetFiles.ts';
import type { SkeletonNames } from './SkeletonNames.ts';

const FOLDER = '/assets/spine';

const SKELETONS = {
  worker: 'workers/character-workers',
  item: 'items/all-items',
  treeCrop: 'tree-crop/tree-crop',
  entrance: 'entrance/entrance',
  enemy: 'enemies/all-enemies',
  resultStars: 'stars/burrowlark-stars',
  mainMenu: 'main-menu-bg/burrowlark-main-menu',
  waterFrog: 'forest-water-frog/forest-water-frog',
  windmill: 'windmill/burrowlark-windmill',
  well: 'well/burrowlark-well',
  scarecrow: 'scarecrow/scarecrow',
  splash: 'splash/splash-screen',
} as const satisfies Record<string, keyof SkeletonNames>;

export type SpineFamily = keyof typeof SKELETONS;
type NamesOf<Family extends SpineFamily> = SkeletonNames[(typeof SKELETONS)[Family]];
export type SkinOf<Family extends SpineFamily> = NamesOf<Family>['skin'];
export type AnimationOf<Family extends SpineFamily> = NamesOf<Family>['animation'];
export type BoneOf<Family extends SpineFamily> = NamesOf<Family>['bone'];

/** Name of a file that holds the pictures of several figures. */
export type SpineAtlas = 'splash' | 'figures';

const loadedFamilies = new Set<SpineFamily>();

/**
 * The splash has its own atlas, because it loads first. All other figures share one, so that they are drawn in one
 * batch.
 */
export function spineFiles(family: SpineFamily): { skeleton: string; atlas: string } {
  const atlas: SpineAtlas = family === 'splash' ? 'splash' : 'figures';
  return { skeleton: `${FOLDER}/${SKELETONS[family]}.skel`, atlas: `${FOLDER}/${atlas}.atlas` };
}

export function isSpineFamilyLoaded(family: SpineFamily): boolean {
  return loadedFamilies.has(family);
}

export async function loadSpineFamily(family: SpineFamily): Promise<void> {
  const { skeleton, atlas } = spineFiles(family);
  // The atlas would request its page too, but only after it has loaded itself.
  const page = atlas.replace('.atlas', '.webp');
  await Promise.all([skeleton, atlas, page].map((address) => loadFile(address)));
  loadedFamilies.add(family);
}

export const loadSplashSpineAssets = (): Promise<void> => loadSpineFamily('splash');
