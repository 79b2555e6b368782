import { afterEach, expect, it } from 'vitest';
import { findNearest, PlayedGame } from './PlayedGame.ts';

let game: PlayedGame;
afterEach(() => game?.close());

it('gives what gnomes brought home have earned, and the present of the day', async () => {
  process.env.GLENVARROW_TRUSTED_TIME_URL = '/trusted-time';
  game = await PlayedGame.open('/?editorPlayLevelId=level-9', () => {
    const ask = window.fetch.bind(window);
    window.fetch = async (address, options) =>
      String(address).endsWith('/trusted-time') ? Response.json({ nowMs: Date.now() }) : ask(address, options);
    const hunt = { eventId: 'treasure-hunt-gnome', spawnableId: 'gnome', collectedCount: 2 };
    const save = {
      progressionVersion: 2,
      hasCompletedFTUE: true,
      currentLevelUnlocked: 9,
      noAds: true,
      hasCompletedLevel8TreasureHuntTutorial: true,
      hasClaimedTutorialCompasses: true,
      hasClaimedTutorialFreeze: true,
      hasClaimedTutorialSpeed: true,
      hasClaimedTutorialScarecrows: true,
      timedEvents: { activeEvents: [{ ...hunt, endsAtTimestamp: Date.now() + 3_600_000 }] },
      dailyLoginRewards: { claimedDays: [1], nextDay: 2, lastClaimedUtcDate: '2026-01-01' },
    };
    localStorage['burrowlark-save-v1'] ??= JSON.stringify(save);
  });

  await game.waitFor('the field', ({ run }) => run?.phase === 'playing');
  await game.walk('the escape with a gnome', ({ lastResult }, run) => {
    if (lastResult) return null;
    return run.finds.length === 3
      ? findNearest({ ...run, worker: { ...run.worker, ...run.gate } }, run.finds)
      : run.gate;
  });
  await game.tap('green-button');
  await game.waitFor('the next goal of the hunt', () => game.find('0/6'));
  await game.waitFor('all rewards to land', async () => !(await game.find('home-reward-blocker')));

  await game.tap('main-menu-side-offer-rewards');
  const { lastResult } = await game.read();
  const earned = (lastResult?.storedValue ?? 0) + (lastResult?.awakeningRewardValue ?? 0);
  await game.tap('day-2');
  await game.waitFor('the coins to land', async () => (await game.find('coins'))?.text === String(earned + 200));
  const save = await game.page.evaluate(() => JSON.parse(localStorage['burrowlark-save-v1']));
  expect(save).toMatchObject({ inGameBoosters: { freeze: 1 }, dailyLoginRewards: { claimedDays: [1, 2] } });
  expect(game.errors).toEqual([]);
});
