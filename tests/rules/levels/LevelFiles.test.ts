import { readFileSync } from 'node:fs';
import { expect, test } from 'vitest';
import { levelFileText } from '../../../server/LevelFileText.ts';
import { BACKPACK_CELLS, findFieldYield } from '../../../src/game/levels/FieldYield.ts';
import { getLevelCatalog, LEVEL_FILE_MODULES } from '../../../src/game/levels/LevelCatalog.ts';
import { normalizeLevelDefinition } from '../../../src/game/levels/LevelNormalizer.ts';
import { boundaryTreesClearOfGate } from '../../../src/game/levels/Strokes.ts';
import { isBurrowHidden, planTree } from '../../../src/game/levels/TreePlan.ts';

const fileIds = new Set(Object.values(LEVEL_FILE_MODULES).map((module) => module.default.id));
const levels = getLevelCatalog().filter(({ id }) => fileIds.has(id));

test('saving a level that was not changed leaves its file as it is', () => {
  const changed = Object.entries(LEVEL_FILE_MODULES).filter(([path, { default: written }]) => {
    const text = readFileSync(`src/game/levels/${path}`, 'utf8');
    return levelFileText(normalizeLevelDefinition(written, written.id), text) !== text;
  });
  expect(changed.map(([path]) => path)).toEqual([]);
});

test('every level lies in the file of its name, where the game looks for it', () => {
  expect([...fileIds].map((id) => `./data/${id}.json`)).toEqual(Object.keys(LEVEL_FILE_MODULES));
});

test('every field yields what its goal asks for, within reach and for one backpack', () => {
  const faults = levels.flatMap((level) => {
    const { id, goal } = level;
    const { countOf } = findFieldYield(level);
    const missing = goal.filter(({ cropType, count }) => count > countOf(cropType));
    const size = goal.reduce((sum, { count }) => sum + count, 0);
    const isTooLarge = size > BACKPACK_CELLS;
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
