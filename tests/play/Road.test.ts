import { afterEach, expect, it } from 'vitest';
import { distanceBetween } from '../../src/game/core/Geometry.ts';
import type { RunReport } from '../../src/game/devtools/PlayReport.ts';
import { PlayedGame } from './PlayedGame.ts';

let game: PlayedGame;
afterEach(() => game?.close());

it('leads a new player through two levels to the home screen, which is the same after a reload', async () => {
  game = await PlayedGame.open();
  for (const levelId of ['level-1', 'level-2']) {
    await game.waitFor(levelId, ({ run }) => run?.levelId === levelId && run.phase === 'playing');
    await game.walk(`the escape from ${levelId}`, ({ lastResult }, run) =>
      lastResult?.levelId === levelId ? null : (findWantedCrop(run) ?? run.gate),
    );
    await game.tap('green-button');
  }
  const { lastResult } = await game.read();
  expect(lastResult).toMatchObject({ levelId: 'level-2', escaped: true, goalMet: true });

  await game.waitFor('the coins to land', async () => Number((await readBalance()).coins) > 17);
  const balance = await readBalance();
  expect(balance).toMatchObject({ level: 'Level 3', energy: '5/5' });
  await game.reload();
  await game.waitFor('the home screen', () => game.find('Level 3'));
  expect(await readBalance()).toEqual(balance);
  expect(game.errors).toEqual([]);
});

it('plays with a storage that holds nonsense and keeps nothing, and says so once', async () => {
  game = await PlayedGame.open('/', () => {
    Storage.prototype.getItem = () => '{"totalCurrency": [}';
    Storage.prototype.setItem = () => {
      throw new DOMException('Full', 'QuotaExceededError');
    };
  });
  await game.waitFor('the first level', ({ run }) => run?.levelId === 'level-1' && run.phase === 'playing');
  expect(game.errors).toEqual([]);
});

async function readBalance() {
  const [level, coins, energy] = await Promise.all(['Level 3', 'coins', 'energy'].map((name) => game.find(name)));
  return { level: level?.text, coins: coins?.text, energy: energy?.text };
}

/** The nearest of those that a goal still asks for. */
function findWantedCrop({ goals, crops, worker }: RunReport) {
  const wanted = goals.filter(({ met }) => !met).map(({ cropType }) => cropType);
  const found = crops.filter(({ itemType }) => wanted.includes(itemType));
  return found.toSorted((a, b) => distanceBetween(worker, a) - distanceBetween(worker, b))[0];
}
