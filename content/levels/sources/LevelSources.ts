import type { LevelDefinition } from '../../../src/game/levels/LevelDefinition.ts';
import { GUARDED_GARDENS, guardedGarden } from './GuardedGardens.ts';
import { level1 } from './Level1.ts';
import { level2 } from './Level2.ts';
import { level3 } from './Level3.ts';
import { level4 } from './Level4.ts';
import { level5 } from './Level5.ts';
import { level6 } from './Level6.ts';
import { level7 } from './Level7.ts';
import { level8 } from './Level8.ts';
import { level9 } from './Level9.ts';
import { level10 } from './Level10.ts';
import { level11 } from './Level11.ts';
import { level12 } from './Level12.ts';
import { level13 } from './Level13.ts';
import { level14 } from './Level14.ts';
import { level37 } from './Level37.ts';
import { menuLevel } from './MenuLevel.ts';
import { PICTURES, pictureGarden } from './PictureGardens.ts';

type LevelSource = () => LevelDefinition;

/** Every level that can be written, by its id. */
export const LEVEL_SOURCES: ReadonlyMap<string, LevelSource> = new Map<string, LevelSource>([
  ['menu', menuLevel],
  ['level-1', level1],
  ['level-2', level2],
  ['level-3', level3],
  ['level-4', level4],
  ['level-5', level5],
  ['level-6', level6],
  ['level-7', level7],
  ['level-8', level8],
  ['level-9', level9],
  ['level-10', level10],
  ['level-11', level11],
  ['level-12', level12],
  ['level-13', level13],
  ['level-14', level14],
  ['level-37', level37],
  ...Object.entries(PICTURES).map(([number, picture]): [string, LevelSource] => [
    `level-${number}`,
    () => pictureGarden(Number(number), picture),
  ]),
  ...GUARDED_GARDENS.map((garden): [string, LevelSource] => [`level-${garden.number}`, () => guardedGarden(garden)]),
]);
