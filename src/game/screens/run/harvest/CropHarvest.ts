import type { Point } from '../../../core/Geometry.ts';
import { hapticsService } from '../../../engine/page/HapticsService.ts';
import { audioManager } from '../../../engine/sound/AudioManager.ts';
import type { BackpackItem } from '../../../entities/backpack/BackpackItem.ts';
import { assignBackpackItem, CROP_CATEGORY } from '../../../entities/backpack/BackpackItem.ts';
import type { CropPoolNode } from '../../../entities/crops/CropPoolNode.ts';
import type { ItemType } from '../../../levels/CropCatalog.ts';
import { ITEM_DEFINITIONS } from '../../../levels/CropCatalog.ts';
import type { TreeCropParticleKind } from '../../../world/textures/EffectTextures.ts';
import type { BoosterUse } from '../boosters/BoosterUse.ts';
import type { HarvestParticles } from '../field/HarvestParticles.ts';
import type { RunBasics } from '../RunBasics.ts';
import { harvestStepSeconds } from '../rules/BoosterEffects.ts';
import { CropRegrowth } from './CropRegrowth.ts';
import type { CropSpawns } from './CropSpawns.ts';
import type { ItemCollection } from './ItemCollection.ts';
import { QuestPoolFeed } from './QuestPoolFeed.ts';

const TREE_CUT_SOUND = { volumeMultiplier: 0.88 };
const CROP_HIT_SOUND = { volumeMultiplier: 0.44 };
/** Awakening points from which harvested crops are worth more. */
const PRECIOUS_POINTS = 75;
const PRECIOUS_FACTOR = 1.25;
/** Debris of a hit on these crops; all others throw out green leaves. */
const DEBRIS: Partial<Record<ItemType, TreeCropParticleKind>> = {
  Wheat: 'wheat',
  Bush: 'bushLeaves',
  'Dark Tree': 'darkLeaves',
};
const DUST_COLOR = 0xe8c396;
/** Height of the bird above the point where the tool hits its tree. */
const BIRD_HEIGHT = 28;

interface CropHarvestNeeds
  extends Pick<
    RunBasics,
    'level' | 'facts' | 'state' | 'worker' | 'events' | 'hud' | 'pools' | 'awakening' | 'floats' | 'movement'
  > {
  particles: HarvestParticles;
  crops: CropSpawns;
  collection: ItemCollection;
  boosts: BoosterUse;
}

/**
 * Lets the worker harvest the crop in whose pool he stands, step by step: each step is one plant of the pool or one hit
 * on a tree. The last step yields the crop's only item.
 */
export class CropHarvest {
  activeCrop: CropPoolNode | null = null;
  /** Time spent on the current step. */
  private progressMs = 0;
  /** The highlighted crop, which the worker harvests or is about to reach. */
  private targetedCrop: CropPoolNode | null = null;
  /** Start of the ids of the crops that a tutorial keeps highlighted. */
  private targetedIdPrefix: string | null = null;
  private readonly questPools: QuestPoolFeed;
  private readonly regrowth: CropRegrowth;

  constructor(private readonly needs: CropHarvestNeeds) {
    const { worker, events } = needs;
    this.questPools = new QuestPoolFeed(needs);
    this.regrowth = new CropRegrowth((crop) => this.showRegrowth(crop));
    worker.setTreeHitEventHandler(() => this.handlePlayerTreeHitEvent());
    events.subscribe(({ type }) => {
      if (type === 'run:player-hit') this.clearActiveHarvest();
    });
  }

  update(dt: number): void {
    const { crops, worker } = this.needs;
    this.regrowth.update(dt, worker);
    const crop = crops.getNearestHarvestableCrop();
    this.setTargetedCrop(crop ?? crops.getNearestPreviewCrop());
    if (crop) this.work(crop, dt);
    else this.letGo();
  }

  /** Called when a hit or the end of the run interrupts the harvest. */
  clearActiveHarvest(): void {
    this.letGo();
    this.setTargetedCrop(null);
  }

  /** Highlights all crops whose ids start like this, wherever the worker is; null highlights only the one beside him. */
  setTargetedCrops(idPrefix: string | null): void {
    this.targetedIdPrefix = idPrefix;
    for (const crop of this.needs.crops.list) {
      crop.setTargeted(crop === this.targetedCrop || this.isTargetedByTutorial(crop));
    }
  }

  /** Ends the work on the current crop. Progress within the current step is lost. */
  private letGo(): void {
    this.needs.worker.setWorkingOverlay(false);
    if (this.activeCrop) {
      this.activeCrop.setHarvestProgress(0);
      this.questPools.onPoolCollectCancel(this.activeCrop.spawn.id);
    }
    this.activeCrop = null;
    this.progressMs = 0;
  }

  /** Called when the tool visibly hits a tree. Shows the impact only; `work` counts the actual hits by time. */
  private handlePlayerTreeHitEvent(): void {
    const { worker, crops, particles } = this.needs;
    const crop = this.activeCrop;
    const impact = crop?.isReadyForHarvest() ? crop.getTreeImpactPoint(worker) : null;
    if (!crop || !impact) return;
    const kind = DEBRIS[crops.getHarvestedItemType(crop)] ?? 'leaves';
    const isLastHit = kind !== 'wheat' && crop.isFinalTreeHitPending();
    particles.showTreeHitParticles(impact, { side: crop.getTreeImpactDirection(worker), kind, isLastHit });
    audioManager.play('tree-cut', TREE_CUT_SOUND);
  }

