import { lerpColor } from '../../../core/Colors.ts';
import type { Point } from '../../../core/Geometry.ts';
import { hashString32 } from '../../../core/Hashing.ts';
import { randomBetween } from '../../../core/Numbers.ts';
import { audioManager } from '../../../engine/sound/AudioManager.ts';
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
import type { RunBasics } from '../RunBasics.ts';
import { CropFinder, distanceToPool } from './CropFinder.ts';

const TREES_PER_BIRD = 5;
/** Height of a tree with a bird, relative to a tree of size 1. */
const ROOM_FOR_BIRD = 1.2;
/** New crops appear in a wave that starts at the worker. In pixels per second. */
const SPROUTING_SPEED = 900;
const SPROUTING_SECONDS = 0.6;
/** Time after which every plant of a crop has appeared. */
const GROWN_SECONDS = 2;
/** Crops within this distance react to the worker and are updated every frame. All others only sway, and take turns. */
const LIVELY_DISTANCE = 120;
const TURN_FIELD = 56;
/** Tint at night of crops that no goal asks for, so that the wanted ones stand out. */
const NIGHT_TINT = 0x7c80b8;
const NIGHT_STEPS = 24;
/** Greater than the height of any field. */
const UNDER_ALL = 10000;
/** Minimum time between two pop sounds, because many plants can appear at once. */
const POP_PAUSE_SECONDS = 0.05;

interface CropSpawnsNeeds
  extends Pick<
    RunBasics,
    'level' | 'facts' | 'state' | 'worker' | 'layers' | 'tiers' | 'goals' | 'camera' | 'culling' | 'movement'
  > {
  weather: RunWeather;
  lanterns: RunLanterns;
}

/** Owns the crops on the field: lets them appear, updates them, and finds those near the worker. */
export class CropSpawns {
  private readonly finder = new CropFinder();
  /** Crops that cannot be harvested until the worker has left their pool once. */
  private readonly locked = new Set<CropPoolNode>();
  /** Crops for the goals, which no tree may hide. Includes those that appear later. */
  private readonly wantedCrops: readonly CropPlacement[];
  /** Crops that have not appeared yet, and the radius of the wave that lets them appear. */
  private readonly seeds = new Set<CropPoolNode>();
  private sproutingDistance = 0;
  private popPauseSeconds = 0;
  /** While this is above 0, new crops are appearing, and all crops in view are updated every frame. */
  private sproutingSeconds = 0;
  /** Group of distant crops that is updated in this frame, and the time since the last update of each group. */
  private turn = 0;
  private readonly waitingSeconds = [0, 0, 0];

  constructor(private readonly needs: CropSpawnsNeeds) {
    const { level, tiers, goals } = needs;
    this.wantedCrops = tiers.allCrops.filter(
      ({ cropType }) => goals.isWanted(cropType) && !isTreeLikeCropType(cropType),
    );
    for (const placement of level.cropPlacements) this.addCropPlacement(placement);
  }

  /** All crops, oldest first. */
  get list(): readonly CropPoolNode[] {
    return this.finder.list;
  }

  addCropPlacement(placement: Readonly<CropPlacement>, { playSpawnPop = true } = {}): void {
    const { movement, facts } = this.needs;
    const { id, x, y, cropType, treeSkin } = placement;
    const style = resolvePlacementCropStyle(placement, facts.gardenBedMode);
    const largestSize = isTreeOrBushPlacement(placement) ? largestTreeBefore(this.wantedCrops, placement) : undefined;
    this.addCropSpawn({ id, x, y, crop: getCropDefinition(cropType), treeSkin, style, largestSize }, playSpawnPop);
    movement.addTreeCropBlocker(placement);
  }

  private addCropSpawn(spawn: CropSpawn, playSpawnPop: boolean): void {
    const { culling, layers } = this.needs;
    const crop = new CropPoolNode(spawn, {
      onPieceSpawnStart: playSpawnPop ? (place) => this.playPop(place) : undefined,
      treeBirdTexture: this.shouldTreeSpawnHaveBird(spawn) ? treeBirdTexture() : undefined,
    });
    this.finder.add(crop);
    this.seeds.add(crop);
    for (const view of crop.getFloorDecorItems()) layers.decor.addChild(view);
    for (const item of [createGlowItem(crop), ...crop.getDepthItems()]) culling.registerDepthItem(item);
    layers.worldUi.addChildAt(crop.getProgressOverlay(), 0);
  }

  removeCrop(crop: CropPoolNode): void {
    const { culling } = this.needs;
    this.finder.remove(crop);
    this.seeds.delete(crop);
    for (const { view } of crop.getDepthItems()) culling.removeDepthItem(view);
    culling.removeDepthItem(crop);
    crop.destroy({ children: true });
  }

  /** Updates only the crops in view, so that a large field takes no more time than a small one. */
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
      crop.update(isLively ? dt : swaySeconds, state.pulseSeconds, worker, state.playerMovementDelta);
    }
    for (const crop of this.locked) if (distanceToPool(worker, crop) > crop.getPoolRadius()) this.locked.delete(crop);
  }

  /** Returns the crop in whose pool the worker stands, unless it is locked. */
  getNearestHarvestableCrop(): CropPoolNode | null {
    return this.finder.findHarvestable(this.needs.worker, this.locked);
  }

  /** Returns the crop that the worker is about to reach. */
  getNearestPreviewCrop(): CropPoolNode | null {
    return this.finder.findPreview(this.needs.worker);
  }

  getNearestRareCrop(): CropPoolNode | null {
    return this.finder.findRare(this.needs.worker);
  }

  /** Returns the item type that goals and the backpack use for the crop's harvest. */
  getHarvestedItemType({ spawn }: CropPoolNode): ItemType {
    return treeCropDisplayName(spawn.crop.type, spawn.treeSkin);
  }

  /** Keeps a crop that appears under the worker from being harvested before he has left it once. */
  lockUntilLeft(cropId: string): void {
    for (const crop of this.list) if (crop.spawn.id === cropId) this.locked.add(crop);
  }

  /** Whether a tree has a bird until its first hit: about one in five, unless the bird would hide a wanted crop. */
  shouldTreeSpawnHaveBird({ id, crop, largestSize = ROOM_FOR_BIRD }: Readonly<CropSpawn>): boolean {
    return isPlainTreeCropType(crop.type) && largestSize >= ROOM_FOR_BIRD && hashString32(id) % TREES_PER_BIRD === 0;
  }

  /** Returns a lighter tint near lamps. It changes in steps, because each new tint is written to every plant. */
  private getNightTint(place: Readonly<Point>): number {
    const { darkness } = this.needs.weather;
    if (darkness === 0) return 0xffffff;
    const share = darkness * (1 - this.needs.lanterns.getLightAt(place));
    return lerpColor(0xffffff, NIGHT_TINT, Math.round(share * NIGHT_STEPS) / NIGHT_STEPS);
  }

  /** Selects the next group and returns the time since its last update. */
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
      // Crops outside the view are fully grown at once.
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

/** Returns the crop's group. Neighbouring squares have different ones, which spreads the work over the frames. */
function turnOf({ x, y }: Readonly<Point>): number {
  return (Math.floor(x / TURN_FIELD) + Math.floor(y / TURN_FIELD)) % 3;
}

/** The node itself contains only the crop's glows on the ground, which are drawn under everything else. */
function createGlowItem(crop: CropPoolNode): DepthItem {
  return {
    view: crop,
    getDepthY: () => crop.getDepthY() - UNDER_ALL,
    cullBounds: crop.getCullBounds(),
    indexedCull: true,
  };
}
