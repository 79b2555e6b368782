import { DARK_TREE_GOAL_TYPE, normalizeCropTypeName } from './CropCatalog.ts';

export const TREE_STATE_SKINS = ['state-1', 'state-2', 'state-3', 'state-4'] as const;
export const BUSH_STATE_SKINS = ['bush-state-1', 'bush-state-2', 'bush-state-3', 'bush-state-4'] as const;
export const WHEAT_STATE_SKINS = ['wheat-state-1', 'wheat-state-2'] as const;

/** What an uncut dark tree may look like; cutting leads all three through the same stages. */
export const DARK_TREE_SKINS = ['dark-tree-1', 'dark-tree-2', 'dark-tree-3'] as const;
export const DARK_TREE_STAGE_SKINS = ['dark-tree-stage-1', 'dark-tree-stage-2', 'dark-tree-stage-3'] as const;

export type DarkTreeSkin = (typeof DARK_TREE_SKINS)[number];

/** Every skin that the tree-crop skeleton must hold. */
export const TREE_CROP_SKINS: readonly string[] = [
  ...TREE_STATE_SKINS,
  ...BUSH_STATE_SKINS,
  ...DARK_TREE_SKINS,
  ...DARK_TREE_STAGE_SKINS,
  ...WHEAT_STATE_SKINS,
];

interface TreeCrop {
  displayName: string;
  stateSkins: readonly string[];
  hitsPerState: number;
}

const TREE_CROPS = new Map<string, TreeCrop>([
  ['tree', { displayName: 'Tree', stateSkins: TREE_STATE_SKINS, hitsPerState: 2 }],
  ['bush', { displayName: 'Bush', stateSkins: BUSH_STATE_SKINS, hitsPerState: 2 }],
  ['wheat', { displayName: 'Wheat', stateSkins: WHEAT_STATE_SKINS, hitsPerState: 1 }],
]);

export function isDarkTreeSkin(value: unknown): value is DarkTreeSkin {
  return DARK_TREE_SKINS.some((skin) => skin === value);
}

/** The name under which goals and the backpack count the crop; any other type comes back unchanged. */
export function treeCropDisplayName(type: string, darkSkin?: DarkTreeSkin | null): string {
  const crop = TREE_CROPS.get(normalizeCropTypeName(type));
  if (!crop) return type;
  return darkSkin && crop.stateSkins === TREE_STATE_SKINS ? DARK_TREE_GOAL_TYPE : crop.displayName;
}

export function treeCropStateCount(type: string): number {
  return requireTreeCrop(type).stateSkins.length;
}

export function treeCropHitsPerState(type: string): number {
  return requireTreeCrop(type).hitsPerState;
}

/** The last state shows with the last hit, so it takes none of its own. */
export function treeCropTotalHits(type: string): number {
  return (treeCropStateCount(type) - 1) * treeCropHitsPerState(type);
}

/** The skin of a tree crop in a growth state; states count from 1. */
export function resolveTreeCropSkin(type: string, darkSkin: DarkTreeSkin | null | undefined, state: number): string {
  const { displayName, stateSkins } = requireTreeCrop(type);
  const isTree = stateSkins === TREE_STATE_SKINS;
  if (darkSkin && !isTree) throw new Error(`${displayName} crop state ${state} cannot use tree skin "${darkSkin}".`);
  const skin = (darkSkin ? [darkSkin, ...DARK_TREE_STAGE_SKINS] : stateSkins)[state - 1];
  if (skin) return skin;
  const missing = darkSkin ? 'dark tree skin' : isTree ? 'standard skin' : 'skin';
  throw new Error(`${displayName} crop state ${state} does not have a ${missing}.`);
}

function requireTreeCrop(type: string): TreeCrop {
  const crop = TREE_CROPS.get(normalizeCropTypeName(type));
  if (!crop) throw new Error(`Unknown tree crop type "${type}".`);
  return crop;
}
