import { afterEach, expect, it } from 'vitest';
import type { RunReport } from '../../src/game/devtools/PlayReport.ts';
import { findNearest, PlayedGame } from './PlayedGame.ts';

let game: PlayedGame;
afterEach(() => game?.close());

it('leads a new player through two levels to the home screen, which is the same after a reload', async () => {
  game = await PlayedGame.open();
  let earned = 0;
  for (const levelId of ['level-1', 'level-2']) {
    await game.waitFor(levelId, ({ run }) => run?.levelId === levelId && run.phase === 'playing');
    await game.walk(`the escape from ${levelId}`, ({ lastResult }, run) =>
      lastResult?.levelId === levelId ? null : (findWantedCrop(run) ?? run.gate),
    );
    const { lastResult } = await game.read();
    expect(lastResult).toMatchObject({ escaped: true, goalMet: true });
    earned += (lastResult?.storedValue ?? 0) + (lastResult?.awakeningRewardValue ?? 0);
    await game.tap('green-button');
  }

  const balance = { level: 'Level 3', coins: String(earned), energy: '5/5' };
  await game.waitFor('the coins to land', async () => (await game.find('coins'))?.text === balance.coins);
  expect(await readBalance()).toEqual(balance);
  await game.reload();
  await game.waitFor('the home screen', () => game.find('coins'));
  expect(await readBalance()).toEqual(balance);
  expect(game.errors).toEqual([]);
});

it('plays on a device whose storage is full and holds nonsense', async () => {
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

function findWantedCrop(run: RunReport) {
  const wanted = run.goals.filter(({ met }) => !met).map(({ cropType }) => cropType);
  return findNearest(
    run,
    run.crops.filter(({ itemType }) => wanted.includes(itemType)),
  );
}
