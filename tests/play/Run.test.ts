import { afterEach, expect, it } from 'vitest';
import type { RunReport } from '../../src/game/devtools/PlayReport.ts';
import { findNearest, PlayedGame } from './PlayedGame.ts';

let game: PlayedGame;
afterEach(() => game?.close());

it('leads a new player through the first level to the escape', async () => {
  game = await PlayedGame.open('/?editorPlayLevelId=level-1');
  const seen = new Set<string | null>();
  const walkTo = (what: string, findGoal: (run: RunReport) => { x: number; y: number } | undefined) =>
    game.walk(what, ({ lastResult }, run) => {
      seen.add(run.tutorialMessage);
      return lastResult ? null : findGoal(run);
    });

  await game.waitFor('the worker on the field', ({ run }) => run?.phase === 'playing');
  await walkTo('the potato', (run) => findNearestCrop(run, 'Potato'));
  await game.waitFor('the carrots', ({ run }) => run && findNearestCrop(run, 'Carrot'));
  await walkTo('all carrots', (run) => findNearestCrop(run, 'Carrot'));
  await walkTo('the escape', (run) => run.gate);

  // The way to the potato and the way home. Between them the goal is told with its numbers.
  expect([...seen].filter((message) => message && !/\d/.test(message))).toHaveLength(2);
  const { lastResult } = await game.read();
  expect(lastResult).toMatchObject({
    escaped: true,
    reason: 'extracted',
    goalMet: true,
    cropsHarvested: 5,
    tutorialContinueLevelId: 'level-2',
  });
  expect(lastResult?.storedValue).toBe(lastResult?.carriedValue);
  expect(game.errors).toEqual([]);
});

it('loses a run to an enemy that the worker does not leave alone', async () => {
  game = await PlayedGame.open('/?editorPlayLevelId=level-58');
  await game.walk('the worker’s fall', ({ lastResult }, run) => {
    const biters = run.enemies.filter(({ kind }) => kind !== 'spiderling');
    return lastResult ? null : findNearest(run, biters);
  });
  const { lastResult } = await game.read();
  expect(lastResult).toMatchObject({ escaped: false, reason: 'health', goalMet: false });
  expect(game.errors).toEqual([]);
});

function findNearestCrop(run: RunReport, itemType: string) {
  return findNearest(
    run,
    run.crops.filter((crop) => crop.itemType === itemType),
  );
}
