import { afterEach, expect, it, vi } from 'vitest';
import { GameFrame } from '../../../src/game/flows/GameFrame.ts';
import { ENERGY_REGEN_INTERVAL_MS, FULL_REFILL_COIN_PRICE } from '../../../src/game/systems/Energy.ts';
import { PlainGame } from './PlainGame.ts';

afterEach(() => vi.restoreAllMocks());

const FRAME_MS = 16;
const coinsShown = (game: PlainGame) => vi.mocked(game.stage.home?.setCurrency)?.mock.lastCall?.[0];

it('lets what a run earned fly in before the counter shows it, and then offers what it unlocked', async () => {
  const game = new PlainGame({ currentLevelUnlocked: 4, totalCurrency: 100 });
  game.play({ escaped: true, goalMet: true, carriedValue: 20, storedValue: 20, awakeningRewardValue: 0 });
  game.buttons.onContinue();
  await vi.waitUntil(() => game.stage.home !== null);
  expect(game.stage.home).toMatchObject({ options: { totalCurrency: 100 } });
  game.energy.update(FRAME_MS, Date.now());
  expect(coinsShown(game)).toBeUndefined();
  expect([game.stage.blocksTaps, game.dialog]).toEqual([true, null]);
  game.rewards.update(FRAME_MS);
  expect(coinsShown(game)).toBe(120);
  expect(game.stage.blocksTaps).toBe(false);
  expect(game.dialog).toMatchObject({ boosterId: 'compass', quantity: 3 });

  // Starting a run closes the dialog. It opens again on the home screen.
  game.run.showRunScreen('level-4');
  game.rewards.update(FRAME_MS);
  game.home.showBaseScreen();
  game.dialog?.onClaim();
  expect(game.saveData).toMatchObject({ hasClaimedTutorialCompasses: true, inGameBoosters: { compass: 3, freeze: 0 } });
  game.rewards.update(FRAME_MS);
  expect(game.dialog).toMatchObject({ boosterId: 'compass' });
  game.home.showBaseScreen();
  expect(game.dialog).toMatchObject({ boosterId: 'freeze', quantity: 3 });
});

it('starts a run only with energy, which coins can buy', async () => {
  const game = new PlainGame({
    energy: 0,
    totalCurrency: FULL_REFILL_COIN_PRICE + 100,
    lastRegenTimestamp: Date.now(),
  });
  const source = { sourceGlobal: { x: 0, y: 0 } };
  game.home.showBaseScreen();
  game.buttons.onStartRun();
  expect(game.stage.run).toBeNull();

  expect(await game.buttons.onAdReward(source)).toBe(false);
  expect(game.buttons.onPurchaseRefill(source)).toBe(true);
  expect(game.buttons.onPurchaseRefill(source)).toBe(false);
  expect(game.saveData).toMatchObject({ energy: 5, totalCurrency: 100 });
  game.buttons.onStartRun();
  expect(game.stage.run).not.toBeNull();
});

it('goes on with the real values when a reward cannot be shown', () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  const game = new PlainGame({ energy: 0, totalCurrency: FULL_REFILL_COIN_PRICE });
  game.home.showBaseScreen();
  vi.mocked(game.stage.home?.getEnergyCounterGlobalCenter)?.mockImplementation(() => {
    throw new Error('no counter');
  });
  game.buttons.onPurchaseRefill({ sourceGlobal: { x: 0, y: 0 } });
  game.rewards.update(FRAME_MS);
  expect(vi.mocked(game.stage.home?.setEnergyView)?.mock.lastCall?.[0]).toMatchObject({ count: 5 });
  expect(game.stage.blocksTaps).toBe(false);
  expect(warn).toHaveBeenCalledOnce();
});

it('shows energy that has grown, and stores the save only then', () => {
  const now = Date.UTC(2026, 5, 20, 12);
  vi.spyOn(Date, 'now').mockReturnValue(now);
  const game = new PlainGame({ energy: 3, lastRegenTimestamp: now - 3_600_000 });
  game.home.showBaseScreen();
  game.energy.update(FRAME_MS, now);
  expect(vi.mocked(game.stage.home?.setEnergyView)?.mock.lastCall?.[0]).toMatchObject({ count: 5 });
  const { saveData } = game;
  expect(saveData.energy).toBe(5);
  game.energy.update(FRAME_MS, now + 5000);
  expect(game.saveData).toBe(saveData);
});

it('never lets the player wait longer than an interval for energy, wherever the clock is set', () => {
  const now = Date.now();
  const game = new PlainGame({ energy: 3, lastRegenTimestamp: now });
  const yesterday = now - 24 * 3_600_000;
  game.energy.update(FRAME_MS, yesterday);
  expect(game.energy.getEnergyView(yesterday).nextRegenAt).toBe(yesterday + ENERGY_REGEN_INTERVAL_MS);
  game.energy.update(FRAME_MS, yesterday + ENERGY_REGEN_INTERVAL_MS);
  expect(game.saveData.energy).toBe(4);
});

it('tells once that nothing can be saved, at home and after all that was won', () => {
  const game = new PlainGame({ currentLevelUnlocked: 3, hasClaimedTutorialCompasses: true });
  game.run.showRunScreen('level-2');
  game.home.warnOfLostProgress();
  expect(game.said).toEqual([]);
  game.home.showBaseScreen();
  for (let frame = 0; frame < 5; frame++) game.rewards.update(FRAME_MS);
  game.home.showBaseScreen();
  expect(game.said).toEqual([expect.stringContaining("can't be saved")]);
});

it('tells a fault in the frame once, and steps everything else', () => {
  const error = vi.spyOn(console, 'error').mockImplementation(() => {});
  let frames = 0;
  const broken = {
    update: () => {
      throw new Error(`Lost at ${frames}.`);
    },
  };
  const frame = new GameFrame([broken, { update: () => frames++ }]);
  for (let i = 0; i < 3; i++) frame.update({ deltaMS: FRAME_MS });
  expect(frames).toBe(3);
  expect(error).toHaveBeenCalledOnce();
});
