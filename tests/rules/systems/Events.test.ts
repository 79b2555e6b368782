import { describe, expect, test, vi } from 'vitest';
import type { SafeStorage } from '../../../src/game/core/SafeStorage.ts';
import { normalizeDailyLoginRewardsState } from '../../../src/game/systems/dailyRewards/DailyLoginRewards.ts';
import type { DailyLoginRewardsConfig } from '../../../src/game/systems/dailyRewards/DailyLoginRewardsConfig.ts';
import { validateDailyLoginRewardsConfig } from '../../../src/game/systems/dailyRewards/DailyLoginRewardsConfig.ts';
import { DailyRewardsService } from '../../../src/game/systems/dailyRewards/DailyRewardsService.ts';
import type { LeaderboardView } from '../../../src/game/systems/LeaderboardSource.ts';
import { LeaderboardSource } from '../../../src/game/systems/LeaderboardSource.ts';
import { LevelFinishInterstitialCadence } from '../../../src/game/systems/LevelFinishInterstitialCadence.ts';
import type { Reward } from '../../../src/game/systems/Reward.ts';
import type { SaveData } from '../../../src/game/systems/SaveData.ts';
import { createDefaultSaveData } from '../../../src/game/systems/SaveData.ts';
import { readSaveText } from '../../../src/game/systems/SaveStore.ts';
import { TimedEventService } from '../../../src/game/systems/timedEvents/TimedEventService.ts';
import { validateTimedEventsConfig } from '../../../src/game/systems/timedEvents/TimedEventsConfig.ts';
import {
  allLockedDailyRewardStates,
  validateDailyRewardStates,
} from '../../../src/game/ui/dailyRewards/DailyRewardStates.ts';
import { SAMPLE_HUNT } from '../../SampleHunt.ts';

const HOUR = 3_600_000;
const NOW = Date.UTC(2026, 5, 20, 12);
const fresh = createDefaultSaveData(NOW);

describe('daily login rewards', () => {
  const coins = (day: number): Reward => ({ type: 'coins', amount: day * 100 });
  const BUNDLE: Reward = {
    type: 'inGameBoosterBundle',
    boosters: [
      { boosterId: 'compass', amount: 1 },
      { boosterId: 'freeze', amount: 2 },
    ],
  };
  const config: DailyLoginRewardsConfig = {
    version: 1,
    rewards: [7, 6, 5, 4, 3, 2, 1].map((day) => ({ day, reward: day === 7 ? BUNDLE : coins(day) })),
  };
  let today = NOW;
  let save = fresh;
  const service = new DailyRewardsService({
    timeSource: { getNowMs: async () => today },
    loadConfig: async () => config,
    getSaveData: () => save,
    setSaveData: (next) => {
      save = next;
    },
  });
  const claim = async (day: number) => {
    const result = await service.claim(day);
    return result.ok ? result.reward.reward : result.reason;
  };

  test('a week of claims, one a date, with missed dates in between, begins again after its last day', async () => {
    for (let day = 1; day <= 7; day++, today += 48 * HOUR) {
      expect(await claim((day % 7) + 1)).toBe('not-claimable');
      expect(await claim(day)).toEqual(day === 7 ? BUNDLE : coins(day));
      expect(await claim(day)).toBe('not-claimable');
    }
    expect(save).toMatchObject({ totalCurrency: 2100, inGameBoosters: { compass: 1, freeze: 2 } });
    const statuses = async () => (await service.getView()).rewards.map(({ status }) => status);
    today -= 48 * HOUR;
    expect(await statuses()).toEqual(Array(7).fill('claimed'));
    today += 30 * HOUR;
    expect(await statuses()).toEqual(['current', ...Array(6).fill('locked')]);
    expect((await service.getView()).nextDateInMs).toBe(6 * HOUR);
    expect([await claim(2.5), await claim(1)]).toEqual(['unknown-day', coins(1)]);
    expect(save.dailyLoginRewards).toMatchObject({ claimedDays: [1], nextDay: 2 });
  });

  test('a claim keeps what happened while the time was asked for, and counts once', async () => {
    save = fresh;
    const claims = [service.claim(1), service.claim(1), service.claim(1, () => false)];
    save = { ...save, totalCurrency: 70 };
    const isClaimed = (await Promise.all(claims)).map(({ ok }) => ok);
    expect([isClaimed, save.totalCurrency]).toEqual([[true, false, false], 170]);
  });

  test.each([
    [{ claimedDays: [1, 2, 2, 9, '3'], nextDay: 2, lastClaimedUtcDate: 'today' }, [1, 2], 3],
    [{ claimedDays: [7, 6, 5, 4, 3, 2, 1], nextDay: 4 }, [1, 2, 3, 4, 5, 6, 7], 1],
    ['lost', [], 1],
  ])('a stored calendar %j is mended', (stored, claimedDays, nextDay) => {
    expect(normalizeDailyLoginRewardsState(stored)).toEqual({ claimedDays, nextDay, lastClaimedUtcDate: null });
  });

  const week = allLockedDailyRewardStates();
  const locked = (day: number) => ({ day, status: 'locked' }) as const;
  test.each([
    [week.slice(1), 'exactly 7 entries'],
    [[...week.slice(1), locked(8)], 'from 1 to 7'],
    [[...week.slice(1), locked(7)], 'duplicate day 7'],
    [week.map(({ day }) => ({ day, status: 'current' }) as const), 'only mark one current reward'],
  ])('the dialog refuses the week %j', (states, message) => {
    expect(() => validateDailyRewardStates(states)).toThrow(message);
  });

  const compassTwice = [1, 2].map(() => ({ boosterId: 'compass', amount: 1 }));
  test.each<[unknown, string]>([
    [{ type: 'coins', amount: '200' }, ': amount must be a positive integer'],
    [{ type: 'outerBooster', boosterId: 'compass', amount: 1 }, ': boosterId must be a known outer booster'],
    [
      { type: 'infiniteBooster', boosterType: 'infinite_time_0m' },
      ': boosterType must be a valid infinite booster type',
    ],
    [{ type: 'inGameBoosterBundle', boosters: [] }, ': boosters must be a non-empty array'],
    [{ type: 'inGameBoosterBundle', boosters: compassTwice }, '.boosters[1]: duplicate boosterId compass'],
    [{ type: 'hat' }, ': unknown reward type hat'],
    [null, ': reward must be an object'],
  ])('the reward %j is refused', (reward, fault) => {
    const rewards = config.rewards.map((entry, index) => (index === 1 ? { ...entry, reward } : entry));
    expect(() => validateDailyLoginRewardsConfig({ version: 1, rewards })).toThrow(
      `daily-login-rewards.json rewards[1].reward${fault}`,
    );
  });
});

