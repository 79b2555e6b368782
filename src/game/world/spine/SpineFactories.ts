import type { SpineBoundsProvider } from '@esotericsoftware/spine-pixi-v8';
import { SetupPoseBoundsProvider, SkinsAndAnimationBoundsProvider, Spine } from '@esotericsoftware/spine-pixi-v8';
import { keysOf } from '../../core/Tables.ts';
import type { CropType } from '../../levels/CropCatalog.ts';
import { CROP_DEFINITIONS, normalizeCropTypeName } from '../../levels/CropCatalog.ts';
import type { DarkTreeSkin } from '../../levels/TreeCrops.ts';
import { resolveTreeCropSkin, TREE_CROP_SKINS } from '../../levels/TreeCrops.ts';
import { MotionClock } from '../../ui/motion/MotionClock.ts';
import { MultiAnimationBoundsProvider } from './MultiAnimationBoundsProvider.ts';
import type { NamedSpine } from './NamedSpine.ts';
import type { AnimationOf, BoneOf, SkinOf, SpineFamily } from './SpineAssets.ts';
import { isSpineFamilyLoaded, spineFiles } from './SpineAssets.ts';
import { findSpineName, pickSkin } from './SpineNames.ts';

export const STARS_EMPTY_ANIMATION = 'empty-appears';
export const STARS_FILL_ANIMATIONS = ['stars-1', 'stars-2', 'stars-3'] as const;
export const STARS_IDLE_ANIMATIONS = ['stars-1-idle', 'stars-2-idle', 'stars-3-idle'] as const;
export const STARS_BOUNCE_ANIMATION = 'stars-3-bounce';
export const MAIN_MENU_IDLE_ANIMATION = 'idle';
export const MAIN_MENU_TRANSITION_ANIMATION = 'animation';
export const WINDMILL_IDLE_ANIMATION = 'idle';
export const WINDMILL_WORKING_ANIMATION = 'working';
export const WINDMILL_BLADE_BONE = 'blades-rotate';
export const FIRST_WORKER_SKIN: SkinOf<'worker'> = 'workers/level-1';
export const WELL_IDLE_ANIMATION = 'idle';
export const WELL_WORKING_ANIMATION = 'working';
const WATER_FROG_ANIMATION = 'animation';

/** Factors of the size on the field. */
const WHEAT_SCALE = 0.86;
const PLANT_SCALE = 0.68;

/** Words by which a skin is found, by the word in the item's name. The first match decides: a golden egg is an egg. */
const ITEM_KEYWORDS = {
  carrot: ['item-carrot', 'carrot'],
  tomato: ['item-tomato', 'tomato'],
  potato: ['item-potato', 'potato'],
  mushroom: ['item-mushroom', 'mushroom'],
  corn: ['item-corn', 'corn'],
  wheat: ['item-wheat', 'wheat'],
  coal: ['item-coal', 'coal'],
  egg: ['item-egg', 'egg'],
  gold: ['item-gold', 'gold'],
  gnome: ['gnome'],
  diamond: ['item-diamond', 'diamond'],
  radioactive: ['item-radioactive-ore', 'radioactive'],
};

interface SpineLook {
  scale: number;
  bounds: SpineBoundsProvider;
  /** Whether the owner updates the skeleton; otherwise the `MotionClock` of its display tree does. */
  isLed?: boolean;
}

const LOOKS: Readonly<Record<SpineFamily, SpineLook>> = {
  worker: {
    scale: 0.36,
    bounds: measuredOnce(new MultiAnimationBoundsProvider<'worker'>(['running', 'sneaking'], [FIRST_WORKER_SKIN], 18)),
  },
  item: { scale: 0.36, bounds: setupPose(), isLed: true },
  treeCrop: { scale: 0.414, bounds: animation<'treeCrop'>('idle', TREE_CROP_SKINS), isLed: true },
  entrance: { scale: 1, bounds: setupPose() },
  enemy: { scale: 1, bounds: setupPose() },
  resultStars: { scale: 1, bounds: animation<'resultStars'>('stars-3-idle') },
  mainMenu: {
    scale: 1,
    bounds: measuredOnce(
      new MultiAnimationBoundsProvider<'mainMenu'>([MAIN_MENU_IDLE_ANIMATION, MAIN_MENU_TRANSITION_ANIMATION]),
    ),
    isLed: true,
  },
  waterFrog: { scale: 0.42, bounds: animation<'waterFrog'>(WATER_FROG_ANIMATION, [], 0.1) },
  windmill: { scale: 0.286, bounds: animation<'windmill'>(WINDMILL_WORKING_ANIMATION) },
  well: { scale: 0.343, bounds: animation<'well'>(WELL_WORKING_ANIMATION) },
  scarecrow: { scale: 0.5, bounds: setupPose() },
  splash: { scale: 1, bounds: setupPose() },
};

