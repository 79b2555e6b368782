import { PLAYER_SPEED } from '../../core/GameConstants.ts';
import type { Point } from '../../core/Geometry.ts';
import { distanceBetween } from '../../core/Geometry.ts';
import { hapticsService } from '../../engine/HapticsService.ts';
import type { RunContext } from './RunContext.ts';
import { scarecrowTickSeconds, timerTickSeconds } from './rules/BoosterEffects.ts';
import { newLowTimeWarnings } from './rules/LowTimeWarnings.ts';

/** A worker who came less far than this in a frame stands still. */
const LEAST_MOVE = 0.8;
const STANDING: Readonly<Point> = { x: 0, y: 0 };

/**
 * One frame of a run. Each step reads what the steps before it wrote, so their order is part of the rules. What happens
 * depends on how the run stands: ended, paused, held by a tutorial, under the open backpack, before the worker has
 * arrived, or playing.
 */
export class RunFrame {
  private areAnimationsPaused = false;
  private readonly playedTimeWarnings = new Set<number>();
  /** What the worker's moves are announced with. */
  private readonly place: Readonly<{ levelId: string }>;

  constructor(private readonly run: RunContext) {
    this.place = { levelId: run.level.id };
  }

  updateRunFrame(dt: number): void {
    const { state, hud, input, field, intro } = this.run;
    const isBackpackOpen = hud.isBackpackOverlayVisible();
    const isHeld = state.paused || state.tutorialPaused || isBackpackOpen;
    this.setAnimationsPaused(isHeld && !state.finished);
    input.setJoystickEnabled(!isHeld && !state.finished);
    field.updateThornyBushSpawnAnimations(dt);
    field.updateWaterWaves(dt);

    if (state.finished) this.showEnd(dt);
    else if (state.paused) this.waitInPause(dt);
    else if (state.tutorialPaused) this.waitForTutorial(dt, isBackpackOpen);
    else if (isBackpackOpen) this.waitForBackpack(dt);
    else if (intro.isHopping) this.enter(dt);
    else this.play(dt);
  }

  private showEnd(dt: number): void {
    const { state, player, extraction, culling, footprints, camera, boosts, hudFeed } = this.run;
    const { flyouts, collection, bags, particles, floats, ending } = this.run;
    state.pulseSeconds += dt;
    player.update(dt, STANDING);
    extraction.updateExtractionDive(dt);
    culling.updateDepthSorting();
    this.updateSurroundings(dt);
    footprints.updateFootprintFades(dt);
    camera.updateScreenShake(dt);
    boosts.updateBoosterEffects(dt);
    flyouts.updateHudFlyouts(dt);
    collection.updateCollectionEffects(dt);
    bags.updateDroppedBags(dt);
    particles.updateParticles(dt);
    floats.updateFloatEffects(dt);
    hudFeed.updateHud();
    ending.updateEnding(dt);
  }

  private waitInPause(dt: number): void {
    this.run.weather.updateRain(dt);
    this.run.tutorials.overlay.update(dt);
  }

  /** The entrance is not held up. */
  private waitForTutorial(dt: number, isBackpackOpen: boolean): void {
    const { intro, weather, hudFeed, tutorials } = this.run;
    if (intro.isHopping || intro.isRunning) this.enter(dt);
    else weather.updateRain(dt);
    if (isBackpackOpen) hudFeed.updateHud();
    tutorials.updateRunTutorials(dt);
  }

  private waitForBackpack(dt: number): void {
    const { weather, hudFeed, tutorials, flyouts } = this.run;
    weather.updateRain(dt);
    hudFeed.updateHud();
    tutorials.updateRunTutorials(dt);
    flyouts.updateHudFlyouts(dt);
  }

  private enter(dt: number): void {
    const { intro, culling, camera, hudFeed } = this.run;
    intro.updateIntro(dt);
    this.passTime(dt);
    intro.updateEntranceHop(dt);
    culling.updateDepthSorting();
    camera.updateCamera(dt);
    this.updateSurroundings(dt);
    this.updatePointers();
    hudFeed.updateHud();
  }

  private play(dt: number): void {
    const { state, intro, boosts, extraction, ending, tutorials, hudFeed, floats } = this.run;
    // Read before the boosters' own time passes, so that their last frame counts whole.
    const isFrozen = boosts.isFrozen;
    intro.updateIntro(dt);
    this.passTime(dt);
    this.movePlayer(dt);
    this.followPlayer(dt);
    this.updateWorld(dt);
    this.updateThreats(dt, isFrozen);
    if (state.finished) {
      floats.updateFloatEffects(dt);
      return;
    }
    const isExtracting = extraction.updateExtraction(dt);
    if (!state.finished) this.tickTimer(timerTickSeconds(dt, isFrozen, isExtracting));
    this.updatePointers();
    boosts.updateBoosterEffects(dt);
    floats.updateFloatEffects(dt);
    if (!state.finished && state.secondsRemaining <= 0) {
      ending.finishRun(false, 'timer');
      return;
    }
    tutorials.updateRunTutorials(dt);
    hudFeed.updateHud();
  }

