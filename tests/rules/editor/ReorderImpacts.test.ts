import { readdirSync } from 'node:fs';
import { expect, test } from 'vitest';
import { describeLevelReorderImpacts } from '../../../src/editor/manager/ReorderImpacts.ts';

const lessons = readdirSync('src/game/tutorials').flatMap((file) => {
  const [name, levelNumber] = /^Level(\d+)\w+/.exec(file) ?? [];
  return name && levelNumber ? [{ name, levelId: `level-${levelNumber}` }] : [];
});

test.each(lessons)('a new place for $levelId warns of $name', ({ name, levelId }) => {
  const impacts = describeLevelReorderImpacts([{ sourceId: levelId, targetId: 'level-99' }]);
  const advice = `Add a line for ${name} to src/editor/manager/ReorderImpacts.ts`;
  expect(JSON.stringify(impacts), advice).toContain(`src/game/tutorials/${name}`);
});
