import { expect, test } from 'vitest';
import { getLevelCatalog, LEVEL_FILE_MODULES } from '../../../src/game/levels/LevelCatalog.ts';
import type { CatalogLevel } from '../../../src/game/levels/LevelDefinition.ts';
import { boundaryTreesClearOfGate } from '../../../src/game/levels/Strokes.ts';
import { treeCropDisplayName } from '../../../src/game/levels/TreeCrops.ts';
import { isBurrowHidden, planTree } from '../../../src/game/levels/TreePlan.ts';
import { WINDMILL_LEVEL_LAYOUT } from '../../../src/game/levels/WindmillLayout.ts';

/** Every level file as its designers mean it. Change a row together with its file. */
const LEVELS = `
  id      seconds crops beds enemies trees  goal
  level-1    300     5    0     0   262  Carrot 4, Potato 1
  level-2    300     9    0     0   267  Mushroom 5
  level-3    180    12    2     0   148  Carrot 5, Mushroom 4
  level-4    100    40    0     0   185  Mushroom 13
  level-5    120    32    0    12   310  Carrot 3, Tree 3
  level-6    110    70    3     7   244  Carrot 10, Mushroom 3, Tree 3
  level-7    120    64    1     0   194  Flour 12
  level-8    115   488   30     4   216  Carrot 16
  level-9     85   224   16     8   136  Carrot 4, Corn 6
  level-10   120    69   21     3   218  Potato 18
  level-11   105    75   10     4   203  Diamond 1, Tomato 12
  level-12   115   133   17     3   136  Mushroom 28
  level-13    95   182   16     3   128  Carrot 14, Corn 8, Potato 2
  level-14    95   117   19     2   128  Tomato 18
  level-15    95   250   18     0   128  Carrot 1, Corn 2, Mushroom 9, Potato 2, Tomato 1
  level-16    95   256   14     0   128  Carrot 1, Corn 4, Mushroom 6, Potato 2, Tomato 2
  level-17    95   256   16     0   128  Carrot 2, Corn 6, Mushroom 4, Potato 2, Tomato 1
  level-18    95   256   12     0   129  Corn 7, Potato 5, Tomato 1, Mushroom 1, Carrot 1
  level-19    95   256   16     0   129  Corn 6, Potato 4, Tomato 2, Mushroom 2, Carrot 1
  level-20    95   256   14     0   128  Corn 5, Potato 5, Tomato 2, Mushroom 1, Carrot 2
  level-21    95   241   20     0   128  Corn 9, Potato 2, Tomato 2, Mushroom 1, Carrot 1
  level-22    95   256   16     0   128  Corn 5, Potato 5, Tomato 2, Mushroom 2, Carrot 1
  level-23    95   253   25     0   129  Corn 5, Potato 3, Tomato 3, Mushroom 2, Carrot 2
  level-24    95   252   21     0   128  Carrot 1, Corn 6, Mushroom 2, Potato 4, Tomato 2
  level-25    95   256   14     0   128  Carrot 2, Corn 6, Mushroom 1, Potato 3, Tomato 3
  level-26    95   242   33     0   129  Carrot 1, Corn 5, Mushroom 2, Potato 4, Tomato 3
  level-27    95   256   27     0   128  Carrot 2, Corn 7, Mushroom 1, Potato 3, Tomato 2
  level-28    95   250   34     0   128  Carrot 1, Corn 10, Mushroom 1, Potato 2, Tomato 1
  level-29    95   256   12     0   128  Carrot 1, Corn 6, Mushroom 2, Potato 4, Tomato 2
  level-30    95   256   18     0   128  Carrot 2, Corn 6, Mushroom 1, Potato 4, Tomato 2
  level-31    95   252   17     0   128  Carrot 1, Corn 8, Mushroom 1, Potato 3, Tomato 2
  level-32    95   254   23     0   128  Carrot 1, Corn 9, Mushroom 1, Potato 3, Tomato 1
  level-33    95   251   22     0   129  Carrot 2, Corn 5, Mushroom 2, Potato 3, Tomato 3
  level-34    95   256   14     0   128  Carrot 2, Corn 4, Mushroom 2, Potato 4, Tomato 3
  level-35    95   256   12     0   128  Carrot 1, Corn 5, Mushroom 2, Potato 4, Tomato 3
  level-36    95   254   24     0   128  Carrot 2, Corn 6, Mushroom 2, Potato 3, Tomato 2
  level-37    95   256   16     2   128  Carrot 1, Corn 7, Mushroom 2, Potato 3, Tomato 2
  level-38    95   256   15     0   128  Carrot 1, Corn 7, Mushroom 1, Potato 4, Tomato 2
  level-39    95   252   21     0   128  Carrot 2, Corn 4, Mushroom 2, Potato 4, Tomato 3
  level-40    95   256   12     0   128  Carrot 1, Corn 6, Mushroom 1, Potato 5, Tomato 2
  level-41    80   255   19     2   129  Carrot 2, Corn 2, Mushroom 2
  level-42    80   256   21     2   128  Carrot 2, Corn 2, Mushroom 2
  level-43    80   256   18     2   129  Carrot 2, Corn 2, Mushroom 2
  level-44    80   256   14     2   128  Carrot 2, Corn 2, Mushroom 2
  level-45    80   256   13     2   128  Carrot 2, Corn 2, Mushroom 2
  level-46    80   254   22     2   129  Carrot 2, Corn 2, Mushroom 2
  level-47    80   256   15     2   129  Carrot 2, Corn 2, Mushroom 2
  level-48    80   256   15     2   129  Carrot 2, Corn 2, Mushroom 2
  level-49    80   246   30     2   128  Carrot 2, Corn 2, Mushroom 2
  level-50    80   254   20     2   128  Carrot 2, Corn 2, Mushroom 2
  level-51    80   256   18     2   129  Carrot 2, Corn 2, Mushroom 2
  level-52    80   249   30     2   128  Carrot 2, Corn 2, Mushroom 2
  level-53    80   256   13     2   129  Carrot 2, Corn 2, Mushroom 2
  level-54    80   256   16     2   128  Carrot 2, Corn 2, Mushroom 2
  level-55    80   255   20     2   128  Carrot 2, Corn 2, Mushroom 2
  level-56    80   256   16     6   128  Carrot 2, Corn 2, Mushroom 2
  level-57    80   254   23     6   129  Carrot 2, Corn 2, Mushroom 2
  level-58    80   245   30     6   129  Carrot 2, Corn 2, Mushroom 2
  menu       999     0    0     0   148  -
`;

