import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { hashToUnit } from '../../../src/game/core/Hashing.ts';
import type { RunBoosterController } from '../../../src/game/screens/run/RunOptions.ts';
import type { CompletedPurchase } from '../../../src/game/services/GameServices.ts';
import { NO_SERVICES } from '../../../src/game/services/NoServices.ts';
import type { BoosterId } from '../../../src/game/systems/Boosters.ts';
import { BOOSTERS, IN_GAME_BOOSTER_IDS } from '../../../src/game/systems/Boosters.ts';
import { ENERGY_CAP, FULL_REFILL_COIN_PRICE } from '../../../src/game/systems/Energy.ts';
import type { InfiniteBoosterKind } from '../../../src/game/systems/InfiniteBoosters.ts';
import { INFINITE_BOOSTER_KINDS } from '../../../src/game/systems/InfiniteBoosters.ts';
import type { OuterBoosterChoice } from '../../../src/game/systems/OuterBoosterChoice.ts';
import { CHOOSABLE_BOOSTER_IDS } from '../../../src/game/systems/OuterBoosterChoice.ts';
import { PLAY_ON_COIN_PRICE } from '../../../src/game/systems/RunEconomy.ts';
import type { RunResult } from '../../../src/game/systems/RunResult.ts';
import { readSaveText } from '../../../src/game/systems/SaveStore.ts';
import { currentTimedEventMilestone } from '../../../src/game/systems/timedEvents/TimedEventService.ts';
import { sampleRunResult } from '../ui/SampleRunResult.ts';
import { PlainGame } from './PlainGame.ts';

// Players do anything in any order, and their app ends at any moment. Each step returns what it may change; everything
// else that they own has to stay as it was.

type Possession = 'coins' | 'energy' | 'gnomes' | BoosterId | `endless ${InfiniteBoosterKind}`;
type Change = Partial<Record<Possession, number>>;

const PLAYERS = 40;
const STEPS = 100;
const MINUTE = 60_000;
const DAY = 24 * 60 * MINUTE;
const SOURCE = { sourceGlobal: { x: 0, y: 0 } };
const GNOME = { spawnableId: 'gnome', displayName: 'Gnome' };

class Player {
  readonly trail: string[] = [];
  game: PlainGame;
  /** What the run in progress has cost and brought. If it is cut off, all of that is undone. */
  atStake: Change = {};
  finds: number[] = [];
  private draws = 0;
  private readonly purchases: CompletedPurchase[] = [];

  constructor(private readonly seed: number) {
    this.game = this.open(JSON.stringify({ currentLevelUnlocked: 9, totalCurrency: 9000, noAds: true }));
    this.game.home.showBaseScreen();
  }

  get owned(): Record<Possession, number> {
    const { saveData, infiniteBoosters, timedEvents } = this.game;
    const minutes = (kind: InfiniteBoosterKind) => infiniteBoosters.getRemainingMsForKind(kind) / MINUTE;
    return {
      coins: saveData.totalCurrency,
      energy: saveData.energy,
      gnomes: timedEvents.getState().events[0]?.collectedCount ?? 0,
      ...saveData.inGameBoosters,
      ...saveData.outerBoosters,
      'endless backpack': minutes('backpack'),
      'endless time': minutes('time'),
      'endless energy': minutes('energy'),
    };
  }

  get levelId(): string {
    return this.game.stage.run?.options.level.id ?? '';
  }

  get boosters(): RunBoosterController | undefined {
    return this.game.stage.run?.options.boosterController;
  }

  readonly pick = <Item>(items: readonly Item[]): Item => {
    const item = items[Math.floor(hashToUnit(this.seed, this.draws++) * items.length)];
    if (item === undefined) throw new Error('Nothing to pick from.');
    return item;
  };

  /** The store never hears that a purchase was given, so it reports all of them again whenever it is asked. */
  private open(text: string): PlainGame {
    const purchase = async (productId: string) => {
      const paid = { productId, transactionId: `T${this.purchases.length}` };
      this.purchases.push(paid);
      if (this.pick([true, false])) throw new Error('The line broke after the payment.');
      return paid;
    };
    const findUnfinished = async () => this.purchases;
    const store = { ...NO_SERVICES.store, unavailableReason: null, purchase, findUnfinished };
    const game = new PlainGame(readSaveText(text), { store });
    game.pages.ownId = `page ${this.trail.length}`;
    game.pages.list = async () => new Set([game.pages.ownId]);
    return game;
  }

  async restart(): Promise<Change> {
    this.game = this.open(JSON.stringify(this.game.saveData));
    this.game.home.showBaseScreen();
    await this.game.run.refundLostRuns();
    return this.undoRun();
  }

  async step(steps: Readonly<Record<string, Step>>): Promise<void> {
    const name = this.pick(Object.keys(steps));
    this.trail.push(name);
    const owned = this.owned;
    const change = (await steps[name]?.(this, owned)) ?? {};
    expect(this.owned, `player ${this.seed}: ${this.trail.slice(-12).join(', ')}`).toEqual(add(owned, change));
  }

