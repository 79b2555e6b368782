/*
 * Runs the watering garden frame by frame: it fills buckets while the worker stands in the well's
 * zone, pours one over a dry bed in reach, and hands grown beds over as crops. The load is just
 * `bucketCount`; the stack on the worker's back and the flying buckets are both made from it by
 * index. `update` first refreshes `playerLoad`, which the flights and drips read, and then lets
 * loading, watering and growth follow in that order. Flying buckets are only for show: the count
 * changes when a throw starts, not when it lands.
 */
import { Container } from 'pixi.js';
import type { Point } from '../../core/Geometry.ts';
import { distanceBetween, vectorLength } from '../../core/Geometry.ts';
import { randomBetween } from '../../core/Numbers.ts';
import { getPicture } from '../../engine/pictures/Pictures.ts';
import { audioManager } from '../../engine/sound/AudioManager.ts';
import type { CropType } from '../../levels/CropCatalog.ts';
import { WATER_LEVEL_CONFIG } from '../../levels/test/WaterLevel.ts';
import { MotionClock } from '../../ui/motion/MotionClock.ts';
import { animate } from '../../ui/motion/TimedMotion.ts';
import { createWellSpine, WELL_IDLE_ANIMATION, WELL_WORKING_ANIMATION } from '../../world/spine/SpineFactories.ts';
import { getWaterLevelTexture, getWaterStackTexture, WATER_STACK_KEYS } from '../../world/terrain/WaterTextures.ts';
import type { CarryStackItem } from '../worker/CarriedStack.ts';
import type { PlayerWorker } from '../worker/PlayerWorker.ts';
import { isWalking } from '../worker/Walking.ts';
import { DropZone } from './DropZone.ts';
import { standSpineOnFoot } from './SpineFoot.ts';
import { createThrownView, randomSpin, spotOnLoad, throwTo } from './ThrownThing.ts';
import { WaterCropSpot } from './WaterCropSpot.ts';
import { WaterParticles } from './WaterParticles.ts';

const { bucketCarryLimit, bucketLoadIntervalMs, grownCropType, wellZone, well, cropSpot, cropSpots } =
  WATER_LEVEL_CONFIG;
export const WELL_FOOT_Y = 42;
const BUCKET_SIZE = { width: 38, height: 44 };
/**
 * Shared by the flight and the fade of a poured bucket, so that both end together.
 */
const POUR_SECONDS = 0.32;
/** Progress of the flight to a bed from which on the emptied bucket fades out. */
const FADE_FROM = 0.78;
/**
 * Distance that the worker walks between two drops from a full bucket; `MOST_DRIPS_A_FRAME` avoids a shower at once.
 */
const DRIP_DISTANCE = 34;
/**
 * What exceeds this cap isn't lost; it stays in `dripDistance` for the next frames.
 */
const MOST_DRIPS_A_FRAME = 2;

export interface GrownCrop extends Point {
  id: string;
  cropType: CropType;
}

export interface WaterLevelMechanicOptions {
  player: PlayerWorker;
  /** Called when a bed has grown its crop, which is from then on an ordinary crop of the field. */
  spawnHarvestableCrop: (crop: GrownCrop) => void;
  /** Must fetch the buckets through `appendCarryStackItems`. */
  syncPlayerBackpackStack: (animateLast?: boolean) => void;
}

/** The watering garden: the worker fills buckets at the well and empties them over dry beds. */
export class WaterLevelMechanic {
  /** Lies under the worker, in world coordinates. */
  readonly view = new Container({ label: 'water-level-watering-crops', eventMode: 'none' });
  private readonly clock = new MotionClock(this.view);
  private readonly tooltips = new Container({
    label: 'water-level-crop-tooltips',
    eventMode: 'none',
    sortableChildren: true,
  });
  private readonly zone = new DropZone({
    ...wellZone,
    label: 'water-level-well-zone',
    pad: getPicture('test-level-55/drop-off-zone-small'),
    icon: getWaterLevelTexture('bucketIcon'),
    shimmer: 5.2,
  });
  /** Depth-sorted on its own by the run. */
  readonly well = new Container({ label: 'water-level-well', x: well.x, y: well.y });
  private readonly wellSpine = createWellSpine();
  private readonly flights = new Container({ label: 'water-level-watering-animations', sortableChildren: true });
  private readonly particles = new WaterParticles();
  private readonly spots = cropSpots.map((spot) => new WaterCropSpot(spot.id, spot));

  private elapsedSeconds = 0;
  private bucketCount = 0;
  /**
   * Time until the next bucket may be filled. It also keeps the well working for a moment after
   * the last one.
   */
  private loadCooldownSeconds = 0;
  private dripDistance = 0;
  private isWellWorking = false;
  /** World position of the worker's load, updated every frame because flying buckets follow it. */
  private readonly playerLoad: Point = { x: 0, y: 0 };

