import type { Spine } from '@esotericsoftware/spine-pixi-v8';
import { isTreeLikeCropType, isWheatCropType } from '../../levels/CropCatalog.ts';
import { createItemSpine, createTreeCropSpine } from './SpineFactories.ts';

/** Words to find in a crop's name, in this order: a golden egg is an egg. Its skin is named after the word. */
const ITEM_WORDS = [
  'carrot',
  'tomato',
  'potato',
  'mushroom',
  'corn',
  'wheat',
  'coal',
  'egg',
  'gold',
  'diamond',
  'radioactive',
];

/** An animated picture of any crop or item, for signs that have no icon of their own; null where nothing fits. */
export function createCropSpine(cropName: string): Spine | null {
  if (isTreeLikeCropType(cropName)) {
    const plant = createTreeCropSpine(cropName);
    plant.scale.set(isWheatCropType(cropName) ? 0.86 : 0.68);
    return plant;
  }
  if (cropName.toLowerCase().includes('gnome')) return null;
  const item = createItemSpine();
  if (!item) return null;

  const { skins, animations } = item.skeleton.data;
  const keywords = itemSkinKeywords(cropName);
  const ownSkins = skins.filter(({ name }) => name !== 'default');
  const skin = ownSkins.find(({ name }) => includesAny(name.toLowerCase(), keywords)) ?? ownSkins[0];
  if (skin) {
    item.skeleton.setSkin(skin);
    item.skeleton.setupPoseSlots();
  }
  const grown = animations.find(({ name }) => includesAny(name, ['stage-1-idle', 'stage_1_idle'])) ?? animations[0];
  if (grown) item.state.setAnimation(0, grown, true);
  return item;
}

/** What to look for among the names of the item skins. */
export function itemSkinKeywords(name: string): string[] {
  const lowerName = name.toLowerCase();
  const word = ITEM_WORDS.find((candidate) => lowerName.includes(candidate));
  if (word) return [word];
  const words = lowerName.trim().split(/\s+/);
  return [words.join('-'), ...words.slice(0, 1)];
}

function includesAny(text: string, parts: readonly string[]): boolean {
  return parts.some((part) => text.includes(part));
}
