import type { CropDefinition } from '../../levels/CropCatalog.ts';
import type { CropStyle } from '../../levels/LevelDefinition.ts';
import type { DarkTreeSkin } from '../../levels/TreeCrops.ts';

export interface CropSpawn {
  id: string;
  x: number;
  y: number;
  crop: Readonly<CropDefinition>;
  style?: Readonly<CropStyle>;
  /** Words that choose the skin of the plants, in place of the crop's own. */
  visualSkinKeywords?: readonly string[];
  treeSkin?: DarkTreeSkin;
  /** Upper limit for the size of a tree that stands in front of a wanted crop. */
  largestSize?: number;
}
