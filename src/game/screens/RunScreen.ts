/*
 * Wires up the systems of one run and presents them as a single Pixi container. `buildRun` creates
 * the systems from one shared `RunContext`, and `RunFrame` gets them as a list of steps, each with
 * the phases in which it is updated. `RunScreen` passes time into that frame, turns calls from its
 * owner into calls on single systems, and lends its world layers to a render pipeline on request.
 * Parts outside the layers are noted in a list while they are built, so that `destroy` can clean
 * up after a finished as well as a half-built run.
 */
import type { DestroyOptions } from 'pixi.js';
import { Container } from 'pixi.js';
import { DESIGN_HEIGHT, DESIGN_WIDTH } from '../core/GameConstants.ts';
import type { Point } from '../core/Geometry.ts';
import { rectCenter } from '../core/Geometry.ts';
import type { PostProcessState } from '../engine/rendering/PostProcessState.ts';
import { audioManager } from '../engine/sound/AudioManager.ts';
import type { SfxId } from '../engine/sound/SfxCatalog.ts';
import { AwakeningMeter } from '../entities/mechanics/AwakeningMeter.ts';
import type { InGameBoosterId } from '../systems/Boosters.ts';
import { BACKPACK_BOOSTER_CELLS } from '../systems/Boosters.ts';
import type { RunEndReason, RunResult } from '../systems/RunResult.ts';
import { GameplayHud } from '../ui/hud/GameplayHud.ts';
import { MotionClock } from '../ui/motion/MotionClock.ts';
import { TutorialBanner } from '../ui/tutorial/TutorialBanner.ts';
import { BoosterUse } from './run/boosters/BoosterUse.ts';
import { EventFinds } from './run/boosters/EventFinds.ts';
import { GoalCompass } from './run/boosters/GoalCompass.ts';
import { HudFlyouts } from './run/boosters/HudFlyouts.ts';
import { RunPickups } from './run/boosters/RunPickups.ts';
import { Scarecrow } from './run/boosters/Scarecrow.ts';
import { StartBoosters } from './run/boosters/StartBoosters.ts';
import { CollectionDriver } from './run/CollectionDriver.ts';
import { Footprints } from './run/field/Footprints.ts';
import { HarvestParticles } from './run/field/HarvestParticles.ts';
import { RunField } from './run/field/RunField.ts';
import { RunGrass } from './run/field/RunGrass.ts';
import { RunLanterns } from './run/field/RunLanterns.ts';
import { RunWeather } from './run/field/RunWeather.ts';
import { WorkerStealth } from './run/field/WorkerStealth.ts';
import { WorldCulling } from './run/field/WorldCulling.ts';
import { GateArrow } from './run/GateArrow.ts';
import { BackpackMenu } from './run/harvest/BackpackMenu.ts';
import { BackpackPacking } from './run/harvest/BackpackPacking.ts';
import { CarriedHarvest } from './run/harvest/CarriedHarvest.ts';
import { CarryStackSync } from './run/harvest/CarryStackSync.ts';
import { CropHarvest } from './run/harvest/CropHarvest.ts';
import { CropSpawns } from './run/harvest/CropSpawns.ts';
import { DroppedBags } from './run/harvest/DroppedBags.ts';
import { ItemCollection } from './run/harvest/ItemCollection.ts';
import { RunCamera } from './run/RunCamera.ts';
import { RunClock } from './run/RunClock.ts';
import type { RunContext } from './run/RunContext.ts';
import { createRunContext } from './run/RunContext.ts';
import { RunEffectPools } from './run/RunEffectPools.ts';
import { RunEnding } from './run/RunEnding.ts';
import { RunExtraction } from './run/RunExtraction.ts';
import { RunFloatEffects } from './run/RunFloatEffects.ts';
import { RunFrame } from './run/RunFrame.ts';
import { RunGoals } from './run/RunGoals.ts';
import { RunHudFeed } from './run/RunHudFeed.ts';
import { RunIntro } from './run/RunIntro.ts';
import { RunMechanics } from './run/RunMechanics.ts';
import { RunMovement } from './run/RunMovement.ts';
import type { RunScreenOptions } from './run/RunOptions.ts';
import type { RunPhase } from './run/RunState.ts';
import { WindmillPointerRules } from './run/rules/WindmillPointerRules.ts';
import { AwakeningTiers } from './run/threats/AwakeningTiers.ts';
import { LevelTiers } from './run/threats/LevelTiers.ts';
import { RunHazards } from './run/threats/RunHazards.ts';
import { RunHealth } from './run/threats/RunHealth.ts';
import { SpiderPursuit } from './run/threats/SpiderPursuit.ts';
import { RunTutorialHost } from './run/tutorials/RunTutorialHost.ts';
import { WorkerSteering } from './run/WorkerSteering.ts';

