import { readFileSync } from 'node:fs';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { IN_GAME_BOOSTERS } from '../../../src/game/systems/Boosters.ts';
import type { RunResult } from '../../../src/game/systems/RunResult.ts';
import type { SaveData } from '../../../src/game/systems/SaveData.ts';
import { DEFAULT_TIMED_EVENTS_CONFIG } from '../../../src/game/systems/timedEvents/TimedEventsConfig.ts';
import type { DailyRewardsDialog } from '../../../src/game/ui/dailyRewards/DailyRewardsDialog.ts';
import { SAMPLE_HUNT } from '../../SampleHunt.ts';
import { PlainGame } from './PlainGame.ts';

Object.assign(DEFAULT_TIMED_EVENTS_CONFIG, SAMPLE_HUNT);

const TODAY = Date.UTC(2026, 5, 20, 12);
const PLACE = { x: 100, y: 200 };

afterEach(() => {
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
});

const settle = () => new Promise((resolve) => setTimeout(resolve));

/** Lets the home screen show its queued rewards for this time. */
function watch(game: PlainGame, seconds: number): void {
  for (let frame = 0; frame < seconds * 10; frame++) game.rewards.update(100);
}

describe('daily rewards', () => {
  function open(save: Partial<SaveData> = {}) {
    const dailyLoginRewards = { claimedDays: [1], nextDay: 2, lastClaimedUtcDate: '2026-06-19' };
    const game = new PlainGame({ currentLevelUnlocked: 7, totalCurrency: 100, dailyLoginRewards, ...save });
    vi.mocked(game.services.trustedTime.getNowMs).mockResolvedValue(TODAY);
    game.home.showBaseScreen();
    game.buttons.onOpenDailyRewards();
    const dialog = game.dialogs.at(-1) as DailyRewardsDialog;
    vi.mocked(dialog.getRewardGlobalCenter).mockReturnValue(PLACE);
    return { game, dialog };
  }

  beforeEach(() => {
    const calendar = JSON.parse(readFileSync('public/config/daily-login-rewards.json', 'utf8'));
    calendar.rewards[0].reward = { type: 'infiniteBooster', boosterType: 'infinite_energy_15m' };
    calendar.rewards[1].reward = { type: 'coins', amount: 200 };
    vi.stubGlobal('fetch', async () => new Response(JSON.stringify(calendar)));
  });

  it('shows the week and gives the day that is due to the save as it is by then', async () => {
    const { game, dialog } = open();
    const told = vi.spyOn(game.services.reports, 'trackRewardClaim');
    await expect.poll(() => dialog.setRewards).toHaveBeenCalledTimes(1);
    game.buttons.onClaim(2);
    game.saveData = { ...game.saveData, energy: 1 };
    await expect.poll(() => dialog.setRewards).toHaveBeenCalledTimes(2);
    expect(game.saveData).toMatchObject({ totalCurrency: 300, energy: 1, hasOpenedDailyLoginRewards: true });
    expect(told).toHaveBeenCalledExactlyOnceWith('daily_login', 'day_2', 200);
    expect(game.rewards.isShowing).toBe(true);
  });

  it('brings an infinite booster for its whole length, however wrong the clock of the device is', async () => {
    const { game } = open({ dailyLoginRewards: { claimedDays: [], nextDay: 1, lastClaimedUtcDate: null } });
    game.buttons.onClaim(1);
    await vi.waitUntil(() => game.saveData.dailyLoginRewards.nextDay === 2);
    expect(game.saveData.dailyLoginRewards.lastClaimedUtcDate).toBe('2026-06-20');
    expect(game.infiniteBoosters.getRemainingMsForKind('energy')).toBeGreaterThan(14 * 60_000);
  });

  it('says so when the presents cannot be shown', async () => {
    vi.spyOn(console, 'warn').mockImplementation(() => {});
    const { dialog } = open();
    vi.mocked(dialog.setRewards).mockImplementation(() => {
      throw new Error('A present has too many icons.');
    });
    await expect.poll(() => dialog.setError).toHaveBeenCalledWith('Rewards unavailable');
  });

  it('gives nothing to a player who did not wait, and lets him try again when nobody answers', async () => {
    const { game, dialog } = open();
    vi.spyOn(console, 'warn').mockImplementation(() => {});
    game.buttons.onClaim(2);
    Object.assign(dialog, { destroyed: true });
    await settle();
    expect(game.saveData).toMatchObject({ totalCurrency: 100, dailyLoginRewards: { claimedDays: [1] } });

    Object.assign(dialog, { destroyed: false });
    vi.mocked(game.services.trustedTime.getNowMs).mockRejectedValue(new Error('no network'));
    game.buttons.onClaim(2);
    await expect.poll(() => dialog.setError).toHaveBeenCalledTimes(1);
    expect(game.saveData.totalCurrency).toBe(100);
    vi.mocked(game.services.trustedTime.getNowMs).mockResolvedValue(TODAY);
    game.buttons.onRefresh();
    await expect.poll(() => dialog.setRewards).toHaveBeenCalledTimes(1);
  });
});

