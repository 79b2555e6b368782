import { afterEach, expect, it } from 'vitest';
import { PlayedGame } from './PlayedGame.ts';

let game: PlayedGame;
afterEach(() => game?.close());

it('leads through the dialog before a level into a run, where a booster is bought with coins from the shop', async () => {
  game = await PlayedGame.openAtLevel(7, { totalCurrency: 1000 });
  await game.tap('main-menu-start-button');
  await game.waitFor('the gift', async () => (await game.find('count'))?.text === '3');
  await game.tap('backpack-slot');
  await game.tap('green-button');
  await game.waitFor('level 7', ({ run }) => run?.levelId === 'level-7' && run.phase === 'playing');

  await game.tap('booster-button-compass');
  await game.waitFor('the run to wait', ({ run }) => run?.phase === 'held');
  await game.tap('green-button');
  await game.tapWords('$1.99');
  await game.waitFor('the coins', () => game.find('2000'));
  await game.tap('close-button');
  await game.tap('green-button');
  await game.waitFor('the run to go on', ({ run }) => run?.phase === 'playing');
  const save = await game.page.evaluate(() => JSON.parse(localStorage.getItem('burrowlark-save-v1') ?? ''));
  expect(save).toMatchObject({ totalCurrency: 200, inGameBoosters: { compass: 3 }, outerBoosters: { backpack: 2 } });
  expect(game.errors).toEqual([]);
});