// Sets of phases in which a system is updated.
const ALWAYS: readonly RunPhase[] = ['arriving', 'playing', 'held', 'ended'];
/**
 * Stops during a hold but goes on after the end, for things that move by themselves, such as the
 * camera, the grass and the floating effects.
 */
const UNLESS_HELD: readonly RunPhase[] = ['arriving', 'playing', 'ended'];
/**
 * Includes holds: the intro, the gate arrow and the tutorials are still updated while the run is
 * held.
 */
const UNTIL_THE_END: readonly RunPhase[] = ['arriving', 'playing', 'held'];
/**
 * Leaves out holds as well as the arrival, so steering and dropped bags pause together with the
 * run but carry on after its end.
 */
const ONCE_ARRIVED: readonly RunPhase[] = ['playing', 'ended'];
const PLAYING: readonly RunPhase[] = ['playing'];

/** Sound loops that may still play when a run is destroyed. */
const RUN_LOOPS: readonly SfxId[] = ['rain', 'collect'];

/** Parts that are not always children of the run's layers, and so must be destroyed separately. */
type RunBelongings = { destroy(): void }[];

/**
 * Builds the systems of a run in the order in which they depend on each other, and hands each one what it needs by name.
 * Information flows back up through the state, events and callbacks. Callbacks may use systems that are built later, so
 * nobody may call them before the run is complete.
 */
