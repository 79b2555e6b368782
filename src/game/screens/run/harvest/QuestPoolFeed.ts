import type { CropPoolNode } from '../../../entities/crops/CropPoolNode.ts';
import type { GameplayHud } from '../../../ui/hud/GameplayHud.ts';
import type { QuestPoolEvent } from '../../../ui/hud/GameplayHudState.ts';
import type { CropSpawns } from './CropSpawns.ts';

/** Tells the quest cards how far the worker is with a crop. Only one crop at a time is under way on them. */
export class QuestPoolFeed {
  private openPoolId: string | null = null;

  constructor(private readonly needs: { crops: CropSpawns; hud: GameplayHud }) {}

  start(crop: CropPoolNode): void {
    if (this.openPoolId !== null && this.openPoolId !== crop.spawn.id) this.cancel(this.openPoolId);
    this.openPoolId = crop.spawn.id;
    this.needs.hud.onPoolCollectStart(this.describe(crop));
  }

  collect(crop: CropPoolNode): void {
    if (this.openPoolId !== crop.spawn.id) this.start(crop);
    this.needs.hud.onPoolCropCollected(this.describe(crop));
  }

  /** The card stays full until the harvest has reached the backpack, or until it is cancelled after all. */
  complete(crop: CropPoolNode): void {
    this.openPoolId = null;
    this.needs.hud.onPoolCollectComplete(this.describe(crop));
  }

  cancel(poolId: string): void {
    if (poolId === this.openPoolId) this.openPoolId = null;
    this.needs.hud.onPoolCollectCancel(poolId);
  }

  private describe(crop: CropPoolNode): QuestPoolEvent {
    return {
      poolId: crop.spawn.id,
      cropType: this.needs.crops.getHarvestedItemType(crop),
      totalCrops: crop.getPoolPieceCount(),
      collectedCount: crop.getCollectedPoolPieceCount(),
    };
  }
}