describe('treasure hunt', () => {
  const GNOMES = { spawnableId: 'gnome', displayName: 'Gnome Hunt' };

  /** Escapes from a level with this many gnomes. */
  function escapeWith(game: PlainGame, levelNumber: number, count = 3): void {
    const levelId = `level-${levelNumber}`;
    const collectedSlotIndices = Array.from({ length: count }, (_, slot) => slot);
    for (const slotIndex of collectedSlotIndices) game.timedEvents.registerCollect({ ...GNOMES, levelId, slotIndex });
    const result = { escaped: true, goalMet: true, carriedValue: 5, storedValue: 5, awakeningRewardValue: 0 };
    const timedEventCollections = [{ ...GNOMES, levelId, collectedSlotIndices }];
    game.play({ ...result, levelId, timedEventCollections } as Partial<RunResult>);
  }
  /** Also returns to the home screen. */
  async function bringHome(game: PlainGame, levelNumber: number, count?: number): Promise<void> {
    escapeWith(game, levelNumber, count);
    game.buttons.onContinue();
    await settle();
  }
  /** Does what a tap on the home screen's bar does. */
  function tapFirstReward(game: PlainGame): void {
    const eventId = game.timedEvents.getState().events[0]?.eventId ?? '';
    game.buttons.timedEvents.onClaimMilestone(eventId, 0, { sourceGlobal: PLACE });
  }
  const boosters = ({ saveData }: PlainGame) => [saveData.inGameBoosters.freeze, saveData.inGameBoosters.speed];
  const hunter = (save: Partial<SaveData> = {}) =>
    new PlainGame({
      currentLevelUnlocked: 9,
      hasCompletedLevel8TreasureHuntTutorial: true,
      ...Object.fromEntries(Object.values(IN_GAME_BOOSTERS).map(({ claimedFlag }) => [claimedFlag, true])),
      ...save,
    });

  it('gives by itself what nine gnomes have earned, after the player has seen the full bar', async () => {
    const game = hunter();
    await bringHome(game, 7);
    watch(game, 0.3);
    expect(boosters(game)).toEqual([0, 0]);
    watch(game, 1);
    expect(boosters(game)).toEqual([1, 0]);
    for (const levelNumber of [8, 9]) {
      await bringHome(game, levelNumber);
      watch(game, 2);
    }
    expect(boosters(game)).toEqual([1, 1]);
    expect(game.rewards.isShowing).toBe(false);
  });

  it('comes before the coins of the run, which come before new boosters', async () => {
    const game = hunter({ hasClaimedTutorialSpeed: false });
    const fly = vi.spyOn(game.rewards, 'fly');
    await bringHome(game, 9);
    watch(game, 0.6);
    expect(game.stage.home?.setCurrency, 'coins that have not flown').not.toHaveBeenCalled();
    watch(game, 3);
    expect(fly.mock.calls.map(([{ icon }]) => icon)).toEqual(['tool_3_icon', 'coin_currency']);
    expect(game.stage.home?.setCurrency).toHaveBeenLastCalledWith(game.saveData.totalCurrency);
    expect(game.dialog).toMatchObject({ boosterId: 'speed' });
  });

  it('counts the gnomes of the last level once in each hunt, however often the player wins it', async () => {
    const game = hunter({ currentLevelUnlocked: 12 });
    for (const freeze of [1, 1, 1, 2]) {
      if (freeze === 2) endHunt(game);
      await bringHome(game, 12);
      watch(game, 2);
      expect(boosters(game)).toEqual([freeze, 0]);
    }
    expect(game.said[0]).toBe('You have won the last level!\nPlay it again as often as you like.');
  });

  it('leaves to the player what a page that went away had still to give', () => {
    const game = hunter();
    escapeWith(game, 9);
    game.home.showBaseScreen();
    watch(game, 1);
    expect(boosters(game)).toEqual([0, 0]);
    tapFirstReward(game);
    expect(boosters(game)).toEqual([1, 0]);
  });

  const endHunt = (game: PlainGame) => {
    const events = game.saveData.timedEvents?.activeEvents ?? [];
    const activeEvents = events.map((event) => ({ ...event, endsAtTimestamp: Date.now() - 1000 }));
    game.saveData = { ...game.saveData, timedEvents: { activeEvents } };
  };

  it('gives what was reached in a run that outlasted the hunt', () => {
    const game = hunter();
    escapeWith(game, 9);
    endHunt(game);
    game.home.showBaseScreen();
    expect([boosters(game), game.said]).toEqual([[1, 0], ['A reward from the last Treasure Hunt!']]);
  });

  it('gives nothing for a run that was cut off before the hunt ended', async () => {
    const game = hunter();
    for (const slotIndex of [0, 1, 2]) game.timedEvents.registerCollect({ ...GNOMES, levelId: 'level-9', slotIndex });
    endHunt(game);
    const next = hunter(game.saveData);
    next.pages.ownId = 'next';
    next.pages.list = async () => new Set(['next']);
    next.home.showBaseScreen();
    await next.run.refundLostRuns();
    next.home.showBaseScreen();
    expect([boosters(next), next.said]).toEqual([[0, 0], []]);
  });

  it('goes on with the true balance when a reward cannot be claimed, and leaves it to the player', async () => {
    const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
    const game = hunter({ totalCurrency: 10 });
    await bringHome(game, 9);
    vi.mocked(game.stage.home?.claimTreasureHuntHomeReward)?.mockImplementation(() => {
      throw new Error('no bar');
    });
    watch(game, 3);
    expect(warn).toHaveBeenCalledOnce();
    expect(vi.mocked(game.stage.home?.setCurrency)?.mock.lastCall).toEqual([15]);
    expect([game.rewards.isShowing, game.stage.blocksTaps]).toEqual([false, false]);
    tapFirstReward(game);
    expect(boosters(game)).toEqual([1, 0]);
  });

  it('keeps a reward whose icons cannot fly', async () => {
    vi.spyOn(console, 'warn').mockImplementation(() => {});
    const game = hunter();
    await bringHome(game, 9);
    vi.mocked(game.stage.home?.getStartButtonGlobalCenter)?.mockImplementation(() => {
      throw new Error('no button');
    });
    watch(game, 3);
    expect(boosters(game)).toEqual([1, 0]);
    expect(game.rewards.isShowing).toBe(false);
  });

  it('is introduced once, when there is nothing else to be seen', async () => {
    const game = hunter({ hasCompletedLevel8TreasureHuntTutorial: false });
    await bringHome(game, 9, 0);
    const introduce = vi.mocked(game.stage.home?.showTreasureHuntTutorial);
    expect(introduce).not.toHaveBeenCalled();
    watch(game, 1);
    expect(introduce).toHaveBeenCalledOnce();
    expect(game.stage.blocksTaps).toBe(false);
    introduce?.mock.lastCall?.[0].onComplete();
    watch(game, 0.1);
    expect(game.rewards.isShowing).toBe(false);

    game.home.showBaseScreen();
    watch(game, 1);
    expect(game.stage.home?.showTreasureHuntTutorial).not.toHaveBeenCalled();
  });
});