describe('treasure hunt', () => {
  function open(level = 8) {
    const hunt = { save: { ...fresh, currentLevelUnlocked: level } as SaveData, now: NOW, writes: 0 };
    const service = new TimedEventService({
      config: SAMPLE_HUNT,
      now: () => hunt.now,
      getSaveData: () => hunt.save,
      setSaveData: (next) => {
        hunt.save = next;
        hunt.writes++;
      },
    });
    const collect = (slotIndex: number, levelId = 'level-12', slotCountOverride?: number) =>
      service.registerCollect({ spawnableId: 'gnome', levelId, slotIndex, slotCountOverride });
    const openSlots = () => service.getSpawnSlotIndicesForLevel({ spawnableId: 'gnome', levelId: 'level-12' });
    const progress = () => hunt.save.timedEvents?.activeEvents[0];
    return { hunt, service, collect, openSlots, progress };
  }

  test('opens with its level and goes with it', () => {
    const { hunt, service, openSlots, progress } = open(7);
    expect([service.getState().active, openSlots(), hunt.writes]).toEqual([false, [], 0]);
    hunt.save = { ...hunt.save, currentLevelUnlocked: 8 };
    expect(service.getActiveEventViews()[0]).toMatchObject({ timeRemainingMs: 72 * HOUR, nextMilestoneCount: 3 });
    hunt.now += HOUR;
    expect(service.getActiveEventViews()[0]?.timeRemainingMs).toBe(71 * HOUR);
    expect([progress()?.endsAtTimestamp, hunt.writes]).toEqual([NOW + 72 * HOUR, 1]);
    hunt.save = { ...hunt.save, currentLevelUnlocked: 7 };
    service.getState();
    expect(hunt.save.timedEvents).toBeUndefined();
  });

  test('every gnome counts once, milestones open one at a time', () => {
    const { hunt, service, collect, openSlots, progress } = open();
    expect([collect(0), collect(2), collect(2), openSlots()]).toEqual([true, true, false, [1]]);
    expect(() => collect(3)).toThrow('Timed event collection slot 3 exceeds treasure-hunt-gnome level cap.');
    expect(service.claimMilestone('treasure-hunt-gnome', 0)).toBeNull();
    for (let slot = 0; slot < 5; slot++) collect(slot, 'level-13', 5);
    expect(progress()).toMatchObject({ collectedCount: 7, unlockedMilestoneIndices: [0] });
    expect(service.claimMilestone('treasure-hunt-gnome', 0)?.reward).toMatchObject({ boosterId: 'freeze' });
    expect(hunt.save.inGameBoosters.freeze).toBe(1);
    expect(progress()).toMatchObject({
      collectedCount: 0,
      unlockedMilestoneIndices: [0],
      claimedMilestoneIndices: [0],
    });
    expect(service.claimMilestone('treasure-hunt-gnome', 0)).toBeNull();
    expect(service.getActiveEventViews()[0]).toMatchObject({ collectedCount: 0, nextMilestoneCount: 6 });
  });

  test('a failed run gives its gnomes back', () => {
    const { service, collect, openSlots, progress } = open();
    collect(0, 'level-11');
    collect(0);
    collect(1);
    const run = { spawnableId: 'gnome', displayName: 'Gnome Hunt', levelId: 'level-12', collectedSlotIndices: [0, 1] };
    expect([service.discardRunCollections([run]), service.discardRunCollections([run])]).toEqual([2, 0]);
    expect(progress()).toMatchObject({
      collectedCount: 1,
      unlockedMilestoneIndices: [],
      levelProgress: [{ levelId: 'level-11', collectedSlotIndices: [0] }],
    });
    expect(openSlots()).toEqual([0, 1, 2]);
  });

  test('a period that ended takes its progress along, and the next keeps the old rhythm', () => {
    const { hunt, service, collect, progress } = open();
    for (const slot of [0, 1, 2]) collect(slot);
    hunt.now = NOW + (72 + 200) * HOUR;
    expect(service.claimMilestone('treasure-hunt-gnome', 0)).toBeNull();
    expect(progress()).toMatchObject({ endsAtTimestamp: hunt.now + 16 * HOUR, collectedCount: 0, levelProgress: [] });
  });

  test('a reward that was reached in time is there after the end, unless the run that reached it fails', () => {
    const collectedSlotIndices = [0, 1, 2, 3];
    const run = { spawnableId: 'gnome', displayName: 'Gnome Hunt', levelId: 'level-12', collectedSlotIndices };
    for (const [isLost, freeze] of [
      [false, 1],
      [true, 0],
    ] as const) {
      const { hunt, service, collect } = open();
      for (const slot of [0, 1]) collect(slot);
      expect(service.claimLateMilestone()).toBeNull();
      collect(2);
      hunt.now = NOW + 73 * HOUR;
      collect(3, 'level-12', 4);
      if (isLost) service.discardRunCollections([run]);
      service.claimLateMilestone();
      expect(service.claimLateMilestone()).toBeNull();
      expect(hunt.save.inGameBoosters.freeze).toBe(freeze);
      expect(service.getState().events[0]?.collectedCount).toBe(isLost ? 0 : 1);
    }
  });

  test('hides no more gnomes once every reward was claimed, until the next period', () => {
    const { hunt, service, collect, openSlots } = open();
    for (const [index, count] of [3, 6, 10].entries()) {
      expect(openSlots()).toHaveLength(3);
      for (let slot = 0; slot < count; slot++) collect(slot, `level-${20 + index}`, count);
      service.claimMilestone('treasure-hunt-gnome', index);
    }
    expect([openSlots(), service.getActiveEventViews()[0]?.nextMilestoneCount]).toEqual([[], null]);
    hunt.now = NOW + 72 * HOUR;
    expect(openSlots()).toHaveLength(3);
  });

  test('a clock that stood ahead, also while the game runs, stretches no period', () => {
    const { hunt, service, collect, progress } = open();
    hunt.now = NOW + 1000 * HOUR;
    collect(0);
    service.getState();
    hunt.now = NOW;
    expect(service.getState().events[0]).toMatchObject({ timeRemainingMs: 72 * HOUR, collectedCount: 1 });
    expect(progress()?.endsAtTimestamp).toBe(NOW + 72 * HOUR);
  });

  test('a period that a wrong clock has ended goes on once the clock is right', () => {
    const { hunt, service, collect, progress } = open();
    collect(0);
    const before = progress();
    for (const hours of [80, 1000]) {
      hunt.now = NOW + hours * HOUR;
      expect(service.getState().events[0]?.collectedCount).toBe(0);
      hunt.save = readSaveText(JSON.stringify(hunt.save), hunt.now);
    }
    hunt.now = NOW + HOUR;
    service.getState();
    expect(progress()).toEqual(before);
  });

  test('a frame in which nothing happens reads nothing anew', () => {
    const { hunt, service } = open();
    service.getState();
    const stringify = vi.spyOn(JSON, 'stringify');
    for (let frame = 0; frame < 3; frame++, hunt.now += 16) {
      service.getSpawnSlotIndicesForLevel({ spawnableId: 'gnome', levelId: 'level-12' });
      service.getState();
    }
    expect([stringify.mock.calls.length, hunt.writes]).toEqual([0, 1]);
    stringify.mockRestore();
  });

  test('a broken configuration is named', () => {
    const event = SAMPLE_HUNT.events[0];
    const coins = (count: number) => ({ count, reward: { type: 'coins', amount: 0.5 } });
    const check = (change: object) => () =>
      validateTimedEventsConfig({ version: 1, events: [{ ...event, ...change }] });
    const at = 'timed events config events[0]';
    expect(check({ id: ' ' })).toThrow(`${at}.id must be a non-empty string`);
    expect(check({ spawnableTint: { color: 1, alpha: 2 } })).toThrow(`${at}.spawnableTint.alpha must be a number`);
    expect(check({ milestones: [coins(1)] })).toThrow(`${at}.milestones[0].reward.amount must be a positive integer`);
    expect(check({ milestones: [coins(0)] })).toThrow(`${at}.milestones[0].count must be a positive integer`);
    expect(() => validateTimedEventsConfig({ version: 1, events: [event, event] })).toThrow('events[1].id');
    const eggHunt = { ...event, id: 'egg-hunt', spawnableId: 'egg' };
    expect(() => validateTimedEventsConfig({ version: 1, events: [event, eggHunt] })).toThrow(
      'events[1].spawnableId egg has no pictures',
    );
  });
});

