/*
 * Checks the small rules that a run is made of, most of them plain functions from numbers or lists
 * to a text, a chance, a place or a colour. The cases sit on the thresholds, with one value just
 * before and one just at or past them. Several also pin down the error for input that makes no
 * sense, so that a bad number fails at once and does not spread into the run.
 */
import { describe, expect, it } from 'vitest';
import { createBlankHarvestItem } from '../../../src/game/entities/backpack/BackpackItem.ts';
import { isWalking } from '../../../src/game/entities/worker/Walking.ts';
import type { CropType } from '../../../src/game/levels/CropCatalog.ts';
import { ENEMY_DEFINITIONS } from '../../../src/game/levels/EnemyCatalog.ts';
import type { EnemyKind, ObstacleKind } from '../../../src/game/levels/LevelDefinition.ts';
import {
  describeAppearedObstacles,
  describeBloomedCrops,
  describeSpawnedEnemies,
} from '../../../src/game/screens/run/rules/AwakeningTexts.ts';
import { effectiveMovementMultiplier, scarecrowTargetFor } from '../../../src/game/screens/run/rules/BoosterEffects.ts';
import {
  backpackSpillChance,
  droppedBagPileOffset,
  droppedGoalCropTargets,
} from '../../../src/game/screens/run/rules/DroppedBagRules.ts';
import { entranceFrameBox, extractionFillTint } from '../../../src/game/screens/run/rules/EntranceIndicator.ts';
import { flyoutProgress, flyoutScale } from '../../../src/game/screens/run/rules/FlyoutMotion.ts';
import { newLowTimeWarnings } from '../../../src/game/screens/run/rules/LowTimeWarnings.ts';
import {
  playOnProtectionVisualState,
  tickPlayOnProtection,
} from '../../../src/game/screens/run/rules/PlayOnProtection.ts';
import { fieldBounds } from '../../../src/game/screens/run/rules/RunViewports.ts';
import { writeCameraWorldViewport } from '../../../src/game/world/WorldViewport.ts';

describe('the news of the awakening', () => {
  const { cactus, chomp } = ENEMY_DEFINITIONS;
  // One kind is called by its noun, singular or plural, and mixed kinds are just enemies. A
  // guardian outranks the rest: the two chomps beside it are neither named nor counted.
  it.each<[EnemyKind[], string | null]>([
    [[], null],
    [['cactus'], `1 ${cactus.noun[0]} spawned!`],
    [['chomp', 'chomp'], `2 ${chomp.noun[1]} spawned!`],
    [['chomp', 'furrball'], '2 enemies spawned!'],
    [['chomp', 'guardian', 'chomp'], 'Guardian awakened!'],
    [['guardian', 'guardian'], '2 guardians awakened!'],
  ])('tells of enemies: %j', (kinds, text) => {
    expect(describeSpawnedEnemies(kinds.map((kind) => ({ kind })))).toBe(text);
  });

  // Mixed kinds share one count, so a bush and a rock are 2 obstacles.
  it.each<[ObstacleKind[], string | null]>([
    [[], null],
    [['rock'], '1 rock appeared!'],
    [['bush', 'bush', 'bush'], '3 bushes appeared!'],
    [['bush', 'rock'], '2 obstacles appeared!'],
  ])('tells of obstacles: %j', (kinds, text) => {
    expect(describeAppearedObstacles(kinds.map((kind) => ({ kind })))).toBe(text);
  });

  // A diamond takes over the message as a guardian does. One among three crops is told of alone,
  // and the common crops are dropped from the text.
  it.each<[CropType[], string | null]>([
    [[], null],
    [['Corn'], 'Corn bloomed somewhere!'],
    [['Carrot', 'Carrot', 'Carrot'], '3 Carrot crops bloomed somewhere!'],
    [['Carrot', 'Corn'], '2 fresh crops bloomed somewhere!'],
    [['Carrot', 'Diamond', 'Corn'], 'Rare crop bloomed somewhere!'],
    [['Diamond', 'Diamond'], '2 rare crops bloomed somewhere!'],
  ])('tells of crops: %j', (types, text) => {
    expect(describeBloomedCrops(types.map((cropType) => ({ cropType })))).toBe(text);
  });
});

