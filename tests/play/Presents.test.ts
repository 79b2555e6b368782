import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { createIdleTimedEventProgress } from '../../src/game/systems/timedEvents/TimedEventProgress.ts';
import { DEFAULT_TIMED_EVENTS_CONFIG } from '../../src/game/systems/timedEvents/TimedEventsConfig.ts';
import { LocalServer } from '../rules/services/LocalServer.ts';
import { findNearest, PlayedGame } from './PlayedGame.ts';

let server: LocalServer;
let game: PlayedGame;

beforeEach(async () => {
  server = await LocalServer.openBackend();
  vi.stubEnv('GLENVARROW_TRUSTED_TIME_URL', `${server.url}/time`);
});

afterEach(async () => {
  await game?.close();
  server.close();
  vi.unstubAllEnvs();
});

it('gives what gnomes brought home have earned, and the present of the day', async () => {
  const endsAtTimestamp = Date.now() + 3_600_000;
  game = await PlayedGame.openAtLevel(9, {
    noAds: true,
    hasCompletedLevel7BackpackTutorial: true,
    hasCompletedLevel8TimeTutorial: true,
    hasCompletedLevel8TreasureHuntTutorial: true,
    hasCompletedWinStreakTutorial: true,
    timedEvents: {
      activeEvents: DEFAULT_TIMED_EVENTS_CONFIG.events.map((event) => {
        return { ...createIdleTimedEventProgress(event), endsAtTimestamp, collectedCount: 2 };
      }),
    },
    dailyLoginRewards: { claimedDays: [1], nextDay: 2, lastClaimedUtcDate: '2026-01-01' },
  });
  await game.tap('main-menu-start-button');
  await game.tap('green-button');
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
