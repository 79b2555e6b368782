import { readFileSync } from 'node:fs';
import { expect, test } from 'vitest';
import { levelFileText } from '../../../server/LevelFileText.ts';
import { BACKPACK_COLUMNS, BACKPACK_ROWS, PLAYER_RADIUS } from '../../../src/game/core/GameConstants.ts';
import type { Rect } from '../../../src/game/core/Geometry.ts';
import { getLevelCatalog, LEVEL_FILE_MODULES } from '../../../src/game/levels/LevelCatalog.ts';
import type { CatalogLevel, CropPlacement } from '../../../src/game/levels/LevelDefinition.ts';
import { normalizeLevelDefinition } from '../../../src/game/levels/LevelNormalizer.ts';
import { buildingBlockersFromLevel, waterBlockersFromLevel } from '../../../src/game/levels/MovementBlockers.ts';
import { boundaryTreesClearOfGate } from '../../../src/game/levels/Strokes.ts';
import { treeCropDisplayName } from '../../../src/game/levels/TreeCrops.ts';
import { isBurrowHidden, planTree } from '../../../src/game/levels/TreePlan.ts';
import { WINDMILL_LEVEL_LAYOUT } from '../../../src/game/levels/WindmillLayout.ts';

/** The ground in cells, and more of them in a row than any field has. */
const CELL = 10;
const ROW = 1000;
/** The worker harvests from anywhere in a square that reaches so far around a crop. */
const HARVEST_REACH = 40;

const fileIds = new Set(Object.values(LEVEL_FILE_MODULES).map((module) => module.default.id));
const levels = getLevelCatalog().filter(({ id }) => fileIds.has(id));

test('saving a level that was not changed leaves its file as it is', () => {
  const changed = Object.entries(LEVEL_FILE_MODULES).filter(([path, { default: written }]) => {
    const text = readFileSync(`src/game/levels/${path}`, 'utf8');
    return written.id !== 'menu' && levelFileText(normalizeLevelDefinition(written, written.id), written) !== text;
  });
  expect(changed.map(([path]) => path)).toEqual([]);
});

test('every level lies in the file of its name, where the game looks for it', () => {
  expect([...fileIds].map((id) => `./data/${id}.json`)).toEqual(Object.keys(LEVEL_FILE_MODULES));
});

test('every field yields what its goal asks for, within reach and for one backpack', () => {
  const faults = levels.flatMap((level) => {
    const { id, windmill, goal } = level;
    const items = findCropsInReach(level).map(({ cropType, treeSkin }) => treeCropDisplayName(cropType, treeSkin));
    const yieldOf = (type: string): number => items.filter((item) => item === type).length;
    const flour = windmill ? Math.floor(yieldOf('Wheat') / WINDMILL_LEVEL_LAYOUT.windmillProcessing.wheatPerFlour) : 0;
    const missing = goal.filter(({ cropType, count }) => count > (cropType === 'Flour' ? flour : yieldOf(cropType)));
    const size = goal.reduce((sum, { count }) => sum + count, 0);
    const isTooLarge = size > BACKPACK_COLUMNS * BACKPACK_ROWS;
    return [...missing.map(({ cropType }) => `${id}: ${cropType}`), ...(isTooLarge ? [`${id}: ${size} items`] : [])];
  });
  expect(faults).toEqual([]);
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

/** Those that the worker can come to from the gate. Trees that he can cut do not stop him. */
function findCropsInReach(level: CatalogLevel): CropPlacement[] {
  const { gate, obstacles, worldWidth, worldHeight, cropPlacements } = level;
  const borderTrees = boundaryTreesClearOfGate(level);
  const walls = [...obstacles, ...borderTrees, ...waterBlockersFromLevel(level), ...buildingBlockersFromLevel(level)];
  const unseen = new Set(cellsIn({ x: 0, y: 0, width: worldWidth, height: worldHeight }, -PLAYER_RADIUS));
  for (const wall of walls) for (const cell of cellsIn(wall, PLAYER_RADIUS)) unseen.delete(cell);
  const reached = new Set(cellsIn(gate).filter((cell) => unseen.has(cell)));
  for (const cell of reached) {
    for (const step of [1, -1, ROW, -ROW]) if (unseen.delete(cell + step)) reached.add(cell + step);
  }
  return cropPlacements.filter(({ x, y }) =>
    cellsIn({ x, y, width: 0, height: 0 }, HARVEST_REACH).some((cell) => reached.has(cell)),
  );
}

/** The cells of the ground whose middles lie in that area, grown by so much to each side. */
function cellsIn({ x, y, width, height }: Readonly<Rect>, margin = 0): number[] {
  const cells: number[] = [];
  for (let row = Math.ceil((y - margin) / CELL - 0.5); (row + 0.5) * CELL <= y + height + margin; row++) {
    for (let column = Math.ceil((x - margin) / CELL - 0.5); (column + 0.5) * CELL <= x + width + margin; column++) {
      cells.push(row * ROW + column);
    }
  }
  return cells;
}