  /** Whatever runs on while the worker stands, or hops. */
  private passTime(dt: number): void {
    const { state, health, extraction, camera, boosts, flyouts } = this.run;
    health.updateHealthRegen(dt);
    state.pulseSeconds += dt;
    extraction.updateGateIndicators();
    camera.updateScreenShake(dt);
    boosts.updateBoosterTimers(dt);
    flyouts.updateHudFlyouts(dt);
  }

  private movePlayer(dt: number): void {
    const { state, player, input, driver, boosts, events, movement } = this.run;
    const { movementVector, previousPlayerPosition, playerMovementDelta } = state;
    driver.updatePerformanceCollectionDriver();
    previousPlayerPosition.x = player.x;
    previousPlayerPosition.y = player.y;
    input.writeMovementVector(movementVector);
    player.update(dt, movementVector, PLAYER_SPEED * boosts.getEffectiveMovementSpeedMultiplier());
    const isSteered = movementVector.x !== 0 || movementVector.y !== 0;
    if (isSteered) events.emit('run:player-moved', this.place);
    movement.resolveWorldCollision(previousPlayerPosition);
    playerMovementDelta.x = player.x - previousPlayerPosition.x;
    playerMovementDelta.y = player.y - previousPlayerPosition.y;
  }

  private followPlayer(dt: number): void {
    const { spiders, footprints, camera, grass } = this.run;
    spiders.updatePlayerTrail(dt);
    footprints.updateFootprints(dt);
    camera.updateCameraZoom(dt);
    camera.updateCamera(dt);
    grass.updatePlayerGrassStealth();
    this.updateSurroundings(dt);
  }

  private updateWorld(dt: number): void {
    const { state, player, bags, pickups, tiers, crops, culling, harvest, collection, mechanics, particles } = this.run;
    const isMoving = distanceBetween(player, state.previousPlayerPosition) > LEAST_MOVE;
    bags.updateBackpackEffects(dt, isMoving);
    pickups.updatePickups(dt);
    tiers.updateScannerArrow();
    crops.updateCrops(dt);
    culling.updateDepthSorting();
    culling.updateWorkerCover(dt);
    harvest.updateCropPoolResetStates(dt);
    harvest.updateHarvest(dt);
    collection.updateCollectionEffects(dt);
    mechanics.updateMechanics(dt);
    bags.updateDroppedBags(dt);
    particles.updateParticles(dt);
  }

  private updateThreats(dt: number, isFrozen: boolean): void {
    const { scarecrow, tiers, hazards, spiders, health, movement } = this.run;
    scarecrow.updateScarecrow(scarecrowTickSeconds(dt, isFrozen));
    tiers.updateAwakeningEvents();
    tiers.checkAwakeningTierCrossing();
    hazards.updateHazards(dt, isFrozen);
    spiders.updateSpiderDangerFeedback(dt);
    health.updatePaidPlayOnProtection(dt);
    // A blow or a tree that has just come up may have left him inside something.
    movement.resolveWorldCollision();
  }

  private tickTimer(seconds: number): void {
    const { state, level, hud } = this.run;
    const before = state.secondsRemaining;
    state.secondsRemaining = Math.max(0, before - seconds);
    state.elapsedSeconds += seconds;
    const { playedTimeWarnings } = this;
    const warnings = newLowTimeWarnings(before, state.secondsRemaining, level.durationSeconds, playedTimeWarnings);
    if (warnings.length === 0) return;
    for (const warning of warnings) playedTimeWarnings.add(warning);
    hud.playTimerWarningPop();
    hapticsService.timerWarning();
  }

  private updateSurroundings(dt: number): void {
    const { grass, lanterns, weather } = this.run;
    grass.updateReactiveGrass(dt);
    lanterns.updateLanternLights(dt);
    weather.updateWeatherMood(dt);
    weather.updateRain(dt);
  }

  private updatePointers(): void {
    this.run.gateArrow.updateGateArrow();
    this.run.gateArrow.updateWindmillPointer();
  }

  private setAnimationsPaused(isPaused: boolean): void {
    if (isPaused === this.areAnimationsPaused) return;
    this.areAnimationsPaused = isPaused;
    const { player, hazards, scarecrow } = this.run;
    player.setAnimationPaused(isPaused);
    hazards.setAnimationPaused(isPaused);
    scarecrow.setAnimationPaused(isPaused);
  }
}
