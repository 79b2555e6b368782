import { loadPictures } from '../engine/pictures/Pictures.ts';
import { loadBoosterShopConfig } from '../systems/BoosterShop.ts';
import { loadInfiniteBoosterOffers } from '../systems/InfiniteBoosterOffers.ts';
import { loadLayouts } from '../ui/layout/Layouts.ts';
import { loadProfileAvatarTextures } from '../ui/profile/ProfileCatalog.ts';
import { loadUiTextures } from '../ui/widgets/UiTextures.ts';
import type { SpineFamily } from '../world/spine/SpineAssets.ts';
import { loadSpineFamily } from '../world/spine/SpineAssets.ts';

const REQUIRED_FIGURES: readonly SpineFamily[] = ['treeCrop', 'resultStars', 'waterFrog', 'windmill', 'well'];

const OPTIONAL_FIGURES: readonly (readonly [SpineFamily, warning: string])[] = [
  ['worker', 'Worker Spine assets failed to load. Using placeholder player.'],
  ['item', 'Item Spine assets failed to load. Using placeholder crops.'],
  ['entrance', 'Entrance Spine assets failed to load. Using placeholder entrance.'],
  ['enemy', 'Enemy Spine assets failed to load. Using placeholder enemies.'],
  ['scarecrow', 'Scarecrow Spine assets failed to load. Using placeholder scarecrow.'],
  ['mainMenu', 'Main menu Spine assets failed to load. Using a plain backdrop.'],
];

/**
 * Loads everything that must exist before `Game` is created, so that nothing waits for a picture, layout or figure
 * later.
 */
export async function preloadGameAssets(): Promise<void> {
  await Promise.all([
    orWarn(loadBoosterShopConfig(), 'Booster shop config failed to load. Using fallback prices.'),
    orWarn(loadInfiniteBoosterOffers(), 'Infinite booster config failed to load. Using fallback catalog.'),
    loadPictures(),
    loadLayouts(),
    loadUiTextures(),
    loadProfileAvatarTextures(),
    ...REQUIRED_FIGURES.map(loadSpineFamily),
    ...OPTIONAL_FIGURES.map(([family, warning]) => orWarn(loadSpineFamily(family), warning)),
  ]);
}

function orWarn(load: Promise<unknown>, warning: string): Promise<unknown> {
  return load.catch((error: unknown) => console.warn(warning, error));
}