function buildRun(run: RunContext, belongings: RunBelongings) {
  const { options, state, layers } = run;
  // Notes a part for destruction and returns it with its own type, so that the call can wrap a
  // constructor. The part is in the list before the next one is built; if a later constructor
  // throws, `RunScreen.destroy` still reaches it.
  const own = <Part extends RunBelongings[number]>(part: Part): Part => {
    belongings.push(part);
    return part;
  };
  const hud = layers.hud.addChild(
    new GameplayHud({
      canOpenBackpack: () => state.canLookIntoBackpack,
      // An open backpack holds the run under its own name, `backpack`, apart from the `dialog`
      // hold of `setPaused`. The layer over the HUD is hidden for the same time.
      onToggleBackpack: (isOpen) => {
        state.hold('backpack', isOpen);
        layers.overHud.visible = !isOpen;
      },
      // `menu` and `boosts` are constants declared further down. The arrow functions look them up
      // only when called; a call during the build would throw a ReferenceError.
      onSelectBackpackItem: (id) => menu.selectBackpackItem(id),
      onDropSelectedItem: () => menu.dropSelectedItem(),
      onUseBoost: (id) => boosts.useBoost(id),
    }),
  );
  const pools = own(new RunEffectPools());
  const awakening = new AwakeningMeter();
  const tiers = new LevelTiers(run);
  const goals = new RunGoals(run);
  // The state exists before the goals do, so it gets its check here instead of through its
  // constructor.
  state.canEscape = () => goals.canEscape();
  const camera = new RunCamera(run);
  // Updated as a step of its own with `UNLESS_HELD`, so the motion tied to the world layer gets no
  // time during a hold.
  const worldMotion = new MotionClock(layers.world);
  const culling = new WorldCulling({ ...run, camera });
  const clock = new RunClock({ ...run, hud });
  const banner = new TutorialBanner();
  const floats = new RunFloatEffects({ ...run, hud, camera, pools });
  const movement = new RunMovement({ ...run, goals });
  /** The `RunBasics`, which all systems below may use. */
  const shared = { ...run, hud, pools, awakening, tiers, goals, camera, culling, clock, banner, floats, movement };

  // The field
  const weather = new RunWeather(shared);
  const field = new RunField({ ...shared, weather });
  const grass = new RunGrass({ ...shared, field });
  const lanterns = new RunLanterns({ ...shared, weather });
  const particles = new HarvestParticles(shared);
  const footprints = new Footprints(shared);

  // Crops, backpack and machines
  const crops = new CropSpawns({ ...shared, weather, lanterns });
  const carryStack = new CarryStackSync(run);
  // One instance is shared by the packing and the gate arrow, which asks it every frame whether
  // the windmill pointer should show. Separate instances would not see each other's state.
  const windmillRules = new WindmillPointerRules();
  const packing = new BackpackPacking({ ...shared, windmillRules });
  const bags = new DroppedBags({ ...shared, carryStack, packing });
  const carried = new CarriedHarvest({ ...shared, bags });
  const collection = new ItemCollection({ ...shared, carryStack, packing, bags });
  const menu = new BackpackMenu({ ...shared, carryStack, bags });
  const mechanics = own(new RunMechanics({ ...shared, crops, carryStack, packing }));

  // Boosters, pickups and harvesting
  const scarecrow = new Scarecrow(run);
  const boosts = new BoosterUse({ ...shared, scarecrow });
  const compass = new GoalCompass({ ...shared, crops, bags });
  const flyouts = new HudFlyouts(shared);
  const startBoosters = new StartBoosters({ ...shared, flyouts });
  const pickups = new RunPickups({ ...shared, flyouts });
  const finds = new EventFinds({ ...shared, particles, flyouts });
  const harvest = new CropHarvest({ ...shared, particles, crops, collection, boosts });

  // Enemies, health and awakening
  const health = new RunHealth({ ...shared, bags });
  // The pursuit and the hazards need each other. The hazards take the pursuit directly, and the
  // pursuit reaches back through this callback, which must not be called before the next line has
  // run.
  const spiders = new SpiderPursuit({ ...shared, crops, onReinforcement: (spider) => hazards.addHazard(spider) });
  const hazards = new RunHazards({ ...shared, scarecrow, boosts, health, spiders });
  const stealth = new WorkerStealth({ ...shared, grass, hazards });
  const awakeningTiers = new AwakeningTiers({ ...shared, field, crops, pickups, finds, hazards });

  // Start, movement and end of the run
  const driver = new CollectionDriver({ ...shared, crops, harvest });
  // The driver has no `destroy`, so a small wrapper stops it. Stopping sets the scripted movement
  // vector to null; otherwise the input, which comes from the options, would keep the last
  // steering after the run is gone.
  own({ destroy: () => driver.stopPerformanceCollectionDriver() });
  const steering = new WorkerSteering({ ...shared, boosts });
  const extraction = new RunExtraction({ ...shared, field, grass, hazards });
  const gateArrow = new GateArrow({ ...shared, windmillRules, extraction });
  const intro = new RunIntro({ ...shared, weather, field, footprints, startBoosters, extraction });
  const tutorials = own(
    new RunTutorialHost({
      ...shared,
      crops,
      menu,
      boosts,
      compass,
      harvest,
      hazards,
      awakeningTiers,
      extraction,
      gateArrow,
    }),
  );
  const ending = new RunEnding({ ...shared, particles, bags, harvest, finds, health, extraction, tutorials });
  const hudFeed = new RunHudFeed({ ...shared, crops, menu, boosts, finds, health, extraction });

  // Each step names a system, its phases and, for some, a label. The order matters: `driver` comes
  // before `steering`, which reads the vector set by the driver, and `gateArrow` comes after
  // `camera` and `extraction`, because it measures the gate against the view and asks whether the
  // player is in the gate.
  const frame = new RunFrame({
    state,
    input: options.input,
    vital: [intro, steering, harvest, collection, extraction, ending],
    // Once the ending has begun, a breakdown is no longer passed on to the owner of the screen.
    onBreakdown: () => {
      if (!ending.hasBegun) options.onBreakdown?.();
    },
    steps: [
      [intro, UNTIL_THE_END],
      [driver, PLAYING],
      [steering, ONCE_ARRIVED],
      [footprints, ONCE_ARRIVED],
      [worldMotion, UNLESS_HELD],
      [camera, UNLESS_HELD, 'camera'],
      [field, ALWAYS],
      [grass, UNLESS_HELD, 'reactive-grass'],
      [lanterns, UNLESS_HELD],
      [weather, ALWAYS],

      [carried, PLAYING, 'backpack-effects'],
      [pickups, PLAYING],
      [finds, PLAYING],
      [crops, PLAYING, 'crops'],
      [culling.flat, UNLESS_HELD, 'static-cull'],
      [culling, UNLESS_HELD, 'depth-sort-cull'],
      [harvest, PLAYING, 'harvest'],
      [collection, ONCE_ARRIVED, 'collection-effects'],
      [mechanics, PLAYING],
      [bags, ONCE_ARRIVED],
      [particles, ONCE_ARRIVED, 'crop-particles'],

      [scarecrow, PLAYING],
      [awakeningTiers, PLAYING],
      [stealth, PLAYING],
      [spiders, PLAYING],
      [hazards, PLAYING],
      [health, PLAYING],
      [movement, PLAYING],

      [extraction, ALWAYS],
      [clock, UNLESS_HELD],
      [gateArrow, UNTIL_THE_END],
      [boosts, UNLESS_HELD],
      [compass, ONCE_ARRIVED],
      [flyouts, UNLESS_HELD],
      [floats, UNLESS_HELD],
      [ending, ONCE_ARRIVED],
      [tutorials, UNTIL_THE_END],
      [hudFeed, ALWAYS, 'hud'],
    ],
  });
  // `RunScreen` works through most of these parts. The driver is here because it does nothing
  // until `startPerformanceCollectionDriver` is called on it from outside.
  const whole = { frame, weather, field, tutorials, ending, driver, hudFeed };
  return { ...shared, ...whole, crops, menu, bags, finds, boosts, health, hazards, extraction };
}

