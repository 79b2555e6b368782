import type { Container, DestroyOptions } from 'pixi.js';
import { endSectionTimer, startSectionTimer } from '../core/ProfilerHooks.ts';
import { audioManager } from '../engine/AudioManager.ts';
import type { PostProcessState } from '../engine/PostProcessState.ts';
import type { SafeAreaRect } from '../engine/SafeArea.ts';
import { GameplayHud } from '../ui/hud/GameplayHud.ts';
import { BoosterUse } from './run/boosters/BoosterUse.ts';
import { HudFlyouts } from './run/boosters/HudFlyouts.ts';
import { RunPickups } from './run/boosters/RunPickups.ts';
import { Scarecrow } from './run/boosters/Scarecrow.ts';
import { CollectionDriver } from './run/CollectionDriver.ts';
import { Footprints } from './run/field/Footprints.ts';
import { HarvestParticles } from './run/field/HarvestParticles.ts';
import { RunField } from './run/field/RunField.ts';
import { RunGrass } from './run/field/RunGrass.ts';
import { RunLanterns } from './run/field/RunLanterns.ts';
import { RunWeather } from './run/field/RunWeather.ts';
import { WorldCulling } from './run/field/WorldCulling.ts';
import { GateArrow } from './run/GateArrow.ts';
import { CarryStackSync } from './run/harvest/CarryStackSync.ts';
import { CropHarvest } from './run/harvest/CropHarvest.ts';
import { CropSpawns } from './run/harvest/CropSpawns.ts';
import { DroppedBags } from './run/harvest/DroppedBags.ts';
import { ItemCollection } from './run/harvest/ItemCollection.ts';
import { RunCamera } from './run/RunCamera.ts';
import type { RunContext } from './run/RunContext.ts';
import { RunEffectPools } from './run/RunEffectPools.ts';
import type { RunLossReason } from './run/RunEnding.ts';
import { RunEnding } from './run/RunEnding.ts';
import { RunExtraction } from './run/RunExtraction.ts';
import { RunFloatEffects } from './run/RunFloatEffects.ts';
import { RunFrame } from './run/RunFrame.ts';
import { RunGoals } from './run/RunGoals.ts';
import { RunHudFeed } from './run/RunHudFeed.ts';
import { RunIntro } from './run/RunIntro.ts';
import { RunLayers } from './run/RunLayers.ts';
import { RunMechanics } from './run/RunMechanics.ts';
import { RunMovement } from './run/RunMovement.ts';
import type { RunScreenOptions } from './run/RunOptions.ts';
import type { RunEndReason, RunResult } from './run/RunResult.ts';
import { RunStage } from './run/RunStage.ts';
import { RunTutorialHost } from './run/RunTutorialHost.ts';
import { BACKPACK_BOOSTER_CELLS } from './run/rules/RunTuning.ts';
import { AwakeningTiers } from './run/threats/AwakeningTiers.ts';
import { RunHazards } from './run/threats/RunHazards.ts';
import { RunHealth } from './run/threats/RunHealth.ts';
import { SpiderPursuit } from './run/threats/SpiderPursuit.ts';

/**
 * One run through one level, from the hop out of the burrow to the result. Each system below owns one topic and may,
 * while it is built, lean on those above it. `RunFrame` steps them.
 */
export class RunScreen extends RunStage implements RunContext {
  readonly hud = new GameplayHud({
    onSelectBackpackItem: (id) => this.hudFeed.selectBackpackItem(id),
    onDropSelectedItem: () => this.hudFeed.dropSelectedItem(),
    onUseBoost: (id) => this.boosts.useBoost(id),
  });
  readonly layers = new RunLayers(this);
  readonly pools = new RunEffectPools();
  readonly floats = new RunFloatEffects(this);
  readonly goals = new RunGoals(this);
  readonly culling = new WorldCulling(this);
  readonly camera = new RunCamera(this);
  readonly movement = new RunMovement(this);
  readonly tiers = new AwakeningTiers(this);

  // The field
  readonly field = new RunField(this);
  readonly grass = new RunGrass(this);
  readonly lanterns = new RunLanterns(this);
  readonly weather = new RunWeather(this);
  readonly particles = new HarvestParticles(this);
  readonly footprints = new Footprints(this);

  // What the worker is here for
  readonly crops = new CropSpawns(this);
  readonly harvest = new CropHarvest(this);
  readonly carryStack = new CarryStackSync(this);
  readonly collection = new ItemCollection(this);
  readonly bags = new DroppedBags(this);