it.each([30, 60, 120, 240])('tells a slow walk from a push against a wall at %i frames a second', (frameRate) => {
  // The limit must be a speed and not a distance per frame. At 30 frames a second the push covers
  // 12 / 30 = 0.4 in a frame, more than the 85 / 240 = 0.35 of a walk at 240.
  const [walk, push] = [85, 12].map((speed) => isWalking({ x: speed / frameRate, y: 0 }, 1 / frameRate));
  expect([walk, push]).toEqual([true, false]);
});

describe('the warnings of low time', () => {
  // With a duration of 100, the warnings are due at 25, 15 and 5.
  const warnings = (previous: number, remaining: number, played: number[] = []) =>
    newLowTimeWarnings(previous, remaining, 100, new Set(played));

  // A warning rings when the time goes from above its mark to the mark or below. 25.1 to 25 rings,
  // while 25 to 24.9 does not, because the mark was reached in the frame before. A long frame
  // returns all the marks it passed, highest first.
  it.each([
    ['none on the way down to one', 30, 25.1, []],
    ['one that is reached exactly', 25.1, 25, [25]],
    ['not one that was reached before', 25, 24.9, []],
    ['all that a long frame passes', 30, 4, [25, 15, 5]],
  ])('ring %s', (_, previous, remaining, expected) => {
    expect(warnings(previous, remaining)).toEqual(expected);
  });

  it('ring once a run, whatever time is won back', () => {
    // The way from 30 to 10 passes 25 and 15, but 25 has been played before the time was won back.
    expect(warnings(30, 10, [25])).toEqual([15]);
  });

  it('refuse times that are none', () => {
    expect(() => newLowTimeWarnings(1, 0, 0, new Set())).toThrow('positive finite');
    expect(() => warnings(Number.NaN, 1)).toThrow('must be finite');
  });
});

describe('bags', () => {
  // The chance jumps from 0 to 0.05 at a fullness of 0.75. At 0.875, halfway to a full backpack,
  // it is 0.15, halfway to the 0.25 that an overfull one gets.
  it.each([
    [0.7499, 0],
    [0.75, 0.05],
    [0.875, 0.15],
    [1.2, 0.25],
  ])('spill at a fullness of %d with a chance of %d', (fullness, chance) => {
    expect(backpackSpillChance(fullness)).toBeCloseTo(chance);
  });

  it('lie in layers of nine about a worker who fell', () => {
    // Index 9 opens the second layer. It lies where index 0 does, moved 5 to the right and 4 up,
    // so that the layers don't cover each other exactly.
    expect([0, 4, 9].map(droppedBagPileOffset)).toEqual([
      { x: -22, y: 28 },
      { x: 0, y: 44 },
      { x: -17, y: 24 },
    ]);
    expect(() => droppedBagPileOffset(0.5)).toThrow('safe integer');
  });

  it('are targets of the compass once they have landed with a crop that a goal needs', () => {
    const bag = (cropType: CropType | undefined, x: number, landed = true, category = 'crop') => ({
      item: { ...createBlankHarvestItem(), name: 'Beet', cropType, category },
      target: { x, y: 5 },
      landed,
    });
    // Only the first and the last qualify: the Carrot at 2 has not landed, and no goal needs the
    // Tomato.
    const bags = [bag('Corn', 1), bag('Carrot', 2, false), bag('Tomato', 3), bag('Carrot', 4)];
    const unmet = new Set<CropType>(['Carrot', 'Corn']);
    const corn = { cropType: 'Corn', x: 1, y: 5 };
    // A tool may lack a crop type and is passed over, whereas a crop without one throws below.
    const targets = droppedGoalCropTargets([...bags, bag(undefined, 5, true, 'tool')], unmet);
    expect(targets).toEqual([corn, { cropType: 'Carrot', x: 4, y: 5 }]);
    // The extra set narrows the result to Corn. The earlier targets are passed in as well, and
    // their Carrot must not turn up again.
    expect(droppedGoalCropTargets(bags, unmet, new Set<CropType>(['Corn']), targets)).toEqual([corn]);
    expect(() => droppedGoalCropTargets([bag(undefined, 6)], unmet)).toThrow('item "Beet" is missing cropType.');
  });
});

