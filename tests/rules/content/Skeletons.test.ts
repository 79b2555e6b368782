import { readFileSync } from 'node:fs';
import type { SkeletonData } from '@esotericsoftware/spine-core';
import {
  AnimationState,
  AnimationStateData,
  AtlasAttachmentLoader,
  BoneTimeline1,
  EventTimeline,
  Physics,
  Skeleton,
  SkeletonBinary,
  TextureAtlas,
} from '@esotericsoftware/spine-core';
import { describe, expect, it } from 'vitest';
import { CROP_DEFINITIONS } from '../../../src/game/levels/CropCatalog.ts';
import { ENEMY_DEFINITIONS } from '../../../src/game/levels/EnemyCatalog.ts';
import { TREE_CROP_SKINS } from '../../../src/game/levels/TreeCrops.ts';

/** Reads a built skeleton with the game's own runtime, which throws if the atlas lacks one of its pictures. */
function read(file: string): SkeletonData {
  const folder = 'public/assets/spine';
  const page = file.startsWith('splash') ? 'splash' : 'figures';
  const atlas = new TextureAtlas(readFileSync(`${folder}/${page}.atlas`, 'utf8'));
  return new SkeletonBinary(new AtlasAttachmentLoader(atlas)).readSkeletonData(
    new Uint8Array(readFileSync(`${folder}/${file}.skel`)),
  );
}

interface Box {
  left: number;
  bottom: number;
  width: number;
  height: number;
}

function union(boxes: readonly Box[]): Box {
  const left = Math.min(...boxes.map((box) => box.left));
  const bottom = Math.min(...boxes.map((box) => box.bottom));
  return {
    left,
    bottom,
    width: Math.max(...boxes.map((box) => box.left + box.width)) - left,
    height: Math.max(...boxes.map((box) => box.bottom + box.height)) - bottom,
  };
}

function pose(data: SkeletonData, skin?: string, animation?: string, seconds = 0): Box {
  const skeleton = new Skeleton(data);
  if (skin) skeleton.setSkin(skin);
  skeleton.setupPose();
  if (animation) {
    const state = new AnimationState(new AnimationStateData(data));
    state.setAnimation(0, animation, false);
    state.update(seconds);
    state.apply(skeleton);
  }
  skeleton.updateWorldTransform(Physics.update);
  const { x: left, y: bottom, width, height } = skeleton.getBoundsRect();
  return { left, bottom, width, height };
}

/** Returns the area that an animation covers over its whole length. */
function sweep(data: SkeletonData, animation: string, skin?: string): Box {
  const length = data.findAnimation(animation)?.duration ?? 0;
  const moments = Array.from({ length: Math.ceil(length / 0.05) + 1 }, (_, index) => Math.min(length, index * 0.05));
  return union(moments.map((seconds) => pose(data, skin, animation, seconds)));
}

const ENEMIES = 'enemies/all-enemies';
const WORKER = 'workers/character-workers';
const FARMER = 'workers/level-1';
const ENEMY_SKINS = Object.values(ENEMY_DEFINITIONS).flatMap(({ look }) => look.skins);

/**
 * Animations with their lengths in seconds, and skins. The animations must be in the order of the file, because the
 * game takes the first name that contains the word it looks for.
 */
const FAMILIES: readonly [file: string, animations: Record<string, number>, skins: readonly string[]][] = [
  [
    WORKER,
    {
      idle: 1.6,
      walking: 0.56,
      running: 0.4,
      'vfx-run': 0.4,
      jump: 0.7,
      death: 1.1,
      sneaking: 1,
      working: 0.6,
      'working-2': 0.6,
    },
    [FARMER, 'axe', 'pickaxe'],
  ],
  [
    'items/all-items',
    {
      'stage-1-idle': 2.4,
      'stage-2-idle': 2.4,
      'stage-3-idle': 2.4,
      spawn: 0.35,
      'stage-2-1': 0.3,
      'stage-3-2': 0.3,
      'get-hit': 0.22,
    },
    CROP_DEFINITIONS.flatMap(({ type, cut }) => (cut ? [] : `item-${type.toLowerCase()}`)),
  ],
  ['tree-crop/tree-crop', { idle: 3, 'get-hit-from-left': 0.32, 'get-hit-from-right': 0.32 }, TREE_CROP_SKINS],
  ['entrance/entrance', { 'idle-closed': 2, opening: 0.4, 'open-idle': 2, closing: 0.3 }, []],
  [
    ENEMIES,
    { idle: 1.4, walking: 0.5, attack: 0.5, rolling: 0.5, spawn: 0.6, 'attack-cacti': 0.4, 'spawn-cacti': 1 },
    ENEMY_SKINS,
  ],
  [
    'stars/burrowlark-stars',
    {
      'empty-appears': 0.8,
      'stars-1': 0.45,
      'stars-2': 0.65,
      'stars-3': 0.95,
      'stars-3-bounce': 0.6,
      'stars-1-idle': 2,
      'stars-2-idle': 2,
      'stars-3-idle': 2,
    },
    [],
  ],
  ['main-menu-bg/burrowlark-main-menu', { idle: 8, animation: 1 }, []],
  ['forest-water-frog/forest-water-frog', { animation: 4 }, []],
  ['windmill/burrowlark-windmill', { idle: 3, working: 1.2 }, []],
  ['well/burrowlark-well', { idle: 2.4, working: 0.52 }, []],
  ['scarecrow/scarecrow', { spawn: 0.35, idle: 1.6 }, []],
  ['splash/splash-screen', { idle: 3 }, []],
];