/** A family without a placeholder: creating a figure throws if its file lacks one of these parts. */
interface RequiredFamily<Family extends SpineFamily> {
  /** Used in error messages, as is `product`. */
  title: string;
  product: string;
  needsDefaultSkin?: boolean;
  skins?: readonly SkinOf<Family>[];
  animations: readonly AnimationOf<Family>[];
  bones?: readonly BoneOf<Family>[];
}

const REQUIRED_FAMILIES = {
  treeCrop: {
    title: 'Tree crop',
    product: 'tree crops',
    skins: TREE_CROP_SKINS,
    animations: ['idle', 'get-hit-from-left', 'get-hit-from-right'],
    bones: ['root'],
  },
  resultStars: {
    title: 'Result stars',
    product: 'result stars',
    animations: [STARS_EMPTY_ANIMATION, ...STARS_FILL_ANIMATIONS, ...STARS_IDLE_ANIMATIONS, STARS_BOUNCE_ANIMATION],
  },
  mainMenu: {
    title: 'Main menu background',
    product: 'the main menu',
    animations: [MAIN_MENU_IDLE_ANIMATION, MAIN_MENU_TRANSITION_ANIMATION],
  },
  waterFrog: { title: 'Water frog', product: 'water frogs', animations: [WATER_FROG_ANIMATION], bones: ['root'] },
  windmill: {
    title: 'Windmill',
    product: 'the windmill',
    needsDefaultSkin: true,
    animations: [WINDMILL_IDLE_ANIMATION, WINDMILL_WORKING_ANIMATION],
    bones: ['root', WINDMILL_BLADE_BONE],
  },
  well: {
    title: 'Well',
    product: 'the well',
    needsDefaultSkin: true,
    animations: [WELL_IDLE_ANIMATION, WELL_WORKING_ANIMATION],
    bones: ['root'],
  },
} satisfies { [Family in SpineFamily]?: RequiredFamily<Family> };

// These return null while the family is not loaded or cannot be built; the caller then draws a placeholder.
export const createWorkerSpine = optionalFactory('worker', 'worker Spine character');
export const createItemSpine = optionalFactory('item', 'item Spine crop');
export const createEntranceSpine = optionalFactory('entrance', 'entrance Spine');
export const createEnemySpine = optionalFactory('enemy', 'enemy Spine', 'placeholder enemy');
export const createScarecrowSpine = optionalFactory('scarecrow', 'scarecrow Spine');
export const createSplashSpine = optionalFactory('splash', 'splash Spine', 'placeholder', loopSplash);

/** Returns an uncut tree, bush or stand of wheat. `darkSkin` applies to trees only. */
export function createTreeCropSpine(
  cropType: CropType = 'Tree',
  darkSkin?: DarkTreeSkin | null,
): NamedSpine<'treeCrop'> {
  const spine = createRequiredSpine('treeCrop');
  spine.skeleton.setSkin(resolveTreeCropSkin(cropType, darkSkin, 1));
  spine.skeleton.setupPoseSlots();
  spine.state.setAnimation(0, 'idle', true);
  return spine;
}

export function createResultStarsSpine(): NamedSpine<'resultStars'> {
  return createRequiredSpine('resultStars');
}

export const createMainMenuSpine = loopingFactory('mainMenu', MAIN_MENU_IDLE_ANIMATION);
export const createWaterFrogSpine = loopingFactory('waterFrog', WATER_FROG_ANIMATION);
export const createWindmillSpine = loopingFactory('windmill', WINDMILL_IDLE_ANIMATION);
export const createWellSpine = loopingFactory('well', WELL_IDLE_ANIMATION);

/** Creates a moving figure of any crop or item by its name; null where none fits. */
export function createCropSpine(cropName: string): Spine | null {
  const figure = createPlant(cropName) ?? createItem(cropName);
  if (figure) moveWithItsScreen(figure);
  return figure;
}

function createPlant(cropName: string): Spine | null {
  const name = normalizeCropTypeName(cropName);
  const plant = CROP_DEFINITIONS.find(({ type, cut }) => cut && normalizeCropTypeName(type) === name);
  if (!plant) return null;
  const figure = createTreeCropSpine(plant.type);
  figure.scale.set(figure.scale.x * (plant.type === 'Wheat' ? WHEAT_SCALE : PLANT_SCALE));
  return figure;
}