describe('ads between levels', () => {
  const texts = new Map<string, string>();
  const storage: SafeStorage = {
    get: (key) => texts.get(key) ?? null,
    set: (key, text) => texts.set(key, text).has(key),
    remove: (key) => texts.delete(key),
  };
  const blocked: SafeStorage = { get: () => null, set: () => false, remove: () => {} };

  test.each([
    ['kept on the device', storage, 200],
    ['kept in memory', blocked, 200],
  ])('every third completion after a free first one, %s', (_where, place, secondsEach) => {
    const cadence = new LevelFinishInterstitialCadence({ storage: place });
    const answers = Array.from({ length: 7 }, (_, index) => {
      const now = NOW + index * secondsEach * 1000;
      const decision = cadence.recordEligibleCompletion(now);
      if (decision.shouldShow) cadence.recordInterstitialShown(now);
      return decision.reason;
    });
    expect(answers).toEqual([
      'first-eligible-skip',
      'cadence',
      'eligible',
      'cadence',
      'cadence',
      'eligible',
      'cadence',
    ]);
  });

  test('never two within three minutes, also after a restart; nonsense in storage starts anew', () => {
    texts.clear();
    const complete = (seconds: number) =>
      new LevelFinishInterstitialCadence({ storage }).recordEligibleCompletion(NOW + seconds * 1000).reason;
    for (const second of [0, 1, 2]) complete(second);
    new LevelFinishInterstitialCadence({ storage }).recordInterstitialShown(NOW + 2000);
    expect([3, 4, 5, 182].map(complete)).toEqual(['cadence', 'cadence', 'cooldown', 'eligible']);
    expect(complete(-3600), 'after the clock was set back').toBe('eligible');
    vi.spyOn(console, 'warn').mockReturnValueOnce();
    for (const key of texts.keys()) texts.set(key, '{"eligibleCompletions":"3"');
    expect(complete(500)).toBe('first-eligible-skip');
  });
});

