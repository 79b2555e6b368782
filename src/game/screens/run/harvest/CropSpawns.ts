import { lerpColor } from '../../../core/Colors.ts';
import type { Point } from '../../../core/Geometry.ts';
import { hashString32 } from '../../../core/Hashing.ts';
import { randomBetween } from '../../../core/Numbers.ts';
import { audioManager } from '../../../engine/AudioManager.ts';
import { CropPoolNode } from '../../../entities/crops/CropPoolNode.ts';
import type { CropSpawn } from '../../../entities/crops/CropSpawn.ts';
import type { ItemType } from '../../../levels/CropCatalog.ts';
import { getCropDefinition, isPlainTreeCropType, isTreeLikeCropType } from '../../../levels/CropCatalog.ts';
import { isTreeOrBushPlacement, resolvePlacementCropStyle } from '../../../levels/CropPlacements.ts';
import type { CropPlacement } from '../../../levels/LevelDefinition.ts';
import { treeCropDisplayName } from '../../../levels/TreeCrops.ts';
import { largestTreeBefore } from '../../../levels/TreePlan.ts';
import type { DepthItem } from '../../../world/DepthSorter.ts';
import { treeBirdTexture } from '../../../world/textures/EffectTextures.ts';
import { isPointNearViewport } from '../../../world/WorldViewport.ts';
import type { RunLanterns } from '../field/RunLanterns.ts';
import type { RunWeather } from '../field/RunWeather.ts';
import type { WorldCulling } from '../field/WorldCulling.ts';
import type { RunCamera } from '../RunCamera.ts';
import type { RunContext } from '../RunContext.ts';
import type { RunGoals } from '../RunGoals.ts';
import type { RunMovement } from '../RunMovement.ts';
import type { LevelTiers } from '../threats/LevelTiers.ts';
import { CropFinder, distanceToPool } from './CropFinder.ts';

const TREES_PER_BIRD = 5;
/** A bird sits so much higher than a tree of size 1. */
const ROOM_FOR_BIRD = 1.2;
/** New crops come up in a wave that runs out from the worker, in pixels a second. */
const SPROUTING_SPEED = 900;
/** How long one crop takes to come up. */
const SPROUTING_SECONDS = 0.6;
/** By then every plant of a crop has come up. */
const GROWN_SECONDS = 2;
/** Within it crops may feel the worker or his tool. All others just sway in the wind, and take turns at it. */
const LIVELY_DISTANCE = 120;
const TURN_FIELD = 56;
/** Crops that the goals do not ask for stand back at night, so that the others shine. */
const NIGHT_TINT = 0x7c80b8;
const NIGHT_STEPS = 24;
/** More than any field is high. */
const UNDER_ALL = 10000;
/** Many plants that come up at once pop one after another. */
const POP_PAUSE_SECONDS = 0.05;

interface CropSpawnsNeeds extends Pick<RunContext, 'level' | 'facts' | 'state' | 'worker' | 'layers'> {
  tiers: LevelTiers;
  goals: RunGoals;
  camera: RunCamera;
  culling: WorldCulling;
  movement: RunMovement;
  weather: RunWeather;
  lanterns: RunLanterns;
}

/** The crops on the field: how they come up, and which of them is near the worker. */
export class CropSpawns {
  private readonly finder = new CropFinder();
  /** Each until the worker has left its pool once. */
  private readonly locked = new Set<CropPoolNode>();
  private readonly itemTypes = new Map<CropPoolNode, ItemType>();
  /** No tree may hide them, nor those that are still to come. */
  private readonly wantedCrops: readonly CropPlacement[];
  /** Still in the ground, and how far the wave that wakes them has come. */
  private readonly seeds = new Set<CropPoolNode>();
  private sproutingDistance = 0;
  private popPauseSeconds = 0;
  /** While some come up, all are drawn at their smoothest. */
  private sproutingSeconds = 0;
  /** Whose turn it is to sway, and for how long the crops of each turn have waited. */
  private turn = 0;
  private readonly waitingSeconds = [0, 0, 0];

  constructor(private readonly needs: CropSpawnsNeeds) {
    const { level, tiers, goals } = needs;
    this.wantedCrops = tiers.allCrops.filter(
      ({ cropType }) => goals.isWanted(cropType) && !isTreeLikeCropType(cropType),
    );
    for (const placement of level.cropPlacements) this.addCropPlacement(placement);
  }

  /** The oldest first. */
  get list(): readonly CropPoolNode[] {
    return this.finder.list;
  }

  addCropPlacement(placement: Readonly<CropPlacement>): void {
    const { culling, layers, movement, facts } = this.needs;
    const { id, x, y, cropType, treeSkin } = placement;
    const style = resolvePlacementCropStyle(placement, facts.gardenBeds);
    const largestSize = isTreeOrBushPlacement(placement) ? largestTreeBefore(this.wantedCrops, placement) : undefined;
    const spawn = { id, x, y, crop: getCropDefinition(cropType), treeSkin, style, largestSize };
    const crop = new CropPoolNode(spawn, {
      onPieceSpawnStart: (place) => this.playPop(place),
      treeBirdTexture: this.hasBird(spawn) ? treeBirdTexture() : undefined,
    });
    this.finder.add(crop);
    this.itemTypes.set(crop, treeCropDisplayName(cropType, treeSkin));
    this.seeds.add(crop);
    for (const view of crop.getFloorDecorItems()) layers.decor.addChild(view);
    for (const item of [createGlowItem(crop), ...crop.getDepthItems()]) culling.registerDepthItem(item);
    layers.worldUi.addChildAt(crop.getProgressOverlay(), 0);
    movement.addTreeCropBlocker(placement);
  }

