import { keysOf } from '../../game/core/Tables.ts';
import type { CropType, ItemType } from '../../game/levels/CropCatalog.ts';
import { CROP_DEFINITIONS, ITEM_DEFINITIONS } from '../../game/levels/CropCatalog.ts';
import type { AwakeningTier, GroundDecorKind, ObstacleKind } from '../../game/levels/LevelDefinition.ts';
import { ENEMY_KINDS } from '../../game/levels/LevelDefinition.ts';
import { DARK_TREE_SKINS } from '../../game/levels/TreeCrops.ts';

/** The tools in the order of their buttons. Their keys work everywhere except in text fields. */
export const EDITOR_TOOLS = [
  { mode: 'select', label: 'Select', icon: 'S', key: '1' },
  { mode: 'gate', label: 'Gate', icon: 'G', key: '2' },
  { mode: 'road', label: 'Road', icon: 'R', key: '8' },
  { mode: 'water', label: 'Water', icon: 'W', key: 'W' },
  { mode: 'windmill', label: 'Windmill', icon: 'M', key: 'M' },
  { mode: 'boundary', label: 'Boundary', icon: 'B', key: '0' },
  { mode: 'obstacle', label: 'Obstacle', icon: 'O', key: '3' },
  { mode: 'crop', label: 'Crop', icon: 'C', key: '4' },
  { mode: 'enemy', label: 'Enemy', icon: 'E', key: '5' },
  { mode: 'region', label: 'Region', icon: 'Rg', key: '6' },
  { mode: 'decor', label: 'Decor', icon: 'D', key: null },
  { mode: 'grass', label: 'Grass', icon: 'Gr', key: '7' },
  { mode: 'lantern', label: 'Lantern', icon: 'L', key: '9' },
] as const;

export type EditorTool = (typeof EDITOR_TOOLS)[number]['mode'];

/** Whether the tool paints wherever it is pressed. Any other tool first takes hold of what lies under the pointer. */
export function isPaintingTool(tool: EditorTool): boolean {
  return ['road', 'water', 'boundary', 'grass'].includes(tool);
}

export const CELL_BRUSHES = ['draw', 'erase', 'toggle'] as const;
export type CellBrush = (typeof CELL_BRUSHES)[number];

interface ObstacleEntry {
  color: number;
  /** Size of a new obstacle. Fences are painted to any length. */
  width: number;
  height: number;
}

export const EDITOR_OBSTACLES: Readonly<Record<ObstacleKind, ObstacleEntry>> = {
  tree: { color: 0x4d7f45, width: 106, height: 62 },
  bush: { color: 0x47753e, width: 116, height: 70 },
  rock: { color: 0x6e756d, width: 94, height: 56 },
  fence: { color: 0x8a623c, width: 170, height: 24 },
};

export const EDITOR_DECOR_COLORS: Readonly<Record<GroundDecorKind, number>> = {
  grass1: 0x7fa84f,
  grass2: 0x7fa84f,
  grass3: 0x7fa84f,
  grass4: 0x7fa84f,
  bush: 0x6f8f3c,
  flower1: 0xf2f0c8,
  flower2: 0xf2f0c8,
  bush1: 0x6f9546,
  bush2: 0x6f9546,
  rock1: 0x8f9696,
  rock2: 0x8f9696,
};

export const EDITOR_OBSTACLE_KINDS = keysOf(EDITOR_OBSTACLES);
export const EDITOR_ENEMY_KINDS = ENEMY_KINDS;
export const EDITOR_DECOR_KINDS = keysOf(EDITOR_DECOR_COLORS);
export const EDITOR_CROP_TYPES: readonly CropType[] = CROP_DEFINITIONS.map(({ type }) => type);
export const GOAL_ITEM_TYPES: readonly ItemType[] = keysOf(ITEM_DEFINITIONS);

export function firstUnusedGoalType(used: ReadonlySet<ItemType>): ItemType | null {
  return GOAL_ITEM_TYPES.find((type) => !used.has(type)) ?? null;
}

export const AWAKENING_TIER_LABELS: Readonly<Record<AwakeningTier, string>> = {
  0: 'Safe field',
  25: 'The field grows thorns',
  50: 'Chomps are loose',
  75: 'High danger',
  100: 'Guardian awakened',
};

export const GARDEN_BED_STYLE_NOTE = 'One plant, as in a bed, not a patch of them.';
export const GRASS_DENSITY_REFUSAL = 'Grass density must be a number.';

/** The choice for a tree without a skin of its own. */
export const DEFAULT_TREE_SKIN = 'standard';
export const TREE_SKIN_OPTIONS: readonly { value: string; label: string }[] = [
  { value: DEFAULT_TREE_SKIN, label: 'Standard tree' },
  ...DARK_TREE_SKINS.map((value, index) => ({ value, label: `Dark tree ${index + 1}` })),
];

export const DEFAULT_REGION_SIZE = { width: 200, height: 80 };
export const DEFAULT_REGION_COLOR = 0x5d5538;
export const DEFAULT_REGION_RADIUS = 16;
export const DEFAULT_DECOR_SCALE = 1;
export const LANTERN_SCALE = 0.55;
/** In the middle of a world of the default size. */
export const DEFAULT_GATE_RECT = { x: 534, y: 873, width: 132, height: 54 };
