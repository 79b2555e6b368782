import { loadCropIndicatorAssets, loadTreeLogAssets } from '../entities/crops/CropTextures.ts';
import { loadFarmingWindmillAssets } from '../entities/mechanics/WindmillZoneTextures.ts';
import { loadBoosterShopConfig } from '../systems/BoosterShop.ts';
import { loadInfiniteBoosterOffers } from '../systems/InfiniteBoosterOffers.ts';
import { loadPauseDialogExport } from '../ui/dialogs/PauseDialog.ts';
import { loadSettingsDialogLayout } from '../ui/dialogs/SettingsDialogLayout.ts';
import { loadMainMenuExport } from '../ui/home/MainMenuLayout.ts';
import { loadProfileAvatarTextures } from '../ui/profile/ProfileCatalog.ts';
import { loadUiTextures } from '../ui/widgets/UiTextures.ts';
import { loadBiomeDecorTextures } from '../world/decor/BiomeDecorTextures.ts';
import { loadFenceAssets } from '../world/decor/FenceObstacleView.ts';
import {
  loadEnemySpineAssets,
  loadEntranceSpineAssets,
  loadItemSpineAssets,
  loadMainMenuSpineAssets,
  loadResultStarsSpineAssets,
  loadScarecrowSpineAssets,
  loadTreeCropSpineAssets,
  loadWaterFrogSpineAssets,
  loadWellSpineAssets,
  loadWorkerSpineAssets,
} from '../world/spine/SpineAssets.ts';
import { loadGroundTiles, loadRoadTiles } from '../world/TileSheets.ts';
import { loadGroundCover } from '../world/terrain/GroundCover.ts';
import { loadWaterAssets } from '../world/terrain/WaterTextures.ts';
import {
  loadFootprintTextures,
  loadRunShapeAssets,
  loadSpeedBoostSmokeTextures,
  loadTreeCropParticleTextures,
} from '../world/textures/EffectTextures.ts';
import { loadCarryBagTextures, loadItemIconTextures } from '../world/textures/ItemIcons.ts';
import { loadTimedEventAssets } from '../world/textures/TimedEventTextures.ts';
import { loadWeatherTextures } from '../world/weather/WeatherTextures.ts';

type Load = () => Promise<unknown>;

/** The game goes on without these, on placeholders and built-in values. */
const OPTIONAL_ASSETS: readonly (readonly [load: Load, warning: string])[] = [
  [loadWorkerSpineAssets, 'Worker Spine assets failed to load. Using placeholder player.'],
  [loadItemSpineAssets, 'Item Spine assets failed to load. Using placeholder crops.'],
  [loadEntranceSpineAssets, 'Entrance Spine assets failed to load. Using placeholder entrance.'],
  [loadEnemySpineAssets, 'Enemy Spine assets failed to load. Using placeholder enemies.'],
  [loadScarecrowSpineAssets, 'Scarecrow Spine assets failed to load. Using placeholder scarecrow.'],
  [loadMainMenuSpineAssets, 'Main menu Spine assets failed to load. Using a plain backdrop.'],
  [loadBoosterShopConfig, 'Booster shop config failed to load. Using fallback prices.'],
  [loadInfiniteBoosterOffers, 'Infinite booster config failed to load. Using fallback catalog.'],
];

/** The game cannot start without these. Each loader's error names the file or frame that is missing. */
const REQUIRED_ASSETS: readonly Load[] = [
  loadTreeCropSpineAssets,
  loadResultStarsSpineAssets,
  loadWaterFrogSpineAssets,
  loadFarmingWindmillAssets,
  loadWellSpineAssets,
  loadRoadTiles,
  loadGroundTiles,
  loadGroundCover,
  loadWaterAssets,
  loadFenceAssets,
  loadBiomeDecorTextures,
  loadWeatherTextures,
  loadCarryBagTextures,
  loadItemIconTextures,
  loadCropIndicatorAssets,
  loadTreeLogAssets,
  loadTimedEventAssets,
  loadFootprintTextures,
  loadRunShapeAssets,
  loadSpeedBoostSmokeTextures,
  loadTreeCropParticleTextures,
  loadUiTextures,
  loadProfileAvatarTextures,
  loadMainMenuExport,
  loadPauseDialogExport,
  loadSettingsDialogLayout,
];

/** Loads everything side by side. Only here are these loaders started. */
export async function preloadGameAssets(optional = OPTIONAL_ASSETS, required = REQUIRED_ASSETS): Promise<void> {
  const degrade = ([load, warning]: readonly [Load, string]): Promise<unknown> =>
    load().catch((error: unknown) => console.warn(warning, error));
  await Promise.all([...optional.map(degrade), ...required.map((load) => load())]);
}