  /** Takes it off the field for good. */
  removeCrop(crop: CropPoolNode): void {
    const { culling } = this.needs;
    this.finder.remove(crop);
    this.itemTypes.delete(crop);
    this.seeds.delete(crop);
    for (const { view } of crop.getDepthItems()) culling.removeDepthItem(view);
    culling.removeDepthItem(crop);
    crop.destroy({ children: true });
  }

  /** Crops live only in view of the camera, so that a large field costs no more than a small one. */
  update(dt: number): void {
    const { culling, state, worker, goals } = this.needs;
    this.popPauseSeconds -= dt;
    this.sproutingSeconds -= dt;
    if (this.seeds.size > 0) this.sprout(dt);
    const swaySeconds = this.takeTurn(dt);
    const { x, y } = worker;
    for (const crop of this.finder.findNearView(culling.getScreenView())) {
      if (this.seeds.size > 0 && this.seeds.has(crop)) continue;
      const { spawn } = crop;
      const isBesideWorker = Math.abs(spawn.x - x) < LIVELY_DISTANCE && Math.abs(spawn.y - y) < LIVELY_DISTANCE;
      const isLively = isBesideWorker || this.sproutingSeconds > 0;
      if (!isLively && turnOf(spawn) !== this.turn) continue;
      crop.setPlantTint(goals.isWanted(this.getHarvestedItemType(crop)) ? 0xffffff : this.getNightTint(spawn));
      crop.update(isLively ? dt : swaySeconds, state.pulseSeconds, worker, state.workerMovementDelta);
    }
    for (const crop of this.locked) if (distanceToPool(worker, crop) > crop.getPoolRadius()) this.locked.delete(crop);
  }

  /** The crop in whose pool the worker stands. */
  getNearestHarvestableCrop(): CropPoolNode | null {
    return this.finder.findHarvestable(this.needs.worker, this.locked);
  }

  /** The crop that he is about to reach. */
  getNearestPreviewCrop(): CropPoolNode | null {
    return this.finder.findPreview(this.needs.worker);
  }

  getNearestRareCrop(): CropPoolNode | null {
    return this.finder.findRare(this.needs.worker);
  }

  /** What goals and the backpack count its harvest as. */
  getHarvestedItemType(crop: CropPoolNode): ItemType {
    return this.itemTypes.get(crop) ?? crop.spawn.crop.type;
  }

  /** A crop that grows up under the worker's feet is not harvested before he has left it once. */
  lockUntilLeft(cropId: string): void {
    for (const crop of this.list) if (crop.spawn.id === cropId) this.locked.add(crop);
  }

  /** One tree in five carries one, until it is hit. It too must not hide a wanted crop. */
  hasBird({ id, crop, largestSize = ROOM_FOR_BIRD }: Readonly<CropSpawn>): boolean {
    return isPlainTreeCropType(crop.type) && largestSize >= ROOM_FOR_BIRD && hashString32(id) % TREES_PER_BIRD === 0;
  }

  /** Lamps shine on the plants around them. In steps, since each new tint is written to every plant. */
  private getNightTint(place: Readonly<Point>): number {
    const { darkness } = this.needs.weather;
    if (darkness === 0) return 0xffffff;
    const share = darkness * (1 - this.needs.lanterns.getLightAt(place));
    return lerpColor(0xffffff, NIGHT_TINT, Math.round(share * NIGHT_STEPS) / NIGHT_STEPS);
  }

  /** Tells how long the crops whose turn it is now have waited for it. */
  private takeTurn(dt: number): number {
    const { waitingSeconds } = this;
    for (let turn = 0; turn < waitingSeconds.length; turn++) waitingSeconds[turn] = (waitingSeconds[turn] ?? 0) + dt;
    this.turn = (this.turn + 1) % waitingSeconds.length;
    const waited = waitingSeconds[this.turn] ?? dt;
    waitingSeconds[this.turn] = 0;
    return waited;
  }

  private sprout(dt: number): void {
    const { worker, culling, state } = this.needs;
    const view = culling.getScreenView();
    this.sproutingDistance += dt * SPROUTING_SPEED;
    for (const crop of this.seeds) {
      if (distanceToPool(worker, crop) > this.sproutingDistance) continue;
      this.seeds.delete(crop);
      this.sproutingSeconds = SPROUTING_SECONDS;
      // Where nobody sees it come up, it is grown at once.
      if (!isPointNearViewport(crop, view, 0)) crop.update(GROWN_SECONDS, state.pulseSeconds, null, null);
    }
    if (this.seeds.size === 0) this.sproutingDistance = 0;
  }

  private playPop(place: Readonly<Point>): void {
    if (this.popPauseSeconds > 0 || !isPointNearViewport(place, this.needs.camera.viewport, 0)) return;
    this.popPauseSeconds = POP_PAUSE_SECONDS;
    audioManager.play('pop', { playbackRate: randomBetween(0.9, 1.2) });
  }
}

/** Neighbours have different turns, so that each frame has as much to do as the next. */
function turnOf({ x, y }: Readonly<Point>): number {
  return (Math.floor(x / TURN_FIELD) + Math.floor(y / TURN_FIELD)) % 3;
}

/** The node itself: what glows on the ground, under all that stands there. */
function createGlowItem(crop: CropPoolNode): DepthItem {
  return {
    view: crop,
    getDepthY: () => crop.getDepthY() - UNDER_ALL,
    cullBounds: crop.getCullBounds(),
    indexedCull: true,
  };
}