  constructor(private readonly options: WaterLevelMechanicOptions) {
    standSpineOnFoot(this.wellSpine, WELL_FOOT_Y, 'Well');
    this.well.addChild(this.wellSpine);
    const garden = new Container({ label: 'water-level-garden-spots', sortableChildren: true });
    garden.addChild(...this.spots);
    this.tooltips.addChild(...this.spots.map(({ tooltip }) => tooltip));
    // Later children are drawn on top, so buckets and water pass in front of the beds.
    this.view.addChild(garden, this.zone, this.well, this.flights, this.particles);
  }

  /** Returns the bubbles of the beds, which the caller adds above the worker. */
  getTooltipLayer(): Container {
    return this.tooltips;
  }

  /** `movement` is the worker's movement in this frame. */
  update(dt: number, movement: Readonly<Point>): void {
    const { player } = this.options;
    this.elapsedSeconds += dt;
    this.loadCooldownSeconds = Math.max(0, this.loadCooldownSeconds - dt);
    // Rewrites the same object, because the targets of buckets in flight hold a reference to it.
    // It comes before the clock so that they aim at this frame's position.
    player.writeBackpackTarget(this.playerLoad);
    this.clock.update(dt);
    if (isWalking(movement, dt)) this.dripOnTheWay(movement);
    this.particles.update(dt);
    // Dropping the wait here lets `loadBucket`, just below, fill a bucket in the same frame.
    if (this.zone.updatePlayer(dt, player)) this.loadCooldownSeconds = 0;
    this.loadBucket();
    this.showWell();
    // Before the loop, so a bed watered now already grows in this frame.
    this.waterNearestSpot();
    for (let i = 0; i < this.spots.length; i++) {
      const spot = this.spots[i];
      spot?.floatTooltip(this.elapsedSeconds, i);
      // `grow` returns true only once per bed, so no crop is spawned twice.
      if (spot?.grow(dt, this.elapsedSeconds)) this.handOver(spot);
    }
  }

  appendCarryStackItems(items: CarryStackItem[]): void {
    // Adds to the caller's list without clearing it. Indices run from 0, so a bucket keeps its
    // identity while others are added or removed above it.
    for (let i = 0; i < this.bucketCount; i++) items.push(createBucketItem(i));
  }

  getCarryStackFullness(): number {
    return this.bucketCount / bucketCarryLimit;
  }

  destroy(): void {
    // The well may have been moved out of `view` to another parent, so it is destroyed by itself.
    // The check skips nodes that are already gone.
    for (const node of [this.tooltips, this.well, this.view]) if (!node.destroyed) node.destroy({ children: true });
  }

  private loadBucket(): void {
    const { isPlayerInside } = this.zone;
    if (!isPlayerInside || this.bucketCount >= bucketCarryLimit || this.loadCooldownSeconds > 0) return;
    // Made before the count goes up, so it gets the new bucket's index: with 2 buckets carried, it
    // shows the picture of index 2, the same as the item that joins the stack.
    const view = createBucketView(this.bucketCount);
    this.bucketCount++;
    this.loadCooldownSeconds = bucketLoadIntervalMs / 1000;
    this.zone.pulse();
    // The count must already be raised, because the sync reads the buckets back through
    // `appendCarryStackItems`.
    this.options.syncPlayerBackpackStack(true);
    audioManager.play('crop-enter-bag', { playbackRate: randomBetween(1.08, 1.22) });
    // `throwTo` takes the start of the flight from the view, so this has to come first.
    view.position.set(well.x + well.outputOffset.x, well.y + well.outputOffset.y);
    this.flights.addChild(view);
    const seconds = randomBetween(0.24, 0.36);
    throwTo(view, {
      to: spotOnLoad(this.playerLoad),
      seconds,
      height: randomBetween(56, 74),
      spin: randomSpin(0.55, 0.9),
      startScale: 0.58,
      peakScale: 0.24,
      endScale: 0.72,
      onLand: () => {
        // Splash before destroying: the position is read from the view, which has followed the
        // worker up to here.
        this.particles.splash(view.x, view.y);
        view.destroy({ children: true });
      },
    });
    const fadeIn = (t: number) => {
      view.alpha = 0.7 + 0.3 * t;
    };
    // Sets the first value by hand, so the bucket isn't fully opaque until the first animation
    // step.
    fadeIn(0);
    animate(view, { seconds, onStep: fadeIn });
  }