describe('skeleton files', () => {
  it.each(FAMILIES)('%s holds what the game asks for', (file, animations, skins) => {
    const data = read(file);
    expect(data.animations.map(({ name }) => name)).toEqual(Object.keys(animations));
    for (const { name, duration } of data.animations) expect(duration, name).toBeCloseTo(animations[name] ?? 0, 3);
    expect(data.skins.map(({ name }) => name)).toEqual(expect.arrayContaining([...skins]));
  });

  it.each(FAMILIES.filter(([file]) => file !== ENEMIES))('%s tells its true size', (file) => {
    const data = read(file);
    const [skin] = data.skins.filter(({ name }) => name !== 'default');
    const { left, bottom, width, height } = pose(data, skin?.name);
    const told = [data.x, data.y, data.width, data.height];
    for (const [index, measured] of [left, bottom, width, height].entries())
      expect(measured).toBeCloseTo(told[index] ?? 0, 1);
  });
});

describe('room taken', () => {
  it('by the running and the sneaking worker is small enough for his podium', () => {
    const data = read(WORKER);
    const { width, height } = union(['running', 'sneaking'].map((animation) => sweep(data, animation, FARMER)));
    expect(width).toBeLessThanOrEqual(150);
    expect(height).toBeLessThanOrEqual(210);
  });

  it.each(ENEMY_SKINS)('by the %s is the common frame', (skin) => {
    const data = read(ENEMIES);
    expect([data.x, data.y, data.width, data.height]).toEqual([-100, -100, 200, 200]);
    const { left, bottom, width, height } = pose(data, skin);
    const off = { right: left + width / 2, up: bottom + height / 2, tooHigh: height - 200 };
    const isInPlace = Math.abs(off.right) < 2 && Math.abs(off.up) < 2 && Math.abs(off.tooHigh) < 6;
    expect(isInPlace, JSON.stringify(off)).toBe(true);
  });

  /** The home screen measures both animations to lay out its picture, which anything that sticks out would shrink. */
  it.each(['idle', 'animation'])('by the home picture in "%s" is the picture', (animation) => {
    const { left, bottom, width, height } = sweep(read('main-menu-bg/burrowlark-main-menu'), animation);
    for (const [measured, wanted] of [
      [left, -390],
      [bottom, -844],
      [width, 780],
      [height, 1688],
    ] as const)
      expect(measured).toBeCloseTo(wanted, 1);
  });

  it.each([
    ['forest-water-frog/forest-water-frog', 'animation', 290, 290],
    ['stars/burrowlark-stars', 'stars-3-idle', 620, 270],
  ])('by %s in "%s" fits its place', (file, animation, width, height) => {
    const room = sweep(read(file), animation);
    expect(room.width).toBeLessThanOrEqual(width);
    expect(room.height).toBeLessThanOrEqual(height);
  });
});

/** The game places them by this area, and lays a ring on the door of the windmill. */
it.each(['windmill/burrowlark-windmill', 'well/burrowlark-well'])('%s stands on its origin while it works', (file) => {
  const { left, bottom, width } = sweep(read(file), 'working');
  expect(Math.abs(left + width / 2)).toBeLessThan(2);
  expect(Math.abs(bottom)).toBeLessThan(2);
});

/** The game rotates some bones itself and combines animations, so each must leave the bones of others alone. */
describe('an animation leaves alone', () => {
  const moved = (data: SkeletonData, animation: string): string[] =>
    (data.findAnimation(animation)?.timelines ?? []).flatMap((timeline) =>
      timeline instanceof BoneTimeline1 ? [data.bones[timeline.boneIndex]?.name ?? ''] : [],
    );

  it.each([
    [WORKER, 'vfx-run', /^(?!dust)/],
    [WORKER, 'sneaking', /^(hips|leg|shin)/],
    [WORKER, 'working', /^(hips|leg|shin|dust)/],
    ['tree-crop/tree-crop', 'idle', /^root$/],
    ['tree-crop/tree-crop', 'get-hit-from-left', /^root$/],
    ['windmill/burrowlark-windmill', 'working', /^blades-rotate$/],
    ['windmill/burrowlark-windmill', 'idle', /^blades-rotate$/],
  ])('in %s, "%s": %s', (file, animation, others) => {
    const bones = moved(read(file), animation);
    expect(bones).not.toHaveLength(0);
    expect(bones.filter((bone) => others.test(bone))).toEqual([]);
  });
});

it.each(['working', 'working-2'])('the axe hits in "%s" once, as it comes down', (animation) => {
  const hits = (read(WORKER).findAnimation(animation)?.timelines ?? []).flatMap((timeline) =>
    timeline instanceof EventTimeline ? timeline.events.map(({ data, time }) => [data.name, time.toFixed(2)]) : [],
  );
  expect(hits).toEqual([['TreeHit', '0.36']]);
});
