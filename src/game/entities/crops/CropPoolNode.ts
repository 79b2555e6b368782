import type { DestroyOptions, Texture } from 'pixi.js';
import { Container, Sprite } from 'pixi.js';
import { GAME_COLORS } from '../../core/GameConstants.ts';
import type { Point } from '../../core/Geometry.ts';
import { clamp01 } from '../../core/Numbers.ts';
import { trackGameAllocation } from '../../core/ProfilerHooks.ts';
import type { CropType } from '../../levels/CropCatalog.ts';
import { isTreeLikeCropType } from '../../levels/CropCatalog.ts';
import type { CullBounds, DepthItem } from '../../world/DepthSorter.ts';
import type { CropMotion, CropPlants, HarvestPieceResult } from './CropPlants.ts';
import { CROP_POOL_OFFSET_Y, isRareCrop } from './CropPoolLayout.ts';
import { CropProgressRing } from './CropProgressRing.ts';
import type { CropSpawn } from './CropSpawn.ts';
import { getCropIndicatorTexture } from './CropTextures.ts';
import { ItemCropPool } from './ItemCropPool.ts';
import { RareCropMarks } from './RareCropMarks.ts';
import { TreeCropPlant } from './TreeCropPlant.ts';

const SHORTEST_STEP_MS = 120;
const LOWEST_SPEED_MULTIPLIER = 0.1;
/** Progress of a harvest step between two hit animations. */
const PROGRESS_PER_HIT = 0.24;
const CROWN = { x: 0, y: -46 };
/** The pool radius for which the glow pictures are drawn. */
const GLOW_RADIUS = 64;

export interface CropPoolNodeOptions {
  /** Called for each plant as it begins to appear, but not when harvested plants grow back. */
  onPieceSpawnStart?: (place: Readonly<Point>) => void;
  /** If set, a tree or bush shows this bird until its first hit. */
  treeBirdTexture?: Texture;
}

/**
 * A crop on the field: its plants, its glows and its harvest progress. The plants are depth-sorted in the world
 * (`getDepthItems`); the node itself holds only the glows under them.
 */
export class CropPoolNode extends Container {
  private readonly tree: TreeCropPlant | null;
  private readonly plants: CropPlants;
  private readonly ring = new CropProgressRing();
  private readonly rareMarks: RareCropMarks | null;
  private readonly depthItems: readonly DepthItem[];
  // Created on first use: most crops of a large field never need their glows.
  private targetGlow: Sprite | null = null;
  private abandonedGlow: Sprite | null = null;
  private readonly motion: CropMotion;
  private plantTint = 0xffffff;
  private harvestProgress = 0;
  private lastHitProgress = 0;
  private abandonedProgress = 0;

  constructor(
    readonly spawn: Readonly<CropSpawn>,
    { onPieceSpawnStart, treeBirdTexture }: CropPoolNodeOptions = {},
  ) {
    const { x, y, crop } = spawn;
    super({ label: labelOf(crop.type), x, y });
    trackGameAllocation('crop-node', 1, 1024);
    this.tree = isTreeLikeCropType(crop.type) ? new TreeCropPlant(spawn, onPieceSpawnStart, treeBirdTexture) : null;
    this.plants = this.tree ?? new ItemCropPool(spawn, onPieceSpawnStart);
    this.rareMarks = isRareCrop(spawn) ? new RareCropMarks() : null;
    this.depthItems = this.rareMarks ? this.addRareMarks(this.rareMarks) : this.plants.depthItems;
    this.ring.position.set(x, y);
    const phase = (0.031 * x + 0.017 * y) % Math.PI;
    this.motion = { seconds: 0, phase, offsetY: 0, pulse: 1, shake: 0, squash: 0 };
  }

  /** `seconds` is the world time, `step` the worker's movement in this frame. Out of view, only the growth advances. */
  update(dt: number, seconds: number, worker: Readonly<Point> | null, step: Readonly<Point> | null): void {
    const isInView = this.renderable;
    if (isInView) {
      this.writeMotion(seconds);
      this.updateMarks(seconds);
      this.tree?.feelWorker(dt, worker, step);
    }
    this.plants.update(dt, this.motion, isInView);
  }

