import { afterAll, beforeAll, expect, it, vi } from 'vitest';
import { tableOf } from '../../../src/game/core/Tables.ts';
import { BOOSTERS, IN_GAME_BOOSTER_IDS } from '../../../src/game/systems/Boosters.ts';
import { PLAY_ON_COIN_PRICE } from '../../../src/game/systems/RunEconomy.ts';
import { createDefaultSaveData } from '../../../src/game/systems/SaveData.ts';
import { GameWatch } from './GameWatch.ts';
import { RandomPlayer } from './RandomPlayer.ts';
import { RandomWorld } from './RandomWorld.ts';
import { SteppedGame } from './SteppedGame.ts';

const SEEDS = [1, 2, 3, 4, 5, 6];
const MOVES = 50;
const MOVES_TO_A_WAY_ON = 10;

let world: RandomWorld;
let game: SteppedGame;
let watch: GameWatch;

beforeAll(async () => {
  world = new RandomWorld();
  window.localStorage.clear();
  game = await SteppedGame.start();
  const { levels } = game.game;
  await Promise.all(levels.numbered.map(({ id }) => levels.read(id)));
  world.surround(game.game);
  watch = new GameWatch(game, world);
});

afterAll(() => vi.restoreAllMocks());

/** Starts with a random save, from that of a beginner to that of a player who has everything. */
async function begin(seed: number): Promise<RandomPlayer> {
  await world.answer();
  window.dispatchEvent(new Event('blur'));
  world.begin(seed);
  const level = Math.ceil(world.between(0, game.game.levels.numbered.length));
  const isRich = world.random() < 0.5;
  game.game.saveData = {
    ...createDefaultSaveData(),
    hasCompletedFTUE: level > 1,
    currentLevelUnlocked: level,
    totalCurrency: isRich ? 50_000 : 400,
    winStreak: level < 10 ? 0 : Math.floor(world.between(0, 4)),
    inGameBoosters: tableOf(IN_GAME_BOOSTER_IDS, () => (isRich ? 5 : 0)),
  };
  if (world.random() < 0.5) game.game.home.showBaseScreen();
  else game.game.run.showRunScreen(`level-${level}`);
  watch.begin();
  return new RandomPlayer(game, world, watch);
}

it.each(SEEDS)('makes sense whatever the player does (seed %i)', async (seed) => {
  const player = await begin(seed);
  const done: string[] = [];
  for (let move = 1; move <= MOVES; move++) {
    done.push(player.move());
    await world.answer(0.4);
    const hasWayOn = move % MOVES_TO_A_WAY_ON > 0 || (await player.findWayOn());
    const faults = [...watch.findFaults(), ...(hasWayOn ? [] : ['there is no way on'])];
    expect(faults, `seed ${seed}, move ${move}: ${done.slice(-6).join(', ')}`).toEqual([]);
  }
});

it('goes on after the gifts of a dialog that was closed before they came', async () => {
  const claimed = Object.values(BOOSTERS).map(({ claimedFlag }) => [claimedFlag, true]);
  const { rewards, home, levels } = game.game;
  Object.assign(levels, { has: () => true });
  game.game.saveData = {
    ...createDefaultSaveData(),
    ...Object.fromEntries(claimed),
    currentLevelUnlocked: 7,
    hasClaimedTutorialBackpacks: false,
  };
  home.showBaseScreen();
  game.pass(1);
  let isShown = false;
  rewards.enqueueHomeRewardActions({ takesTaps: true, start: () => {}, isOver: () => isShown });
  game.tap('main-menu-start-button');
  await world.answer();
  game.pass(1);
  expect(game.whatIsOver('close-icon')).toBe('close-icon');
  game.tap('close-icon');
  isShown = true;
  game.pass(6);
  expect(game.whatIsOver('main-menu-start-button')).toBe('main-menu-start-button');
});

it('leads a player who has paid to play on back into the run, safe from the next bite', () => {
  game.game.saveData = { ...createDefaultSaveData(), currentLevelUnlocked: 9, totalCurrency: PLAY_ON_COIN_PRICE };
  game.game.run.showRunScreen('level-9');
  game.pass(5);
  const bite = () => game.run.health.applyEnemyHit({ damage: 9, dropsBag: false });
  bite();
  game.pass(5);
  game.tap('play-on-button');
  bite();
  game.pass(1);
  expect(game.run.state.phase).toBe('playing');
});

it('leads a player without hearts or coins to the shop, and after it to a free heart', async () => {
  game.game.saveData = { ...createDefaultSaveData(), energy: 0, noAds: true };
  game.game.home.showBaseScreen();
  game.pass(1);
  game.tap('main-menu-start-button');
  // Refills the hearts for coins.
  game.tap('green-button');
  game.pass(1);
  expect(game.whatIsOver('more-offers')).toBe('more-offers');
  game.tap('close-button');
  game.pass(1);
  await world.answer();
  // Gives one without an ad.
  game.tap('blue-button');
  await world.answer();
  expect(game.game.saveData.energy).toBe(1);
});

it('keeps the portrait that a player has chosen', () => {
  game.game.saveData = createDefaultSaveData();
  game.game.home.showBaseScreen();
  game.pass(1);
  for (const label of ['player-avatar', 'edit-button', 'edit-profile-avatar-avatar-icon-4', 'green-button']) {
    game.tap(label);
  }
  expect(game.game.saveData.profile.avatarId).toBe('avatar-icon-4');
});