  private work(crop: CropPoolNode, dt: number): void {
    const { worker, boosts } = this.needs;
    if (crop !== this.activeCrop) this.begin(crop);
    if (!crop.isReadyForHarvest()) {
      crop.setHarvestProgress(0);
      worker.setWorkingOverlay(false);
      return;
    }
    const stepMs = crop.getHarvestStepMs();
    this.showWork(crop, stepMs);
    this.progressMs += dt * 1000 * boosts.getSpeedBoostHarvestMultiplier();
    const fraction = this.progressMs / stepMs;
    if (fraction >= 1) this.completeHarvest(crop);
    else crop.setHarvestProgress(crop.getDisplayHarvestProgress(fraction), worker);
  }

  private begin(crop: CropPoolNode): void {
    this.letGo();
    this.activeCrop = crop;
    this.questPools.onPoolCollectStart(crop);
  }

  /** A tree takes one chop per step, from alternating sides; other crops use the animation's own speed. */
  private showWork(crop: CropPoolNode, stepMs: number): void {
    const { worker, boosts } = this.needs;
    worker.turnToWork(crop.workX);
    const isTimed = isTree(crop) || boosts.getSpeedBoostHarvestMultiplier() > 1;
    const isBackhand = isTree(crop) && crop.getHarvestedPieceCount() % 2 === 1;
    worker.setHarvestTool(crop.spawn.crop.tool);
    worker.setWorkingOverlay(
      true,
      isTimed ? harvestStepSeconds(stepMs, boosts.getSpeedBoostHarvestMultiplier()) : undefined,
      isBackhand ? 'working-2' : 'working',
    );
  }

  private completeHarvest(crop: CropPoolNode): void {
    const { worker, crops, particles, collection } = this.needs;
    const impact = crop.getTreeImpactPoint(worker);
    const { position: start, finalPiece, treeFirstHit } = crop.harvestCurrentPiece(worker);
    this.progressMs = 0;
    crop.setHarvestProgress(crop.getDisplayHarvestProgress(0), worker);
    this.regrowth.watch(crop);
    hapticsService.cropHarvested();
    if (impact && treeFirstHit && crops.shouldTreeSpawnHaveBird(crop.spawn)) {
      particles.showTreeBirdFlyout(impact.x, impact.y - BIRD_HEIGHT, crop.getTreeImpactDirection(worker));
    }
    if (!isTree(crop)) this.showPick(start, crop.spawn.crop.crumbColor);
    if (!isTree(crop) || finalPiece) this.questPools.onPoolCropCollected(crop);
    if (finalPiece) this.finishCrop(crop, start);
    else if (!isTree(crop)) {
      collection.startCollectionEffect({ item: this.createItem(crop), start, isOnlyForShow: true });
    }
  }

  private showPick({ x, y }: Readonly<Point>, color: number): void {
    audioManager.play('tree-cut', CROP_HIT_SOUND);
    this.needs.floats.showPopEffect(x, y, DUST_COLOR);
    this.needs.particles.showCropPopParticles(x, y, color);
  }

  private finishCrop(crop: CropPoolNode, start: Readonly<Point>): void {
    const { worker, movement, crops, state, facts, events, level, collection } = this.needs;
    const { id, crop: definition } = crop.spawn;
    const item = this.createItem(crop);
    worker.setWorkingOverlay(false);
    this.activeCrop = null;
    movement.removeTreeCropBlocker(id);
    this.questPools.onPoolCollectComplete(crop);
    if (!isTree(crop)) {
      this.setTargetedCrop(null);
      crops.removeCrop(crop);
    }
    state.cropsHarvested++;
    if (!facts.tutorialMode) this.awaken(definition.awakeningAmount);
    const { cropsHarvested } = state;
    events.emit('run:crop-harvested', { levelId: level.id, cropId: id, cropsHarvested, cropType: definition.type });
    collection.startCollectionEffect({ item, start, poolId: id });
  }

  private awaken(amount: number): void {
    const { awakening, hud } = this.needs;
    const before = awakening.getPoints();
    awakening.add(amount);
    if (awakening.getPoints() > before) hud.playAwakeningHarvestImpact();
  }

  /** Takes the item from the run's pool; `ItemCollection` returns it there. */
  private createItem(crop: CropPoolNode): BackpackItem {
    const { pools, crops, awakening } = this.needs;
    const cropType = crops.getHarvestedItemType(crop);
    const definition = ITEM_DEFINITIONS[cropType];
    const isPrecious = awakening.getPoints() >= PRECIOUS_POINTS;
    return assignBackpackItem(pools.acquireHarvestItem(), {
      ...definition,
      id: crop.spawn.id,
      name: cropType,
      category: CROP_CATEGORY,
      value: isPrecious ? Math.round(definition.value * PRECIOUS_FACTOR) : definition.value,
      cropType,
    });
  }

  private setTargetedCrop(crop: CropPoolNode | null): void {
    if (crop === this.targetedCrop) return;
    if (this.targetedCrop && !this.isTargetedByTutorial(this.targetedCrop)) this.targetedCrop.setTargeted(false);
    crop?.setTargeted(true);
    this.targetedCrop = crop;
  }

  private isTargetedByTutorial({ spawn }: CropPoolNode): boolean {
    return this.targetedIdPrefix !== null && spawn.id.startsWith(this.targetedIdPrefix);
  }

  private showRegrowth(crop: CropPoolNode): void {
    const { x, y } = crop.getPoolCenter();
    this.needs.particles.showCropPopParticles(x, y, crop.spawn.crop.crumbColor);
    this.questPools.onPoolCollectCancel(crop.spawn.id);
  }
}

/** Also true for bushes and wheat: like trees, they leave remains on the field. */
function isTree(crop: CropPoolNode): boolean {
  return crop.staysVisibleAfterHarvest();
}