  setTargeted(isTargeted: boolean): void {
    if (isTargeted) this.targetGlow ??= this.addGlow('targetGlow', GAME_COLORS.button);
    if (this.targetGlow) this.targetGlow.visible = isTargeted;
  }

  /** Sets the remaining share of the time until an abandoned crop grows back; 0 when it is not abandoned. */
  setAbandonedCooldownProgress(fraction: number): void {
    this.abandonedProgress = clamp01(fraction);
    if (this.abandonedProgress > 0) this.abandonedGlow ??= this.addGlow('abandonedGlow', GAME_COLORS.warning);
    if (this.abandonedGlow) this.abandonedGlow.visible = this.abandonedProgress > 0;
  }

  /** Shows the progress ring clear of the worker's face; hides it at 0 and 1. */
  setHarvestProgress(fraction: number, worker: Readonly<Point> | null = null): void {
    this.harvestProgress = clamp01(fraction);
    const { activeOffset } = this.plants;
    if (!activeOffset || this.harvestProgress === 0 || this.harvestProgress === 1) {
      this.lastHitProgress = 0;
      this.ring.hide();
      return;
    }
    this.ring.show(
      this.harvestProgress,
      this.tree ? CROWN : activeOffset,
      this.spawn.style?.progressColor ?? GAME_COLORS.button,
      worker,
    );
    if (this.harvestProgress - this.lastHitProgress < PROGRESS_PER_HIT) return;
    this.lastHitProgress = this.harvestProgress;
    this.plants.playHit?.();
  }

  /** World x of the plant that is being harvested. */
  get workX(): number {
    return this.x + (this.plants.activeOffset?.x ?? 0);
  }

  getHarvestStepMs(): number {
    const { crop, style } = this.spawn;
    const multiplier = Math.max(LOWEST_SPEED_MULTIPLIER, style?.harvestSpeedMultiplier ?? 1);
    return Math.max(SHORTEST_STEP_MS, crop.harvestTimeMs / this.plants.stepCount / multiplier);
  }

  /** Returns the progress for the ring: of the whole tree, or of the current plant for other crops. */
  getDisplayHarvestProgress(stepFraction: number): number {
    const { doneSteps, stepCount } = this.plants;
    const fraction = clamp01(stepFraction);
    return this.tree ? Math.min(1, (doneSteps + fraction) / stepCount) : fraction;
  }

  harvestCurrentPiece(worker?: Readonly<Point>): HarvestPieceResult {
    if (this.isFullyHarvested()) {
      return { position: { x: this.x, y: this.y }, finalPiece: true, treeStateChanged: false, treeFirstHit: false };
    }
    const result = this.plants.harvest(worker);
    if (!this.tree) this.setHarvestProgress(0);
    return result;
  }

  /** Restores the whole crop and returns how many plants or hits that undid. */
  resetHarvestedPieces(): number {
    const undone = this.plants.doneSteps;
    this.plants.regrow();
    this.setHarvestProgress(0);
    this.setAbandonedCooldownProgress(0);
    return undone;
  }

  isReadyForHarvest(): boolean {
    return this.plants.isReady();
  }

  isFullyHarvested(): boolean {
    return this.plants.doneSteps >= this.plants.stepCount;
  }

  /** Cut trees leave a stump and wheat leaves stubble. */
  staysVisibleAfterHarvest(): boolean {
    return this.tree !== null;
  }

  isFinalTreeHitPending(): boolean {
    return this.tree !== null && this.tree.doneSteps >= this.tree.stepCount - 1;
  }

  /** Returns where the worker's tool meets a standing tree; null for felled trees and all other crops. */
  getTreeImpactPoint(worker: Readonly<Point>): Point | null {
    return this.isFullyHarvested() ? null : (this.tree?.getImpactPoint(worker) ?? null);
  }

  getTreeImpactDirection(worker: Readonly<Point>): -1 | 1 {
    return this.tree?.getImpactDirection(worker) ?? 1;
  }

  getHarvestedPieceCount(): number {
    return this.plants.doneSteps;
  }

  /** Counts pieces as the quest cards do: a whole tree is one piece. */
  getCollectedPoolPieceCount(): number {
    return this.tree ? Number(this.isFullyHarvested()) : this.plants.doneSteps;
  }

