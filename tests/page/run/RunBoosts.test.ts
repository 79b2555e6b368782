import { Container } from 'pixi.js';
import { beforeAll, describe, expect, it, vi } from 'vitest';
import type { MovementBlockers } from '../../../src/game/levels/MovementBlockers.ts';
import { BoosterUse } from '../../../src/game/screens/run/boosters/BoosterUse.ts';
import { RunPickups } from '../../../src/game/screens/run/boosters/RunPickups.ts';
import type { RunContext } from '../../../src/game/screens/run/RunContext.ts';
import type {
  RunBoosterController,
  RunScreenOptions,
  SavedRunTutorialId,
} from '../../../src/game/screens/run/RunOptions.ts';
import { RunEventBus } from '../../../src/game/tutorials/RunEventBus.ts';
import type { DepthItem } from '../../../src/game/world/DepthSorter.ts';
import { loadSpeedBoostSmokeTextures } from '../../../src/game/world/textures/EffectTextures.ts';

beforeAll(() => loadSpeedBoostSmokeTextures());

describe('a tap on a booster', () => {
  /** As much of a run as boosters touch, with two freezes and no compass in stock. */
  function createRun(pendingTutorials: SavedRunTutorialId[] = []) {
    const done: string[] = [];
    const boosterController: RunBoosterController = {
      getCount: (id) => (id === 'freeze' ? 2 : 0),
      consume: (id) => done.push(`consume ${id}`),
      grant: () => {},
      requestBuy: (id) => done.push(`buy ${id}`),
      isLocked: () => false,
    };
    const options: Partial<RunScreenOptions> = { boosterController, pendingTutorials };
    const run = {
      options,
      level: { id: 'level-4' },
      facts: { levelNumber: 4 },
      state: { finished: false, tutorialPaused: false },
      player: { x: 0, y: 0 },
      layers: { behindPlayer: new Container(), screenEffects: new Container() },
      events: new RunEventBus(),
      floats: { showFloatingText: (_text: string, _x: number, _y: number, _color: number) => {} },
      hudFeed: { updateHud: () => {} },
    };
    run.events.subscribe((type) => done.push(type));
    return { run, done, boosts: new BoosterUse(run as RunContext) };
  }

  it('uses it up once, also while a tutorial holds the run', () => {
    const { run, done, boosts } = createRun();
    run.state.tutorialPaused = true;
    boosts.useBoost('boost-freeze');
    boosts.useBoost('boost-freeze');
    expect(done).toEqual(['consume freeze', 'run:booster-used']);
    expect(boosts.isFrozen).toBe(true);
  });

  it('offers to buy one that has run out', () => {
    const { done, boosts } = createRun();
    boosts.useBoost('boost-compass');
    expect(done).toEqual(['buy compass']);
  });

  it('does nothing after the end of the run', () => {
    const { run, done, boosts } = createRun();
    run.state.finished = true;
    boosts.useBoost('boost-freeze');
    boosts.useBoost('boost-compass');
    expect(done).toEqual([]);
  });

  it('does nothing before the tutorial that is about it has released it', () => {
    const { done, boosts } = createRun(['level-4-freeze']);
    boosts.useBoost('boost-freeze');
    expect(done).toEqual([]);
    boosts.releasedByTutorial.add('freeze');
    boosts.useBoost('boost-freeze');
    expect(done).toContain('consume freeze');
  });
});

it('leaves out the pickups of a win streak that find no free place', () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  const blockers: MovementBlockers = {
    worldWidth: 1200,
    worldHeight: 1800,
    obstacles: [{ x: 0, y: 0, width: 1200, height: 1800 }],
    treeCrops: [],
    water: [],
    windmill: [],
    gate: [],
  };
  const pickups: Container[] = [];
  const run = {
    level: { id: 'level-9' },
    player: { x: 600, y: 900 },
    movement: { blockers },
    culling: { registerDepthItem: ({ view }: DepthItem) => void pickups.push(view) },
  };
  new RunPickups(run as RunContext).spawnStreakBonusPickups(3);
  expect(pickups).toEqual([]);
  expect(warn).toHaveBeenCalledOnce();

  blockers.obstacles = [];
  new RunPickups(run as RunContext).spawnStreakBonusPickups(3);
  expect(pickups).toHaveLength(6);
});