test('the leaderboard hears of the latest level first and shows the player as they are on this device', async () => {
  const calls: unknown[] = [];
  const row = (isCurrentPlayer: boolean) => {
    return { isCurrentPlayer, displayName: 'Old Name', avatar: { profileAvatarId: 'avatar-icon-9' } };
  };
  let save: SaveData = { ...fresh, currentLevelUnlocked: 12, profile: { ...fresh.profile, username: 'Poppy' } };
  const source = new LeaderboardSource({
    getSaveData: () => save,
    getPlayerId: async () => 'player-1',
    service: {
      reportProgress: async ({ playerId, levelsPassed }) => {
        calls.push(playerId, levelsPassed);
      },
      getMainLeaderboard: async ({ period }) => {
        calls.push(period);
        return { entries: [row(true), row(false)], currentPlayer: row(true) } as LeaderboardView;
      },
    },
  });
  const { entries, currentPlayer } = await source.getMainLeaderboard('total');
  expect(calls).toEqual(['player-1', 11, 'total']);
  const faces = [...entries, currentPlayer].map((entry) => [entry?.displayName, entry?.avatar.profileAvatarId]);
  expect(faces).toEqual([
    ['Poppy', 'avatar-icon-1'],
    ['Old Name', 'avatar-icon-9'],
    ['Poppy', 'avatar-icon-1'],
  ]);

  save = { ...save, profile: { ...save.profile, username: ' ' } };
  await expect(source.getMainLeaderboard('total')).rejects.toThrow('requires a non-empty profile username');
  expect(calls).toHaveLength(3);
});