function createItem(name: string): Spine | null {
  if (name.toLowerCase().includes('gnome')) return null;
  const figure: Spine | null = createItemSpine();
  if (!figure) return null;
  const { data } = figure.skeleton;
  const skins = data.skins.map((skin) => skin.name);
  const animations = data.animations.map((animation) => animation.name);
  const skin = pickSkin(skins, itemSkinKeywords(name), 0);
  if (skin) {
    figure.skeleton.setSkin(skin);
    figure.skeleton.setupPoseSlots();
  }
  const idle = findSpineName(animations, ['stage 1 idle']) ?? animations[0];
  if (idle) figure.state.setAnimation(0, idle, true);
  return figure;
}

export function itemSkinKeywords(name: string): readonly string[] {
  const lowerName = name.trim().toLowerCase();
  const word = keysOf(ITEM_KEYWORDS).find((known) => lowerName.includes(known));
  if (word) return ITEM_KEYWORDS[word];
  const words = lowerName.split(/\s+/);
  return [words.join('-'), ...words.slice(0, 1)];
}

function createSpine<Family extends SpineFamily>(family: Family): NamedSpine<Family> {
  const { scale, bounds, isLed = false } = LOOKS[family];
  const spine: NamedSpine<Family> = new Spine({ ...spineFiles(family), boundsProvider: bounds, autoUpdate: false });
  spine.scale.set(scale);
  if (!isLed) moveWithItsScreen(spine);
  return spine;
}

/** Lets the clock of the display tree update the skeleton, for owners that don't. */
function moveWithItsScreen(spine: Spine): void {
  MotionClock.join(spine, {
    update: (dt) => {
      if (!spine.destroyed && spine.visible && spine.renderable) spine.update(dt);
      return spine.destroyed;
    },
  });
}

function optionalFactory<Family extends SpineFamily>(
  family: Family,
  name: string,
  placeholder = 'placeholder',
  prepare?: (spine: Spine) => void,
): () => NamedSpine<Family> | null {
  return () => {
    if (!isSpineFamilyLoaded(family)) return null;
    try {
      const spine = createSpine(family);
      prepare?.(spine);
      return spine;
    } catch (error) {
      console.warn(`Could not create ${name}. Falling back to ${placeholder}.`, error);
      return null;
    }
  };
}

function createRequiredSpine<Family extends keyof typeof REQUIRED_FAMILIES>(family: Family): NamedSpine<Family> {
  const required: RequiredFamily<SpineFamily> = REQUIRED_FAMILIES[family];
  const { title, product, needsDefaultSkin, skins = [], animations, bones = [] } = required;
  if (!isSpineFamilyLoaded(family)) {
    throw new Error(`${title} Spine assets must be loaded before creating ${product}.`);
  }
  const spine = createSpine(family);
  const { data } = spine.skeleton;
  const missingBone = bones.find((name) => !data.findBone(name));
  const missing =
    (needsDefaultSkin && !data.defaultSkin && 'default skin') ||
    nameMissing('skin', skins, (name) => data.findSkin(name)) ||
    nameMissing('animation', animations, (name) => data.findAnimation(name)) ||
    (missingBone && `"${missingBone}" bone`);
  if (missing) throw new Error(`${title} Spine asset is missing required ${missing}.`);
  return spine;
}

function nameMissing(what: string, names: readonly string[], find: (name: string) => unknown): string | undefined {
  const name = names.find((wanted) => !find(wanted));
  return name && `${what} "${name}"`;
}

function loopingFactory<Family extends keyof typeof REQUIRED_FAMILIES>(
  family: Family,
  animationName: AnimationOf<Family>,
): () => NamedSpine<Family> {
  return () => {
    const spine = createRequiredSpine(family);
    spine.state.setAnimation(0, animationName, true);
    // Applies the first frame of the animation, so that it shows before the first update.
    spine.update(0);
    return spine;
  };
}

function loopSplash({ skeleton, state }: Spine): void {
  const { animations } = skeleton.data;
  const chosen = animations.find(({ name }) => /idle|loop/i.test(name)) ?? animations[0];
  if (chosen) state.setAnimation(0, chosen, true);
}

function setupPose(): SpineBoundsProvider {
  return measuredOnce(new SetupPoseBoundsProvider());
}

function animation<Family extends SpineFamily>(
  name: AnimationOf<Family>,
  skins: readonly SkinOf<Family>[] = [],
  timeStep = 0.05,
): SpineBoundsProvider {
  return measuredOnce(new SkinsAndAnimationBoundsProvider(name, [...skins], timeStep));
}

/** Caches the bounds: measuring plays whole animations, and all figures of a family have the same bounds. */
function measuredOnce(provider: SpineBoundsProvider): SpineBoundsProvider {
  let bounds: ReturnType<SpineBoundsProvider['calculateBounds']> | null = null;
  return {
    calculateBounds(spine) {
      bounds ??= provider.calculateBounds(spine);
      return bounds;
    },
  };
}