function readTable(text: string): string[] {
  const [, ...rows] = text.trim().split('\n');
  return rows.map((row) => row.trim().replaceAll(/ +/g, ' '));
}

function describeLevel(level: CatalogLevel): string {
  const counts = [
    level.durationSeconds,
    level.cropPlacements.length,
    level.groundRegions.length,
    level.enemies.length,
    boundaryTreesClearOfGate(level).length,
  ];
  const goal = level.goal.map(({ cropType, count }) => `${cropType} ${count}`).join(', ');
  return `${level.id} ${counts.join(' ')} ${goal || '-'}`;
}

const fileIds = new Set(Object.values(LEVEL_FILE_MODULES).map((module) => module.default.id));
const levels = getLevelCatalog().filter(({ id }) => fileIds.has(id));

test('every level file holds the level it is meant to hold', () => {
  expect(levels.map(describeLevel)).toEqual(readTable(LEVELS));
});

test('every field yields what its goal asks for', () => {
  const unreachable = levels.flatMap(({ id, cropPlacements, windmill, goal }) => {
    const items = cropPlacements.map(({ cropType, treeSkin }) => treeCropDisplayName(cropType, treeSkin));
    const yieldOf = (type: string): number => items.filter((item) => item === type).length;
    const flour = windmill ? Math.floor(yieldOf('Wheat') / WINDMILL_LEVEL_LAYOUT.windmillProcessing.wheatPerFlour) : 0;
    return goal
      .filter(({ cropType, count }) => count > (cropType === 'Flour' ? flour : yieldOf(cropType)))
      .map(({ cropType }) => `${id}: ${cropType}`);
  });
  expect(unreachable).toEqual([]);
});

test('no tree hides the burrow', () => {
  const hidden = levels.filter((level) => {
    const border = boundaryTreesClearOfGate(level).map((tree) => planTree(tree, tree.gate));
    const others = level.obstacles.filter(({ kind }) => kind === 'tree').map((tree) => planTree(tree));
    return [...border, ...others].some((tree) => isBurrowHidden(tree, level.gate));
  });
  expect(hidden.map(({ id }) => id)).toEqual([]);
});

test('no two things of a level share an id', () => {
  const shared = levels.flatMap((level) => {
    const ids = Object.values(level)
      .flat()
      .flatMap((thing) => (typeof thing === 'object' && thing !== null && 'id' in thing ? [thing.id] : []));
    return ids.filter((id, index) => ids.indexOf(id) !== index);
  });
  expect(shared).toEqual([]);
});
