import type { SpineAtlas } from '../../src/game/world/spine/SpineAssets.ts';
import { ENEMIES } from './Enemies.ts';
import { ENTRANCE } from './Entrance.ts';
import { ITEMS } from './Items.ts';
import { MAIN_MENU } from './MainMenu.ts';
import { RESULT_STARS } from './ResultStars.ts';
import type { Figure } from './rig/Figure.ts';
import { SCARECROW } from './Scarecrow.ts';
import { SPLASH } from './Splash.ts';
import { TREE_CROPS } from './TreeCrops.ts';
import { WATER_FROG } from './WaterFrog.ts';
import { WELL } from './Well.ts';
import { WINDMILL } from './Windmill.ts';
import { WORKER } from './Worker.ts';

/** Figures by atlas. The splash has its own atlas, because it is shown before everything else is loaded. */
export const ATLASES: Readonly<Record<SpineAtlas, readonly Figure[]>> = {
  figures: [
    WORKER,
    ITEMS,
    TREE_CROPS,
    ENTRANCE,
    ENEMIES,
    RESULT_STARS,
    WINDMILL,
    WELL,
    SCARECROW,
    WATER_FROG,
    MAIN_MENU,
  ],
  splash: [SPLASH],
};
