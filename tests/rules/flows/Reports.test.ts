import { expect, it, vi } from 'vitest';
import type { AnalyticsService } from '../../../src/game/services/analytics/AnalyticsService.ts';
import { GameAnalyticsTracker } from '../../../src/game/services/analytics/GameAnalyticsTracker.ts';
import { FULL_REFILL_COIN_PRICE } from '../../../src/game/systems/Energy.ts';
import { PLAY_ON_COIN_PRICE } from '../../../src/game/systems/RunEconomy.ts';
import type { RunResult } from '../../../src/game/systems/RunResult.ts';
import { sampleRunResult } from '../ui/SampleRunResult.ts';
import { PlainGame } from './PlainGame.ts';

const NOTHING_ELSE: Partial<RunResult> = { awakeningRewardValue: 0, timedEventCollections: [] };
const LOSS: Partial<RunResult> = {
  ...NOTHING_ELSE,
  escaped: false,
  reason: 'timer',
  carriedValue: 40,
  storedValue: 10,
};
const WIN: Partial<RunResult> = {
  ...NOTHING_ELSE,
  escaped: true,
  reason: 'extracted',
  goalMet: true,
  carriedValue: 30,
  storedValue: 30,
};

/** Creates a game and records its analytics events, each as its name followed by its values. */
function listen(save: ConstructorParameters<typeof PlainGame>[0]) {
  const game = new PlainGame(save);
  const told: string[] = [];
  const track = (name: string, params: Readonly<Record<string, unknown>> = {}): void => {
    told.push([name, ...Object.values(params)].join(' '));
  };
  const reports = new GameAnalyticsTracker({ track } as AnalyticsService);
  Object.assign(game, { services: { ...game.services, reports } });
  return { game, told };
}

it('tells of a first win', () => {
  const { game, told } = listen({});
  game.play({ ...WIN, levelId: 'level-1', tutorialContinueLevelId: 'level-2' });
  game.buttons.onContinue();
  game.stage.run?.options.onTutorialComplete?.('level-2-run');
  game.stage.run?.options.onTutorialComplete?.('level-2-run');
  expect(told).toEqual([
    'progression start level-1 1 ',
    'tutorial 1 level_1_ftue_complete',
    'progression complete level-1 1 30',
    'currency coins source progression run_complete 30 30',
    'progression start level-2 2 ',
    'tutorial 2 level_2_booster_complete',
  ]);
});

it('tells of a loss, and of what was paid to put it off', () => {
  const { game, told } = listen({
    totalCurrency: PLAY_ON_COIN_PRICE + FULL_REFILL_COIN_PRICE,
    energy: 1,
    currentLevelUnlocked: 3,
    hasCompletedFTUE: true,
  });
  const run = game.play(LOSS);
  vi.mocked(run.recoverFromFailure).mockReturnValue(true);
  game.buttons.onPlayOn();
  run.options.onRunComplete(sampleRunResult({ ...LOSS, levelId: 'level-3' }));
  game.buttons.onCommitFailure();
  game.buttons.onPurchaseRefill({ sourceGlobal: { x: 0, y: 0 } });
  expect(told).toEqual([
    'progression start level-3 3 ',
    `currency coins sink continue run_failure_play_on ${PLAY_ON_COIN_PRICE} ${FULL_REFILL_COIN_PRICE}`,
    'currency energy sink progression run_end 1 0',
    'progression fail level-3 3 10',
    `currency coins source progression timer 10 ${FULL_REFILL_COIN_PRICE + 10}`,
    `currency coins sink energy coin_refill ${FULL_REFILL_COIN_PRICE} 10`,
    'currency energy source energy coin_refill 5 5',
  ]);
});