  private showWell(): void {
    const isBusy = this.loadCooldownSeconds > 0;
    // Standing in the zone with a full load doesn't count as work, but the wait after the last
    // bucket does, so the animation doesn't break off the moment the load is full.
    const isWorking = isBusy || (this.zone.isPlayerInside && this.bucketCount < bucketCarryLimit);
    this.zone.updateLight(isBusy);
    const { pulseHeight } = this.zone;
    this.well.scale.set(1 + 0.035 * pulseHeight, 1 - 0.025 * pulseHeight);
    // Only a change sets the animation; setting it every frame would restart the loop each time.
    if (isWorking === this.isWellWorking) return;
    this.isWellWorking = isWorking;
    this.wellSpine.state.setAnimation(0, isWorking ? WELL_WORKING_ANIMATION : WELL_IDLE_ANIMATION, true);
  }

  /** Waters at most one bed per frame, so that several beds get their water one after another. */
  private waterNearestSpot(): void {
    if (this.bucketCount === 0) return;
    const { player } = this.options;
    let nearest: WaterCropSpot | null = null;
    let least = Infinity;
    for (const spot of this.spots) {
      const distance = distanceBetween(spot, player);
      // Of two dry beds in reach, 30 and 20 away, the second replaces the first; at equal
      // distances the earlier one in the list stays.
      if (!spot.isDry || distance > cropSpot.triggerRadius || distance >= least) continue;
      nearest = spot;
      least = distance;
    }
    if (nearest) this.waterSpot(nearest);
  }

  private waterSpot(spot: WaterCropSpot): void {
    // Lowered first, so the thrown bucket is the top one: with 3 carried, the count becomes 2 and
    // the view gets index 2, which the sync then no longer puts on the stack.
    this.bucketCount--;
    const view = createBucketView(this.bucketCount);
    // A fixed point, unlike the moving target of a filled bucket. The hop of the bed therefore
    // doesn't shift the flight or the flush.
    const target = { x: spot.x, y: spot.y - 8 };
    spot.water();
    this.options.syncPlayerBackpackStack();
    view.position.copyFrom(spotOnLoad(this.playerLoad));
    this.flights.addChild(view);
    throwTo(view, {
      to: target,
      seconds: POUR_SECONDS,
      height: 42,
      spin: randomSpin(0.72, 1.17),
      startScale: 0.78,
      peakScale: 0.32,
      endScale: 0.78,
      onLand: () => {
        this.particles.flush(target.x, target.y);
        view.destroy({ children: true });
      },
    });
    animate(view, {
      seconds: POUR_SECONDS,
      onStep: (t) => {
        // Stays at 1 up to a progress of 0.78 and then falls evenly: at 0.89 it is 0.11 / 0.22 =
        // 0.5.
        view.alpha = Math.min(1, (1 - t) / (1 - FADE_FROM));
      },
    });
    audioManager.play('pop', { volumeMultiplier: 0.7, playbackRate: randomBetween(1.12, 1.32) });
  }

  private handOver({ id, x, y }: WaterCropSpot): void {
    this.options.spawnHarvestableCrop({ id: `${id}-harvestable`, cropType: grownCropType, x, y });
    audioManager.play('pop', { volumeMultiplier: 0.58, playbackRate: randomBetween(1.24, 1.4) });
  }

  private dripOnTheWay(movement: Readonly<Point>): void {
    if (this.bucketCount === 0) {
      // Forgets the rest, so a new load starts with a full stretch before its first drop.
      this.dripDistance = 0;
      return;
    }
    const distance = vectorLength(movement);
    this.dripDistance += distance;
    // With 30 left over and a step of 80 the sum is 110: two drops leave 42, enough for another
    // drop in the next frame of walking. `distance` must not be zero here, as it scales the
    // movement to a direction.
    for (let i = 0; i < MOST_DRIPS_A_FRAME && this.dripDistance >= DRIP_DISTANCE; i++) {
      this.dripDistance -= DRIP_DISTANCE;
      this.particles.drip(this.playerLoad.x, this.playerLoad.y, movement.x / distance, movement.y / distance);
    }
  }
}

/**
 * Used for flying buckets and for stack items alike, so both show the same picture for an index.
 * The keys repeat when the index runs past the list.
 */
function bucketKey(index: number): (typeof WATER_STACK_KEYS)[number] {
  return WATER_STACK_KEYS[index % WATER_STACK_KEYS.length] ?? 'stackable-bucket-1';
}

function createBucketView(index: number): Container {
  return createThrownView(getWaterStackTexture(bucketKey(index)), BUCKET_SIZE);
}

function createBucketItem(index: number): CarryStackItem {
  return {
    identity: `water-level-water-${index}`,
    assetKey: bucketKey(index),
    color: 0x5fc8ff,
    label: 'W',
    priority: 10,
    sizeCells: 1,
  };
}
