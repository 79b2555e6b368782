/*
 * Swaps some of the game's skeletons for crude ones with other proportions and checks that the
 * figures still find their skins, stand on their feet and turn their blades. The swap happens
 * once, in the cache, after the real assets have loaded and before any figure is built. Each test
 * then builds the game's own entities and looks at the Spine object inside them. What passes here
 * rests on the names of skins, bones and animations, not on where a picture was drawn.
 */
import { Spine } from '@esotericsoftware/spine-pixi-v8';
import type { Container } from 'pixi.js';
import { Cache } from 'pixi.js';
import { beforeAll, expect, it } from 'vitest';
import { CropPoolNode } from '../../../src/game/entities/crops/CropPoolNode.ts';
import { standSpineOnFoot } from '../../../src/game/entities/mechanics/SpineFoot.ts';
import { WaterLevelMechanic } from '../../../src/game/entities/mechanics/WaterLevelMechanic.ts';
import { WindmillFigure } from '../../../src/game/entities/mechanics/WindmillFigure.ts';
import { PlayerWorker } from '../../../src/game/entities/worker/PlayerWorker.ts';
import { getCropDefinition } from '../../../src/game/levels/CropCatalog.ts';
import { preloadGameAssets } from '../../../src/game/startup/AssetPreload.ts';
import type { SpineFamily } from '../../../src/game/world/spine/SpineAssets.ts';
import { spineFiles } from '../../../src/game/world/spine/SpineAssets.ts';
import { createScarecrowSpine } from '../../../src/game/world/spine/SpineFactories.ts';

const FRAME = 1 / 60;
/** Any picture of the atlas will do. */
const PICTURE = 'char-rock-2';
const STANDING_STILL = { wheatQueued: 0, processingElapsedSeconds: 0, flourProduced: 0, progress: 0 };
/**
 * A steady turn from 0 to 90 degrees in one second, so half a second gives 45.
 */
const TURNING = { rotate: [{ value: 0 }, { time: 1, value: 90 }] };

/**
 * Replaces the game's own skeleton with one as another studio might build it: each skin is one picture, far from the
 * origin. Must come before the first figure of the family.
 */
function replace(family: SpineFamily, skins: readonly string[], bones: readonly string[], animations: object): void {
  const { skeleton } = spineFiles(family);
  // Spine places a picture by its middle, so this one spans 120 to 520 across and 210 to 810
  // upwards, well away from the origin.
  const body = { path: PICTURE, x: 320, y: 510, width: 400, height: 600 };
  // The old entry goes first, because Pixi warns when a key is set that it already holds.
  Cache.remove(skeleton);
  Cache.set(skeleton, {
    skeleton: { spine: '4.3.0' },
    bones: [{ name: 'root' }, ...bones.map((name) => ({ name, parent: 'root' }))],
    slots: [{ name: 'body', bone: 'root', attachment: 'body' }],
    skins: skins.map((name) => ({ name, attachments: { body: { body } } })),
    animations,
  });
}

beforeAll(async () => {
  // The real files must be in the cache by now: only the skeletons are replaced, and their picture
  // still comes from the loaded atlas.
  await preloadGameAssets();
  replace('item', ['default', 'tomato', 'carrot'], [], { idle: {}, hit: {} });
  replace('windmill', ['default'], ['blades-rotate'], {
    idle: { bones: { 'blades-rotate': TURNING } },
    working: { bones: { 'blades-rotate': TURNING } },
  });
  replace('well', ['default'], [], { idle: {}, working: {} });
  // Without skins there is nothing to draw, which gives a figure without usable bounds.
  replace('scarecrow', [], [], {});
});

function findSpine(parent: Container): Spine {
  const spine = parent.children.find((child) => child instanceof Spine);
  if (!spine) throw new Error('There is no figure.');
  return spine;
}

it.each(['Carrot', 'Tomato'] as const)('finds the plants of a %s by their own names', (type) => {
  // Ten crops from x 0 to 450, so that a skin that changed with the place would be noticed.
  for (let x = 0; x < 500; x += 50) {
    const crop = new CropPoolNode({ id: 'crop', x, y: 100, crop: getCropDefinition(type) });
    crop.update(FRAME, 0, null, null);
    const [plant] = crop.getDepthItems();
    // If there is no plant, the value is undefined and the comparison fails.
    expect(plant && findSpine(plant.view).skeleton.skin?.name).toBe(type.toLowerCase());
    crop.destroy();
  }
});

it('stands a windmill and a well on their feet, wherever they are drawn', () => {
  const { well } = new WaterLevelMechanic({
    player: new PlayerWorker(),
    spawnHarvestableCrop: () => {},
    syncPlayerBackpackStack: () => {},
  });
  for (const [building, foot] of [
    [new WindmillFigure(100, 100), 48],
    [well, 42],
  ] as const) {
    // Neither building has a parent, so these bounds are in the same coordinates as its position.
    // A windmill at (100, 100) must have its picture centred on x 100 and ending at y 148,
    // although the picture itself is centred on 320.
    const { x, y, width, height } = findSpine(building).getBounds();
    expect(x + width / 2).toBeCloseTo(building.x);
    expect(y + height).toBeCloseTo(building.y + foot);
  }
  const nothing = createScarecrowSpine();
  // If the factory gave null, nothing would be thrown and the test would fail, as it should.
  expect(() => nothing && standSpineOnFoot(nothing, 48, 'Windmill')).toThrow(
    'Windmill Spine asset has invalid bounds.',
  );
});

it('adds the spin of the windmill to the movement of its blades', () => {
  const turnBlades = (isGrinding: boolean) => {
    const mill = new WindmillFigure(0, 0);
    const spine = findSpine(mill);
    const blades = spine.skeleton.findBone('blades-rotate');
    // 30 frames of 1/60 s are half a second. The mill is updated before its skeleton in each of
    // them.
    for (let i = 0; i < 30; i++) {
      mill.update(FRAME, { ...STANDING_STILL, wasProcessing: isGrinding, isProcessing: isGrinding });
      spine.update(FRAME);
    }
    // The pose holds what the animation set, the applied pose what is really shown. The sign is
    // dropped because only the size of the angle matters. World rotation stays within 180 degrees
    // either way, so a longer run could wrap round and give a smaller number.
    return { animated: blades?.pose.rotation, shown: Math.abs(blades?.appliedPose.getWorldRotationX() ?? 0) };
  };
  const still = turnBlades(false);
  expect(still.animated).toBeCloseTo(45);
  expect(still.shown).toBeCloseTo(45);
  const spinning = turnBlades(true);
  // The animation must still read 45: the spin is added on top and does not overwrite it.
  expect(spinning.animated).toBeCloseTo(45);
  expect(spinning.shown).toBeGreaterThan(120);
});
