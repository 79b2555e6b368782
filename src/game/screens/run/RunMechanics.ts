import { FarmingWindmillMechanic } from '../../entities/mechanics/FarmingWindmillMechanic.ts';
import { WaterLevelMechanic, WELL_FOOT_Y } from '../../entities/mechanics/WaterLevelMechanic.ts';
import { WATER_LEVEL_ID } from '../../levels/test/WaterLevel.ts';
import { windmillDepthY } from '../../levels/WindmillLayout.ts';
import type { BackpackPacking } from './harvest/BackpackPacking.ts';
import type { CarryStackSync } from './harvest/CarryStackSync.ts';
import type { CropSpawns } from './harvest/CropSpawns.ts';
import type { RunBasics } from './RunBasics.ts';

/** Areas in which the windmill and the well hide a worker behind them. */
const WINDMILL_COVER = { halfWidth: 44, height: 170 };
const WELL_COVER = { halfWidth: 48, height: 120 };

interface RunMechanicsNeeds
  extends Pick<RunBasics, 'level' | 'state' | 'worker' | 'backpack' | 'layers' | 'culling' | 'floats'> {
  crops: CropSpawns;
  carryStack: CarryStackSync;
  packing: BackpackPacking;
}

/** Connects the machines of some levels to the run: the windmill that grinds wheat, and the well that waters beds. */
export class RunMechanics {
  readonly windmill: FarmingWindmillMechanic | null;
  readonly water: WaterLevelMechanic | null;

  constructor(private readonly needs: RunMechanicsNeeds) {
    this.windmill = this.createWindmill();
    this.water = needs.level.id === WATER_LEVEL_ID ? this.createWell() : null;
  }

  update(dt: number): void {
    this.windmill?.update(dt);
    this.water?.update(dt, this.needs.state.playerMovementDelta);
  }

  destroy(): void {
    this.windmill?.destroy();
    this.water?.destroy();
  }

  private createWindmill(): FarmingWindmillMechanic | null {
    const { level, worker, layers, backpack, packing, carryStack, culling, floats } = this.needs;
    const { windmill: placement } = level;
    if (!placement) return null;
    const windmill = new FarmingWindmillMechanic({
      placement,
      player: worker,
      getBackpackState: () => backpack.getLiveState(),
      removeBackpackItem: (id) => backpack.dropItem(id) !== null,
      addBackpackItem: (item) => packing.tryAddItemWithBagSfx(item),
      syncPlayerBackpackStack: (animateLast) => carryStack.syncPlayerBackpackStack(animateLast),
      showFloatingText: (text, x, y, color) => floats.showFloatingText(text, x, y, color),
    });
    layers.worldReadable.addChildAt(windmill.view, layers.worldReadable.getChildIndex(worker));
    const depthY = windmillDepthY(placement);
    culling.registerDepthItem({
      view: windmill.getWindmillDepthView(),
      getDepthY: () => depthY,
      cover: WINDMILL_COVER,
    });
    return windmill;
  }

  private createWell(): WaterLevelMechanic {
    const { worker, layers, crops, carryStack, culling } = this.needs;
    const garden = new WaterLevelMechanic({
      player: worker,
      // The crop may grow right under the worker, who should see it before he harvests it.
      spawnHarvestableCrop: (crop) => {
        crops.addCropPlacement({ ...crop, gardenBedStyle: true });
        crops.lockUntilLeft(crop.id);
      },
      syncPlayerBackpackStack: (animateLast) => carryStack.syncPlayerBackpackStack(animateLast),
    });
    carryStack.addCargo(garden);
    const place = layers.worldReadable.getChildIndex(worker);
    layers.worldReadable.addChildAt(garden.getTooltipLayer(), place + 1);
    layers.worldReadable.addChildAt(garden.view, place);
    const { well } = garden;
    culling.registerDepthItem({ view: well, getDepthY: () => well.y + WELL_FOOT_Y, cover: WELL_COVER });
    return garden;
  }
}
