import { DEFAULT_WORLD_HEIGHT, DEFAULT_WORLD_WIDTH } from '../../core/GameConstants.ts';
import { Backpack } from '../../entities/backpack/Backpack.ts';
import { PlayerWorker } from '../../entities/worker/PlayerWorker.ts';
import { hasGuidedPath } from '../../levels/FtueCropPositions.ts';
import type { GardenBedMode } from '../../levels/GardenBeds.ts';
import { resolveGardenBedMode } from '../../levels/GardenBeds.ts';
import type { LevelDefinition } from '../../levels/LevelDefinition.ts';
import { START_ABOVE_GATE } from '../../levels/LevelDefinition.ts';
import { FIRST_LEVEL_ID, parseLevelNumber } from '../../levels/LevelIds.ts';
import { BACKPACK_BOOSTER_CELLS } from '../../systems/Boosters.ts';
import { RunEventBus } from '../../tutorials/RunEventBus.ts';
import { RunLayers } from './RunLayers.ts';
import type { OuterBoosterOptions, RunScreenOptions } from './RunOptions.ts';
import { NO_OUTER_BOOSTERS } from './RunOptions.ts';
import { RunState } from './RunState.ts';

/** Facts about the level that stay the same for the whole run. */
export interface RunFacts {
  /** Number in the level's id; null for named levels. */
  readonly levelNumber: number | null;
  readonly worldWidth: number;
  readonly worldHeight: number;
  readonly gardenBedMode: GardenBedMode;
  readonly tutorialMode: boolean;
  /** Whether this is level 1 with its step-by-step tutorial, which holds back the carrots at first. */
  readonly useLevel1Ftue: boolean;
  /** Whether this is a tutorial level that has no tutorial of its own, and so plays the guided path. */
  readonly legacyFtueActive: boolean;
  readonly outerBoosters: Readonly<OuterBoosterOptions>;
}

/** Shared by all systems of a run. Each system gets everything else by name. */
export interface RunContext {
  readonly options: RunScreenOptions;
  readonly level: LevelDefinition;
  readonly facts: RunFacts;
  readonly state: RunState;
  readonly worker: PlayerWorker;
  readonly backpack: Backpack;
  readonly events: RunEventBus;
  readonly layers: RunLayers;
}

export function createRunContext(options: RunScreenOptions): RunContext {
  const { level, modifiers } = options;
  const facts = readFacts(options);
  const worker = new PlayerWorker();
  worker.setWorldBounds(facts.worldWidth, facts.worldHeight);
  worker.position.set(level.gate.x + level.gate.width / 2, level.gate.y - START_ABOVE_GATE);
  const boosterCells = facts.outerBoosters.backpackActive ? BACKPACK_BOOSTER_CELLS : 0;
  const backpack = new Backpack({
    columns: modifiers.backpackColumns,
    rows: modifiers.backpackRows,
    weightPenaltyMultiplier: modifiers.weightPenaltyMultiplier,
    bonusCells: modifiers.bonusBackpackCells + boosterCells,
  });
  for (const item of options.initialItems ?? []) backpack.tryAddItem(item);
  const state = new RunState(level);
  return { options, level, facts, state, worker, backpack, events: new RunEventBus(), layers: new RunLayers(worker) };
}

function readFacts({ level, outerBoosters }: RunScreenOptions): RunFacts {
  return {
    levelNumber: parseLevelNumber(level.id),
    worldWidth: level.worldWidth ?? DEFAULT_WORLD_WIDTH,
    worldHeight: level.worldHeight ?? DEFAULT_WORLD_HEIGHT,
    gardenBedMode: resolveGardenBedMode(level),
    tutorialMode: level.isTutorial,
    useLevel1Ftue: level.ftueVersion === 'v2' && level.id === FIRST_LEVEL_ID,
    legacyFtueActive: hasGuidedPath(level),
    outerBoosters: { ...NO_OUTER_BOOSTERS, ...outerBoosters },
  };
}