describe('boosters', () => {
  it('keep a loaded worker fast, but only while the speed booster runs', () => {
    // While the booster runs, the load does not count and 1.45 stands alone. Otherwise the two are
    // multiplied: 0.5 * 1.45 = 0.725.
    expect(effectiveMovementMultiplier(0.5, 1.45, true)).toBe(1.45);
    expect(effectiveMovementMultiplier(0.5, 1.45, false)).toBe(0.725);
    expect(() => effectiveMovementMultiplier(0, 1, false)).toThrow('Backpack movement multiplier');
  });

  it('lure the enemies that are near the scarecrow', () => {
    // The enemy at 0 is exactly 420 away and still lured, the one at -1 is not. The result is the
    // scarecrow object itself, not a copy.
    const scarecrow = { x: 420, y: 0 };
    expect(scarecrowTargetFor({ x: 0, y: 0 }, scarecrow)).toBe(scarecrow);
    expect(scarecrowTargetFor({ x: -1, y: 0 }, scarecrow)).toBeNull();
    expect(scarecrowTargetFor({ x: 0, y: 0 }, null)).toBeNull();
  });

  it('protect after a paid Play On, and fade out', () => {
    // More time passes than is left, and the rest stops at 0 instead of going negative.
    expect(tickPlayOnProtection(0.1, 0.5)).toBe(0);
    // Both times are 0 here, and the ratio has to be 0 where a plain division would give NaN.
    expect(playOnProtectionVisualState(0, 0, 3)).toEqual({ visible: false, alpha: 0, pulse: 0, remainingRatio: 0 });
    expect(playOnProtectionVisualState(0.175, 1, 0)).toEqual({
      visible: true,
      alpha: 0.5,
      pulse: 0.5,
      remainingRatio: 0.175,
    });
    expect(() => tickPlayOnProtection(-1, 0)).toThrow('non-negative');
  });
});

describe('what flies to the HUD', () => {
  it('lifts off first, then flies, and arrives small', () => {
    // After 18% of the time only 12% of the way is done, which is the slow lift.
    expect([0, 0.18, 1].map(flyoutProgress)).toEqual([0, 0.12, 1]);
    const scales = { baseScale: 0.92, popScale: 0.42, arrivalScale: 0.42 };
    // It starts at 0.68 of its base scale, about 0.63. The arrival scale is not multiplied by the
    // base, which would give 0.39.
    expect(flyoutScale(0, scales)).toBeCloseTo(0.92 * 0.68);
    expect(flyoutScale(1, scales)).toBeCloseTo(0.42);
  });
});

describe('the view', () => {
  it('is a part of the world, which has ground all around it', () => {
    const view = { left: 0, right: 0, top: 0, bottom: 0 };
    // Screen distances are divided by the zoom: a camera at -200 with zoom 0.5 puts the left edge
    // at 200 / 0.5 = 400. The view is 780 wide in the world, 390 on the screen.
    expect(writeCameraWorldViewport(view, { x: -200, y: -100, zoom: 0.5 })).toEqual({
      left: 400,
      right: 1180,
      top: 200,
      bottom: 1560,
    });
    expect(() => writeCameraWorldViewport(view, { x: 0, y: 0, zoom: 0 })).toThrow('Camera zoom');
    // The ground reaches 1360 beyond the world on each side, so the width is 1000 + 2 * 1360 =
    // 3720.
    expect(fieldBounds(1000, 1800)).toEqual({ x: -1360, y: -1360, width: 3720, height: 4520 });
  });

  it('shows how far the worker has dug in at the exit', () => {
    // The tint runs from green through yellow, reached at 0.68, to orange.
    expect([0, 0.68, 1].map(extractionFillTint)).toEqual([0x22ff63, 0xffe52e, 0xff7a18]);
    const box = entranceFrameBox({ x: 100, y: 100, width: 132, height: 54 });
    // Across, the box is centred on the gate: 100 + 132 / 2 = 166. Down, it sits 6 below the
    // gate's middle of 127. It is 44 wider than the gate.
    expect(box).toEqual({ centerX: 166, centerY: 133, width: 176, height: expect.closeTo(113.6) });
  });
});
