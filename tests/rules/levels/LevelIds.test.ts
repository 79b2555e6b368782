/*
 * Pins down how level ids are read, written, ordered and renumbered, and how a level id travels
 * through the editor's play link. An id can be readable without being canonical, so the number and
 * the canonical form are checked separately. Each test calls the functions directly and shares no
 * state with the others.
 */
import { expect, test } from 'vitest';
import { buildEditorPlayUrl, readEditorPlayLevelId } from '../../../src/game/levels/EditorPlayLink.ts';
import {
  buildLevelReorderMapping,
  formatLevelId,
  isCanonicalLevelId,
  parseLevelNumber,
  sortLevelsForCatalog,
} from '../../../src/game/levels/LevelIds.ts';

// Leading zeros separate the two results: level-007 still yields 7, but only level-7 would be
// written for that number, so it is not canonical.
test.each([
  ['level-12', 12, true],
  ['level-007', 7, false],
  ['level-0', null, false],
  ['Level-12', null, false],
  ['level-12a', null, false],
  ['level-', null, false],
  ['level--3', null, false],
])('%s has the number %s', (id, levelNumber, canonical) => {
  expect(parseLevelNumber(id)).toBe(levelNumber);
  expect(isCanonicalLevelId(id)).toBe(canonical);
});

test.each([0, -1, 2.5, Number.NaN])('no id is written for number %d', (levelNumber) => {
  expect(() => formatLevelId(levelNumber)).toThrow('level index must be a positive integer');
});

test('the catalogue lists numbered levels first, then tutorials, then the rest by id', () => {
  // The input is shuffled, and level-2 must come before level-10, which a plain comparison of the
  // strings would reverse.
  const levels = ['water-level', 'level-10', 'menu', 'level_pixel', 'lesson', 'level-2'].map((id) => ({
    id,
    isTutorial: id === 'lesson',
  }));
  expect(sortLevelsForCatalog(levels).map((level) => level.id)).toEqual([
    'level-2',
    'level-10',
    'lesson',
    'level_pixel',
    'menu',
    'water-level',
  ]);
});

test('levels are renumbered by their new order, and gaps close', () => {
  // The place in the list decides the new number: level-5 stands third and becomes level-3.
  expect(buildLevelReorderMapping(['level-2', 'level-1', 'level-5'])).toEqual([
    { sourceId: 'level-2', targetId: 'level-1' },
    { sourceId: 'level-1', targetId: 'level-2' },
    { sourceId: 'level-5', targetId: 'level-3' },
  ]);
});

test.each([
  [['level-1', 'level-01'], 'level id must be a canonical numeric id: level-01'],
  [['level-1', 'level-1'], 'duplicate level id: level-1'],
])('the order %j is refused', (ids, message) => {
  expect(() => buildLevelReorderMapping(ids)).toThrow(message);
});

test('the play link leads to its level', () => {
  expect(buildEditorPlayUrl(' my level ')).toBe('/?editorPlayLevelId=my+level');
  // The encoded spaces around the id are trimmed after decoding. A missing parameter gives null,
  // whereas an empty one throws.
  expect(readEditorPlayLevelId('?editorPlayLevelId=%20level-5%20&perf=1')).toBe('level-5');
  expect(readEditorPlayLevelId('?perf=1')).toBeNull();
  expect(() => readEditorPlayLevelId('?editorPlayLevelId=')).toThrow('editorPlayLevelId must be a non-empty level id.');
});