/** The systems of a run, for developer tools and tests. The game itself only calls `RunScreen`. */
export type RunParts = ReturnType<typeof buildRun>;

/** One run through one level, from the hop out of the burrow to the result. */
export class RunScreen extends Container {
  readonly parts: RunParts;
  /**
   * Handed to `buildRun` and filled there step by step, instead of being returned by it, so that
   * the entries survive when the build throws and `parts` is never set.
   */
  private readonly belongings: RunBelongings = [];
  /**
   * True while the world layers hang under the roots of the render pipeline instead of under this
   * screen.
   */
  private isAttached = false;

  constructor(readonly options: RunScreenOptions) {
    super({ label: 'run-screen' });
    const run = createRunContext(options);
    const { layers, facts, events, level } = run;
    // Pixi draws children in this order, so the UI ends up on top. `detachRenderPipelineRoots`
    // relies on the same order when it puts the layers back.
    this.addChild(layers.world, layers.lightWorld, layers.weather, layers.worldUi, layers.ui);
    try {
      this.parts = buildRun(run, this.belongings);
      const { hud, tutorials } = this.parts;
      // A tap only asks the owner for a pause. The run is not held until `setPaused` is called.
      hud.setOnPauseTap(() => this.requestPause());
      hud.holdQuestCardsForLevelIntro();
      if (facts.outerBoosters.backpackActive) hud.prepareBackpackBonusFeedback(BACKPACK_BOOSTER_CELLS);
      // A frame without elapsed time lets the systems set themselves up before listeners hear of
      // the run and the tutorials start.
      this.update(0);
      events.emit('run:started', { levelId: level.id });
      tutorials.start();
    } catch (error) {
      // The caller never gets this half-built screen, so it must be destroyed here.
      this.destroy({ children: true });
      // Thrown again after the cleanup, so that the caller still learns why the run could not be
      // built.
      throw error;
    }
  }

