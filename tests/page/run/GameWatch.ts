import { vi } from 'vitest';
import { PLAYER_RADIUS } from '../../../src/game/core/GameConstants.ts';
import { distanceBetween } from '../../../src/game/core/Geometry.ts';
import { formatWholeNumber } from '../../../src/game/core/NumberTexts.ts';
import { isFreePosition } from '../../../src/game/levels/MovementBlockers.ts';
import type { RunScreen } from '../../../src/game/screens/RunScreen.ts';
import { readSaveText, SAVE_STORAGE_KEY } from '../../../src/game/systems/SaveStore.ts';
import { shownTexts } from '../ui/TestStage.ts';
import type { RandomWorld } from './RandomWorld.ts';
import type { SteppedGame } from './SteppedGame.ts';

/** No hop, hit or push moves the worker farther in one frame. */
const LONGEST_STEP = 60;
/** The worker's radius with a small tolerance, because he may touch obstacles. */
const WORKER_RADIUS = PLAYER_RADIUS - 0.6;
/** Time until items that fly to the worker or fall off him have landed, although others may follow. */
const LANDING_SECONDS = 3;
const NO_TEXTS = /NaN|undefined|null|\[object|Infinity/;

/** Looks for anything that makes no sense, after each frame and after each of the player's moves. */
export class GameWatch {
  private readonly faults = new Set<string>();
  private readonly settled = new Map<RunScreen, number>();
  private run: RunScreen | null = null;
  private readonly before = { x: 0, y: 0, secondsRemaining: 0, isPlaying: false };
  private coins = 0;
  /** For each item of the goal, the highest number that was seen in this run. */
  private readonly supply = new Map<string, number>();

  constructor(
    private readonly game: SteppedGame,
    private readonly world: RandomWorld,
  ) {
    const { runResult } = game.game;
    const settle = runResult.applyRunResult.bind(runResult);
    vi.spyOn(runResult, 'applyRunResult').mockImplementation((result) => {
      const { run } = game.game.stage;
      if (run) this.settled.set(run, (this.settled.get(run) ?? 0) + 1);
      settle(result);
    });
    game.onFrame = (dt) => {
      world.now += dt * 1000;
      this.watchFrame(dt);
    };
  }

  begin(): void {
    this.enterRun(this.game.game.stage.run);
    this.faults.clear();
    this.coins = this.game.game.saveData.totalCurrency;
    this.world.toldCoins = 0;
  }

  /** Returns all faults since `begin`. */
  findFaults(): string[] {
    this.checkSave();
    this.checkSupply();
    this.checkScreen();
    return [...this.world.complaints, ...this.faults];
  }

  /** Called after the worker was moved from outside, so that this is not checked as a step of his own. */
  forgetPlace(): void {
    this.before.isPlaying = false;
  }

  private watchFrame(dt: number): void {
    const { run } = this.game.game.stage;
    if (run !== this.run) {
      const times = this.run && (this.settled.get(this.run) ?? 0);
      this.check(times === null || times === 1, `a run was settled ${times} times`);
      this.enterRun(run);
    }
    if (!run) return;
    const { before } = this;
    const { state, worker, movement } = run.parts;
    const { secondsRemaining } = state;
    const isPlaying = state.phase === 'playing';
    if (isPlaying && before.isPlaying) {
      this.check(secondsRemaining >= before.secondsRemaining - dt - 1e-6, 'time was lost');
      this.check(distanceBetween(worker, before) < LONGEST_STEP, 'the worker jumped');
      this.check(
        isFreePosition(worker.x, worker.y, WORKER_RADIUS, movement.blockers),
        'the worker stands in something',
      );
    }
    Object.assign(before, { x: worker.x, y: worker.y, secondsRemaining, isPlaying });
  }

  private enterRun(run: RunScreen | null): void {
    this.run = run;
    this.forgetPlace();
    this.supply.clear();
  }

  /** Checks that the stored save equals the current one, and that every change of coins was reported. */
  private checkSave(): void {
    const { saveData } = this.game.game;
    const { totalCurrency, energy, inGameBoosters, outerBoosters } = saveData;
    const counts = [totalCurrency, energy, ...Object.values({ ...inGameBoosters, ...outerBoosters })];
    this.check(
      counts.every((count) => Number.isInteger(count) && count >= 0),
      `the player has ${counts}`,
    );
    const change = totalCurrency - this.coins;
    this.check(change === this.world.toldCoins, `of ${change} coins the game told ${this.world.toldCoins}`);
    this.coins = totalCurrency;
    this.world.toldCoins = 0;
    const loaded = readSaveText(window.localStorage.getItem(SAVE_STORAGE_KEY) ?? '');
    for (const [name, value] of Object.entries(saveData)) {
      const stored = Reflect.get(loaded, name);
      this.check(sortedText(stored) === sortedText(value), `${name} is stored as ${sortedText(stored)}`);
    }
  }

  /** Checks that no item of the goal gets lost, except on fields with a windmill, where wheat becomes flour. */
  private checkSupply(): void {
    const { run } = this.game.game.stage;
    if (!run || run.parts.level.windmill) return;
    const { goals, state } = run.parts;
    const isLess = (type: string) => countItems(run, type) < (this.supply.get(type) ?? 0);
    for (const { cropType } of goals.computeGoalProgress().slice()) {
      for (let waited = 0; waited < LANDING_SECONDS && isLess(cropType); waited += 0.1) this.game.pass(0.1);
      if (state.phase !== 'playing' || run !== this.run) return;
      this.check(!isLess(cropType), `a ${cropType} got lost`);
      this.supply.set(cropType, countItems(run, cropType));
    }
  }

  /** Checks for dialogs on top of each other or over an active run, broken texts, and a wrong balance at home. */
  private checkScreen(): void {
    const { stage, rewards, saveData } = this.game.game;
    const dialogs = stage.ui.getChildByLabel('dialog-layer')?.children ?? [];
    const names = dialogs.filter(({ visible }) => visible).map(({ label }) => label);
    this.check(new Set(names).size === names.length, `dialogs are open twice: ${names}`);
    // New boosters fly over the dialog in which they can be used.
    const asking = names.filter((name) => !name.startsWith('booster-claim-token-animation'));
    this.check(asking.length <= 1, `dialogs are open at once: ${asking}`);
    this.check(!stage.isCovered || stage.run?.parts.state.phase !== 'playing', 'a run goes on under a dialog');
    const texts = shownTexts(stage.ui);
    for (const { text } of texts) this.check(!NO_TEXTS.test(text), `it reads "${text}"`);
    if (!stage.home || rewards.isShowing) return;
    this.game.pass(1);
    if (!stage.home || rewards.isShowing) return;
    for (const { label, text } of shownTexts(stage.home)) {
      if (label === 'coins')
        this.check(text === formatWholeNumber(saveData.totalCurrency), `the balance reads ${text}`);
    }
  }

  private check(isSound: boolean, fault: string): void {
    if (!isSound) this.faults.add(fault);
  }
}

function countItems({ parts }: RunScreen, type: string): number {
  const { crops, bags, backpack } = parts;
  const standing = crops.list.filter((crop) => !crop.isFullyHarvested());
  const items = [...bags.list.map(({ item }) => item), ...backpack.getLiveState().items];
  const types = [...standing.map((crop) => crops.getHarvestedItemType(crop)), ...items.map(({ cropType }) => cropType)];
  return types.filter((found) => found === type).length;
}

/** Sorts the fields, because their order does not matter. */
function sortedText(value: unknown): string {
  return JSON.stringify(value, (_, part: unknown) =>
    part !== null && typeof part === 'object' && !Array.isArray(part)
      ? Object.fromEntries(Object.entries(part).sort(([a], [b]) => (a < b ? -1 : 1)))
      : part,
  );
}