  end(result: Partial<RunResult>): RunResult {
    const timedEventCollections = [{ ...GNOME, levelId: this.levelId, collectedSlotIndices: this.finds }];
    return sampleRunResult({ levelId: this.levelId, timedEventCollections, ...result });
  }

  lose(result: Partial<RunResult>): RunResult {
    return this.end({ escaped: false, goalMet: false, awakeningRewardValue: 0, ...result });
  }

  undoRun(): Change {
    const undone = Object.entries(this.atStake).map(([what, count]) => [what, -count]);
    this.settleRun();
    return Object.fromEntries(undone);
  }

  settleRun(): void {
    this.atStake = {};
    this.finds = [];
  }

  /** Notes a change that a cut-off run would undo. */
  stake(change: Change): Change {
    this.atStake = add(this.atStake, change);
    return change;
  }
}

type Step = (player: Player, owned: Readonly<Record<Possession, number>>) => Change | Promise<Change>;

function add(owned: Change, change: Change): Change {
  const sum: Record<string, number> = { ...owned };
  for (const [what, count] of Object.entries(change)) sum[what] = (sum[what] ?? 0) + count;
  return sum;
}

/** Starts a run with any of the boosters that the player has. */
function takeBoosters(player: Player, owned: Change, start: (choice: OuterBoosterChoice) => void): Change {
  const choice = { backpackActive: player.pick([true, false]), timeActive: player.pick([true, false]) };
  start(choice);
  const taken = CHOOSABLE_BOOSTER_IDS.filter((id) => choice[`${id}Active`] && !owned[`endless ${id}`] && owned[id]);
  return player.stake(Object.fromEntries(taken.map((id) => [id, -1])));
}

/** What the gnomes have earned, if anything. Claiming it starts their count anew. */
function findEarned({ game }: Player): Change {
  const [event] = game.timedEvents.getState().events;
  if (!event) return {};
  const { claimable, milestone } = currentTimedEventMilestone(event);
  if (!claimable) return {};
  const { reward } = milestone;
  const gain = 'boosterId' in reward ? { [reward.boosterId]: reward.amount } : { 'endless backpack': 15 };
  return { gnomes: -event.collectedCount, ...gain };
}

function loseRun(player: Player, owned: Change, storedValue: number): Change {
  const energy = owned['endless energy'] ? 0 : -Math.min(1, owned.energy ?? 0);
  const change = { coins: storedValue, energy, gnomes: -player.finds.length };
  player.settleRun();
  return change;
}

function buyBoosters({ game }: Player, owned: Change, id: BoosterId): Change {
  game.dialog?.onBuy(id, SOURCE.sourceGlobal);
  const { price, packSize } = BOOSTERS[id].shop;
  return (owned.coins ?? 0) >= price ? { coins: -price, [id]: packSize } : {};
}

const ANYWHERE: Record<string, Step> = {
  'the app ends': (player) => player.restart(),
  'the clock is a day off for a while': ({ game, pick }, { energy }) => {
    const now = Date.now();
    vi.setSystemTime(now + pick([-DAY, DAY]));
    game.energy.update(1000, Date.now());
    vi.setSystemTime(now);
    game.energy.update(1000, now);
    return { energy: ENERGY_CAP - energy };
  },
  'coins are paid for': async ({ game }) => {
    await game.purchases.buy('burrowlark.coin_pack_1000');
    return { coins: 1000 };
  },
};

const AT_HOME: Record<string, Step> = {
  ...ANYWHERE,
  'an hour passes': ({ game }, owned) => {
    vi.setSystemTime(Date.now() + 60 * MINUTE);
    game.energy.update(1000, Date.now());
    const endless = INFINITE_BOOSTER_KINDS.map((kind) => `endless ${kind}` as const);
    const ran = Object.fromEntries(endless.map((kind) => [kind, -Math.min(60, owned[kind])]));
    return { ...ran, energy: Math.min(3, ENERGY_CAP - owned.energy) };
  },
  'a level starts': (player, owned) => {
    const { game, pick } = player;
    const levelNumber = pick([8, game.saveData.currentLevelUnlocked]);
    const gifts = Object.fromEntries(
      CHOOSABLE_BOOSTER_IDS.filter((id) => !game.saveData[BOOSTERS[id].claimedFlag]).map((id) => [id, 3]),
    );
    game.preLevel.showPreLevelBoosterDialog({ levelId: `level-${levelNumber}`, levelNumber });
    if (!owned.energy && !owned['endless energy']) return gifts;
    return add(
      gifts,
      takeBoosters(player, add(owned, gifts), (choice) => game.dialog?.onPlay(choice)),
    );
  },
  'new boosters are claimed': ({ game }) => {
    game.home.showBaseScreen();
    const id = IN_GAME_BOOSTER_IDS.find((known) => known === Object(game.dialog).boosterId);
    const isNew = id && !game.saveData[BOOSTERS[id].claimedFlag];
    for (let tap = 0; tap < 2; tap++) game.dialog?.onClaim?.();
    return isNew ? { [id]: 3 } : {};
  },
  'boosters are bought': (player, owned) => {
    const id = player.pick(CHOOSABLE_BOOSTER_IDS);
    player.game.boosters.openOuterBoosterBuyDialog(id, { targetGlobal: SOURCE.sourceGlobal });
    return buyBoosters(player, owned, id);
  },
  'endless boosters are given': ({ game, pick }) => {
    const kind = pick(INFINITE_BOOSTER_KINDS);
    game.infiniteBoosters.claim(`infinite_${kind}_15m`);
    return { [`endless ${kind}`]: 15 };
  },
  'hearts are bought': ({ game }, { energy }) => {
    const isSold = game.buttons.onPurchaseRefill(SOURCE);
    return isSold ? { coins: -FULL_REFILL_COIN_PRICE, energy: ENERGY_CAP - energy } : {};
  },
  'the hunt is claimed': (player) => {
    const { buttons, timedEvents } = player.game;
    const earned = findEarned(player);
    for (const event of timedEvents.getState().events) {
      const { index } = currentTimedEventMilestone(event);
      for (let tap = 0; tap < 2; tap++) buttons.timedEvents.onClaimMilestone(event.eventId, index, SOURCE);
    }
    return earned;
  },
};

