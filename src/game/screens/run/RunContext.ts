import type { Point } from '../../core/Geometry.ts';
import type { MovementInput } from '../../engine/MovementInput.ts';
import type { Backpack } from '../../entities/backpack/Backpack.ts';
import type { AwakeningMeter } from '../../entities/mechanics/AwakeningMeter.ts';
import type { PlayerWorker } from '../../entities/worker/PlayerWorker.ts';
import type { GardenBedMode } from '../../levels/GardenBeds.ts';
import type { LevelDefinition } from '../../levels/LevelDefinition.ts';
import type { RunEventBus } from '../../tutorials/RunEventBus.ts';
import type { GameplayHud } from '../../ui/hud/GameplayHud.ts';
import type { BoosterUse } from './boosters/BoosterUse.ts';
import type { HudFlyouts } from './boosters/HudFlyouts.ts';
import type { RunPickups } from './boosters/RunPickups.ts';
import type { Scarecrow } from './boosters/Scarecrow.ts';
import type { CollectionDriver } from './CollectionDriver.ts';
import type { Footprints } from './field/Footprints.ts';
import type { HarvestParticles } from './field/HarvestParticles.ts';
import type { RunField } from './field/RunField.ts';
import type { RunGrass } from './field/RunGrass.ts';
import type { RunLanterns } from './field/RunLanterns.ts';
import type { RunWeather } from './field/RunWeather.ts';
import type { WorldCulling } from './field/WorldCulling.ts';
import type { GateArrow } from './GateArrow.ts';
import type { CarryStackSync } from './harvest/CarryStackSync.ts';
import type { CropHarvest } from './harvest/CropHarvest.ts';
import type { CropSpawns } from './harvest/CropSpawns.ts';
import type { DroppedBags } from './harvest/DroppedBags.ts';
import type { ItemCollection } from './harvest/ItemCollection.ts';
import type { RunCamera } from './RunCamera.ts';
import type { RunEffectPools } from './RunEffectPools.ts';
import type { RunEnding } from './RunEnding.ts';
import type { RunExtraction } from './RunExtraction.ts';
import type { RunFloatEffects } from './RunFloatEffects.ts';
import type { RunGoals } from './RunGoals.ts';
import type { RunHudFeed } from './RunHudFeed.ts';
import type { RunIntro } from './RunIntro.ts';
import type { RunLayers } from './RunLayers.ts';
import type { RunMechanics } from './RunMechanics.ts';
import type { RunMovement } from './RunMovement.ts';
import type { OuterBoosterOptions, RunScreenOptions } from './RunOptions.ts';
import type { RunTutorialHost } from './RunTutorialHost.ts';
import type { AwakeningTiers } from './threats/AwakeningTiers.ts';
import type { RunHazards } from './threats/RunHazards.ts';
import type { RunHealth } from './threats/RunHealth.ts';
import type { SpiderPursuit } from './threats/SpiderPursuit.ts';

/** What several systems of a run read and write. A thing that only one of them needs is that one's own field. */
export interface RunState {
  /** Set by the end of the run; Play On clears it. */
  finished: boolean;
  /** Paused from outside: the pause dialog, a purchase, the early exit. */
  paused: boolean;
  tutorialPaused: boolean;
  secondsRemaining: number;
  /** Stands still while the run's timer stands still. */
  elapsedSeconds: number;
  /** Runs whenever the world moves; all bobbing and blinking follows it. */
  pulseSeconds: number;
  cropsHarvested: number;
  /** This frame's steering, at most 1 long. */
  readonly movementVector: Point;
  readonly previousPlayerPosition: Point;
  /** How far the worker really came in this frame. */
  readonly playerMovementDelta: Point;
}

/** Facts of the level that hold for the whole run. */
export interface RunFacts {
  /** The number in the level's id; null for named levels. */
  readonly levelNumber: number | null;
  readonly worldWidth: number;
  readonly worldHeight: number;
  readonly gardenBeds: GardenBedMode;
  readonly isTutorial: boolean;
  /** Level 1 with its step by step guide and its carrots held back. */
  readonly hasFirstLevelGuide: boolean;
  readonly outerBoosters: Readonly<OuterBoosterOptions>;
}

/**
 * What the systems of one run share. The screen fulfils it and builds every system with it; a system reaches another
 * only through here and imports nothing of it but its type.
 */
export interface RunContext {
  readonly options: RunScreenOptions;
  readonly level: LevelDefinition;
  readonly facts: RunFacts;
  readonly state: RunState;

  readonly input: MovementInput;
  readonly player: PlayerWorker;
  readonly backpack: Backpack;
  readonly awakening: AwakeningMeter;
  readonly hud: GameplayHud;
  readonly events: RunEventBus;
  readonly layers: RunLayers;
  readonly pools: RunEffectPools;

  readonly movement: RunMovement;
  readonly camera: RunCamera;
  readonly intro: RunIntro;
  readonly extraction: RunExtraction;
  readonly gateArrow: GateArrow;
  readonly ending: RunEnding;
  readonly goals: RunGoals;
  readonly hudFeed: RunHudFeed;
  readonly floats: RunFloatEffects;
  readonly mechanics: RunMechanics;
  readonly driver: CollectionDriver;

  readonly culling: WorldCulling;
  readonly field: RunField;
  readonly grass: RunGrass;
  readonly lanterns: RunLanterns;
  readonly weather: RunWeather;
  readonly footprints: Footprints;
  readonly particles: HarvestParticles;

  readonly crops: CropSpawns;
  readonly harvest: CropHarvest;
  readonly collection: ItemCollection;
  readonly carryStack: CarryStackSync;
  readonly bags: DroppedBags;

  readonly tiers: AwakeningTiers;
  readonly hazards: RunHazards;
  readonly health: RunHealth;
  readonly spiders: SpiderPursuit;

  readonly boosts: BoosterUse;
  readonly scarecrow: Scarecrow;
  readonly pickups: RunPickups;
  readonly flyouts: HudFlyouts;
  readonly tutorials: RunTutorialHost;
}
