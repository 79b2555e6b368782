/*
 * Turns the options of a run into the objects and values that it starts with. The constructor
 * first resolves the level into fixed facts and a fresh mutable state. It then sizes the backpack
 * and places the worker, and both steps read those facts, so they must come after them. The facts
 * keep what was resolved at the start, while the state is meant to change as the run goes on.
 */
import { Container } from 'pixi.js';
import { DEFAULT_WORLD_HEIGHT, DEFAULT_WORLD_WIDTH } from '../../core/GameConstants.ts';
import type { MovementInput } from '../../engine/MovementInput.ts';
import { Backpack } from '../../entities/backpack/Backpack.ts';
import { AwakeningMeter } from '../../entities/mechanics/AwakeningMeter.ts';
import { PlayerWorker } from '../../entities/worker/PlayerWorker.ts';
import { resolveGardenBedMode } from '../../levels/GardenBeds.ts';
import type { LevelDefinition } from '../../levels/LevelDefinition.ts';
import { FIRST_LEVEL_ID, parseLevelNumber } from '../../levels/LevelIds.ts';
import { RunEventBus } from '../../tutorials/RunEventBus.ts';
import type { RunFacts, RunState } from './RunContext.ts';
import type { RunScreenOptions } from './RunOptions.ts';
import { NO_OUTER_BOOSTERS } from './RunOptions.ts';
import { BACKPACK_BOOSTER_CELLS } from './rules/RunTuning.ts';

/** The worker begins this far above the gate. */
const START_DISTANCE = 54;

/** What a run begins with, before anything plays: its level, its clock, and the worker with an empty backpack. */
export class RunStage extends Container {
  readonly level: LevelDefinition;
  readonly facts: RunFacts;
  readonly state: RunState;
  readonly input: MovementInput;
  readonly events = new RunEventBus();
  readonly awakening = new AwakeningMeter();
  readonly backpack: Backpack;
  readonly player = new PlayerWorker();

  constructor(readonly options: RunScreenOptions) {
    super({ label: 'run-screen' });
    const { level, input, modifiers } = options;
    this.level = level;
    this.input = input;
    this.facts = readFacts(options);
    this.state = createState(level);
    // Read from the facts, not from the options, because there a missing choice has already become
    // false.
    const boosterCells = this.facts.outerBoosters.backpackActive ? BACKPACK_BOOSTER_CELLS : 0;
    this.backpack = new Backpack({
      columns: modifiers.backpackColumns,
      rows: modifiers.backpackRows,
      weightPenaltyMultiplier: modifiers.weightPenaltyMultiplier,
      bonusCells: modifiers.bonusBackpackCells + boosterCells,
    });
    this.player.setWorldBounds(this.facts.worldWidth, this.facts.worldHeight);
    // Centres the worker on the gate horizontally. A gate with x 100, y 600 and width 80 puts him
    // at (140, 546).
    this.player.position.set(level.gate.x + level.gate.width / 2, level.gate.y - START_DISTANCE);
  }
}

function readFacts({ level, outerBoosters }: RunScreenOptions): RunFacts {
  // Only null or undefined sizes fall back to the defaults. Boosters missing from the options stay
  // false, because the options are spread over the full set.
  return {
    levelNumber: parseLevelNumber(level.id),
    worldWidth: level.worldWidth ?? DEFAULT_WORLD_WIDTH,
    worldHeight: level.worldHeight ?? DEFAULT_WORLD_HEIGHT,
    gardenBeds: resolveGardenBedMode(level),
    isTutorial: level.isTutorial,
    hasFirstLevelGuide: level.ftueVersion === 'v2' && level.id === FIRST_LEVEL_ID,
    outerBoosters: { ...NO_OUTER_BOOSTERS, ...outerBoosters },
  };
}

/**
 * Builds new vector objects for each run, because they are changed in place and must not be shared
 * between runs.
 */
function createState({ durationSeconds }: LevelDefinition): RunState {
  return {
    finished: false,
    paused: false,
    tutorialPaused: false,
    secondsRemaining: durationSeconds,
    elapsedSeconds: 0,
    pulseSeconds: 0,
    cropsHarvested: 0,
    movementVector: { x: 0, y: 0 },
    previousPlayerPosition: { x: 0, y: 0 },
    playerMovementDelta: { x: 0, y: 0 },
  };
}
