import { FarmingWindmillMechanic } from '../../entities/mechanics/FarmingWindmillMechanic.ts';
import { WaterLevelMechanic } from '../../entities/mechanics/WaterLevelMechanic.ts';
import { WATER_LEVEL_ID } from '../../levels/test/WaterLevel.ts';
import { windmillDepthY } from '../../levels/WindmillLayout.ts';
import type { RunContext } from './RunContext.ts';

/** Ties the machines of some levels into the run: the windmill that grinds wheat, the well that waters beds. */
export class RunMechanics {
  readonly windmill: FarmingWindmillMechanic | null;
  readonly water: WaterLevelMechanic | null;

  constructor(private readonly run: RunContext) {
    this.windmill = this.createWindmill();
    this.water = run.level.id === WATER_LEVEL_ID ? this.createWell() : null;
  }

  updateMechanics(dt: number): void {
    this.windmill?.update(dt);
    this.water?.update(dt, this.run.state.playerMovementDelta);
  }

  destroy(): void {
    this.windmill?.destroy();
    this.water?.destroy();
  }

  private createWindmill(): FarmingWindmillMechanic | null {
    const { level, player, layers, backpack, collection, carryStack, culling, floats } = this.run;
    const { windmill: placement } = level;
    if (!placement) return null;
    const windmill = new FarmingWindmillMechanic({
      placement,
      player,
      getBackpackState: () => backpack.getLiveState(),
      removeBackpackItem: (id) => backpack.dropItem(id) !== null,
      addBackpackItem: (item) => collection.tryAddItemWithBagSfx(item),
      syncPlayerBackpackStack: (animateLast) => carryStack.syncPlayerBackpackStack(animateLast),
      // It is built after the machines.
      updateHud: () => this.run.hudFeed.updateHud(),
      showFloatingText: (text, x, y, color) => floats.showFloatingText(text, x, y, color),
    });
    layers.worldReadable.addChildAt(windmill.view, layers.worldReadable.getChildIndex(player));
    const depthY = windmillDepthY(placement);
    culling.registerDepthItem({ view: windmill.getWindmillDepthView(), getDepthY: () => depthY });
    return windmill;
  }

  private createWell(): WaterLevelMechanic {
    const { player, layers, crops, carryStack } = this.run;
    const well = new WaterLevelMechanic({
      player,
      // It may grow right under the worker, who shall not cut it before he has looked at it.
      spawnHarvestableCrop: (crop) => {
        crops.addCropPlacement({ ...crop, gardenBedStyle: true }, true);
        crops.lockUntilLeft(crop.id);
      },
      syncPlayerBackpackStack: (animateLast) => carryStack.syncPlayerBackpackStack(animateLast),
    });
    const place = layers.worldReadable.getChildIndex(player);
    layers.worldReadable.addChildAt(well.getTooltipLayer(), place + 1);
    layers.worldReadable.addChildAt(well.view, place);
    return well;
  }
}
