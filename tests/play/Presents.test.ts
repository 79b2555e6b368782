import { readFileSync } from 'node:fs';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { finishTutorials } from '../../src/game/devtools/console/ConsoleSampleSave.ts';
import type { Reward } from '../../src/game/systems/Reward.ts';
import { createDefaultSaveData } from '../../src/game/systems/SaveData.ts';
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
  const { rewards } = JSON.parse(readFileSync('public/config/daily-login-rewards.json', 'utf8'));
  const { day, reward } = rewards.find((entry: { reward: Reward }) => entry.reward.type === 'coins');
  const earlierDays = Array.from({ length: day - 1 }, (_, index) => index + 1);
  const endsAtTimestamp = Date.now() + 3_600_000;
  game = await PlayedGame.openAtLevel(9, {
    ...finishTutorials({ ...createDefaultSaveData(), currentLevelUnlocked: 9 }),
    noAds: true,
    timedEvents: {
      activeEvents: DEFAULT_TIMED_EVENTS_CONFIG.events.map((event) => {
        return {
          ...createIdleTimedEventProgress(event),
          endsAtTimestamp,
          collectedCount: Number(event.milestones[0]?.count) - 1,
        };
      }),
    },
    dailyLoginRewards: { claimedDays: earlierDays, nextDay: day, lastClaimedUtcDate: '2026-01-01' },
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
  const nextGoal = DEFAULT_TIMED_EVENTS_CONFIG.events[0]?.milestones[1]?.count;
  await game.waitFor('the next goal of the hunt', () => game.find(`0/${nextGoal}`));
  await game.waitFor('all rewards to land', async () => !(await game.find('home-reward-blocker')));

  await game.tap('main-menu-side-offer-rewards');
  const { lastResult } = await game.read();
  const earned = (lastResult?.storedValue ?? 0) + (lastResult?.awakeningRewardValue ?? 0);
  await game.tap(`day-${day}`);
  await game.waitFor(
    'the coins to land',
    async () => (await game.find('coins'))?.text === String(earned + reward.amount),
  );
  const save = await game.page.evaluate(() => JSON.parse(localStorage['burrowlark-save-v1']));
  expect(save.timedEvents.activeEvents).toMatchObject([{ claimedMilestoneIndices: [0] }]);
  expect(save.dailyLoginRewards.claimedDays).toEqual([...earlierDays, day]);
  expect(game.errors).toEqual([]);
});
