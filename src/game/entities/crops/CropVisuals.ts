import type { SkeletonData, Spine } from '@esotericsoftware/spine-pixi-v8';
import type { Texture } from 'pixi.js';
import { Container, Sprite } from 'pixi.js';
import { GAME_COLORS } from '../../core/GameConstants.ts';
import { getPicture } from '../../engine/pictures/Pictures.ts';
import { normalizeCropTypeName } from '../../levels/CropCatalog.ts';
import { setSpriteWidthKeepAspect } from '../../ui/layout/SpriteFit.ts';
import { createGameText } from '../../ui/widgets/GameText.ts';
import type { NamedSpine } from '../../world/spine/NamedSpine.ts';
import { createItemSpine, createTreeCropSpine, itemSkinKeywords } from '../../world/spine/SpineFactories.ts';
import { findSpineName, pickSkin } from '../../world/spine/SpineNames.ts';
import { getStableRandom } from './CropPoolLayout.ts';
import type { CropSpawn } from './CropSpawn.ts';
import { getCropIndicatorTexture } from './CropTextures.ts';

export const HIT_FADE_SECONDS = 0.16;
const OVERLAY_TRACK = 1;
/** Distance from a plant's position down to the origin of its skeleton. */
const ITEM_FOOT_Y = 21;
const TREE_FOOT_Y = 6;
const BIRD_SCALE = 0.11;
const WHEAT_BASE_SCALE = 0.4;
const GNOME_CROP = 'gnome';
const GNOME_WIDTH = 42;
const GNOME_FOOT_Y = 24;

/** Words that identify the animations of each growth stage. */
const STAGES = [1, 2, 3].map((stage) => ({
  idle: [`stage ${stage} idle`],
  plainIdle: [`stage ${stage}`, `stage${stage}`, `${stage}`],
  transition: stage > 1 ? [`stage ${stage} ${stage - 1}`, `stage ${stage} transition`] : [],
}));

/** Read only once, because all plants share one skeleton file. */
let itemAnimations: ReturnType<typeof readItemAnimations> | null = null;

/** One plant of an ordinary crop. Animations are null where the skeleton has none. */
export interface CropPieceVisual {
  view: Container;
  spine: Spine | null;
  hitAnimation: string | null;
  spawnAnimation: string | null;
  transitionAnimation: string | null;
}

/** Always returns the same look for one spawn and index. The caller must update the skeleton. */
export function createCropPieceVisual(spawn: Readonly<CropSpawn>, index: number): CropPieceVisual {
  const isGnome = normalizeCropTypeName(spawn.crop.type) === GNOME_CROP;
  const spine: Spine | null = isGnome ? null : createItemSpine();
  if (!spine) {
    const view = isGnome ? createGnomeVisual() : createFallbackCropVisual(spawn.crop);
    return { view, spine, hitAnimation: null, spawnAnimation: null, transitionAnimation: null };
  }
  const { skeleton, state } = spine;
  itemAnimations ??= readItemAnimations(skeleton.data);
  const { stages, spawn: spawnAnimation, hit, rest } = itemAnimations;
  const stage = stages[Math.floor(getStableRandom(spawn, index + 1) * stages.length)];
  const idle = stage?.idle ?? rest;
  const skin = pickSkin(
    skeleton.data.skins.map(({ name }) => name),
    spawn.visualSkinKeywords ?? itemSkinKeywords(spawn.crop.type),
    getStableRandom(spawn),
  );
  if (skin) skeleton.setSkin(skin);
  skeleton.setupPoseSlots();
  if (idle) state.setAnimation(0, idle, true);

  const size = spawn.style?.cropScale ?? 0.82 + 0.08 * (index % 3);
  spine.scale.set(spine.scale.x * size, spine.scale.y * size);
  spine.y = ITEM_FOOT_Y;
  return {
    view: spine,
    spine,
    hitAnimation: hit ?? spawnAnimation,
    spawnAnimation,
    transitionAnimation: stage?.transition ?? null,
  };
}

/** The caller must update the skeleton. */
export function createTreeCropVisual({ crop, treeSkin }: Readonly<CropSpawn>): NamedSpine<'treeCrop'> {
  const spine = createTreeCropSpine(crop.type, treeSkin);
  spine.y = TREE_FOOT_Y;
  return spine;
}

export function createTreeBirdDecoration(spawn: Readonly<CropSpawn>, texture: Texture): Sprite {
  const side = getStableRandom(spawn, 17) < 0.5 ? -1 : 1;
  return new Sprite({
    texture,
    anchor: 0.5,
    x: side * (7 + 10 * getStableRandom(spawn, 23)),
    y: 8 * getStableRandom(spawn, 31) - 98,
    scale: BIRD_SCALE,
    rotation: side * 0.12 * getStableRandom(spawn, 37),
  });
}

/** Returns the ground under a stand of wheat, in world coordinates. `flip` is -1 for a mirrored stand. */
export function createWheatCropBaseDecoration({ x, y }: Readonly<CropSpawn>, size: number, flip: number): Sprite {
  const base = new Sprite({
    texture: getPicture('items/wheat/wheat-state-1-2-base'),
    anchor: 0.5,
    x,
    y: y - 14 * size,
    eventMode: 'none',
    roundPixels: true,
  });
  base.scale.set(WHEAT_BASE_SCALE * size * flip, WHEAT_BASE_SCALE * size);
  return base;
}

/** Plays the animations one after another over the idle one, then fades back to it. */
export function playOverIdle({ state }: Spine, names: readonly (string | null)[], fadeSeconds: number): void {
  let isFirst = true;
  for (const name of names) {
    if (!name) continue;
    if (isFirst) state.setAnimation(OVERLAY_TRACK, name, false);
    else state.addAnimation(OVERLAY_TRACK, name, false);
    isFirst = false;
  }
  if (!isFirst) state.addEmptyAnimation(OVERLAY_TRACK, fadeSeconds);
}

function readItemAnimations({ animations }: SkeletonData) {
  const names = animations.map(({ name }) => name);
  const stages = STAGES.flatMap((stage) => {
    const idle = findSpineName(names, stage.idle) ?? findSpineName(names, stage.plainIdle);
    return idle ? [{ idle, transition: findSpineName(names, stage.transition) }] : [];
  });
  const others = names.filter((name) => !stages.some(({ idle, transition }) => name === idle || name === transition));
  return {
    stages,
    spawn: findSpineName(others, ['spawn', 'appear', 'grow']),
    hit: findSpineName(others, ['hit', 'damage']),
    rest: findSpineName(others, ['idle', 'rest', 'loop']) ?? names[0] ?? null,
  };
}

function createGnomeVisual(): Sprite {
  const gnome = new Sprite({
    texture: getPicture('timed-events/gnome-decor'),
    anchor: { x: 0.5, y: 1 },
    y: GNOME_FOOT_Y,
  });
  setSpriteWidthKeepAspect(gnome, GNOME_WIDTH);
  return gnome;
}

function createFallbackCropVisual({ color, abbreviation }: CropSpawn['crop']): Container {
  const view = new Container();
  view.addChild(
    new Sprite({ texture: getCropIndicatorTexture('fallbackStem'), anchor: 0.5 }),
    new Sprite({ texture: getCropIndicatorTexture('fallbackBulbFill'), anchor: 0.5, tint: color }),
    new Sprite({ texture: getCropIndicatorTexture('fallbackBulbStroke'), anchor: 0.5 }),
    createGameText(abbreviation, { size: 11, fontWeight: '700', fill: GAME_COLORS.text, anchor: 0.5 }),
  );
  return view;
}
