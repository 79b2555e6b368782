import { DESIGN_WIDTH, GAMEPLAY_VIEW_HEIGHT } from '../../../core/GameConstants.ts';
import type { Point } from '../../../core/Geometry.ts';
import type { ItemType } from '../../../levels/CropCatalog.ts';
import type { CompassOverlayInput } from '../../../ui/effects/CompassOverlay.ts';
import { CompassOverlay } from '../../../ui/effects/CompassOverlay.ts';
import type { CompassTarget } from '../../../ui/effects/CompassTargets.ts';
import type { CropSpawns } from '../harvest/CropSpawns.ts';
import type { DroppedBags } from '../harvest/DroppedBags.ts';
import type { RunBasics } from '../RunBasics.ts';
import { droppedGoalCropTargets } from '../rules/DroppedBagRules.ts';

/** The goals of this test level ask for every tree, so arrows would point everywhere. */
const COMPASS_DISABLED_LEVEL_ID = 'test-level';
/** Up to this level, the compass is always on, even without the booster. The same applies to named levels. */
const LAST_GUIDED_LEVEL = 2;

interface GoalCompassNeeds
  extends Pick<RunBasics, 'level' | 'facts' | 'state' | 'worker' | 'layers' | 'hud' | 'goals' | 'camera'> {
  crops: CropSpawns;
  bags: DroppedBags;
}

/** Points to the crops that the goals still need, on the field and in dropped bags. */
export class GoalCompass {
  /** If set by a tutorial, the compass points only to these crops. */
  goalCompassCropTypes: ReadonlySet<ItemType> | null = null;
  private readonly overlay = new CompassOverlay();
  private readonly input: CompassOverlayInput;
  private readonly unmetTypes = new Set<ItemType>();
  private readonly droppedCrops: ReturnType<typeof droppedGoalCropTargets> = [];
  private readonly targets: CompassTarget[] = [];
  /** Target records that are reused, because the targets are collected anew every frame. */
  private readonly records: CompassTarget[] = [];

  constructor(private readonly needs: GoalCompassNeeds) {
    const { facts, worker, layers, camera } = needs;
    layers.screenEffects.addChild(this.overlay);
    const projected: Point = { x: 0, y: 0 };
    this.input = {
      active: false,
      deltaMs: 0,
      actor: worker,
      targets: this.targets,
      screenWidth: DESIGN_WIDTH,
      screenHeight: GAMEPLAY_VIEW_HEIGHT,
      covered: [],
      project: (point) => camera.worldToScreen(point, projected),
      showBubblesForOnScreenTargets: (facts.levelNumber ?? 1) <= LAST_GUIDED_LEVEL,
    };
  }

  update(dt: number): void {
    const { input, needs } = this;
    input.active = input.showBubblesForOnScreenTargets || needs.state.boosterSeconds.compass > 0;
    input.deltaMs = dt * 1000;
    input.covered = needs.hud.coveredAreas;
    this.targets.length = 0;
    if (input.active && needs.level.id !== COMPASS_DISABLED_LEVEL_ID) this.findTargets();
    this.overlay.update(input);
  }

  private findTargets(): void {
    const { crops, bags, goals } = this.needs;
    const { unmetTypes, goalCompassCropTypes: filter } = this;
    unmetTypes.clear();
    for (const { met, cropType } of goals.computeGoalProgress()) if (!met) unmetTypes.add(cropType);
    for (const crop of crops.list) {
      if (crop.isFullyHarvested()) continue;
      const cropType = crops.getHarvestedItemType(crop);
      if (unmetTypes.has(cropType) && filter?.has(cropType) !== false) this.addTarget(cropType, crop);
    }
    for (const crop of droppedGoalCropTargets(bags.list, unmetTypes, filter, this.droppedCrops)) {
      this.addTarget(crop.cropType, crop);
    }
  }

  private addTarget(cropType: ItemType, { x, y }: Readonly<Point>): void {
    const index = this.targets.length;
    const target = this.records[index] ?? { cropType, x, y, distance: 0, rank: 0 };
    this.records[index] = target;
    target.cropType = cropType;
    target.x = x;
    target.y = y;
    this.targets.push(target);
  }
}
