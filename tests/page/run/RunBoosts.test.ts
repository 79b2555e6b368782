import type { Container } from 'pixi.js';
import { beforeAll, describe, expect, it, vi } from 'vitest';
import { MovementInput } from '../../../src/game/engine/input/MovementInput.ts';
import { loadPictures } from '../../../src/game/engine/pictures/Pictures.ts';
import type { MovementBlockers } from '../../../src/game/levels/MovementBlockers.ts';
import { BoosterUse } from '../../../src/game/screens/run/boosters/BoosterUse.ts';
import { RunPickups } from '../../../src/game/screens/run/boosters/RunPickups.ts';
import { createRunContext } from '../../../src/game/screens/run/RunContext.ts';
import type { RunBoosterController, RunScreenOptions } from '../../../src/game/screens/run/RunOptions.ts';
import { createDefaultSaveData } from '../../../src/game/systems/SaveData.ts';
import type { SavedRunTutorialId } from '../../../src/game/systems/SavedRunTutorials.ts';
import { getRunModifiers } from '../../../src/game/systems/Upgrades.ts';
import type { DepthItem } from '../../../src/game/world/DepthSorter.ts';
import { findLevel } from '../../FindLevel.ts';

beforeAll(loadPictures);

function createOptions(levelId: string): RunScreenOptions {
  const level = findLevel(levelId);
  const modifiers = getRunModifiers(createDefaultSaveData());
  return { input: new MovementInput(), level, modifiers, onRunComplete: () => {} };
}

describe('a tap on a booster', () => {
  /** Creates the parts of a run that boosters need, with two freezes and no compass in stock. */
  function createRun(pendingTutorials: SavedRunTutorialId[] = []) {
    const done: string[] = [];
    const boosterController: RunBoosterController = {
      getCount: (id) => (id === 'freeze' ? 2 : 0),
      consume: (id) => done.push(`consume ${id}`),
      grant: () => {},
      requestBuy: (id) => done.push(`buy ${id}`),
      isLocked: () => false,
    };
    const run = createRunContext({ ...createOptions('level-4'), boosterController, pendingTutorials });
    run.events.subscribe(({ type }) => done.push(type));
    const floats = { showFloatingText: () => {} };
    const scarecrow = { useScarecrowTool: () => {} };
    return { run, done, boosts: new BoosterUse({ ...run, floats, scarecrow }) };
  }

  it('uses it up once, also while a tutorial holds the run', () => {
    const { run, done, boosts } = createRun();
    run.state.hold('lesson', true);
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
    run.state.finishRun('timer');
    boosts.useBoost('boost-freeze');
    boosts.useBoost('boost-compass');
    expect(done).toEqual([]);
  });

  it('does nothing before the tutorial that is about it has released it', () => {
    const { done, boosts } = createRun(['level-4-freeze']);
    boosts.useBoost('boost-freeze');
    expect(done).toEqual([]);
    boosts.tutorialBoosterUseEnabled.add('freeze');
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
    treeCropBlockers: [],
    waterBlockers: [],
    windmillBlockers: [],
    tutorialGateBlocker: [],
  };
  const views: Container[] = [];
  const options = createOptions('level-9');
  options.modifiers.streakBonusCount = 3;
  const needs = {
    ...createRunContext(options),
    movement: { blockers },
    culling: { registerDepthItem: ({ view }: DepthItem) => void views.push(view), removeDepthItem: () => {} },
    hud: { playBackpackBonusFeedback: () => {} },
    clock: { addSeconds: () => {} },
    flyouts: { startStreakBonusPickupFlyout: () => {} },
  };
  new RunPickups(needs);
  expect(views).toEqual([]);
  expect(warn).toHaveBeenCalledOnce();

  blockers.obstacles = [];
  new RunPickups(needs);
  expect(views).toHaveLength(6);
});
