import { afterAll, beforeAll, beforeEach, expect, it, vi } from 'vitest';
import type { Point } from '../../../src/game/core/Geometry.ts';
import { Backpack } from '../../../src/game/entities/backpack/Backpack.ts';
import { createBlankHarvestItem } from '../../../src/game/entities/backpack/BackpackItem.ts';
import { Hazard } from '../../../src/game/entities/hazards/Hazard.ts';
import { FarmingWindmillMechanic } from '../../../src/game/entities/mechanics/FarmingWindmillMechanic.ts';
import type { GrownCrop } from '../../../src/game/entities/mechanics/WaterLevelMechanic.ts';
import { WaterLevelMechanic } from '../../../src/game/entities/mechanics/WaterLevelMechanic.ts';
import type { CarryStackItem } from '../../../src/game/entities/worker/CarriedStack.ts';
import { PlayerWorker } from '../../../src/game/entities/worker/PlayerWorker.ts';
import type { ItemType } from '../../../src/game/levels/CropCatalog.ts';
import { ENEMY_KINDS } from '../../../src/game/levels/LevelDefinition.ts';
import { WATER_LEVEL_CONFIG } from '../../../src/game/levels/test/WaterLevel.ts';
import { WINDMILL_DEFAULT_POSITION, WINDMILL_LEVEL_LAYOUT } from '../../../src/game/levels/WindmillLayout.ts';
import { preloadGameAssets } from '../../../src/game/startup/AssetPreload.ts';
import { BackpackDialog } from '../../../src/game/ui/dialogs/BackpackDialog.ts';
import type { TestStage } from '../ui/TestStage.ts';
import { createTestStage, findNode } from '../ui/TestStage.ts';

const FRAME = 1 / 60;

let stage: TestStage;
let backpack: Backpack;
let player: PlayerWorker;

beforeAll(async () => {
  await preloadGameAssets();
  stage = await createTestStage();
});
beforeEach(() => {
  stage.app.stage.removeChildren();
  backpack = new Backpack({ columns: 6, rows: 5 });
  player = new PlayerWorker();
});
afterAll(() => stage.app.destroy(true));

function pack(cropType: ItemType, count: number): void {
  for (let i = 0; i < count; i++) {
    backpack.tryAddItem({
      ...createBlankHarvestItem(),
      id: `${cropType}-${i}`,
      name: cropType,
      cropType,
      value: 3,
      weight: 0.5,
    });
  }
}

function run(mechanic: { update: (dt: number, movement: Point) => void }, seconds: number): void {
  for (let left = seconds; left > 0; left -= FRAME) mechanic.update(FRAME, { x: 0, y: 0 });
}

function standIn({ x, y, width, height }: { x: number; y: number; width: number; height: number }): void {
  player.position.set(x + width / 2, y + height / 2);
}

function openDialog() {
  let selectedId: string | null = null;
  const onClose = vi.fn();
  const refresh = () =>
    dialog.updateState({
      backpack: backpack.getLiveState(),
      selectedItem: backpack.getItem(selectedId),
      goalProgress: [{ cropType: 'Carrot', held: 2, required: 10, met: false }],
    });
  const dialog = new BackpackDialog({
    onSelectItem: (id) => {
      selectedId = id;
      refresh();
    },
    onDropSelectedItem: () => {
      backpack.dropItem(selectedId);
      refresh();
    },
    onClose,
  });
  stage.app.stage.addChild(dialog);
  dialog.setOpen(true);
  refresh();
  return { dialog, onClose };
}

it('lets the player throw an item out of the backpack, and keeps the others where they are', () => {
  pack('Carrot', 3);
  const { dialog, onClose } = openDialog();
  stage.tap(findNode(dialog, 'drop-button'));
  expect(backpack.getUsedCells()).toBe(3);
  stage.tap(findNode(dialog, 'backpack-slot-1'));
  const third = dialog.getItemSlotScreenBounds('Carrot-2');
  stage.tap(findNode(dialog, 'drop-button'));
  expect(backpack.getLiveState().items.map(({ id }) => id)).toEqual(['Carrot-0', 'Carrot-2']);
  expect(dialog.getItemSlotScreenBounds('Carrot-2')).toEqual(third);
  expect(onClose).not.toHaveBeenCalled();
  stage.tap(findNode(dialog, 'close'));
  expect([dialog.visible, onClose.mock.calls.length]).toEqual([false, 1]);
});

it('grinds five wheat into flour, which waits until there is room for it', () => {
  const texts: string[] = [];
  const mechanic = new FarmingWindmillMechanic({
    placement: WINDMILL_DEFAULT_POSITION,
    player,
    getBackpackState: () => backpack.getLiveState(),
    removeBackpackItem: (id) => backpack.dropItem(id) !== null,
    addBackpackItem: (item) => backpack.tryAddItem(item) !== null,
    syncPlayerBackpackStack: () => {},
    showFloatingText: (text) => texts.push(text),
  });
  pack('Wheat', 7);
  standIn(WINDMILL_LEVEL_LAYOUT.wheatDropZone);
  run(mechanic, 3);
  expect(backpack.getUsedCells()).toBe(0);

  pack('Corn', 30);
  standIn(WINDMILL_LEVEL_LAYOUT.flourZone);
  run(mechanic, 1);
  expect([backpack.countItemsByCropType('Flour'), ...texts]).toEqual([0, 'No room', 'No room']);
  for (const { id } of [...backpack.getLiveState().items]) backpack.dropItem(id);
  run(mechanic, 1);
  expect([backpack.countItemsByCropType('Flour'), backpack.getUsedCells()]).toEqual([1, 1]);
  mechanic.destroy();
});

it('carries water from the well to the beds, each of which then grows one crop', () => {
  const grown: GrownCrop[] = [];
  const mechanic = new WaterLevelMechanic({
    player,
    spawnHarvestableCrop: (crop) => grown.push(crop),
    syncPlayerBackpackStack: () => {},
  });
  const buckets = () => {
    const items: CarryStackItem[] = [];
    mechanic.appendCarryStackItems(items);
    return items.length;
  };
  standIn(WATER_LEVEL_CONFIG.wellZone);
  run(mechanic, FRAME);
  expect(buckets()).toBe(1);
  run(mechanic, 3);
  expect([buckets(), mechanic.getCarryStackFullness()]).toEqual([6, 1]);

  const beds = WATER_LEVEL_CONFIG.cropSpots.slice(0, 2);
  for (const bed of beds) {
    player.position.copyFrom(bed);
    run(mechanic, 0.5);
  }
  expect([buckets(), grown.length]).toEqual([4, 0]);
  run(mechanic, 3);
  expect([buckets(), ...grown.map(({ x }) => x)]).toEqual([4, ...beds.map(({ x }) => x)]);
  mechanic.destroy();
});

it('shows every enemy, from its first sight of day to the ice', () => {
  for (const kind of ENEMY_KINDS) {
    const enemy = stage.app.stage.addChild(new Hazard(200, 400, 0, kind));
    enemy.playSpawnAnimation();
    const canDigItselfOut = kind !== 'guardian';
    expect(enemy.isActiveThreat(), kind).toBe(!canDigItselfOut);
    for (let i = 0; i < 90; i++) enemy.update(FRAME, { x: 230, y: 400 }, 0);
    expect(enemy.consumeContactHit(), kind).toBe(true);
    enemy.update(FRAME, { x: 230, y: 400 }, 0, null, true);
    stage.app.render();
  }
});