  update(dt: number): void {
    this.parts.frame.update(dt);
  }

  /** Ignored while the run is held, and after its end. */
  requestPause(): void {
    const { phase } = this.parts.state;
    if (phase === 'arriving' || phase === 'playing') this.options.onPauseRequest?.();
  }

  setPaused(isPaused: boolean): void {
    this.parts.state.hold('dialog', isPaused);
  }

  /** Returns the point to which newly bought boosters fly. */
  getBoosterButtonCenter(id: InGameBoosterId): Point {
    const bounds = this.parts.hud.getBoosterButtonScreenBounds(id);
    // Without bounds for the button, the boosters fly to the middle of the bottom edge of the
    // design area.
    return bounds ? rectCenter(bounds) : { x: DESIGN_WIDTH / 2, y: DESIGN_HEIGHT };
  }

  createQuitRunResult(): RunResult {
    return this.parts.ending.createQuitRunResult();
  }

  /** Resumes a lost run (Play On). Returns false if there was no loss to undo. */
  recoverFromFailure(reason: RunEndReason): boolean {
    return this.parts.ending.recoverFromFailure(reason);
  }

  /**
   * If `seconds` is left out, undefined is passed on, and the length is up to `RunHealth`.
   */
  startPaidPlayOnProtection(seconds?: number): void {
    this.parts.health.startPaidPlayOnProtection(seconds);
  }

  /** Sets the awakening and shows it at once, even while the run is held. */
  setAwakeningForDebug(points: number): void {
    const { awakening, weather, field, hudFeed } = this.parts;
    // The meter is changed by a difference, not set. With 40 points on it and a target of 25, -15
    // is added.
    awakening.add(points - awakening.getPoints());
    // These direct calls bypass the frame and its phases. The zero lets the weather take over the
    // new awakening without moving on in time.
    weather.update(0);
    field.updateFieldTint();
    hudFeed.update();
  }

  /** Moves the world and its light to the roots that the render pipeline draws separately; the UI stays here. */
  attachRenderPipelineRoots(worldRoot: Container, lightRoot: Container): void {
    // A second call without a detach in between is a mistake of the caller and throws before any
    // layer has moved.
    if (this.isAttached) throw new Error('RunScreen render roots are already attached to the render pipeline.');
    this.isAttached = true;
    const { layers } = this.parts;
    // Adding a layer to another parent removes it from this screen. The weather comes after the
    // world and so is drawn over it.
    worldRoot.addChild(layers.world, layers.weather);
    lightRoot.addChild(layers.lightWorld);
  }

  detachRenderPipelineRoots(): void {
    // Makes the call harmless when nothing is attached, which `destroy` depends on: after a failed
    // build there are no `parts` to read layers from.
    if (!this.isAttached) return;
    this.isAttached = false;
    const { world, lightWorld, weather, worldUi } = this.parts.layers;
    // After an attach only `worldUi` and `ui` are left here. Inserting at 0, 1 and 2 pushes them
    // back, `worldUi` lands at 3, and `ui` is on top again.
    for (const [index, layer] of [world, lightWorld, weather, worldUi].entries()) this.addChildAt(layer, index);
  }

  writeRenderPipelinePostProcessState(state: PostProcessState): void {
    this.parts.weather.writePostProcessState(state);
  }

  override destroy(options?: DestroyOptions): void {
    // Taken from the options and not from `parts`, which may be unset if the constructor failed.
    const { input } = this.options;
    // Must come first: `super.destroy` can only reach the layers if they are children of this
    // screen again.
    this.detachRenderPipelineRoots();
    for (const loop of RUN_LOOPS) audioManager.setLoop(loop, false);
    input.setJoystickPreviewVisible(false);
    input.setJoystickEnabled(false);
    // `splice(0)` empties the list while handing out its parts, so that no part is destroyed
    // twice.
    for (const part of this.belongings.splice(0)) part.destroy();
    super.destroy(options);
  }
}