  getPoolPieceCount(): number {
    return this.tree ? 1 : this.plants.stepCount;
  }

  getPoolCenter(): Point {
    return this.writePoolCenter({ x: 0, y: 0 });
  }

  writePoolCenter<T extends Point>(out: T): T {
    out.x = this.spawn.x;
    out.y = this.spawn.y + CROP_POOL_OFFSET_Y;
    return out;
  }

  getPoolRadius(): number {
    return this.plants.radius;
  }

  /** Multiplies the colours of the plants, to show light falling on them. */
  setPlantTint(tint: number): void {
    if (tint === this.plantTint) return;
    this.plantTint = tint;
    for (const { view } of this.plants.depthItems) view.tint = tint;
  }

  getDepthItems(): readonly DepthItem[] {
    return this.depthItems;
  }

  getDepthY(): number {
    return this.plants.depthY;
  }

  getCullBounds(): CullBounds {
    const reach = this.plants.radius + 18;
    return {
      left: -reach,
      right: reach,
      top: Math.min(-72, CROP_POOL_OFFSET_Y - reach),
      bottom: CROP_POOL_OFFSET_Y + reach,
    };
  }

  /** Returns the progress ring, which the caller adds to a layer above the world. */
  getProgressOverlay(): Container {
    return this.ring;
  }

  /** Returns sprites in world coordinates, which the caller adds to the ground layer. */
  getFloorDecorItems(): readonly Container[] {
    return this.tree?.floorDecor ?? [];
  }

  /** Also destroys the ring and the plants, which are not children of the node. */
  override destroy(options?: DestroyOptions): void {
    for (const view of [this.ring, ...this.depthItems.map((item) => item.view)]) {
      if (!view.destroyed) view.destroy({ children: true });
    }
    super.destroy(options);
  }

  private writeMotion(seconds: number): void {
    const { motion, harvestProgress } = this;
    const isWorkedOn = harvestProgress > 0 && harvestProgress < 1;
    motion.seconds = seconds;
    motion.offsetY = this.tree ? 0 : 0.7 * Math.sin(1.8 * seconds + motion.phase);
    motion.pulse = this.targetGlow?.visible ? 1.025 + 0.018 * Math.sin(6.4 * seconds) : 1;
    motion.shake = isWorkedOn ? 0.022 * Math.sin(18 * seconds) : 0;
    motion.squash = isWorkedOn ? 0.01 * Math.sin(16 * seconds) : 0;
  }

  private updateMarks(seconds: number): void {
    const { phase, pulse } = this.motion;
    this.rareMarks?.update(seconds, phase, pulse);
    if (!this.abandonedGlow?.visible) return;
    const beat = 0.5 + 0.5 * Math.sin(7.2 * seconds + phase);
    const urgency = 1 - this.abandonedProgress;
    this.abandonedGlow.alpha = 0.42 + beat * (0.18 + 0.16 * urgency);
    this.abandonedGlow.scale.set((this.plants.radius / GLOW_RADIUS) * (1 + beat * (0.018 + 0.026 * urgency)));
  }

  /** Adds the halo under the plants, and returns the marks in front of them as one more item. */
  private addRareMarks(marks: RareCropMarks): DepthItem[] {
    const { depthItems } = this.plants;
    const frontY = Math.max(...depthItems.map(({ getDepthY }) => getDepthY())) + 1;
    marks.position.copyFrom(this.position);
    this.addChild(marks.halo);
    return [
      ...depthItems,
      { view: marks, getDepthY: () => frontY, cullBounds: this.getCullBounds(), indexedCull: true },
    ];
  }

  private addGlow(key: 'targetGlow' | 'abandonedGlow', tint: number): Sprite {
    const glow = new Sprite({ texture: getCropIndicatorTexture(key), anchor: 0.5, y: CROP_POOL_OFFSET_Y, tint });
    glow.scale.set(this.plants.radius / GLOW_RADIUS);
    return this.addChildAt(glow, 0);
  }
}

function labelOf(type: CropType): string {
  if (type === 'Wheat') return 'wheat-crop-node';
  return isTreeLikeCropType(type) ? 'tree-crop-node' : 'crop-node';
}
