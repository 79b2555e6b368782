import menuLevelText from './data/menu.json?raw';
import type { LevelDefinition } from './LevelDefinition.ts';
import { parseLevelFile } from './LevelFile.ts';

/** The farmyard from which the home screen builds its map view. It is neither copied nor checked. */
export const MENU_LEVEL: Readonly<LevelDefinition> = parseLevelFile('menu.json', menuLevelText);