const IN_RUN: Record<string, Step> = {
  ...ANYWHERE,
  'a booster is used': (player, owned) => {
    const id = player.pick(IN_GAME_BOOSTER_IDS);
    if (owned[id] === 0) return {};
    player.boosters?.consume(id);
    return player.stake({ [id]: -1 });
  },
  'a lesson lends a booster': (player) => {
    const id = player.pick(IN_GAME_BOOSTER_IDS);
    player.boosters?.grant(id, 1);
    return player.stake({ [id]: 1 });
  },
  'boosters are bought': (player, owned) => {
    const id = player.pick(IN_GAME_BOOSTER_IDS);
    player.boosters?.requestBuy(id);
    return buyBoosters(player, owned, id);
  },
  'gnomes are found': (player) => {
    const { game, levelId, finds } = player;
    const slots = game.timedEvents.getSpawnSlotIndicesForLevel({ ...GNOME, levelId });
    for (const slotIndex of slots) game.timedEvents.registerCollect({ ...GNOME, levelId, slotIndex });
    finds.push(...slots);
    return player.stake({ gnomes: slots.length });
  },
  'it breaks down': (player) => {
    player.game.stage.run?.options.onBreakdown?.();
    return player.undoRun();
  },
  'it is given up': (player, owned) => {
    const { game } = player;
    const { run } = game.stage;
    if (!run) return {};
    vi.mocked(run.createQuitRunResult).mockReturnValue(player.lose({ reason: 'quit', storedValue: 0 }));
    game.runFailure.openEarlyExitOverlay(run);
    game.buttons.onQuit();
    return loseRun(player, owned, 0);
  },
  'it is lost': (player, owned) => {
    const { game, pick } = player;
    const { run } = game.stage;
    if (!run) return {};
    vi.mocked(run.recoverFromFailure).mockReturnValue(true);
    run.options.onRunComplete(player.lose({ reason: 'timer', storedValue: 10 }));
    if (pick([true, false]) && owned.coins >= PLAY_ON_COIN_PRICE) {
      game.buttons.onPlayOn();
      return player.stake({ coins: -PLAY_ON_COIN_PRICE });
    }
    game.buttons.onCommitFailure();
    const lost = loseRun(player, owned, 10);
    if (pick([true, false])) return add(lost, takeBoosters(player, owned, game.buttons.onRetry));
    game.buttons.onExitToBase();
    return lost;
  },
  'the player escapes': async (player, owned) => {
    const { game, pick, finds } = player;
    const goalMet = pick([true, false]);
    const hasFound = finds.length > 0;
    const result = player.end({ goalMet, storedValue: 30, awakeningRewardValue: 5 });
    game.stage.run?.options.onEscape?.(result);
    game.stage.run?.options.onRunComplete(result);
    const { energy = 0 } = goalMet ? {} : loseRun(player, owned, 0);
    player.settleRun();
    const earned = hasFound ? findEarned(player) : {};
    game.buttons.onContinue();
    while (!game.stage.home) await Promise.resolve();
    for (let frame = 0; frame < 20; frame++) game.rewards.update(100);
    return add({ coins: 35, energy }, earned);
  },
};

beforeEach(() => {
  vi.useFakeTimers({ toFake: ['Date'], now: Date.UTC(2026, 5, 20, 12) });
  for (const level of ['info', 'warn'] as const) vi.spyOn(console, level).mockImplementation(() => {});
});

afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

it('gives and takes only what is told, whatever the player does and whenever the app ends', async () => {
  for (let seed = 0; seed < PLAYERS; seed++) {
    const player = new Player(seed);
    for (let step = 0; step < STEPS; step++) await player.step(player.game.stage.run ? IN_RUN : AT_HOME);
  }
});
