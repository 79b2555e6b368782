import { Assets } from 'pixi.js';
import { loadOnce } from '../../core/LoadOnce.ts';

/** Where each family's skeleton (".skel") and atlas (".atlas") lie, and the stem of their aliases. */
const FAMILIES = {
  worker: { alias: 'burrowlark-worker', path: '/assets/spine/workers/character-workers' },
  item: { alias: 'burrowlark-item', path: '/assets/spine/items/all-items' },
  treeCrop: { alias: 'burrowlark-tree-crop', path: '/assets/spine/tree-crop/tree-crop' },
  entrance: { alias: 'burrowlark-entrance', path: '/assets/spine/entrance/entrance' },
  enemy: { alias: 'burrowlark-enemy', path: '/assets/spine/enemies/all-enemies' },
  resultStars: { alias: 'burrowlark-result-stars', path: '/assets/spine/stars/burrowlark-stars' },
  mainMenu: { alias: 'burrowlark-main-menu-bg', path: '/assets/spine/main-menu-bg/burrowlark-main-menu' },
  waterFrog: { alias: 'burrowlark-water-frog', path: '/assets/spine/forest-water-frog/forest-water-frog' },
  windmill: { alias: 'burrowlark-windmill', path: '/assets/spine/windmill/burrowlark-windmill' },
  well: { alias: 'burrowlark-well', path: '/assets/spine/well/burrowlark-well' },
  scarecrow: { alias: 'burrowlark-scarecrow', path: '/assets/spine/scarecrow/scarecrow' },
  splash: { alias: 'burrowlark-splash', path: '/assets/spine/splash/splash-screen' },
};

export type SpineFamily = keyof typeof FAMILIES;

const loadedFamilies = new Set<SpineFamily>();

export const loadWorkerSpineAssets = familyLoader('worker');
export const loadItemSpineAssets = familyLoader('item');
export const loadTreeCropSpineAssets = familyLoader('treeCrop');
export const loadEntranceSpineAssets = familyLoader('entrance');
export const loadEnemySpineAssets = familyLoader('enemy');
export const loadResultStarsSpineAssets = familyLoader('resultStars');
export const loadMainMenuSpineAssets = familyLoader('mainMenu');
export const loadWaterFrogSpineAssets = familyLoader('waterFrog');
export const loadWindmillSpineAssets = familyLoader('windmill');
export const loadWellSpineAssets = familyLoader('well');
export const loadScarecrowSpineAssets = familyLoader('scarecrow');
export const loadSplashSpineAssets = familyLoader('splash');

export function isSpineFamilyLoaded(family: SpineFamily): boolean {
  return loadedFamilies.has(family);
}

export function spineAssetAliases(family: SpineFamily): { skeleton: string; atlas: string } {
  const { alias } = FAMILIES[family];
  return { skeleton: `${alias}-skeleton`, atlas: `${alias}-atlas` };
}

function familyLoader(family: SpineFamily): () => Promise<void> {
  return loadOnce(async () => {
    const { path } = FAMILIES[family];
    const { skeleton, atlas } = spineAssetAliases(family);
    await Assets.load([
      { alias: skeleton, src: `${path}.skel` },
      { alias: atlas, src: `${path}.atlas` },
    ]);
    loadedFamilies.add(family);
  });
}