  // What he meets
  readonly hazards = new RunHazards(this);
  readonly spiders = new SpiderPursuit(this);
  readonly health = new RunHealth(this);

  // What helps him
  readonly boosts = new BoosterUse(this);
  readonly scarecrow = new Scarecrow(this);
  readonly pickups = new RunPickups(this);
  readonly flyouts = new HudFlyouts(this);

  // How he comes and goes
  readonly extraction = new RunExtraction(this);
  readonly gateArrow = new GateArrow(this);
  readonly intro = new RunIntro(this);
  readonly mechanics = new RunMechanics(this);
  readonly hudFeed = new RunHudFeed(this);
  readonly ending = new RunEnding(this);
  readonly tutorials = new RunTutorialHost(this);
  readonly driver = new CollectionDriver(this);
  private readonly frame = new RunFrame(this);
  private isAttached = false;

  constructor(options: RunScreenOptions) {
    super(options);
    const { world, lightWorld, weather, worldUi, ui } = this.layers;
    this.addChild(world, lightWorld, weather, worldUi, ui);
    this.populate();
    this.hud.holdQuestCardsForLevelIntro();
    if (this.facts.outerBoosters.backpackActive) this.hud.prepareBackpackBonusFeedback(BACKPACK_BOOSTER_CELLS);
    this.intro.prepareEntrance();
    this.camera.updateCamera(0, true);
    this.culling.updateDepthSorting();
    this.hudFeed.updateHud();
    this.events.emit('run:started', { levelId: this.level.id });
    this.tutorials.start();
  }

  update(dt: number): void {
    const start = startSectionTimer();
    try {
      this.frame.updateRunFrame(dt);
    } finally {
      endSectionTimer('run-update', start);
    }
  }

  /** The pause dialog, a purchase and the like hold the run. */
  setPaused(isPaused: boolean): void {
    this.state.paused = isPaused;
  }

  setSafeArea(safeArea: SafeAreaRect | null): void {
    this.hud.setSafeArea(safeArea);
  }

  /** After boosters were bought or granted outside the run. */
  refreshHud(): void {
    this.hudFeed.updateHud();
  }

  createQuitRunResult(): RunResult {
    return this.ending.createQuitRunResult();
  }

  recoverFromFailure(reason: RunEndReason): boolean {
    return this.ending.recoverFromFailure(reason);
  }

  startPaidPlayOnProtection(seconds?: number): void {
    this.health.startPaidPlayOnProtection(seconds);
  }

  simulateLossForCheat(reason?: RunLossReason): boolean {
    return this.ending.simulateLossForCheat(reason);
  }

  simulateWinForCheat(): boolean {
    return this.ending.simulateWinForCheat();
  }

  startPerformanceCollectionDriver(): void {
    this.driver.start();
  }

  stopPerformanceCollectionDriver(): void {
    this.driver.stop();
  }

  /** The pipeline draws the world and the light by themselves; the rest stays here. */
  attachRenderPipelineRoots(worldRoot: Container, lightRoot: Container): void {
    if (this.isAttached) throw new Error('RunScreen render roots are already attached to the render pipeline.');
    this.isAttached = true;
    worldRoot.addChild(this.layers.world, this.layers.weather);
    lightRoot.addChild(this.layers.lightWorld);
  }

  detachRenderPipelineRoots(): void {
    if (!this.isAttached) return;
    this.isAttached = false;
    const { world, lightWorld, weather, worldUi } = this.layers;
    for (const [index, layer] of [world, lightWorld, weather, worldUi].entries()) this.addChildAt(layer, index);
  }

  writeRenderPipelinePostProcessState(state: PostProcessState): void {
    this.weather.writePostProcessState(state);
  }

  override destroy(options?: DestroyOptions): void {
    this.detachRenderPipelineRoots();
    this.driver.stop();
    this.tutorials.destroy();
    this.input.setJoystickPreviewVisible(false);
    this.input.setJoystickEnabled(false);
    this.extraction.setExtractionCollectLoop(false);
    audioManager.setLoop('rain', false);
    this.mechanics.destroy();
    this.pools.destroy();
    super.destroy(options);
  }

  /** Everything that the level has ready when the run begins. */
  private populate(): void {
    const { crops, pickups, hazards, tiers, options, level } = this;
    crops.addCropNodes(true);
    pickups.spawnStreakBonusPickups(options.modifiers.streakBonusCount);
    pickups.addLevelPickupPlacements(level.pickupPlacements ?? []);
    pickups.addTimedEventBubbles();
    for (const enemy of tiers.tierEnemies(0)) hazards.addEnemyPlacement(enemy);
  }
}
