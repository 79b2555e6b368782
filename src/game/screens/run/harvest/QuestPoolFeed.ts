import type { CropPoolNode } from '../../../entities/crops/CropPoolNode.ts';
import type { GameplayHud } from '../../../ui/hud/GameplayHud.ts';
import type { QuestPoolEvent } from '../../../ui/hud/GameplayHudState.ts';
import type { CropSpawns } from './CropSpawns.ts';

/** Reports the progress of the harvest to the quest cards, which can show only one crop at a time. */
export class QuestPoolFeed {
  private openPoolId: string | null = null;

  constructor(private readonly needs: { crops: CropSpawns; hud: GameplayHud }) {}

  onPoolCollectStart(crop: CropPoolNode): void {
    if (this.openPoolId !== null && this.openPoolId !== crop.spawn.id) this.onPoolCollectCancel(this.openPoolId);
    this.openPoolId = crop.spawn.id;
    this.needs.hud.onPoolCollectStart(this.describe(crop));
  }

  onPoolCropCollected(crop: CropPoolNode): void {
    if (this.openPoolId !== crop.spawn.id) this.onPoolCollectStart(crop);
    this.needs.hud.onPoolCropCollected(this.describe(crop));
  }

  /** The card stays full until the item has reached the backpack, or until `cancel` is called. */
  onPoolCollectComplete(crop: CropPoolNode): void {
    this.openPoolId = null;
    this.needs.hud.onPoolCollectComplete(this.describe(crop));
  }

  onPoolCollectCancel(poolId: string): void {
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
