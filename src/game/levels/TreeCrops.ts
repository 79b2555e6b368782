import type { SkinOf } from '../world/spine/SpineAssets.ts';
import type { CropCut, CropType, ItemType } from './CropCatalog.ts';
import { CROP_DEFINITIONS, getCropDefinition } from './CropCatalog.ts';

/** Skins of an uncut dark tree; all three go through the same stages when cut. */
export const DARK_TREE_SKINS = ['dark-tree-1', 'dark-tree-2', 'dark-tree-3'] as const;
export const DARK_TREE_STAGE_SKINS = ['dark-tree-stage-1', 'dark-tree-stage-2', 'dark-tree-stage-3'] as const;

export type DarkTreeSkin = (typeof DARK_TREE_SKINS)[number];

/** All skins that the tree-crop skeleton must contain. */
export const TREE_CROP_SKINS: readonly SkinOf<'treeCrop'>[] = [
  ...CROP_DEFINITIONS.flatMap(({ cut }) => cut?.stateSkins ?? []),
  ...DARK_TREE_SKINS,
  ...DARK_TREE_STAGE_SKINS,
];

export function isDarkTreeSkin(value: unknown): value is DarkTreeSkin {
  return DARK_TREE_SKINS.some((skin) => skin === value);
}

/** Returns the item type as which goals and the backpack count the crop. */
export function treeCropDisplayName(type: CropType, darkSkin?: DarkTreeSkin | null): ItemType {
  return darkSkin && type === 'Tree' ? 'Dark Tree' : type;
}

export function treeCropStateCount(type: CropType): number {
  return requireCut(type).stateSkins.length;
}

export function treeCropHitsPerState(type: CropType): number {
  return requireCut(type).hitsPerState;
}

/** The last state appears with the last hit, so it takes no hits of its own. */
export function treeCropTotalHits(type: CropType): number {
  return (treeCropStateCount(type) - 1) * treeCropHitsPerState(type);
}

/** Returns the skin for a state of the cutting; states count from 1. */
export function resolveTreeCropSkin(
  type: CropType,
  darkSkin: DarkTreeSkin | null | undefined,
  state: number,
): SkinOf<'treeCrop'> {
  const { stateSkins } = requireCut(type);
  const isTree = type === 'Tree';
  if (darkSkin && !isTree) throw new Error(`${type} crop state ${state} cannot use tree skin "${darkSkin}".`);
  const skin = (darkSkin ? [darkSkin, ...DARK_TREE_STAGE_SKINS] : stateSkins)[state - 1];
  if (skin) return skin;
  const missing = darkSkin ? 'dark tree skin' : isTree ? 'standard skin' : 'skin';
  throw new Error(`${type} crop state ${state} does not have a ${missing}.`);
}

function requireCut(type: CropType): CropCut {
  const { cut } = getCropDefinition(type);
  if (!cut) throw new Error(`Unknown tree crop type "${type}".`);
  return cut;
}
